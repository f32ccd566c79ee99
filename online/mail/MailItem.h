#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/mail/MailConfig.h"
#include "ui/pages/BaseWindow.h"

/// A row of the mail box: what the mail is, its title, how long it stays, and one button.
class MailItem final : public BaseWindow {
public:
    void InitItem(const MailConfig& shown);

    /// Sent with the row's mail when one of its buttons is tapped.
    CallBack<const MailConfig&> onTap;

    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowIcon();
    void ShowTimeLeft();

    MailConfig mail;
    int shownTimeLeft = -1;  // days, or seconds for a video mail

    Ref<Image> icon;
    Ref<Text> Num;
    Ref<Text> Message;
    Ref<Text> timeLeft;
    Ref<Text> Received;
    Ref<Button> FreeBtn;
    Ref<Button> ReadBtn;
    Ref<Button> readAgainBtn;

    FIELDS(MailItem, icon, Num, Message, timeLeft, Received, FreeBtn, ReadBtn, readAgainBtn);
};
REGISTER_COMPONENT(MailItem);
