#pragma once

#include "data/UIName.h"
#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// What unfolds from the menu's round button: the handbook, the mail, the settings and the community.
class TopPanelMore final : public BaseWindow {
public:
    void HandBookClick() { GoTo(UIName::HandBookView); }
    /// Opens the mail box. Without a connection it shows the mails that are stored on the device.
    void MailClick();
    void SettingClick() { GoTo(UIName::SettingViewNew); }
    void DiscordClick();

    void OnCreate() override;

private:
    void GoTo(UIName page);

    Ref<Button> darken;
    Ref<Button> closeBtn;
    Ref<Button> hanBookBtn;
    Ref<Button> mailBtn;
    Ref<Button> settingBtn;
    Ref<Button> discordBtn;

    FIELDS(TopPanelMore, darken, closeBtn, hanBookBtn, mailBtn, settingBtn, discordBtn);
};
REGISTER_COMPONENT(TopPanelMore);
