#include "meta/events/pass/BattlePassSystem.h"

#include <algorithm>
#include <charconv>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/remote/RemoteSettings.h"
#include "core/remote/SeasonTime.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/Globality.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/events/missions/RedDot_MenuDailyMission_Root.h"
#include "services/facade/SocialManager.h"
#include "services/localserver/LocalServer.h"
#include "services/localserver/SeasonCalendar.h"
#include "ui/UIEvent.h"

namespace {

constexpr int MostExtraLevels = 99'999;

OrderedMap<int, BattlePassSeasonData>& SeasonRecords() {
    return PlayerData::Instance().data.battlePassData.passData;
}

/// Reads a number that consists of digits only; -1 for any other text.
int ReadWholeNumber(std::string_view text) {
    int number = -1;
    const char* const end = text.data() + text.size();
    return std::from_chars(text.data(), end, number).ptr == end ? number : -1;
}

}  // namespace

void BattlePassSystem::Init() {
    GetCurrentSeason();  // players who have paid see no ads, even if they never open the pass
}

// ---- Seasons

RemainSeasonTimeData BattlePassSystem::GetCurrentSeason() {
    if (!RemoteConfig()) return {};
    const BattlePassRemoteSettingData& settings = RemoteConfig()->battlePassData;
    RemainSeasonTimeData found;
    const auto choose = [&](const BattlePassSeasonTime& season) {
        const auto remain = FindRemainOf(season);
        if (!remain) return;
        currentSeason = season.season;
        seasonRow = season.row != 0 ? season.row : season.season;
        found = {true, *remain};
    };
    if (const BattlePassSeasonTime* preferred = settings.seasonDic.Find(settings.currentSeason))
        choose(*preferred);
    for (const auto& [key, season] : settings.seasonDic) {
        if (!found.isCurrentSeason) choose(season);
    }
    return found;
}

std::optional<std::chrono::milliseconds> BattlePassSystem::FindRemainOf(const BattlePassSeasonTime& season) {
    const LocalTime now = TimerSvc::GetServerTime();
    const std::optional<LocalTime> start = ReadOnce(season.startTime), end = ReadOnce(season.endTime);
    if (!start || !end || now <= *start || now >= *end) return std::nullopt;
    return *end - now;
}

std::optional<LocalTime> BattlePassSystem::ReadOnce(const std::string& text) {
    if (const auto known = readTimes.find(text); known != readTimes.end()) return known->second;
    const std::optional<LocalTime> time = GetSeasonTimeData(text);
    if (!time) LogWarning("battle pass: \"" + text + "\" is no time, so its season doesn't run");
    return readTimes[text] = time;
}

int BattlePassSystem::CurrentSeason() const {
    return RemoteConfig() ? currentSeason : -1;
}

int BattlePassSystem::RunningSeasonOf(const PlayerDataStruct& game) const {
    const bool hasServer = !RemoteSettingsClient::serviceAddress.starts_with(LocalServer::Address);
    return hasServer ? CurrentSeason() : SeasonCalendar(game, "passDays").Running() + 1;
}

const BattlePassSeason* BattlePassSystem::GetSeasonSheet() const {
    return RemoteConfig() ? DataManager::Instance().GetData<BattlePassSeason>(seasonRow) : nullptr;
}

bool BattlePassSystem::IsUnLockPass() {
    return Tools::IsUnlockFunction(Globality::BattlePassFunctionId) && TimerSvc::CheckServerTime() &&
           GetCurrentSeason().isCurrentSeason && GetSeasonSheet();
}

void BattlePassSystem::LogSeasonEvent(const std::string& text) const {
    if (const BattlePassSeason* season = GetSeasonSheet())
        SocialManager::Instance().LogEvent("Game_BattlePass", season->name + text);
}

// ---- The record

BattlePassSeasonData* BattlePassSystem::GetBattlePassDataBySeason(int season) {
    if (!SeasonRecords().Has(season)) {
        if (!Tools::IsUnlockFunction(Globality::BattlePassFunctionId)) return nullptr;
        SeasonRecords()[season].season = season;
        if (GetCurrentSeason().isCurrentSeason) LogSeasonEvent("_LV1");
        PlayerData::Instance().Save();
    }
    BattlePassSeasonData& record = SeasonRecords()[season];
    const BattlePassExpData real = CalcRealLevel(record.totalExp, season);
    record.level = real.realLevel;
    record.exp = real.exp;
    return &record;
}

int BattlePassSystem::Level() {
    const BattlePassSeasonData* record = PassData();
    return record ? record->level : 0;
}

bool BattlePassSystem::IsGoldPass() {
    const BattlePassSeasonData* record = PassData();
    return record && record->isPayPass;
}

bool BattlePassSystem::IsClaimReward() {
    const BattlePassSeasonData* record = PassData();
    if (!record) return false;
    const int top = std::min(record->level, MaxLevel());
    return record->freeGetProgress < top || (record->isPayPass && record->payGetProgress < top) ||
           CalcRealLevel(record->totalExp, record->season).extraGetGold > 0;
}

// ---- Levels

int BattlePassSystem::MaxLevel() {
    const auto& rows = DataManager::Instance().GetRowDataList<BattlePass>();
    return rows.empty() ? 0 : rows.back().id;
}

const BattlePass* BattlePassSystem::GetBattlePassDataByLevel(int level) {
    return DataManager::Instance().GetData<BattlePass>(std::min(level, MaxLevel()));
}

int BattlePassSystem::GetExpOfLevel(int level) {
    const BattlePass* row = GetBattlePassDataByLevel(level);
    return row ? row->exp : 0;
}

BattlePassExpData BattlePassSystem::CalcRealLevel(int totalExp, int season) {
    BattlePassExpData real{.exp = totalExp};
    for (const BattlePass& row : DataManager::Instance().GetRowDataList<BattlePass>()) {
        if (real.exp < row.exp) continue;
        ++real.realLevel;
        real.exp -= row.exp;
    }
    const int step = GetExpOfLevel(MaxLevel() - 1);  // that of the last row but one, as it has always been
    if (real.realLevel < MaxLevel() || step <= 0) return real;
    real.extraLevel =
        std::clamp((real.exp - 1) / step, 0, MostExtraLevels);  // an exact multiple gives one level less
    real.realLevel += real.extraLevel;
    real.exp -= real.extraLevel * step;
    if (const BattlePassSeasonData* record = SeasonRecords().Find(season))
        real.extraGetGold = std::max(real.extraLevel * step - record->extraGoldProgress, 0);
    return real;
}

void BattlePassSystem::AddBattlePassExp(int exp) {
    if (!IsUnLockPass()) return;
    BattlePassSeasonData& record = *PassData();
    const int before = record.level;
    record.totalExp = Saturate32(std::int64_t{record.totalExp} + exp);
    const int after = PassData()->level;
    PlayerData::Instance().Save();
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshExpBar);
    for (int level = before + 1; level <= after; ++level)
        LogSeasonEvent("_LV" + std::to_string(level));
}

void BattlePassSystem::UpgradePassLevel(int upLevel) {
    for (int step = 0; step < upLevel && IsUnLockPass(); ++step)
        AddBattlePassExp(GetExpOfLevel(PassData()->level + 1));
}

// ---- The paid track

const ShopSheet* BattlePassSystem::FindShop(PassType type) const {
    const BattlePassSeason* season = GetSeasonSheet();
    if (!season) return nullptr;
    return DataManager::Instance().GetData<ShopSheet>(
        ReadWholeNumber(type == PassType::High ? season->highPayId : season->normalPayId));
}

bool BattlePassSystem::EndsInterstitials() {
    return PlayerData::Instance().data.abControl != 0;
}

void BattlePassSystem::UnLockPayPass(PassType passType) {
    const auto open = [&] {
        if (!IsOnSale()) return;
        const bool isHigh = passType == PassType::High;
        const int before = PassData()->level;
        PassData()->isPayPass = true;
        PassData()->paidLevels =
            isHigh ? Globality::BattlePassHighUpLevel : Globality::BattlePassNormalUpLevel;
        UpgradePassLevel(PassData()->paidLevels);
        const std::string& product = isHigh ? GetSeasonSheet()->highPayId : GetSeasonSheet()->normalPayId;
        LogSeasonEvent("_item" + product + "_LV" + std::to_string(before));
    };
    Settle({.mark = open, .hasCloudCopy = true});
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshPassView);
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    EventCenter::Broadcast(UIEvent::BattlePass_PaymentPass);
    RedDot_MenuDailyMission_Root::UpdateAll();  // missions of the pass now pay their rewards
}
