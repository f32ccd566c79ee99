#include "core/time/DailyTimer.h"

#include "core/boot/SceneRegistry.h"
#include "core/time/Packs.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/WorkList.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "ui/badges/RedDotSystem.h"

using namespace std::chrono_literals;
using std::chrono::milliseconds;

namespace {

constexpr float DecideInterval = 0.5f;  // seconds
constexpr float SaveInterval = 10.0f;

Ref<DailyTimer> instance;

milliseconds Now() {
    return milliseconds(Truncate64(TimerSvc::serverTime));
}

milliseconds LengthOf(DailyTimer::DailyType type) {
    return type == DailyTimer::DailyType::DailyMission ? milliseconds(24h) : milliseconds(7 * 24h);
}

milliseconds LengthOfPeriod(int period) {
    switch (period) {
        case 0:
            return 24h;
        case 1:
            return 7 * 24h;
        default:
            return 30 * 24h;
    }
}

/// Returns the last moment at which the pack can be bought.
milliseconds EndOf(const PackSheet& pack, std::int64_t start) {
    return milliseconds(start) + std::chrono::hours(pack.TimeLimit);
}

milliseconds Residue(const PackSheet* pack, std::int64_t start) {
    if (!pack || !TimerSvc::CheckServerTime()) return 0ms;
    return std::max(milliseconds(0), EndOf(*pack, start) - Now());
}

}  // namespace

DailyTimer* DailyTimer::FindInstance() {
    return instance.Get();
}

void DailyTimer::OnCreate() {
    instance = this;
    DropInvalidPacks();
    DecideAll();
    GetObject().MakePersistent();
}

void DailyTimer::DropInvalidPacks() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    const auto packs = data.timeLimitPack;
    for (const auto& [id, start] : packs) {
        if (!FindPack(id)) data.timeLimitPack.Remove(id);
    }
    const auto assistPacks = data.cardAssistPacks;
    for (const auto& [trap, pack] : assistPacks) {
        if (!FindPack(pack.stId)) data.cardAssistPacks.Remove(trap);
    }
}

void DailyTimer::OnFrame() {
    const float seconds = Time().realDelta;
    PlayerData::Instance().dayPlayTimeData.dayPlayTime += seconds;
    tempSaveClock += seconds;
    if (tempSaveClock >= SaveInterval) {
        tempSaveClock = 0.0f;
        PlayerData::Instance().SaveDayData();
    }
    intervalTick += seconds;
    if (intervalTick < DecideInterval) return;
    intervalTick = 0.0f;
    DecideAll();
    MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine::Mission2);
}

void DailyTimer::DecideAll() {
    if (!TimerSvc::CheckServerTime()) return;
    PlayerData::Instance().FollowClock();
    RenewCycles();
    ExpirePacks();
    RestartPeriods();
}

void DailyTimer::ForceReset() {
    for (CallBack<>& updates : dailyUpdates)
        updates = {};
    pushItemList.clear();
    prePushBreakCardList.clear();
    prePushCardListd.clear();
    DropInvalidPacks();
    DecideAll();
}

// ---- Daily missions and the flash sale

void DailyTimer::AddDailyUpdateCallback(DailyType type, const CallBack<>& action) {
    dailyUpdates[static_cast<int>(type)] += action;
}
void DailyTimer::RemoveDailyUpdateCallback(DailyType type, const CallBack<>& action) {
    dailyUpdates[static_cast<int>(type)] -= action;
}

std::int64_t DailyTimer::StartOf(DailyType type) const {
    PlayerData& player = PlayerData::Instance();
    return type == DailyType::DailyMission ? player.GetDailyMissionData().dailyMissionTime
                                           : player.data.flashSaleData.CDTime;
}

void DailyTimer::RenewCycles() {
    const milliseconds now = Now();
    for (const DailyType type : {DailyType::DailyMission, DailyType::FlashSale}) {
        if (now < milliseconds(StartOf(type)) + LengthOf(type)) continue;
        // Both of these store the start of today, so the next renewal comes at a midnight, however many days
        // were missed.
        if (type == DailyType::DailyMission) {
            DailyMissionManager::Instance().DynamicUpdateMission();
        } else {
            PlayerData::Instance().UpdateFlashSale();
            RedDotSystem::Instance().UpdateRedDotState("Menu_FlashSale_Root");
        }
        dailyUpdates[static_cast<int>(type)]();
    }
}

milliseconds DailyTimer::GetDailyUpdateTime(DailyType type) const {
    return milliseconds(StartOf(type)) + LengthOf(type) - Now();
}

// ---- Packs

void DailyTimer::ExpirePacks() {
    PlayerData& player = PlayerData::Instance();
    const milliseconds now = Now();
    WorkList<int> packs;
    for (const auto& [id, start] : player.data.timeLimitPack) {
        const PackSheet* row = FindPack(id);
        if (row && id != NewbiePack && EndOf(*row, start) < now) packs.push_back(id);
    }
    WorkList<TrapType> assistPacks;
    for (const auto& [trap, pack] : player.data.cardAssistPacks) {
        const PackSheet* row = FindPack(pack.stId);
        if (row && EndOf(*row, pack.time) < now) assistPacks.push_back(trap);
    }
    for (const int id : packs)
        player.RemoveTLPack(id);
    for (const TrapType trap : assistPacks)
        player.RemoveCaPack(trap);
    if (!packs.empty() || !assistPacks.empty())
        RedDotSystem::Instance().UpdateRedDotState("Store_GiftBag_Root");
}

milliseconds DailyTimer::GetTLPackResidueTime(int sheetId) const {
    return Residue(FindPack(sheetId), PlayerData::Instance().GetTLPackTime(sheetId));
}

milliseconds DailyTimer::GetCAPackResidueTime(TrapType trap) const {
    const CardAssistPack* pack = PlayerData::Instance().GetCAPack(trap);
    return pack ? Residue(FindPack(pack->stId), pack->time) : 0ms;
}

// ---- Periodic gifts

void DailyTimer::RestartPeriods() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    const milliseconds now = Now();
    const auto isOver = [&](int period) {
        const PeriodicGiftPackData* gifts = data.periodicGiftPackDic.Find(period);
        return gifts && now >= milliseconds(gifts->timer) + LengthOfPeriod(period);
    };
    // The purchase counters use the periods as they were, so they are reset before the periods move on.
    if (isOver(0)) data.isPurchase = false;
    if (isOver(2)) PlayerData::Instance().ClearPurchaseDays();
    bool isAnyRestarted = false;
    for (auto& [period, gifts] : data.periodicGiftPackDic) {
        if (!isOver(period)) continue;
        gifts.timer = TimerSvc::GetTodayMillisecond();
        for (auto& [index, gift] : gifts.periodicGiftSignInDic)
            gift.purchaseCount = 0;
        isAnyRestarted = true;
    }
    if (isAnyRestarted) RedDotSystem::Instance().UpdateRedDotState("Menu_PeriodicGift");
}

milliseconds DailyTimer::GetPeriodcGiftTime(int period) const {
    const PeriodicGiftPackData* gifts = PlayerData::Instance().data.periodicGiftPackDic.Find(period);
    return gifts ? milliseconds(gifts->timer) + LengthOfPeriod(period) - Now() : 0ms;
}
