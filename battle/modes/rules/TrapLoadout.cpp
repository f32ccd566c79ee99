/*
 * Keeps two lists under one limit: the player's own traps in the save data and the lent ones in
 * `GameManager`. Both lists are shared, while the limit belongs to the object, so `MatchLimit` has
 * to run before `IsFull` and `Toggle` can respect a limit from `AllAbility`. Offers and sorted
 * cards are worked out without changing either list.
 */
#include "battle/modes/rules/TrapLoadout.h"

#include <algorithm>
#include <tuple>

#include "data/PathDefine.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Random.h"
#include "ui/badges/RedDotDataMgr.h"

namespace {

constexpr std::size_t MostOffers = 2;

std::vector<TrapType>& Equipped() {
    return PlayerData::Instance().data.equipTraps;
}
std::vector<TrapLoadout::TryTrapData>& Lent() {
    return GameManager::Instance().tryTrapDatas;
}

}  // namespace

void TrapLoadout::MatchLimit() {
    if (AllAbility::TrapEquipLimit() > 0) equipTrapMax = AllAbility::TrapEquipLimit();
    const auto most = static_cast<std::size_t>(equipTrapMax);
    // Only own traps are cut, from the end: with a limit of 4, six equipped traps lose the fifth
    // and the sixth.
    if (Equipped().size() > most) Equipped().resize(most);
}

std::vector<TrapLoadout::TryTrapData> TrapLoadout::DrawOffers(const Levels& level) {
    std::vector<TryTrapData> offers;
    // The three lists are read by the same index, so the shortest one sets the count; lengths 3, 3
    // and 2 give two candidates.
    const std::size_t count =
        std::min({level.trialTrap.size(), level.trapLevel.size(), level.trapQuality.size()});
    for (std::size_t i = 0; i < count; ++i) {
        if (level.trialTrap[i] == 0) continue;
        const TrapType trap = DataManager::Instance().GetTrapTypeById(level.trialTrap[i]);
        if (!PlayerData::Instance().HasTrap(trap))
            offers.push_back({trap, level.trapLevel[i], level.trapQuality[i]});
    }
    while (offers.size() > MostOffers)
        offers.erase(offers.begin() + GameRandom().Range(0, static_cast<int>(offers.size())));
    return offers;
}

std::vector<TrapType> TrapLoadout::SortedCards() {
    const PlayerData& player = PlayerData::Instance();
    std::vector<TrapType> cards;
    for (const auto& [trap, level] : player.data.trapLv) {
        if (player.HasTrap(trap)) cards.push_back(trap);
    }
    // Level decides before card quality: level 5 with quality 1 comes ahead of level 4 with
    // quality 3. Full ties keep the order of `trapLv`.
    const auto worth = [&](TrapType trap) {
        return std::tuple(player.GetTrapLv(trap),
                          DataManager::Instance().GetTrapSheetByType(trap)->cardQuality);
    };
    std::ranges::stable_sort(cards, [&](TrapType a, TrapType b) { return worth(a) > worth(b); });
    return cards;
}

bool TrapLoadout::IsNew(TrapType trap) {
    const int row = DataManager::Instance().GetTrapIdByType(trap);
    return !RedDotDataMgr::GetTrapSelectRedDotDataById(row).isRead && !IsEquipped(trap);
}

/// A lent trap has no entry, so it is still new when the player wins it.
void TrapLoadout::MarkSeen(TrapType trap) {
    const int row = DataManager::Instance().GetTrapIdByType(trap);
    if (RedDotRead* entry = RedDotDataMgr::redDot_Data().game_trapSelect_redDotDic.Find(row))
        entry->isRead = true;
}

bool TrapLoadout::IsFull() const {
    // Own and lent traps share the places, so 4 and 2 fill a limit of 6.
    return Equipped().size() + Lent().size() >= static_cast<std::size_t>(equipTrapMax);
}

bool TrapLoadout::IsEquipped(TrapType trap) {
    return std::ranges::find(Equipped(), trap) != Equipped().end();
}

bool TrapLoadout::Toggle(TrapType trap) const {
    // Taking out is tried first and needs no free place, so a full loadout can still be changed.
    if (std::erase(Equipped(), trap) == 0) {
        if (IsFull()) return false;
        Equipped().push_back(trap);
    }
    PlayerData::Instance().Save();
    return true;
}

// Lent traps are matched by type alone, and nothing is saved, as they live outside the player's
// data.
bool TrapLoadout::Toggle(const TryTrapData& lent) const {
    const auto isSame = [&](const TryTrapData& other) { return other.trapType == lent.trapType; };
    if (std::erase_if(Lent(), isSame) > 0) return true;
    if (IsFull()) return false;
    Lent().push_back(lent);
    return true;
}
