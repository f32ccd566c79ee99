#include "meta/events/idle/IdleRewards.h"

#include <algorithm>
#include <string>

#include "core/time/TimerSvc.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/RewardSheets.h"
#include "engine/base/Numbers.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

AFKData& IdleRecord() {
    return PlayerData::Instance().GetAFKData();
}

std::vector<ShowRewardData> WithMonthlyBonus(const RewardMap& plain) {
    const float factor = 1.0f + PlayerData::Instance().GetTotalMonthlyCardBonusValue().afkBounsRate;
    std::vector<ShowRewardData> rewards = Tools::ChangeToRewardDataList(plain);
    for (ShowRewardData& reward : rewards)
        reward.rdValue = Floor(factor * static_cast<float>(reward.rdValue));
    return rewards;
}

bool IsOfThisTier(const RewardMap& offer) {
    const auto* gold = offer.Find(static_cast<int>(ShowRewardType::Gold));
    const int* amount = gold ? gold->Find(0) : nullptr;
    return amount && *amount == AFKCalcBonus::QUICK_BONUS_COUNT * AFKCalcBonus::GetRewardDataModel().gold;
}

Receipt TakeQuick(int AFKData::*uses, int usesLeft, int gems) {
    if (usesLeft < 1) return {};
    const std::vector<ShowRewardData> offer = IdleRewards::PrepareQuickOffer();
    DTLogEvent::Details bought;
    for (const ShowRewardData& reward : offer)
        bought.push_back(std::string(NameOf(reward.rewardType)) + "_" + std::to_string(reward.rdKey) + "_" +
                         std::to_string(reward.rdValue));
    return Settle({
        .source = DTLogEvent::common_source::afk,
        .rewards = offer,
        .charge =
            [&] {
                return gems == 0 || PlayerData::Instance().CostGem(
                                        gems, DTLogEvent::gem_spend_source::quickAFKBonus, bought);
            },
        .mark =
            [&] {
                ++(IdleRecord().*uses);
                IdleRecord().qabk.Clear();
            },
        .afterGrant =
            [] {
                DailyMissionManager::ReportProgress(DailyMissionType::QuickAFKBonus, 1);
                MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine::Mission4);
                RedDotSystem::Instance().UpdateParentToChildNode("AFK_QGet_Root");
            },
    });
}

}  // namespace

std::vector<ShowRewardData> IdleRewards::GetGathered() {
    return WithMonthlyBonus(IdleRecord().abk);
}

Receipt IdleRewards::Collect() {
    AFKCalcBonus::AccumulateAFKReward();
    if (IdleRecord().abk.IsEmpty()) return {};
    const auto hours = std::chrono::floor<std::chrono::hours>(AFKCalcBonus::GetAFKTime());
    SocialManager::Instance().LogEvent("Game_AFK", "AFK_time" + std::to_string(hours.count()));
    return Settle({
        .source = DTLogEvent::common_source::afk,
        .rewards = GetGathered(),
        .mark =
            [] {
                AFKData& idle = IdleRecord();
                idle.abk.Clear();
                idle.ac = 0;
                idle.afkt = Truncate64(TimerSvc::serverTime);
            },
        .afterGrant = [] { RedDotSystem::Instance().UpdateRedDotState("AFK_Get_Root"); },
    });
}

std::vector<ShowRewardData> IdleRewards::PrepareQuickOffer() {
    if (!IsOfThisTier(IdleRecord().qabk)) {
        RewardMap offer;
        AFKCalcBonus::GenerateQuickAFKBonus(offer);
        IdleRecord().qabk = std::move(offer);
        PlayerData::Instance().Save();
    }
    return WithMonthlyBonus(IdleRecord().qabk);
}

int IdleRewards::VideoUsesLeft() {
    return std::clamp(VIDEO_COUNT_LIMIT - IdleRecord().videoQBC, 0, VIDEO_COUNT_LIMIT);
}

int IdleRewards::GemUsesLeft() {
    return std::max(PlayerData::Instance().GetQuickAFKgemCountLimit() - IdleRecord().gemQBC, 0);
}

int IdleRewards::GetCurConsumeGem() {
    const int use = std::min(IdleRecord().gemQBC + 1, PlayerData::Instance().GetQuickAFKgemCountLimit());
    return GEM_START_COUNT * std::max(use, 1);
}

Receipt IdleRewards::TakeQuickAfterVideo() {
    const Receipt receipt = TakeQuick(&AFKData::videoQBC, VideoUsesLeft(), 0);
    if (!receipt) return receipt;
    const std::string use = std::to_string(IdleRecord().videoQBC);
    SocialManager::Instance().LogEvent("Game_AFK", "videoQuick" + use);
    IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", "AFKQuick" + use);
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::AFKQuick);
    return receipt;
}

Receipt IdleRewards::TakeQuickForGems() {
    const Receipt receipt = TakeQuick(&AFKData::gemQBC, GemUsesLeft(), GetCurConsumeGem());
    if (receipt)
        SocialManager::Instance().LogEvent("Game_AFK", "gemQuick" + std::to_string(IdleRecord().gemQBC));
    return receipt;
}
