#include "meta/events/idle/QuickAFKBonusPopup.h"

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "meta/events/idle/IdleRewards.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

namespace {

void ShowUsesLeft(Button& button, Text& residue, int left) {
    residue.SetText(Languages::Translate("Common_TodayTimes") + std::to_string(left));
    button.SetInteractable(left > 0);
}

}  // namespace

void QuickAFKBonusPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    videoGetBtn->onClick.Listen(*this, &QuickAFKBonusPopup::VideoQuickClick);
    gemGetBtn->onClick.Listen(*this, &QuickAFKBonusPopup::GemQuickClick);
}

void QuickAFKBonusPopup::OnShow() {
    ShowOffer();
}

void QuickAFKBonusPopup::OnClose() {
    BaseWindow::OnClose();
    RedDotSystem::Instance().UpdateRedDotState("AFK_QGet_Root");
}

void QuickAFKBonusPopup::ShowOffer() {
    ShowUsesLeft(*videoGetBtn, *videoResidue, IdleRewards::VideoUsesLeft());
    ShowUsesLeft(*gemGetBtn, *gemResidue, IdleRewards::GemUsesLeft());
    const int price = IdleRewards::GetCurConsumeGem();
    gemCostText->SetText(
        Tools::GetShowColor(PlayerData::Instance().GetGemCount(), price, std::to_string(price)));
    rdc->AddDisplayItem(IdleRewards::PrepareQuickOffer());
}

void QuickAFKBonusPopup::VideoQuickClick() {
    const auto RewardADHandle = [page = Ref<QuickAFKBonusPopup>(this)](bool isWatched) {
        if (!isWatched) return;
        IdleRewards::TakeQuickAfterVideo().Show();
        if (page) page->ShowOffer();
    };
    SocialManager::Instance().RewardAdCheckTicket(RewardADHandle,
                                                  DTLogEvent::RewardADScene::quickAfkBouns.name);
}

void QuickAFKBonusPopup::GemQuickClick() {
    if (const int missing = IdleRewards::GetCurConsumeGem() - PlayerData::Instance().GetGemCount();
        missing > 0) {
        GUIManager::Instance().ShowAcquisitionRoutePopup(AcquisitionType::Gem, missing,
                                                         {UIName::QuickAFKBonusPopup, UIName::AFKBonusPopup});
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
    }
    IdleRewards::TakeQuickForGems().Show();
    ShowOffer();
}
