#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "online/ranking/PlayerHeadItem.h"
#include "ui/pages/BaseWindow.h"
#include "ui/widgets/ButtonHoldPress.h"

/// The settings: always music and sound; in the menu also the language, the account and gift codes; in a
/// battle also the ways out of it. The battle goes on meanwhile.
class SettingViewNew final : public BaseWindow {
public:
    /// For callers that open the page only to bind the account.
    void DelayBindingGoogleLaunch() { isToBind = true; }

    void OnCreate() override;
    void OnShow() override;
    void OnFrame() override;

private:
    void ListenToTheAccountsButtons();
    void ShowBlock();
    void ShowPanel(Object* panel);
    void OnSettingDarkenClick();

    void ShowLanguages();
    void ChooseLanguage(const std::string& name);

    void UpdateGoogleUserName();
    void OnBindGoogleClick();
    void OnChangeOrBindClick();
    void OnRedeemClick();

    bool isToBind = false;
    float outHeight = 0.0f;  // the panel's height outside of battles

    Ref<Button> settingDarken, closeBtn, SettingSecurity;
    Ref<RectTransform> BG1, InGameHide, InGame;

    Ref<PlayerHeadItem> playerHead;
    Ref<Text> BindGoogleNameText, boundText, ChangeOrBindGoogleAccountBtnText;
    Ref<Button> changeOrBindAccountBtn, uploadBtn, downLoadBtn, deleteAccountBtn;
    Ref<Button> languageBtn, cdKeyShowBtn, discordBtn, copyBtn;
    Ref<Text> languageText, copyIdText, versionText;
    Ref<Button> HomeButton, RestartButton, ContinueButton;

    Ref<Object> languageObj, languageContent;
    Ref<Object> checkDeleteObj;
    Ref<ButtonHoldPress> checkDeletBtn;
    Ref<Slider> checkDeleteSlider;
    Ref<Object> cdkeyObj;
    Ref<TextField> cdkeyViewInputField;
    Ref<Button> cdkeyBtn;

    FIELDS(SettingViewNew, settingDarken, closeBtn, SettingSecurity, BG1, InGameHide, InGame, playerHead,
           BindGoogleNameText, boundText, ChangeOrBindGoogleAccountBtnText, changeOrBindAccountBtn, uploadBtn,
           downLoadBtn, deleteAccountBtn, languageBtn, cdKeyShowBtn, discordBtn, copyBtn, languageText,
           copyIdText, versionText, HomeButton, RestartButton, ContinueButton, languageObj, languageContent,
           checkDeleteObj, checkDeletBtn, checkDeleteSlider, cdkeyObj, cdkeyViewInputField, cdkeyBtn);
};
REGISTER_COMPONENT(SettingViewNew);
