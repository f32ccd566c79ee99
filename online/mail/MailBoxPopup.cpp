#include "online/mail/MailBoxPopup.h"

#include <algorithm>
#include <ranges>

#include "online/mail/MailActions.h"
#include "online/mail/MailItem.h"
#include "online/mail/MailManager.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"

void MailBoxPopup::OnCreate() {
    BaseWindow::OnCreate();
    close->onClick.Listen(*this, &MailBoxPopup::Hide);
    delButton->onClick.Listen(*this, &MailBoxPopup::DelAllClick);
    readButton->onClick.Listen(*this, &MailBoxPopup::ClaimAllClick);
    detailClose->onClick.Listen(*this, [this] { detailBg->SetActive(false); });
    readBtn->onClick.Listen(*this, &MailBoxPopup::ClaimClick);
    delBtn->onClick.Listen(*this, &MailBoxPopup::DelClick);
    cdkeyBtn->onClick.Listen(*this, [this] {
        cdkeyView->SetActive(true);
        cdkeyViewInputField->Focus();
    });
    cdkeyViewClose->onClick.Listen(*this, [this] { cdkeyView->SetActive(false); });
    cdkeyViewBtn->onClick.Listen(*this, &MailBoxPopup::CdkeyViewBtnClick);
    list->fill = [this](Object& row, int index) {
        auto& item = row.Get<MailItem>();
        item.InitItem(listed[static_cast<std::size_t>(index)]);
        item.onTap.ListenAnew(*this, [this](const MailConfig& mail) { OnMailTap(mail); });
    };
}

void MailBoxPopup::OnShow() {
    detailBg->SetActive(false);
    cdkeyView->SetActive(false);
    InitList();
    list->ScrollToCell(0);
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::videoMail);
}

void MailBoxPopup::OnClose() {
    BaseWindow::OnClose();
    RedDotSystem::Instance().UpdateRedDotState("Menu_MailButton");
}

void MailBoxPopup::OnFrame() {
    MailManager& box = MailManager::Instance();
    if (std::ranges::any_of(listed, &MailConfig::IsExpired)) {
        box.MatchMailDataTime();
        box.Save();
        InitList();
    }
    // Others come while the box is open.
    if (std::ranges::count_if(box.data.mailDatas, &MailConfig::IsListed) != std::ssize(listed)) InitList();
}

// ---- The list

void MailBoxPopup::InitList() {
    MailManager& box = MailManager::Instance();
    box.SortMailData();
    listed.clear();
    std::ranges::copy_if(box.data.mailDatas, std::back_inserter(listed), &MailConfig::IsListed);
    list->Show(static_cast<int>(listed.size()));
    noMaol->SetActive(listed.empty());
    readButton->LookDisabled(!MailActions::IsAnythingClaimable());
}

void MailBoxPopup::OnMailTap(const MailConfig& mail) {
    if (mail.isVideo && !mail.isReceived) return WatchVideo(mail);
    openedId = mail.id;
    MailActions::Open(openedId);
    InitList();
    ShowDetail();
}

void MailBoxPopup::WatchVideo(const MailConfig& mail) {
    SocialManager::Instance().RewardAdCheckTicket(
        [self = Ref(this), mail](bool isWatched) {
            if (!isWatched) return;
            MailActions::ClaimVideo(mail).Show();
            if (self) self->InitList();
        },
        DTLogEvent::RewardADScene::videoMail.name);
}

void MailBoxPopup::ClaimAllClick() {
    MailActions::ClaimAll().Show();
    InitList();
}

void MailBoxPopup::DelAllClick() {
    MailActions::DeleteAllReceived();
    InitList();
}

void MailBoxPopup::CdkeyViewBtnClick() {
    const std::string code = cdkeyViewInputField->GetText();
    if (code.empty()) return;
    if (!MailManager::Instance().RedeemAll(code)) return MailActions::Redeem(code);  // tells why
    cdkeyViewInputField->SetText("");
    cdkeyView->SetActive(false);
    InitList();
}

// ---- The opened letter

void MailBoxPopup::ShowDetail() {
    const MailConfig* mail = MailManager::Instance().FindMail(openedId);
    const bool isListed = mail && mail->IsListed();  // it may have expired since it was opened
    detailBg->SetActive(isListed);
    if (!isListed) return;
    detailTitleText->SetText(mail->Title());
    detailText->SetText(mail->Message());
    detailScroll->SetNormalizedPosition({0.0f, 1.0f});
    const bool isToClaim = !mail->items.empty() && !mail->isReceived;
    readBtn->GetObject().SetActive(isToClaim);
    delBtn->GetObject().SetActive(!isToClaim);

    constexpr int Slots = 5;
    detaiDown->SetActive(!mail->items.empty());
    detailList->ResetNode();
    for (const ShowRewardData& reward : mail->items | std::views::take(Slots)) {
        RewardShowItem* cell = detailList->AddDisplayItem(reward);
        if (cell && mail->isReceived) cell->SetState(ShowRewardItemState::Done);
    }
}

void MailBoxPopup::ClaimClick() {
    MailActions::Claim(openedId).Show();
    InitList();
    ShowDetail();
}

void MailBoxPopup::DelClick() {
    detailBg->SetActive(false);
    MailActions::Delete(openedId);
    InitList();
}
