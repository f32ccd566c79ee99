#include <algorithm>
#include <array>
#include <iterator>
#include <map>
#include <set>
#include <utility>

#include "core/EventCenter.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

using namespace DTLogEvent;

namespace {

constexpr std::size_t MostItems = 500;
constexpr int MostBlueprints = 99'999'999;

std::string SheetIdOf(const BaseEquipItem& item) {
    return std::to_string(PlayerData::GetEquipmentID(item.Id));
}

std::string QualityOf(const BaseEquipItem& item) {
    return std::string(NameOf(item.Quality));
}

int AreaOf(const BaseEquipItem& item) {
    const Equipment* const row = PlayerData::GetEquipmentByEquipId(item.Id);
    return row ? row->area : 0;
}

void ReportLevelsGained(int levels) {
    AchievementSystem::CheckAchievements(
        LogicType::outEquipmentImprove,
        AchievementSystem::OutEquipmentImproveLogicStruct{.upGradeCount = levels});
}

/// Adds to an entry that lives only while it holds something.
void ChangeHeld(OrderedMap<int, int>& map, int key, int change) {
    int& held = map[key];
    // Full stores take no more, but a spending always counts.
    if (change < 0 || held < MostBlueprints) held = Saturate32(std::int64_t{held} + change);
    if (held < 1) map.Remove(key);
}

}  // namespace

const Equipment* PlayerData::GetEquipmentByEquipId(int id) {
    return DataManager::Instance().GetData<Equipment>(GetEquipmentID(id));
}

void PlayerData::SetEquip(int sheetId, QualityState quality, Source source) {
    auto item = std::make_shared<BaseEquipItem>();
    item->Id = sheetId - GetEquipmentID(0);
    item->Quality = quality;
    data.equipAll.push_back(item);
    RefreshCompounded();
    EventCenter::Broadcast(UIEvent::NoobSevenDays_EquipmentGain);
    std::vector<int>& met = data.handBookStruct.equipmentMet;
    if (std::ranges::find(met, sheetId) == met.end()) met.push_back(sheetId);
    Logresource_get(resource_type::equipment, source, 1, {std::to_string(sheetId), QualityOf(*item)});
    RedDotSystem::Instance().UpdateRedDotState("Equip_Compound_Root");
    Save();
    AchievementSystem::CheckAchievements(
        LogicType::resourceGain,
        AchievementSystem::ResourceGainLogicStruct{.resourceType = AchievementSystem::ResourceType::equipment,
                                                   .quality = quality});
}

void PlayerData::RemoveEquip(const EquipItem& item, Source source) {
    const EquipItem removed = item;  // the argument may lie in the list
    std::erase(data.equipAll, removed);
    Logresource_spend(resource_type::equipment, source, 1,
                      {std::to_string(removed->Id), std::to_string(removed->Level), QualityOf(*removed)});
}

bool PlayerData::BackpackDetection() {
    if (data.equipAll.size() < MostItems) return false;
    GUIManager::Instance().ShowUI(UIName::EquipmentBackpackFull);
    return true;
}

/// Items that come back are worn again, unless something else is by now.
void PlayerData::SetUnknownEquipAside() {
    std::vector<EquipItem> items = std::exchange(data.equipAll, {});
    std::ranges::move(std::exchange(data.equipAside, {}), std::back_inserter(items));
    std::set<int> wornAreas;
    for (EquipItem& item : items) {
        const Equipment* const row = GetEquipmentByEquipId(item->Id);
        if (row && item->apparel == ApparelState::Equipped && !wornAreas.insert(row->area).second)
            item->apparel = ApparelState::NotEquipped;
        (row ? data.equipAll : data.equipAside).push_back(std::move(item));
    }
    data.RebuildEquip();
    if (!data.equipAside.empty())
        LogWarning("pieces of equipment without a row, set aside until they have one: " +
                   std::to_string(data.equipAside.size()));
}

// ---- Blueprints and merge materials

int PlayerData::GetBlueprint(int area) const {
    const int* const held = data.blueprint.Find(area);
    return held ? *held : 0;
}

bool PlayerData::CampareBlueprint(int area, int count) const {
    const int* const held = data.blueprint.Find(area);
    return held && *held >= count;
}

void PlayerData::SetBlueprint(int area, int change, Source source) {
    if (change == 0) return;
    ChangeHeld(data.blueprint, area, change);
    const auto report = change < 1 ? Logresource_spend : Logresource_get;
    report(resource_type::equipmentBluePrint, source, change, {std::to_string(area)});
    RedDotSystem::Instance().UpdateRedDotState("Equipment_Upgrade_Root");
}

int PlayerData::GetCompoundMar(int quality, int area) const {
    const int* const held = data.compoundMar.Find(area + quality * 10);
    return held ? *held : 0;
}

void PlayerData::SetCompoundMar(int quality, int area, int change) {
    if (change != 0) ChangeHeld(data.compoundMar, area + quality * 10, change);
}

// ---- What an item is worth

int PlayerData::GetMaxLevel(const BaseEquipItem& item) {
    constexpr std::array levels{10, 20, 30, 40, 70};
    const auto quality = static_cast<std::size_t>(item.Quality);
    return quality < levels.size() ? levels[quality] + item.Star * 10 : 0;
}

float PlayerData::GetEquipAtkByLevel(const Equipment& row, QualityState quality, int level) {
    const float steps = static_cast<float>(level - 1);
    switch (quality) {
        case QualityState::Gray:
            return row.basicArg1 + row.basicBonus1 * steps;
        case QualityState::Green:
            return row.basicArg2 + row.basicBonus2 * steps;
        case QualityState::Blue:
            return row.basicArg3 + row.basicBonus3 * steps;
        case QualityState::Purple:
            return row.basicArg4 + row.basicBonus4 * steps;
        case QualityState::Golden:
            return row.basicArg5 + row.basicBonus5 * steps;
    }
    return 0.0f;
}

int PlayerData::UnlockEntry(const BaseEquipItem& item) {
    return std::clamp(static_cast<int>(item.Quality) - static_cast<int>(QualityState::Blue), -1, 2);
}

// ---- Levels

void PlayerData::Upgrade(BaseEquipItem& item) {
    const int gold = CalcUtility::CalculateEquipUpGradeConsume(item.Level);
    const int blueprints = CalcUtility::CalculateEquipUpGradeConsumeBlueprite(item.Level);
    const int area = AreaOf(item);
    if (item.Level >= GetMaxLevel(item) || !CampareGold(gold) || !CampareBlueprint(area, blueprints)) return;

    const int level = item.Level + 1;
    if (!CostGold(gold, gold_spend_source::equipmentUpgrade,
                  {std::to_string(item.Id), std::to_string(level)}))
        return;
    item.Level = level;
    SetBlueprint(area, -blueprints, equipment_blueprint_get_source::lvup);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_EquipmentUpGrade);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_EquipmentLvTo);
    ReportLevelsGained(1);
    if (level % 10 == 0) ReportMilestone(item);
    EndUpgrade();
    if (level % 10 == 0) {  // analytics counts each of them twice, and compares with years of such numbers
        SocialManager::Instance().LogEvent(
            "Game_Equipment", "Equipment_ID" + SheetIdOf(item) + "_curQuality*" + QualityOf(item) + "_lv" +
                                  std::to_string(level) + "*_times*" + std::to_string(++data.levelCount));
    }
}

void PlayerData::UpgradeAll(BaseEquipItem& item) {
    const int area = AreaOf(item), most = GetMaxLevel(item);
    int gold = 0, blueprints = 0, level = item.Level;
    while (level < most) {
        const int nextGold = gold + CalcUtility::CalculateEquipUpGradeConsume(level);
        const int nextBlueprints = blueprints + CalcUtility::CalculateEquipUpGradeConsumeBlueprite(level);
        if (!CampareGold(nextGold) || !CampareBlueprint(area, nextBlueprints)) break;
        gold = nextGold;
        blueprints = nextBlueprints;
        ++level;
        EventCenter::Broadcast(UIEvent::NoobSevenDays_EquipmentUpGrade);
    }
    if (level == item.Level) return;
    if (!CostGold(gold, gold_spend_source::RoleUpgrade, {std::to_string(item.Id), std::to_string(level)}))
        return;

    ReportLevelsGained(level - item.Level);
    item.Level = level;
    SetBlueprint(area, -blueprints, equipment_blueprint_get_source::lvup);
    if (level > 9) ReportMilestone(item);
    EndUpgrade();
}

void PlayerData::Demotion(BaseEquipItem& item) {
    if (item.Level < 2) return;
    const int gold = CalcUtility::CalculatCoin(item);
    const int blueprints = CalcUtility::CalculatBlueprint(item);
    const int level = std::exchange(item.Level, 1);
    AddGoldCount(gold, gold_get_source::equipDemotion);
    SetBlueprint(AreaOf(item), blueprints, equipment_blueprint_get_source::lvdown);
    SocialManager::Instance().LogEvent(
        "Game_Equipment", "Equipment_ID" + SheetIdOf(item) + "_Lv" + std::to_string(level) + "_curQuality" +
                              QualityOf(item) + std::to_string(item.Star) + "_Demotion_times" +
                              std::to_string(++data.demotionCount));
    EndUpgrade();
}

void PlayerData::ReportMilestone(const BaseEquipItem& item) {
    SocialManager::Instance().LogEvent("Game_Equipment", "Equipment_ID" + SheetIdOf(item) + "_curQuality" +
                                                             QualityOf(item) + std::to_string(item.Star) +
                                                             "_lv" + std::to_string(item.Level / 10 * 10) +
                                                             "_times" + std::to_string(++data.levelCount));
}

void PlayerData::EndUpgrade() {
    Save();
    RankingSystem::CalcFighting(true);
    equipRefreshUI();
}

// ---- Qualities and merging

void PlayerData::UpgradeQuality(BaseEquipItem& item) {
    if (item.Quality < QualityState::Purple) {
        item.Quality = static_cast<QualityState>(static_cast<int>(item.Quality) + 1);
    } else if (item.Quality == QualityState::Purple && item.Star >= 2) {
        item.Quality = QualityState::Golden;
        item.Star = 0;
    } else if (item.Star < 4) {
        ++item.Star;
    }
    RankingSystem::CalcFighting(false);
}

void PlayerData::PromoteQuality(BaseEquipItem& item) {
    UpgradeQuality(item);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_EquipmentCombine);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_EquipmentGain);
    Logresource_get(resource_type::equipment, equipment_get_source::combine, 1,
                    {std::to_string(item.Id), std::to_string(item.Level), QualityOf(item)});
    AchievementSystem::CheckAchievements(
        LogicType::outEquipmentImprove,
        AchievementSystem::OutEquipmentImproveLogicStruct{
            .outEquipmentImproveType = AchievementSystem::OutEquipmentImproveType::comBine,
            .combineCount = 1});
}

void PlayerData::CopyItem(const BaseEquipItem& from, BaseEquipItem& to) {
    to.Id = from.Id;
    to.Quality = from.Quality;
    to.Star = from.Star;
    to.Level = from.Level;
}

namespace {

/// How many items there are of each kind that a merge can ask for.
struct MergeStock {
    std::map<std::array<int, 4>, int> items;  // by id, quality, stars and area
    const OrderedMap<int, int>& materials;    // by area + quality x 10; they stand for items without stars

    explicit MergeStock(const PlayerDataStruct& data) : materials(data.compoundMar) {
        for (const EquipItem& item : data.equipAll) {
            ++items[{item->Id, static_cast<int>(item->Quality), item->Star, AreaOf(*item)}];
        }
    }
    int Count(auto isWanted) const {
        int count = 0;
        for (const auto& [kind, held] : items)
            count += isWanted(kind[0], kind[1], kind[2], kind[3]) ? held : 0;
        for (const auto& [key, held] : materials)
            count += isWanted(-1, key / 10, 0, key % 10) ? held : 0;
        return count;
    }
};

/// The item itself is among those that are counted, unless a rule asks for items without stars and it has
/// some.
bool CanMerge(const BaseEquipItem& item, const Compose& rule, const MergeStock& stock) {
    const int q = static_cast<int>(item.Quality), a = AreaOf(item);
    const int needed = rule.minQuality + (rule.area >= 4 && item.Star > 0 ? 0 : 1);
    switch (rule.area) {
        case 1:
            return stock.Count([&](int id, int quality, int stars, int) {
                return id == item.Id && quality == q && stars == item.Star;
            }) >= needed;
        case 2:
            return stock.Count([&](int, int quality, int stars, int area) {
                return quality == q && stars == item.Star && area == a;
            }) >= needed;
        case 3:
            return stock.Count([&](int, int quality, int, int area) { return quality == q && area == a; }) >=
                   needed;
        case 4:
            return stock.Count([&](int, int quality, int stars, int area) {
                return quality == q && stars == 0 && area == a;
            }) >= needed;
        case 5:
            return stock.Count([&](int, int quality, int stars, int) {
                return quality == q && stars == 0;
            }) >= needed;
        default:
            return item.IsCompounded;
    }
}

}  // namespace

void PlayerData::RefreshCompounded() {
    const MergeStock stock(data);
    for (const EquipItem& item : data.equipAll) {
        const int key = item->Star + static_cast<int>(item->Quality) * 10 + 1;
        const Compose* const rule = DataManager::Instance().GetComposeSheetByQuality(key);
        item->IsCompounded = rule && !item->IsFullyGrown() && CanMerge(*item, *rule, stock);
    }
}
