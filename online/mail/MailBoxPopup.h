#pragma once

#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/TextField.h"
#include "online/mail/MailConfig.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"
#include "ui/rewards/RewardInfoContainer.h"

/// The mail box: its list, an opened letter above it, and the field for gift codes.
class MailBoxPopup final : public BaseWindow, public Uncovered {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnUncovered() override { InitList(); }
    void OnClose() override;
    void OnFrame() override;

private:
    void InitList();
    void OnMailTap(const MailConfig& mail);
    void WatchVideo(const MailConfig& mail);
    void ShowDetail();
    void ClaimClick();
    void DelClick();
    void ClaimAllClick();
    void DelAllClick();
    void CdkeyViewBtnClick();

    std::vector<MailConfig> listed;  // copies, since the box may change while the page is open
    std::string openedId;

    Ref<Button> close;
    Ref<ListView> list;
    Ref<Object> noMaol;
    Ref<Button> delButton;
    Ref<Button> readButton;
    Ref<Button> cdkeyBtn;

    Ref<Object> detailBg;
    Ref<Button> detailClose;
    Ref<Text> detailTitleText;
    Ref<ScrollView> detailScroll;
    Ref<Text> detailText;
    Ref<Object> detaiDown;
    Ref<RewardInfoContainer> detailList;
    Ref<Button> delBtn;
    Ref<Button> readBtn;

    Ref<Object> cdkeyView;
    Ref<Button> cdkeyViewClose;
    Ref<Button> cdkeyViewBtn;
    Ref<TextField> cdkeyViewInputField;

    FIELDS(MailBoxPopup, close, list, noMaol, delButton, readButton, cdkeyBtn, detailBg, detailClose,
           detailTitleText, detailScroll, detailText, detaiDown, detailList, delBtn, readBtn, cdkeyView,
           cdkeyViewClose, cdkeyViewBtn, cdkeyViewInputField);
};
REGISTER_COMPONENT(MailBoxPopup);
