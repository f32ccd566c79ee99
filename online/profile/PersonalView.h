#pragma once

#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "online/profile/PlayerNameChangePopup.h"
#include "online/profile/ProfileLooks.h"
#include "online/ranking/PlayerHeadItem.h"

/// The profile: the player's head, name and level, and below them three tabs with the avatars, the frames and
/// the account.
class PersonalView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    enum class Model { Avatar, AvatarFrame, Info };

    void ShowNameAndLevel();
    void OnLeafChange(Model model, bool isOn);
    void SetMode(Model model);
    void ShowAccount();
    void NameChangeBtnClick();

    ProfileLooks::Kind KindShown() const;
    void OnSelectItem(int id);
    void ShowPicker();
    void ShowItem(Object& item, int id);
    void ShowSelection();
    void UseBtnClick();

    Model currentMode = Model::Avatar;
    int selectedId = 0;

    Ref<Button> closeBtn, nameChangeBtn, useBtn;
    Ref<Toggle> avatarBtn, avatarFrameBtn, infoBtn;
    Ref<PlayerHeadItem> playerHeadItem;
    Ref<Text> txt_playerName, levelText, expText, useTxt, profileTxtTips, profileProcessText;
    Ref<Slider> expBar, profileProcessBar;
    Ref<Object> picker, items, info;
    Ref<PlayerNameChangePopup> nameChangePopup;

    FIELDS(PersonalView, closeBtn, nameChangeBtn, useBtn, avatarBtn, avatarFrameBtn, infoBtn, playerHeadItem,
           txt_playerName, levelText, expText, useTxt, profileTxtTips, profileProcessText, expBar,
           profileProcessBar, picker, items, info, nameChangePopup);
};
REGISTER_COMPONENT(PersonalView);
