#include "tools/balance/EndlessHand.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "battle/modes/endless/MapCell.h"
#include "battle/modes/endless/WishingPoolOffer.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "tools/balance/TrapUse.h"

namespace {

bool Hurts(TrapType type) {
    return TrapUse::Of(type).blows >= 0.5f;
}

int FloorOf(const MapCell& piece) {
    int cells = 0;
    for (int row = 0; row < piece.Height(); ++row) {
        for (int col = 0; col < piece.Width(); ++col)
            cells += piece.Tiles()(row, col) == TileType::Floor;
    }
    return cells;
}

/// Estimates the share of damage that the buff adds.
float WorthOf(const ChallengeBuff* buff) {
    static const std::map<std::string_view, float> ForEachOne = {
        {"_goldMode_TrapATKMultiplier", 0.5f},        {"_goldMode_TrapReloadMultiplier", 0.8f},
        {"_goldMode_TrapInitalLevelAdd", 0.04f},      {"_goldMode_UnitDeadMultiplier", 1.0f},
        {"_goldMode_TrapRangeMultiplier", 0.2f},      {"_challenge_TrapBuyCostMultiplier", 0.7f},
        {"_goldMode_TrapUpgradeCostMultiplier", 0.4f}};
    const auto known = ForEachOne.find(buff->func);
    return known == ForEachOne.end() ? 0.0f : known->second * buff->arg1;
}

}  // namespace

std::size_t EndlessHand::ChoosePiece(const std::vector<MapCell>& offer) {
    return static_cast<std::size_t>(std::ranges::max_element(offer, {}, FloorOf) - offer.begin());
}

std::size_t EndlessHand::ChooseBuff(const std::vector<const ChallengeBuff*>& offer) {
    return static_cast<std::size_t>(std::ranges::max_element(offer, {}, WorthOf) - offer.begin());
}

bool EndlessHand::SavesForPack(WishingPoolOffer& pool) {
    pool.Open();
    bool isAnyLeft = false;
    for (std::size_t i = 0; i < pool.Packs().size(); ++i) {
        if (Hurts(pool.Packs()[i].cards.trapType))
            isAnyLeft |= pool.Buy(i) == WishingPoolOffer::Sale::TooDear;
    }
    return isAnyLeft;
}

float EndlessHand::WorthOfRedraw(const WishingPoolOffer& pool) {
    constexpr float CardsOffered = 7.0f;
    constexpr float UsualCells = 2.0f;
    constexpr int SpareKinds = 2;
    const auto isSpare = [](const auto& cards) { return Hurts(cards.first); };
    if (std::ranges::count_if(GameManager::Instance().challengeCardBag, isSpare) > SpareKinds) return 0.0f;
    const std::vector<TrapType>& owned = PlayerData::Instance().data.cardCollection;
    const float ofEach = CardsOffered / static_cast<float>(owned.size());
    float damage = 0.0f;
    auto price = static_cast<float>(pool.RedrawPrice());
    for (const TrapType type : owned) {
        if (!Hurts(type)) continue;
        damage += ofEach * TrapUse::Of(type).Damage(UsualCells);
        price += ofEach * static_cast<float>(GameManager::CardPrice(type));
    }
    return damage / price;
}
