#include "battle/map/decorations/Decoration_Random.h"

#include <algorithm>

#include "data/tables/FieldSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"

void Decoration_Random::Init(TileBase& tileBase, const DecorationData& data) {
    Container::Init(tileBase, data);
    const auto kind = static_cast<DeathType>(FindDeathrattle(data)->type);
    if (kind != DeathType::Vault && kind != DeathType::Tomb) return;
    const std::vector<const Sprite*>& looks = kind == DeathType::Vault ? vaultImages : tombImages;
    for (std::size_t i = 0; i < std::min(looks.size(), images->ChildCount()); ++i)
        images->Child(i).Get<SpriteRenderer>().sprite = looks[i];
}

void Decoration_Random::Open(const NeutralUnitDeathrattle& deathrattle) {
    constexpr int VaultRow = 9502, TombRow = 9503;
    switch (static_cast<DeathType>(deathrattle.type)) {
        case DeathType::Vault:
            return PayOut(deathrattle);
        case DeathType::Tomb:
            return Release(deathrattle, false);
        case DeathType::Random: {
            const bool isVault = deathrattle.param1 * 100.0f > static_cast<float>(GameRandom().Range(0, 100));
            decorationData.EventId = isVault ? VaultRow : TombRow;
            const NeutralUnitDeathrattle& drawn = NeededRow<NeutralUnitDeathrattle>(decorationData.EventId);
            return isVault ? PayOut(drawn) : Release(drawn, false);
        }
        case DeathType::Node:
        case DeathType::Explode:
            return StayEmpty();
    }
}
