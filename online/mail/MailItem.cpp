#include "online/mail/MailItem.h"

#include <algorithm>

#include "core/Tools.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "ui/pages/NodePath.h"

void MailItem::OnCreate() {
    BaseWindow::OnCreate();
    // Sends a copy of the mail, because a listener may fill this row with another one.
    for (const Ref<Button>& button : {FreeBtn, ReadBtn, readAgainBtn})
        button->onClick.Listen(*this, [this] { onTap(MailConfig(mail)); });
}

void MailItem::OnFrame() {
    if (shownTimeLeft >= 0) ShowTimeLeft();
}

void MailItem::InitItem(const MailConfig& shown) {
    NodePath::LinkNode(*this);
    mail = shown;
    GetObject().Get<Image>().SetSprite(mail.isReceived ? "interface/kit/row_done" : "interface/kit/row");
    ShowIcon();
    Message->SetText(mail.Title());
    shownTimeLeft = -1;
    ShowTimeLeft();
    FreeBtn->GetObject().SetActive(!mail.isReceived && mail.isVideo);
    ReadBtn->GetObject().SetActive(!mail.isReceived && !mail.isVideo);
    readAgainBtn->GetObject().SetActive(mail.isReceived);
    Received->SetTerm(mail.items.empty() ? "Common_AlreadyRead" : "Common_Received");
}

void MailItem::ShowIcon() {
    const bool isGems = mail.isVideo && !mail.items.empty();
    const char* const letter = mail.isReceived ? "mail_read" : "mail";
    icon->SetSprite(std::string("interface/icons/") + (isGems               ? "gem"
                                                       : mail.items.empty() ? letter
                                                                            : "gift"));
    icon->color.a = mail.isReceived ? 0.7f : 1.0f;
    Num->SetText(isGems ? "×" + std::to_string(mail.items.front().rdValue) : "");
}

void MailItem::ShowTimeLeft() {
    const int left = std::max(mail.isVideo ? Truncate(mail.TimeLeft() * 60.0) : Ceiling(mail.TimeLeft()), 0);
    if (std::exchange(shownTimeLeft, left) == left) return;
    TextParameters time;
    time["EXPIRES_TIME"] = mail.isVideo ? Tools::FormatTime(left * std::int64_t{1000}) : std::to_string(left);
    timeLeft->SetText(Languages::Translate(mail.isVideo ? "Common_ExpiresTime" : "Common_ExpiresDay", time));
}
