#include "battle/map/tiles/Tile_Destroyable.h"

#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "engine/scene/Template.h"

namespace {

constexpr float Durability = 30.0f;
constexpr float BarSeconds = 1.8f;
constexpr float BarFadeSeconds = 2.0f;

}  // namespace

void Tile_Destroyable::Init() {
    const bool isWall = tileType == TileType::DestroyableWall;
    levelDurable =
        isWall ? CalcUtility::CalculateUnitHp(Durability, Globality::difficulty, 1.0f) : Durability;
    curDurable = levelDurable;
    uniqueId = BattleContext::Current().NextUniqueId();
}

void Tile_Destroyable::SetTargetable(bool isTargetable) {
    if (std::exchange(isUnitATKTarget, isTargetable) != isTargetable)
        BattleContext::Current().crowd.SetTarget(*this, isTargetable);
}

void Tile_Destroyable::BeAttack(float damageValue, UnitDeathReason reason, IHittable*,
                                const TrapEntityIDAndAttackTime*, bool, float) {
    if (IsDie()) return;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BROKEN, RealPosition());
    if (curDurable - damageValue <= 0.0f) {
        curDurable = 0.0f;
        Die(reason);
        return;
    }
    curDurable -= damageValue;
    DrawHpBar();
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::woodsmash);
}

void Tile_Destroyable::Die(UnitDeathReason) {
    if (isDestroyed) return;
    DestroyTile();
    field->RemoveTrap(this);  // first the trap, then the barricade below it
    field->RemoveTrap(this);
    ChangeTileType(tileType == TileType::DestroyableWall ? TileType::Floor : TileType::Lava, false);
    field->OnTerrainUpdate(this, true);
    OnDie(*this);
    Recycle();
}

void Tile_Destroyable::DrawHpBar() {
    if (!hpBar) hpBar.emplace(Instantiate("HpBar", &GetObject()), UnitHpBar::BarStyle::Normal);
    hpBar->Show();
    hpBar->SetAlpha(1.0f);
    hpBar->SetProgress(DurableProgress());
    FadeHpBar();
}

Routine Tile_Destroyable::FadeHpBar() {
    const int shown = ++barShown;
    co_await GameSeconds(BarSeconds);
    for (float passed = 0.0f; passed < BarFadeSeconds && shown == barShown; passed += Time().delta) {
        hpBar->SetAlpha(1.0f - passed / BarFadeSeconds);
        co_await NextFrame();
    }
    if (shown == barShown) hpBar->Hide();
}

void Tile_Destroyable::Recycle() {
    levelDurable = curDurable = 0.0f;
    OnDie = {};
    SetTargetable(false);
    if (!hpBar) return;
    ++barShown;
    hpBar->SetProgress(1.0f);
    hpBar->Hide();
}
