#include "online/ranking/FightingValue.h"

#include <algorithm>
#include <array>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/CardSheets.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/ModeSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"

namespace {

// Rows of `CECalc`, which hold the weights. `ce_role` and the entries of `ce_roleSkill` are each the first
// row of several: the hero's quality is added to them.
constexpr std::array ce_card{14505, 14501, 14502, 14503, 14504};  // by the card's grade
constexpr int ce_role = 14511;
constexpr std::array ce_roleSkill{14521, 14531, 14541, 14551};  // by the skill's slot
constexpr int ce_talent = 14561, ce_quantityBonus = 14571, ce_qualityBonus = 14572;
constexpr int ce_trapAttack = 14581, ce_roleHp = 14582;
constexpr int ce_atk = 14591, ce_cd = 14592;
constexpr std::array ce_equipment{std::pair{QualityState::Blue, 14593},
                                  std::pair{QualityState::Purple, 14594},
                                  std::pair{QualityState::Golden, 14595}};  // for that quality and above

std::int64_t WeightOf(int row) {
    return NeededRow<CECalc>(row).CEUnit;
}

std::int64_t PowerOfCards(const PlayerData& player) {
    std::int64_t power = 0;
    for (int type = 0; type < TrapTypeCount; ++type) {
        const auto trap = static_cast<TrapType>(type);
        if (!DataManager::Instance().GetTrapSheetByType(trap) || !player.HasTrap(trap)) continue;
        const int grade = std::clamp(player.GetCardQuality(trap), 0, static_cast<int>(ce_card.size()) - 1);
        power += player.GetTrapLv(trap) * WeightOf(ce_card[static_cast<std::size_t>(grade)]);
    }
    return power;
}

std::int64_t PowerOfHero(const RoleData& hero) {
    const GameRole* row = DataManager::Instance().GetRoleSheetByType(hero.id);
    if (!row) return 0;
    std::int64_t power = hero.Lv * WeightOf(ce_role + row->quality);
    for (std::size_t slot = 0; slot < std::min(row->SkillList.size(), ce_roleSkill.size()); ++slot) {
        if (const int* level = hero.skillLv.Find(static_cast<SkillType>(row->SkillList[slot])))
            power += *level * WeightOf(ce_roleSkill[slot] + row->quality);
    }
    return power;
}

std::int64_t PowerOfItem(const BaseEquipItem& item) {
    const Equipment* row = PlayerData::GetEquipmentByEquipId(item.Id);
    if (!row) return 0;
    const auto weight = static_cast<float>(WeightOf(row->basicType == 1 ? ce_atk : ce_cd));
    std::int64_t power =
        Truncate64(PlayerData::GetEquipAtkByLevel(*row, item.Quality, item.Level) * 100.0f * weight);
    for (const auto& [quality, extra] : ce_equipment) {
        if (item.Quality >= quality) power += WeightOf(extra);
    }
    return power;
}

std::int64_t PowerOfBlessings(int vip) {
    constexpr int TrapAttack = 4, Hearts = 5;
    std::int64_t power = 0;
    for (const BlessingBuff& row : DataManager::Instance().GetRowDataList<BlessingBuff>()) {
        if (vip < 1 || row.level != vip) continue;
        if (row.type == TrapAttack) power += Truncate64(row.reward * 100.0f) * WeightOf(ce_trapAttack);
        if (row.type == Hearts) power += Truncate64(row.reward) * WeightOf(ce_roleHp);
    }
    return power;
}

}  // namespace

std::int64_t FightingValue::CalcFighting() {
    // This comes first: it may raise the blessings' level, and that calculates the combat power as well.
    int videoCount = 0, videoMax = 0;
    const int vip = GameManager::Instance().GetVideoBuffVip(videoCount, videoMax);

    const PlayerData& player = PlayerData::Instance();
    std::int64_t power = PowerOfCards(player) + PowerOfBlessings(vip);
    for (const auto& [type, hero] : player.data.roleDatas)
        power += PowerOfHero(hero);
    for (const auto& [id, item] : player.data.curEquip)
        power += PowerOfItem(*item);
    return power + player.data.talentCost * WeightOf(ce_talent) +
           player.data.quantityBonus * WeightOf(ce_quantityBonus) +
           player.data.qualityBonus * WeightOf(ce_qualityBonus);
}
