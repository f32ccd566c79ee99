#include "battle/traps/types/snowman/Trap_5029_SnowMan.h"

#include <algorithm>
#include <utility>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/WorkList.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

// ---- Its life

void Trap_5029_SnowMan::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    goldBonus = CardValue(sheet.param1);
    PlaySound(SoundDefine::SnowManBuild);
    if (!tileBase) return;
    const std::size_t ahead = MapConstants::DIRECTION_NEIGHBOUR[static_cast<std::size_t>(direction)];
    for (const std::size_t side : {ahead + 7, ahead, ahead + 1}) {
        TileBase* const tile = tileBase->ConnectedTiles[side % 8];
        if (!tile) continue;
        tiles.emplace_back(tile);
        tile->OnTrapBuild += {this, &Trap_5029_SnowMan::OnTrapBuild};
        for (const Ref<Trap>& trap : {tile->InstalledTrap, tile->TrapInstallableBarricade}) {
            if (trap) OnTrapBuild(*trap);
        }
    }
}

/// Blood stones that still fly are lost.
void Trap_5029_SnowMan::Recycle() {
    for (const Ref<TileBase>& tile : std::exchange(tiles, {})) {
        if (tile) tile->OnTrapBuild -= {this, &Trap_5029_SnowMan::OnTrapBuild};
    }
    for (Ward& ward : std::exchange(wards, {})) {
        Cheer(ward, -cc_2_2_reloadUP, -cc_3_2_atkUp);
        if (ward.aura) ward.aura->Recycle();
    }
    for (const Token& token : flyBloodList) {
        if (token.picture) token.picture->Recycle();
    }
    if (floorEffec) floorEffec->Recycle();
    Trap::Recycle();
}

void Trap_5029_SnowMan::OnFrame() {
    Trap::OnFrame();
    PlaceEffects();
    if (GameManager::Instance().GameState() != GameStateStruct::Gaming) return;
    ScanArea();
    FlyTokens();
    if (GetTier(1, 1)) PayPocketMoney();
}

// ---- Its income

void Trap_5029_SnowMan::ScanArea() {
    WorkList<Ref<Unit>> inside;
    HitEnemiesInRange([&](Unit& unit) { inside.emplace_back(unit); });
    for (const Ref<Unit>& unit : units) {
        if (!unit || std::ranges::find(inside, unit) != inside.end()) continue;
        unit->OnDie -= {this, &Trap_5029_SnowMan::DieGoldBonus};
        unit->OnBeAttack -= {this, &Trap_5029_SnowMan::OnUnitBeAttack};
    }
    for (const Ref<Unit>& unit : inside) {
        if (std::ranges::find(units, unit) != units.end()) continue;
        unit->OnDie += {this, &Trap_5029_SnowMan::DieGoldBonus};
        unit->OnBeAttack += {this, &Trap_5029_SnowMan::OnUnitBeAttack};
    }
    units.assign(inside.begin(), inside.end());
}

void Trap_5029_SnowMan::DieGoldBonus(Unit& unit) {
    constexpr int SaverAchievement = 4227;
    if (unit.deathReason == UnitDeathReason::EnterPortal) return;  // who gets through is no gain
    const int amount = RoundHalfEven(goldBonus * static_cast<float>(unit.unitData.killGoldBonus));
    extraBloodStoneCount += amount;
    AchievementSystem::ReportReached(SaverAchievement, extraBloodStoneCount);
    flyBloodList.push_back({EffectManager::Instance().GetAndPlayEffect(EffectDefine::EF_FLY_BLOODSTONE,
                                                                       unit.RootPosition(), false),
                            amount});
    if (GetTier(1, 1)) ++cc_1_1_unitCount;
}

void Trap_5029_SnowMan::OnUnitBeAttack(Unit& unit) {
    if (GetTier(1, 2) && GameRandom().Value() <= cc_1_2_activeProbability)
        unit.AddFixedState(StateType::Freeze, 0.0f, cc_1_2_frozenTime, "AUTO");
}

void Trap_5029_SnowMan::FlyTokens() {
    constexpr float Speed = 20.0f;
    const Vec2 home = TrapCenter();
    for (const auto& [picture, amount] : flyBloodList) {
        if (!picture) continue;
        const Vec2 place = MoveTowards(picture->GetObject().Position(), home, Speed * Time().delta);
        picture->GetObject().SetPosition(place);
        if (place != home) continue;
        picture->Recycle();
        Rejoice();
        const bool isLucky = GetTier(3, 1) && GameRandom().Value() <= cc_3_1_activeProbability;
        Credit(amount + (isLucky ? cc_3_1_goldBonus : 0));
    }
    std::erase_if(flyBloodList, [](const Token& token) { return !token.picture; });
}

void Trap_5029_SnowMan::PayPocketMoney() {
    cc_1_1_timer += Time().delta;
    if (cc_1_1_timer < cc_1_1_timeMax) return;
    cc_1_1_timer -= cc_1_1_timeMax;
    const int fallen = std::exchange(cc_1_1_unitCount, 0);
    Credit(fallen == 0 ? cc_1_1_goldBase : fallen * cc_1_1_goldBonus);
}

void Trap_5029_SnowMan::Credit(int amount) const {
    PayBloodStones(RoundHalfEven(cc_4_1_goldBonus * static_cast<float>(amount)), TrapCenter());
}

/// Plays a cheer. A running attack ends first, since the cheer replaces its clip, whose end would never be
/// reported.
void Trap_5029_SnowMan::Rejoice() {
    if (CurState() == TrapState::Attack) ChangeState(TrapState::CoolDown);
    skeletonAnimation->Play("skill", PlayMode::Once);
    skeletonAnimation->Queue(await);
}

// ---- The traps in front of it

void Trap_5029_SnowMan::OnTrapBuild(Trap& trap) {
    Cheer(wards.emplace_back(Ward{trap, nullptr}), cc_2_2_reloadUP, cc_3_2_atkUp);
    trap.OnTierUpAction += {this, &Trap_5029_SnowMan::OnTrapTierUp};
    trap.OnRecycle += {this, &Trap_5029_SnowMan::OnTrapRecycle};
}

void Trap_5029_SnowMan::Cheer(Ward& ward, float reloadShare, float attackShare) {
    if (!ward.trap || (reloadShare == 0.0f && attackShare == 0.0f)) return;
    ward.trap->UniversalCoolDownChange(reloadShare);
    ward.trap->UniversalAttackChange(attackShare);
    if (!ward.aura)
        ward.aura = EffectManager::Instance().GetAndPlayEffect(EffectDefine::EF_TRAP_5029_1_A,
                                                               ward.trap->TrapCenter(), false);
}

/// Pays back what an upgrade has cost, in full while it has vouchers, then in part. A free upgrade uses up a
/// voucher too, but not one that another snowman has paid back already.
void Trap_5029_SnowMan::OnTrapTierUp(Trap& trap, int cost) {
    const int left = cost - trap.tierUpRefund;
    if (!GetTier(4, 2) || (cost > 0 && left <= 0)) return;
    const int share = RoundHalfEven(cc_4_2_costMultiplier * static_cast<float>(cost));
    const int refund = cc_4_2_freeTimes > 0 ? left : std::min(share, left);
    cc_4_2_freeTimes = std::max(cc_4_2_freeTimes - 1, 0);
    trap.tierUpRefund += refund;
    trap.trapData.goldPrice -= refund;
    PayBloodStones(refund, TrapCenter());
}

void Trap_5029_SnowMan::OnTrapRecycle(Trap& trap) {
    const auto ward = std::ranges::find(wards, Ref(trap), &Ward::trap);
    if (ward == wards.end()) return;
    if (ward->aura) ward->aura->Recycle();
    wards.erase(ward);
}

void Trap_5029_SnowMan::ShowFloorEffect() {
    if (!floorEffec)
        floorEffec = EffectManager::Instance().GetAndPlayEffect(
            EffectDefine::EF_TRAP_5029_1, {}, trapOrientation.x == 0.0f ? 0.0f : 90.0f, false);
    PlaceEffects();
}

/// Puts its effects in their places in each frame, since a map that grows shifts its cells.
void Trap_5029_SnowMan::PlaceEffects() {
    if (floorEffec)
        floorEffec->GetObject().SetPosition(TrapCenter() + trapOrientation * MapConstants::TileSize);
    for (const auto& [trap, aura] : wards) {
        if (trap && aura) aura->GetObject().SetPosition(trap->TrapCenter());
    }
}

void Trap_5029_SnowMan::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            cc_1_1_goldBonus = Truncate(row.param1);
            cc_1_1_goldBase = Truncate(row.param2);
            cc_1_1_timeMax = row.param3;
            break;
        case Trait(1, 2):
            cc_1_2_activeProbability = row.param1;
            cc_1_2_frozenTime = row.param3;
            ShowFloorEffect();
            break;
        case Trait(2, 1):
            goldBonus += row.param1;
            break;
        case Trait(2, 2):
            cc_2_2_reloadUP = row.reloadUP;
            for (Ward& ward : wards)
                Cheer(ward, cc_2_2_reloadUP, 0.0f);
            ShowFloorEffect();
            break;
        case Trait(3, 1):
            cc_3_1_goldBonus = Truncate(row.param1);
            cc_3_1_activeProbability = row.param2;
            break;
        case Trait(3, 2):
            cc_3_2_atkUp = row.attackUp;
            for (Ward& ward : wards)
                Cheer(ward, 0.0f, cc_3_2_atkUp);
            ShowFloorEffect();
            break;
        case Trait(4, 1):
            cc_4_1_goldBonus = row.param1;
            break;
        case Trait(4, 2):
            cc_4_2_freeTimes = Truncate(row.param1);
            cc_4_2_costMultiplier = row.param2;
            break;
    }
}
