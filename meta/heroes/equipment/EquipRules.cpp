#include "meta/heroes/equipment/EquipRules.h"

#include <algorithm>
#include <string>

#include "data/formulas/CalcUtility.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "engine/system/Languages.h"
#include "online/ranking/RankingSystem.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"

void EquipRefund::AddLevelsOf(const BaseEquipItem& item) {
    if (item.Level < 2) return;
    gold += CalcUtility::CalculatCoin(item);
    blueprints[EquipRules::RowOf(item).area] += CalcUtility::CalculatBlueprint(item);
}

const Equipment& EquipRules::RowOf(const BaseEquipItem& item) {
    return NeededRow<Equipment>(PlayerData::GetEquipmentID(item.Id));
}

int EquipRules::GradeScore(const BaseEquipItem& item) {
    return static_cast<int>(item.Quality) * 10 + item.Star;
}

float EquipRules::BonusOf(const BaseEquipItem& item) {
    return PlayerData::GetEquipAtkByLevel(RowOf(item), item.Quality, item.Level);
}

bool EquipRules::IsUpgradable(const BaseEquipItem& item) {
    const PlayerData& player = PlayerData::Instance();
    return item.Level < PlayerData::GetMaxLevel(item) &&
           player.CampareGold(CalcUtility::CalculateEquipUpGradeConsume(item.Level)) &&
           player.CampareBlueprint(RowOf(item).area,
                                   CalcUtility::CalculateEquipUpGradeConsumeBlueprite(item.Level));
}

bool EquipRules::IsOwned(const BaseEquipItem& item) {
    return std::ranges::any_of(PlayerData::Instance().data.equipAll,
                               [&item](const EquipItem& owned) { return owned.get() == &item; });
}

bool EquipRules::HasStars(const BaseEquipItem& item) {
    return item.Quality >= QualityState::Purple && item.Star > 0;
}

EquipItem EquipRules::FindWorn(int area) {
    for (const auto& [id, item] : PlayerData::Instance().data.curEquip) {
        if (RowOf(*item).area == area) return item;
    }
    return nullptr;
}

void EquipRules::Wear(const EquipItem& item) {
    if (const EquipItem worn = FindWorn(RowOf(*item).area)) worn->apparel = ApparelState::NotEquipped;
    item->apparel = ApparelState::Equipped;
    TellChange();
}

void EquipRules::TakeOff(const EquipItem& item) {
    item->apparel = ApparelState::NotEquipped;
    TellChange();
}

int EquipRules::GetMarNum(const BaseEquipItem& item) {
    int total = 0;
    for (int star = 0; star < item.Star; ++star) {
        const Compose* step =
            DataManager::Instance().GetComposeSheetByQuality(static_cast<int>(item.Quality) * 10 + star + 1);
        if (!step || step->area < 1 || step->area > 5) continue;
        const bool tookItsLike = step->area <= 3 && star > 0;  // each of them cost as much
        total = tookItsLike ? total * (step->minQuality + 1) : total + step->minQuality;
    }
    return total;
}

EquipRefund EquipRules::Demote(BaseEquipItem& item) {
    if (!IsOwned(item)) return {};
    EquipRefund refund;
    refund.AddLevelsOf(item);
    Settle({.mark = [&] { PlayerData::Instance().Demotion(item); }, .afterGrant = TellChange});
    return refund;
}

EquipRefund EquipRules::ReduceQuality(BaseEquipItem& item) {
    PlayerData& player = PlayerData::Instance();
    EquipRefund refund;
    Settle({.check = [&] { return IsOwned(item) && HasStars(item); },
            .mark =
                [&] {
                    const int materials = GetMarNum(item);
                    SocialManager::Instance().LogEvent(
                        "Game_Equipment",
                        Languages::Format("Equipment_ID{0}_Lv{1}_curQuality{2}{3}_Degradation_times{4}",
                                          {std::to_string(RowOf(item).id), std::to_string(item.Level),
                                           std::string(NameOf(item.Quality)), std::to_string(item.Star),
                                           std::to_string(++player.data.degradationCount)}));
                    player.SetCompoundMar(static_cast<int>(item.Quality), RowOf(item).area, materials);
                    item.Star = 0;
                    refund = Demote(item);
                    refund.materials = materials;
                }});
    return refund;
}

void EquipRules::TellChange() {
    PlayerData& player = PlayerData::Instance();
    player.data.RebuildEquip();
    player.RefreshCompounded();
    RankingSystem::CalcFighting(true);
    player.Save();
    player.equipRefreshUI();
    RedDotSystem::Instance().UpdateParentToChildNode("Equipment_Upgrade_Root");
}
