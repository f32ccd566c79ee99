#include "menu/TopPanelMore.h"

#include "menu/settings/AccountActions.h"
#include "online/mail/MailManager.h"
#include "ui/pages/GUIManager.h"

void TopPanelMore::OnCreate() {
    BaseWindow::OnCreate();
    darken->onClick.Listen(*this, [this] { Hide(); });
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    hanBookBtn->onClick.Listen(*this, [this] { HandBookClick(); });
    mailBtn->onClick.Listen(*this, [this] { MailClick(); });
    settingBtn->onClick.Listen(*this, [this] { SettingClick(); });
    discordBtn->onClick.Listen(*this, [this] { DiscordClick(); });
}

void TopPanelMore::GoTo(UIName page) {
    GUIManager::Instance().ShowUI(page);
    Hide();
}

void TopPanelMore::MailClick() {
    if (MailManager::Instance().HasRemoteMails()) return GoTo(UIName::MailBoxPopup);
    GUIManager::Instance().ShowUI(UIName::WaitView);
    const Ref<TopPanelMore> self = this;
    const auto open = [self](bool isLoaded) {
        GUIManager::Instance().CloseUI(UIName::WaitView);
        if (!isLoaded) GUIManager::Instance().ShowTipViewByI2("Common_ServerError");
        if (self) self->GoTo(UIName::MailBoxPopup);
    };
    MailManager::Instance().LoadData([open] { open(true); }, [open] { open(false); });
}

void TopPanelMore::DiscordClick() {
    if (AccountActions::JoinCommunity()) Hide();
}
