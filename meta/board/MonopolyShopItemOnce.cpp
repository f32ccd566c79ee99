#include "meta/board/MonopolyShopItemOnce.h"

#include <string>

#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "meta/board/rules/BoardShop.h"
#include "services/facade/SocialManager.h"
#include "ui/rewards/RewardInfoContainer.h"

void MonopolyShopItemOnce::OnCreate() {
    BaseWindow::OnCreate();
    videoBtn->onClick.Listen(*this, &MonopolyShopItemOnce::OnVideoBtnClicked);
}

void MonopolyShopItemOnce::RefreshRemainTimes() {
    const int left = BoardShop::VideosLeft();
    rewardObjs->AddDisplayItem(BoardShop::VideoRewards());
    remainTimes->SetText(Languages::Translate("Common_TodayTimes") + std::to_string(left));
    GetObject().SetActive(left > 0);
}

void MonopolyShopItemOnce::OnVideoBtnClicked() {
    SocialManager::Instance().RewardAdCheckTicket(
        [self = Ref<MonopolyShopItemOnce>(this)](bool isWatched) {
            if (!isWatched) return;
            BoardShop::TakeVideoRewards().Show();
            if (self) self->RefreshRemainTimes();
        },
        DTLogEvent::RewardADScene::monopolyEventShop.name);
}
