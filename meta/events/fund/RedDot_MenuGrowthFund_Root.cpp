#include "meta/events/fund/RedDot_MenuGrowthFund_Root.h"

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr auto FundBadge = "Menu_MenuGrowthFund_Root";

}  // namespace

void RedDot_MenuGrowthFund_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({BadgeWhen(FundBadge, "", [] {
        return GrowthFundSystem::IsClaimReward() || !PlayerData::Instance().IsReadFunc(Feature::GrowthFund);
    })});
    EventCenter::AddListener(UIEvent::NoobSevenDays_AccountLv, this, &RedDot_MenuGrowthFund_Root::OnLevelUp);
    Update();
}

void RedDot_MenuGrowthFund_Root::Update() {
    RedDotSystem::Instance().UpdateRedDotState(FundBadge);
}
