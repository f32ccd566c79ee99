/*
 * Checks the conduct that traps share and that of the dart, push, inferno, spike, tar, lightning
 * and barricade traps, by letting small battles run for a few simulated seconds. A test builds
 * traps on tiles, stands units of known health in or beside their range, runs the battle and then
 * compares lost health, states, positions or the trap's own values. TraitScene takes over that
 * setup where one trap and enemies placed relative to it are enough. Talents are global values, so
 * they are set after the battle or scene exists and before the trap that should feel them is
 * built.
 */
#include <gmock/gmock.h>

#include "battle/map/MapConstants.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/TrapTemplate.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "battle/traps/types/dart/Trap_Dart.h"
#include "battle/traps/types/laser/Trap_5028_Laser.h"
#include "battle/traps/types/lightning/Projectile_Lightning.h"
#include "battle/traps/types/lightning/Trap_Lightning.h"
#include "battle/traps/types/push/Trap_Push.h"
#include "battle/traps/types/spin/Projectile_5019_Spin.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Talent.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Template.h"
#include "tests/battle/traps/TraitTable.h"

using testing::ElementsAre;

namespace {

// The same health that Stand(row, col) gives by default, so units placed by tile and by position
// can be compared directly.
constexpr float Healthy = 1000.0f;

}  // namespace

// ---- Every trap

TEST(Trap, StrikesWhoeverComesIntoItsRange) {
    // The two places of a case share their height of 3.0 and differ in x alone, so nothing but the
    // range separates the unit that is hurt from the one that is not. For the dart trap that is
    // 5.4 against 9.0.
    struct Case {
        TrapType type;
        int row;
        Vec2 inRange;
        Vec2 outOfRange;
    };
    // Traps in row 0 are on the wall below the field and face up.
    for (const Case& each : {Case{TrapType::Dart, 0, {5.4f, 3.0f}, {9.0f, 3.0f}},
                             Case{TrapType::Inferno, 0, {5.4f, 3.0f}, {7.0f, 3.0f}},
                             Case{TrapType::Lightning, 0, {5.4f, 3.0f}, {9.0f, 3.0f}},
                             Case{TrapType::Spike, 2, {5.4f, 3.0f}, {6.8f, 3.0f}}}) {
        TrapBattle battle;
        battle.Build<Trap>(each.type, each.row, 4);
        Unit& near = battle.Stand(UnitType::Peasant, each.inRange, Healthy);
        Unit& far = battle.Stand(UnitType::Peasant, each.outOfRange, Healthy);
        battle.Run(3.0f);
        EXPECT_GT(LostBy(near), 0.0f) << NameOf(each.type);
        EXPECT_EQ(LostBy(far), 0.0f) << NameOf(each.type);
    }
}

TEST(Trap, SeesNoFartherThanTheFirstWall) {
    TrapBattle battle({"1111111111", "1A00100091", "1111111111"});
    Trap& trap = *battle.Build<Trap>(TrapType::Dart, 1, 4, Direction::Left);
    // The open columns 1 to 3 reach from 1 to 4 tiles, so their middle lies at 2.5. Four tiles
    // counted from the trap would reach from 0 to 4 and put the middle at 2.0.
    battle.Run(0.1f);
    // Between the trap and the outer wall there are only three tiles, although its range is four.
    EXPECT_NEAR(trap.AttackOrigin().x, 2.5f * MapConstants::TileSize, 0.01f);
}

TEST(Trap, CoolsDownAnewWhenItWasSilencedMeanwhile) {
    for (const bool isCold : {false, true}) {
        TrapBattle battle;
        Trap& trap = *battle.Build<Trap>(TrapType::Dart, 0, 4);
        // curCoolDown counts up towards coolDown, so the full value means a trap that is ready and
        // half of it one that is still reloading.
        trap.curCoolDown = isCold ? trap.trapData.coolDown : 0.5f * trap.trapData.coolDown;
        trap.SetSilence(0.5f);
        // The silence lasts 0.5 s, so it still holds after 0.4 s and is over after 0.6 s.
        battle.Run(0.4f);
        EXPECT_EQ(trap.CurState(), TrapState::Silence);
        battle.Run(0.2f);
        EXPECT_EQ(trap.CurState(), isCold ? TrapState::Idle : TrapState::CoolDown);
        // A trap that kept its half of the cool-down would show at least 0.5 here. A value of at
        // most 0.3 proves that the count began again from zero, whereas the trap that was ready
        // stays ready.
        EXPECT_EQ(trap.ReLoadProgess() > 0.3f, isCold);
    }
}

TEST(Trap, IsWorthWhatWasPaidForIt) {
    TrapBattle battle;
    const int price = CalcUtility::CalculateTrapCost(TrapType::Dart);
    Trap& trap = *battle.Build<Trap>(TrapType::Dart, 0, 4);
    std::vector<int> paid;
    trap.OnTierUpAction += CallBack<Trap&, int>([&](Trap&, int cost) { paid.push_back(cost); });
    // The arguments are tier, branch and what was paid. A trait given for nothing still raises the
    // event, with a cost of 0, and leaves the price of the trap alone.
    trap.UpGradeTier(1, 2, 0);
    EXPECT_EQ(trap.trapData.goldPrice, price);
    const int cost = trap.GetTrapCharacter(2, 1)->characterCost;
    trap.UpGradeTier(2, 1, cost);
    EXPECT_EQ(trap.trapData.goldPrice, price + cost);
    EXPECT_THAT(paid, ElementsAre(0, cost));
    EXPECT_TRUE(trap.GetTier(2, 1));
    EXPECT_FALSE(trap.GetTier(2, 2));
}

TEST(Trap, CostsForItsLastTraitWhatTheRingHasShown) {
    TrapBattle battle;
    Talent::values.m_T32_KindTrapUltimateCost = 50;  // dearer once another trap has such a trait
    Trap& trap = *battle.Build<Trap>(TrapType::Dart, 0, 4);
    // BuyTrait is told the branch but not the tier, and takes the next one. With tiers 1 to 3
    // given for nothing the purchase below is tier 4, the one whose price is compared.
    for (const int tier : {1, 2, 3})
        trap.UpGradeTier(tier, 1, 0);
    PlayerData::Instance().data.cardQuality[TrapType::Dart] = 4;
    GameManager::Instance().bloodStone = 10'000;
    const int before = trap.trapData.goldPrice;
    // Asked before the purchase, because afterwards this trap has such a trait itself and the same
    // call might give another price.
    const int shown = CalcUtility::CalculateTrapCharacterCost(*trap.GetTrapCharacter(4, 1));
    EXPECT_EQ(BuyTrait(trap, 1), TraitSale::Done);
    EXPECT_EQ(GameManager::Instance().bloodStone, 10'000 - shown);
    EXPECT_EQ(trap.trapData.goldPrice - before, shown);
}

TEST(Trap, OfEveryKindFightsLikeTheFirstWhenAnotherWasSoldInMidAttack) {
    // Gives the damage a trap does in three seconds. For the second kind of fight, another trap of
    // that type is first upgraded, strengthened and sold while it attacks, and what it leaves
    // behind in shared state would show as a different result.
    const auto fight = [](TrapType type, bool isSecond) {
        TraitScene scene(type);
        if (isSecond) {
            // The branches alternate: 1 + tier % 2 gives branch 2 at tiers 1 and 3 and branch 1 at
            // tiers 2 and 4.
            for (int tier = 1; tier <= 4; ++tier)
                scene.trap->UpGradeTier(tier, 1 + tier % 2, 0);
            scene.trap->UniversalAttackChange(0.5f);
            const Ref<Unit> guest = scene.Enemy();
            // At most 200 frames, about 3.3 s, because a trap may not start an attack at all. The
            // handle is asked as well, since the trap can be gone before it is sold.
            for (int frame = 0; frame < 200 && scene.trap && scene.trap->CurState() != TrapState::Attack;
                 ++frame)
                scene.Run(1.0f / 60.0f);
            if (scene.trap) scene.Sell(*scene.trap);
            EXPECT_FALSE(scene.trap);
            // The count of last-tier traits belongs to the game and not to the trap, so the sale
            // has to take back the one from tier 4.
            EXPECT_EQ(GameManager::Instance().GetTrapUpgradeUltimateCCValue(type), 0);
            // The guest may have died of the attack already, hence the question. If it stayed, it
            // would stand in the way of the new trap's fight.
            if (guest) guest->Die(UnitDeathReason::DieMapRemove);
            scene.Run(3.0f);
            scene.BuildTrap();
        }
        // Seeded after the preparations, so that both fights draw the same random numbers however
        // many the first trap has used up.
        GameRandom().Seed(7);
        return Situation::Damage(3.0f)(scene);
    };
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        const float first = fight(type, false);
        // The tolerance shrinks with the damage: a type that does none in the first fight must do
        // exactly none in the second.
        EXPECT_NEAR(fight(type, true), first, 0.1f * first) << NameOf(type);
    }
}

TEST(Trap, FollowsItsTile) {
    TraitScene scene(TrapType::Spike);
    Object& tile = scene.trap->tileBase->GetObject();
    tile.SetPosition(tile.Position() + Vec2{1.0f, 0.5f});
    // Three frames pass before the check, so the trap may follow its tile in an update and need
    // not do so within SetPosition.
    scene.Run(0.05f);
    EXPECT_LT(Distance(scene.trap->AttackOrigin(), tile.Position()), 0.001f);
}

TEST(Trap, ReachesFartherByTalentOnceTheWallIsGone) {
    TraitScene scene(TrapType::Dart);
    const float plain = scene.trap->Range().length;
    // The plain range is known now. The trap is sold and built anew so that it starts with the
    // talent set and the barricade already in its way.
    scene.Sell(*scene.trap);
    Talent::values.m_T7_TrapBallisticMultiplier = 0.25f;
    Trap& barricade = *scene.Build<Trap>(TrapType::Barricade, 2, TraitScene::Column);
    scene.BuildTrap();
    EXPECT_LT(scene.trap->Range().length, plain);
    scene.Sell(barricade);
    scene.Run(0.05f);
    // The talent adds a quarter, which gives 1 + 0.25 times the plain length. It must apply to the
    // whole range that opens after the sale, not to the shortened one from the time of building.
    EXPECT_FLOAT_EQ(scene.trap->Range().length, 1.25f * plain);
}

TEST(Trap, ItsShotsStillHurtWhenItWasSold) {
    TraitScene scene(TrapType::Dart);
    const Unit& unit = scene.Enemy(3.5f);
    // Read now, because the trap no longer exists when the damage is compared.
    const float attack = scene.trap->GetATK();
    scene.Run(0.3f);
    // The dart must still be in flight at the sale. Had it landed before, the loss below would say
    // nothing about shots that outlive their trap.
    ASSERT_EQ(LostBy(unit), 0.0f);
    scene.Sell(*scene.trap);
    scene.Run(0.5f);
    EXPECT_NEAR(LostBy(unit), attack, 0.1f);
}

TEST(Trap, ReloadsFasterAloneOrBesideItsOwnKindAndNeverTwice) {
    TrapBattle battle;
    const auto build = [&](int col) { return battle.Build<Trap>(TrapType::Dart, 0, col); };
    Trap* first = build(2);
    const float plain = first->trapData.coolDown;
    battle.Sell(*first);

    // One talent rewards being the single trap of its kind, the other standing next to one of the
    // same kind. The exact comparisons with plain and alone further down show that a bonus is
    // taken back in full and doesn't pile up as neighbours come and go.
    Talent::values.m_T22_UniqueKindTrapReloadMultiplier = 0.2f;
    Talent::values.m_T21_AdjacenyKindTrapReloadMultiplier = 0.1f;
    first = build(2);
    const float alone = first->trapData.coolDown;
    EXPECT_LT(alone, plain);
    // Column 6 doesn't touch column 2, so the first trap loses the bonus for being alone and gets
    // none for a neighbour.
    Trap* far = build(6);
    EXPECT_EQ(first->trapData.coolDown, plain);
    EXPECT_EQ(far->trapData.coolDown, plain);
    Trap* beside = build(3);
    const float together = first->trapData.coolDown;
    EXPECT_LT(together, plain);
    EXPECT_EQ(beside->trapData.coolDown, together);
    EXPECT_EQ(far->trapData.coolDown, plain);
    battle.Sell(*beside);
    EXPECT_EQ(first->trapData.coolDown, plain);
    // With the last other dart trap gone, the first is the single one of its kind again and must
    // return to exactly its earlier cool-down.
    battle.Sell(*far);
    EXPECT_EQ(first->trapData.coolDown, alone);
}

TEST(Trap, BansItsSaleForAWhile) {
    TrapBattle battle;
    Trap& trap = *battle.Build<Trap>(TrapType::Dart, 0, 4);
    TileBase& tile = *trap.tileBase;
    // The ban is kept on the tile as a moment in game time and ends without a further call: after
    // 0.5 s the clock is still below that moment, after 1.1 s it is past it.
    const auto isBanned = [&tile] { return GameManager::Instance().gameTime < tile.bannedUntil; };
    trap.BanOperation(1.0f);
    battle.Run(0.5f);
    EXPECT_TRUE(isBanned());
    battle.Run(0.6f);
    EXPECT_FALSE(isBanned());
}

// ---- Darts

TEST(Trap, CountsATraitAsAnotherWithoutLearningIt) {
    TrapBattle battle;
    Trap& trap = *battle.Build<Trap>(TrapType::Dart, 0, 4);
    const float coolDown = trap.trapData.coolDown;
    const auto worth = trap.trapData.goldPrice;
    // Tier 1, branch 1 is bought but counts as tier 2, branch 2. The level rises to 1 and the trap
    // gains worth, yet GetTier knows just the trait it counts as. The unchanged cool-down shows
    // that the bought one, which would shorten it, has no effect.
    trap.UpLogicGradeTier(1, 1, 2, 2);
    EXPECT_EQ(trap.Tier(), 1);
    EXPECT_TRUE(trap.GetTier(2, 2) && !trap.GetTier(1, 1));
    EXPECT_GT(trap.trapData.goldPrice, worth);
    EXPECT_EQ(trap.trapData.coolDown, coolDown);
}

TEST(Trap, TellsThatItIsSwitchedOffButNotThatItIsSold) {
    TrapBattle battle;
    Trap& trap = *battle.Build<Trap>(TrapType::Spike, 2, 4);
    std::vector<TileBase*> told;
    trap.OnTrapDisable += CallBack<TileBase*>([&](TileBase* tile) { told.push_back(tile); });
    // Kept in a variable of its own, because the trap can't be asked for its tile after the sale.
    TileBase* const tile = trap.tileBase;
    trap.GetObject().SetActive(false);
    trap.GetObject().SetActive(true);
    battle.Sell(trap);
    // One entry for three steps: switching off tells the tile, while switching on again and
    // selling add nothing.
    EXPECT_THAT(told, ElementsAre(tile));
}

TEST(Trap, FindsTheNearestEnemyWhoIsNotLeftOut) {
    TrapBattle battle;
    const Trap& trap = *battle.Build<Trap>(TrapType::Spike, 1, 2);
    const Vec2 middle = Field::GetTilePosition(2, 4), box{10.0f, 10.0f};
    // The farther unit is created first, so a search that took the first match instead of the
    // nearest would fail.
    Unit &far = battle.Stand(2, 7), &near = battle.Stand(2, 6);
    std::vector<int> leftOut;
    for (Unit* next : {&near, &far}) {
        EXPECT_EQ(trap.GetSingleUnitWithShortDistance(middle, box, leftOut), next);
        // Units are left out by their id. Once near is in the list the search gives far, and with
        // both in it there is nobody left and it gives null.
        leftOut.push_back(next->uniqueId);
    }
    EXPECT_EQ(trap.GetSingleUnitWithShortDistance(middle, box, leftOut), nullptr);
}

TEST(TrapTemplate, IsEnoughForATrapThatStrikesAndCoolsDown) {
    TrapBattle battle;
    Object& object = Instantiate("TrapBase");
    object.SetPosition(Field::GetTilePosition(2, 4));
    // The trap is put together by hand here instead of by the field: object, place and figure
    // first, then the component, and Init last with its table row and the direction up.
    object.FindInChildren<Puppet>()->SetFigure("Spike");
    Trap& trap = object.Add<TrapTemplate>();
    trap.Init(*DataManager::Instance().GetTrapSheetByType(TrapType::Spike), {0.0f, 1.0f});
    battle.Stand(2, 4);
    EXPECT_TRUE(battle.RunUntil(3.0f, [&] { return trap.CurState() == TrapState::CoolDown; }));
}

TEST(LaserTrap, NamesWhatItsFigureLacks) {
    TrapBattle battle;
    Object& object = Instantiate("TrapBase");
    object.FindInChildren<Puppet>()->SetFigure("Spike");
    // Two steps need something from the figure: adding the component looks for an animation, and
    // Init looks for a bone. The spike figure offers neither, so each step fails with its own
    // message.
    EXPECT_THAT([&] { object.Add<Trap_5028_Laser>(); },
                testing::ThrowsMessage<std::runtime_error>("Additional GetAnimation Error"));
    // The component stays on the object although adding it threw, so the second step can be tried
    // on it.
    Trap& trap = object.Get<Trap_5028_Laser>();
    EXPECT_THAT(
        [&] {
            trap.Init(*DataManager::Instance().GetTrapSheetByType(TrapType::Laser), {0.0f, 1.0f});
        },
        testing::ThrowsMessage<std::runtime_error>("Bone Not Find"));
}

TEST(SpinBlade, ThatPiercesFliesOnlyAWhileAfterItsStrike) {
    TrapBattle battle;
    const Unit& unit = battle.Stand(2, 3);
    const Ref<Projectile_5019_Spin> blade =
        ProjectileManager::Instance().Get<Projectile_5019_Spin>(ProjectileDefine::Projectile_5019_Spin);
    blade->SetSource(*battle.Build<Trap>(TrapType::Dart, 0, 8), 1.0f);
    blade->Speed = 0.2f;
    // The blade starts on the unit, so its strike comes at the launch and the time can be counted
    // from there: it still flies after 4.9 s and is gone after 5.1 s.
    blade->Launch(unit.RealPosition(), {1.0f, 0.0f}, 2);
    battle.Run(4.9f);
    EXPECT_TRUE(blade);
    battle.Run(0.2f);
    EXPECT_FALSE(blade);
}

TEST(DartTrap, KeepsItsAimUntilItHasFired) {
    TrapBattle battle;
    const Trap& trap = *battle.Build<Trap>(TrapType::Dart, 0, 4);
    const float middle = 4.5f * MapConstants::TileSize;
    Unit& unit = battle.Stand(UnitType::Peasant, {middle - 1.0f, 4.0f}, Healthy);
    // Waits until the trap has chosen its target. Killing the unit earlier would leave it free to
    // choose the other one.
    ASSERT_TRUE(battle.RunUntil(1.0f, [&] { return !trap.IsIdle(); }));
    unit.Die(UnitDeathReason::Damage);
    const Unit& other = battle.Stand(UnitType::Peasant, {middle + 1.0f, 4.0f}, Healthy);
    ASSERT_TRUE(battle.RunUntil(2.0f, [&] { return trap.CurState() == TrapState::CoolDown; }));
    // Gives the dart time to fly. It goes to the left, where the dead unit stood, and so can't
    // touch the other one on the right.
    battle.Run(0.3f);
    EXPECT_EQ(LostBy(other), 0.0f);
}

TEST(DartTrap, AimsAtMostThirtyDegreesAside) {
    TrapBattle battle;
    battle.Build<Trap>(TrapType::Dart, 0, 4);
    const float middle = 4.5f * MapConstants::TileSize;
    Unit& ahead = battle.Stand(UnitType::Peasant, {middle, 3.0f}, Healthy);
    // A hit straight ahead comes first, because otherwise the unhurt enemy below would also fit a
    // trap that doesn't fire at all.
    battle.Run(1.0f);
    EXPECT_GT(LostBy(ahead), 0.0f);
    ahead.Die(UnitDeathReason::Damage);

    // This enemy is within the range, which is three tiles wide, but darts only fly straight ahead.
    Unit& aside = battle.Stand(UnitType::Peasant, {middle + 1.6f, 1.5f}, Healthy);
    battle.Run(3.0f);
    EXPECT_EQ(LostBy(aside), 0.0f);
}

TEST(DartTrap, HitsThoseWhoWalkBy) {
    TrapBattle battle;
    battle.Build<Trap>(TrapType::Dart, 0, 5);
    // Sent rather than stood, so that it walks past the trap under its own power. Its health is
    // raised because it has to lose more than 30 and still be there to be read.
    Unit& unit = battle.Send(UnitType::Peasant, 2, 2);
    unit.unitData.hp = unit.curHp = Healthy;
    battle.Run(6.0f);
    EXPECT_GT(LostBy(unit), 30.0f);
}

TEST(DartTrap, HitsOnlyTheFirstUnlessADartPierces) {
    for (const float piercing : {0.0f, 1.0f}) {
        TrapBattle battle;
        // The value is a probability, so 0 and 1 make the outcome certain. Even at 1 the dart goes
        // through one unit and stops at the next: the second is hurt and the third is not.
        Talent::values.m_T9_ProjectilePenetrationProbability = piercing;
        battle.Build<Trap>(TrapType::Dart, 0, 4);
        Unit& first = battle.Stand(1, 4);
        Unit& second = battle.Stand(2, 4);
        Unit& third = battle.Stand(3, 4);
        battle.Run(1.2f);
        EXPECT_GT(LostBy(first), 0.0f);
        EXPECT_EQ(LostBy(second) > 0.0f, piercing > 0.0f);
        EXPECT_EQ(LostBy(third), 0.0f);
    }
}

TEST(Trap, AimsOnlyAtThoseWhomItCanHit) {
    struct Case {
        TrapType trap;
        std::string_view traits;
        UnitType other;
        Vec2 place;  // of the other, who is farther away; tiles aside and ahead
    };
    for (const Case& each : {Case{TrapType::Laser, "1-2", UnitType::Peasant, {2.3f, 2.3f}},
                             Case{TrapType::Spider, "", UnitType::Bat, {1.8f, 1.8f}}}) {
        TraitScene scene(each.trap, each.traits);
        const Unit& unit = scene.Enemy(1.2f, -0.8f);
        // Place takes the distance ahead first and the one aside second, whereas the table keeps
        // aside in x, hence the swapped order.
        Unit& other = scene.Stand(each.other, scene.Place(each.place.y, each.place.x), TraitScene::Health);
        scene.Run(6.0f);
        // The spider trap may hold its victim without hurting it, so a state counts as a hit too.
        EXPECT_TRUE(LostBy(unit) > 0.0f || unit.StateCount() > 0) << NameOf(each.trap);
        EXPECT_EQ(LostBy(other), 0.0f) << NameOf(each.trap);
    }
}

// ---- The glove

TEST(PushTrap, HurtsOnlyWhomItPushesAgainstAWall) {
    for (const bool hasWall : {false, true}) {
        // The rows are listed from the top, so the second string is row 2, directly above the unit
        // in row 1. With the wall, column 4 is closed there and the push ends against it.
        TrapBattle battle({"1111111111", hasWall ? "1A00111191" : "1A00000091", "1000000001", "1111111111"});
        battle.Build<Trap>(TrapType::Push, 0, 4);
        Unit& unit = battle.Stand(1, 4);
        const float before = unit.RootPosition().y;
        battle.Run(1.0f);
        EXPECT_EQ(LostBy(unit) > 0.0f, hasWall);
        EXPECT_EQ(unit.RootPosition().y > before + 0.3f, !hasWall);
    }
}

TEST(PushTrap, MakesThePushedPayOnceWhenTheyFall) {
    TrapBattle battle;
    Trap& trap = *battle.Build<Trap>(TrapType::Push, 0, 4);
    trap.UpGradeTier(2, 2, 0);
    Unit& unit = battle.Stand(1, 4);
    const int reward = unit.unitData.killGoldBonus;
    int paid = 0;
    battle.Run(1.0f);
    // Puts the unit back before the trap so that it can be pushed a second time. The bonus must
    // still be added to its reward just once.
    unit.GetObject().SetPosition(Field::GetTilePosition(1, 4));
    battle.Run(6.0f);
    // The reward is read while the unit dies, so a bonus that is added no later than that moment
    // is included.
    unit.OnDie += CallBack<Unit&>([&](Unit& dead) { paid = dead.unitData.killGoldBonus; });
    unit.Die(UnitDeathReason::Damage);
    EXPECT_EQ(paid - reward, trap.GetTrapCharacter(2, 2)->goldBonus);
}

// ---- Fire, spikes and tar

TEST(InfernoTrap, SetsEachOneAlightOnceABreath) {
    TrapBattle battle;
    battle.Build<Trap>(TrapType::Inferno, 0, 4);
    Unit& unit = battle.Stand(2, 4);
    battle.Run(1.9f);
    EXPECT_TRUE(unit.stateSystem->IsBringState(StateType::Burn));
    // The flames can touch the unit in many frames of one breath, yet they must leave a single
    // burn and not one for each touch.
    EXPECT_EQ(unit.StateCount(), 1);
}

TEST(SpikeTrap, AddsForEachOnlyWhatThatOneHasLost) {
    TrapBattle battle;
    Trap& trap = *battle.Build<Trap>(TrapType::Spike, 2, 4);
    trap.UpGradeTier(3, 1, 0);
    const Vec2 middle = Field::GetTilePosition(2, 4);
    Unit& whole = battle.Stand(UnitType::Peasant, middle - Vec2{0.2f, 0.1f}, Healthy);
    Unit& wounded = battle.Stand(UnitType::Peasant, middle + Vec2{0.2f, -0.1f}, Healthy);
    // Lowers the current health but not the maximum, so LostBy already counts these 100, and they
    // are subtracted again below.
    wounded.curHp -= 100.0f;
    battle.Run(1.0f);
    const float share = trap.GetTrapCharacter(3, 1)->param1;
    EXPECT_GT(LostBy(whole), 0.0f);
    // Both take the same plain strike, so the difference is the extra damage alone. With a share
    // of 0.1, for example, the wounded unit would lose 100 * 0.1 = 10 more than the whole one.
    EXPECT_NEAR(LostBy(wounded) - 100.0f - LostBy(whole), 100.0f * share, 0.01f);
}

TEST(SpikeTrap, BurnsAtOnceUnlessItIsTempered) {
    for (const int branch : {1, 2}) {
        TrapBattle battle;
        Trap& trap = *battle.Build<Trap>(TrapType::Spike, 2, 4);
        trap.UpGradeTier(3, branch, 0);
        trap.UpGradeTier(4, 1, 0);
        const Unit& unit = battle.Stand(2, 4);
        battle.Run(1.0f);
        // With both branches the unit loses more than the plain attack within the second. Branch 2
        // leaves it burning, while branch 1 deals the damage without leaving that state.
        EXPECT_GT(LostBy(unit), trap.GetATK());
        EXPECT_EQ(unit.stateSystem->IsBringState(StateType::Burn), branch == 2);
    }
}

TEST(TarTrap, SlowsAllButHurtsOneASecond) {
    TrapBattle battle;
    PlayerData::Instance().AddTrapCard(TrapType::Tar, 1, {}, false);
    Trap& trap = *battle.Build<Trap>(TrapType::Tar, 2, 4);
    trap.UpGradeTier(4, 1, 0);
    std::vector<Unit*> units;
    for (const float x : {-0.3f, 0.0f, 0.3f})
        units.push_back(
            &battle.Stand(UnitType::Peasant, Field::GetTilePosition(2, 4) + Vec2{x, -0.1f}, Healthy));
    // Shorter than the second between two strikes of the tar, so no second unit can have been hurt
    // yet. The slowing has to reach all three by then.
    battle.Run(0.8f);
    int hurt = 0;
    for (const Unit* unit : units) {
        EXPECT_TRUE(unit->stateSystem->IsBringState(StateType::Slow));
        hurt += LostBy(*unit) > 0.0f;
    }
    EXPECT_EQ(hurt, 1);
}

TEST(TarTrap, SticksAsLongAsItsCardSays) {
    constexpr int Level = 11;
    constexpr float OneFrame = 1.0f / 60.0f, BetweenStirs = 0.5f;
    TrapBattle battle;
    PlayerData::Instance().AddTrapCard(TrapType::Tar, 1, {}, false);
    PlayerData::Instance().data.trapLv[TrapType::Tar] = Level;
    battle.Build<Trap>(TrapType::Tar, 2, 4);
    Unit& unit = battle.Stand(2, 4);
    battle.Run(1.0f);
    // Takes the unit off the tar, so that from here on the slowing runs out and isn't renewed.
    unit.GetObject().SetPosition(Field::GetTilePosition(2, 7));
    float seconds = 0.0f;
    for (; unit.stateSystem->IsBringState(StateType::Slow); seconds += OneFrame)
        battle.Run(OneFrame);
    const float promised = CalcUtility::GetAbilityValue(TrapType::Tar, 4, Level);
    EXPECT_LE(seconds, promised);
    // The tar renews the slowing every half second, so up to that much has already passed when the
    // unit leaves. If the card promised 2.0 s, between 1.5 s and 2.0 s would be left.
    EXPECT_GE(seconds, promised - BetweenStirs);
}

// ---- Lightning

TEST(LightningTrap, LeapsFromTheNearestToTheNext) {
    TrapBattle battle;
    auto& trap = *battle.Build<Trap_Lightning>(TrapType::Lightning, 0, 4);
    std::vector<int> struck;
    trap.OnHit += CallBack<IHittable&>([&](IHittable& target) { struck.push_back(target.UniqueId()); });
    const Vec2 middle = trap.AttackOrigin();
    std::vector<int> ids;
    // From the unit at 0.5 the one at 0.0 is nearer than the one at 1.1 (0.5 against 0.6), so a
    // bolt that didn't remember whom it struck would leap back. The fifth unit shows that the bolt
    // stops after four.
    for (const float x : {0.0f, 0.5f, 1.1f, 1.7f, 2.4f})
        ids.push_back(battle.Stand(UnitType::Peasant, middle + Vec2{x, -0.1f}, Healthy).uniqueId);
    battle.Run(1.5f);
    EXPECT_THAT(struck, ElementsAre(ids[0], ids[1], ids[2], ids[3])) << "four strikes, nobody twice";
}

TEST(LightningTrap, ItsBoltEndsAfterItsPicturesUnlessItLoops) {
    for (const bool isLoop : {false, true}) {
        TrapBattle battle;
        const Trap& trap = *battle.Build<Trap>(TrapType::Lightning, 0, 4);
        battle.Stand(UnitType::Peasant, trap.AttackOrigin(), Healthy);
        Ref<Projectile_Lightning> bolt;
        // Catches the bolt in the first frame in which it exists, so that isLoop is set before its
        // pictures have run through.
        ASSERT_TRUE(battle.RunUntil(2.0f, [&] {
            bolt = battle.FindComponent<Projectile_Lightning>();
            return static_cast<bool>(bolt);
        }));
        bolt->isLoop = isLoop;
        battle.Run(1.0f);
        EXPECT_EQ(static_cast<bool>(bolt), isLoop);
    }
}

TEST(LightningTrap, StrikesALoneTargetHarder) {
    const auto damage = [](bool isAlone) {
        TrapBattle battle;
        Trap& trap = *battle.Build<Trap>(TrapType::Lightning, 0, 4);
        // This trait multiplies the damage by 2.5 when the bolt finds nobody else. The second
        // unit, 1.0 to the side, is near enough to undo that.
        trap.UpGradeTier(3, 2, 0);
        Unit& unit = battle.Stand(UnitType::Peasant, trap.AttackOrigin(), Healthy);
        if (!isAlone) battle.Stand(UnitType::Peasant, trap.AttackOrigin() + Vec2{1.0f, 0.0f}, Healthy);
        battle.Run(1.0f);
        return LostBy(unit);
    };
    EXPECT_NEAR(damage(true), 2.5f * damage(false), 0.01f);
}

// ---- Barricades

TEST(Barricade, CrushesWhatItCanBear) {
    TrapBattle battle;
    Trap_Barricade* trap = battle.Build<Trap_Barricade>(TrapType::Barricade, 2, 2);
    const float durable = trap->levelDurable;
    std::vector<Ref<Unit>> units;
    // Crushing a unit costs the barricade about half of the unit's health. With 0.9 of its
    // durability each, two units use up about 0.9 of it and the third would bring that to 1.35, so
    // it breaks and the fourth unit lives.
    for (int i = 0; i < 4; ++i)
        units.push_back(battle.Stand(UnitType::Peasant, Field::GetTilePosition(2, 4) - Vec2{0.0f, 0.1f * i},
                                     0.9f * durable));
    EXPECT_FALSE(battle.Build<Trap>(TrapType::Barricade, 2, 4)) << "the third was too much";
    EXPECT_FALSE(battle.controller.field->GetTile(2, 4)->InstalledTrap);
    EXPECT_EQ(std::ranges::count_if(units, [](const Ref<Unit>& unit) { return unit && !unit->IsDie(); }), 1);

    battle.Stand(UnitType::Peasant, Field::GetTilePosition(2, 6), 100.0f);
    trap = battle.Build<Trap_Barricade>(TrapType::Barricade, 2, 6);
    ASSERT_TRUE(trap);
    EXPECT_NEAR(trap->curDurable, durable - 50.1f, 0.01f);

    // Its health of 100 is what the barricade bore from the peasant before, so the kind of unit
    // decides here and not its health.
    battle.Stand(UnitType::Ram, Field::GetTilePosition(2, 8), 100.0f);
    EXPECT_FALSE(battle.Build<Trap>(TrapType::Barricade, 2, 8)) << "a ram is too large";
}

TEST(Barricade, IsWorthAHundredAtMostOnceTheBattleRuns) {
    TrapBattle battle;
    const TrapSheet& row = *DataManager::Instance().GetTrapSheetByType(TrapType::Barricade);
    for (const auto& [price, col] : {std::pair{60, 2}, {120, 4}}) {
        // Fills all five entries with the same price, so it doesn't matter which of them the trap
        // reads. A price of 60 stays as it is, and 120 is cut to 100.
        const_cast<TrapSheet&>(row).gold.assign(5, price);
        EXPECT_EQ(battle.Build<Trap>(TrapType::Barricade, 2, col)->trapData.goldPrice, std::min(price, 100));
    }
}

TEST(Barricade, OpensTheWayUntilItIsRebuilt) {
    TrapBattle battle;
    auto& trap = *battle.Build<Trap_Barricade>(TrapType::Barricade, 2, 4);
    trap.UpGradeTier(4, 2, 0);
    Field& field = *battle.controller.field;
    battle.Run(0.1f);
    EXPECT_TRUE(field.IsDynamicObstacle(2, 4));
    // Takes the whole durability at once. With this trait the broken barricade remains as an
    // object on its tile, so the reference can still be asked afterwards.
    trap.BeAttack(trap.levelDurable, UnitDeathReason::Damage);
    battle.Run(0.1f);
    EXPECT_TRUE(trap.IsDie());
    EXPECT_FALSE(field.IsDynamicObstacle(2, 4));

    const Ref<Unit> guest = battle.Stand(2, 4);
    battle.Run(trap.GetTrapCharacter(4, 2)->param1 + 0.5f);
    // The time for rebuilding ended half a second ago, so nothing but the guest on the tile holds
    // it back.
    EXPECT_TRUE(trap.IsDie()) << "somebody stands there";
    guest->Die(UnitDeathReason::DieMapRemove);
    battle.Run(0.1f);
    EXPECT_FALSE(trap.IsDie());
    EXPECT_TRUE(field.IsDynamicObstacle(2, 4));
    EXPECT_EQ(trap.curDurable, trap.levelDurable);
}

TEST(Barricade, CarriesAnotherTrapAndTakesItAlong) {
    TrapBattle battle;
    auto& barricade = *battle.Build<Trap_Barricade>(TrapType::Barricade, 2, 4);
    barricade.UpGradeTier(4, 1, 0);
    const Ref<Trap> dart = battle.Build<Trap>(TrapType::Dart, 2, 4, Direction::Right);
    ASSERT_TRUE(dart);
    Unit& unit = battle.Stand(2, 6);
    battle.Run(1.0f);
    EXPECT_GT(LostBy(unit), 0.0f) << "its darts leave the barricade";
    barricade.BeAttack(barricade.levelDurable, UnitDeathReason::Damage);
    // No frame runs in between, so the trap on top and the entry in the field must already be gone
    // when BeAttack returns.
    EXPECT_FALSE(dart);
    EXPECT_TRUE(battle.controller.field->TrapTiles().empty());
}

TEST(Barricade, UsesUpAFreeBuildAlsoWhenItBreaksAtOnce) {
    TrapBattle battle;
    AllAbility::BarricadeFreeSurplusCount = 1;
    battle.Stand(UnitType::Ram, Field::GetTilePosition(2, 4), 100.0f);
    // The ram breaks the new barricade at once and Build gives null, but the free build has been
    // spent all the same.
    EXPECT_FALSE(battle.Build<Trap>(TrapType::Barricade, 2, 4));
    EXPECT_EQ(AllAbility::BarricadeFreeSurplusCount, 0);
}

TEST(Barricade, TakesTheNeighboursBonusAlongWithTheTrapOnIt) {
    TrapBattle battle;
    Talent::values.m_T21_AdjacenyKindTrapReloadMultiplier = 0.5f;
    battle.Build<Trap>(TrapType::Dart, 0, 8);
    const Trap& beside = *battle.Build<Trap>(TrapType::Dart, 0, 4);
    const float plain = beside.trapData.coolDown;
    auto& barricade = *battle.Build<Trap_Barricade>(TrapType::Barricade, 1, 4);
    barricade.UpGradeTier(4, 1, 0);
    // The dart trap on the barricade in row 1 stands right above the one in row 0, so the two are
    // neighbours and the lower one reloads faster.
    battle.Build<Trap>(TrapType::Dart, 1, 4);
    EXPECT_LT(beside.trapData.coolDown, plain);
    // Destroys the barricade instead of selling the trap on it. The neighbour must lose its bonus
    // on this way too, and at once.
    barricade.Die(UnitDeathReason::Damage);
    EXPECT_EQ(beside.trapData.coolDown, plain);
}

// ---- Traits

TEST(Traits, OfTheFirstTraps) {
    using namespace Situation;
    using enum TrapType;
    // A row holds the trap, the trait as tier and branch, what is measured and how the value with
    // the trait must compare with the one without. Times(1.15f), for example, turns a damage of
    // 100 into an expected 115. The two rows for the tar's 3-2 enclose a limit: the trait kills at
    // 0.1 and no longer at 0.2.
    CheckTraits({
        {Dart, "1-1", CoolDown, Less},
        {Dart, "1-2", FirstHit, Times(1.5f)},
        {Dart, "2-1", Damage(2.5f), Times(1.15f)},
        {Dart, "2-2", SecondsWith(StateType::Frozen), Appears},
        {Dart, "3-1", AfterAKill(FirstHit), Times(1.1f)},
        {Dart, "4-1", Damage(1.0f), Times(2.0f)},
        {Dart, "4-2", Moved(1.0f), Appears},
        {Push, "1-1", Moved(2.0f), More},
        {Push, "2-1", Moved(1.0f), Vanishes},
        {Push, "4-2", RangeArea, Times(2.0f)},
        {Spike, "1-1", FirstHit, More},
        {Spike, "1-2", FirstHit, Times(1.6f)},
        {Spike, "2-1", SecondsWith(StateType::BlowUp), Appears},
        {Spike, "2-2", AfterResting(3.0f, FirstHit), More},
        {Spike, "4-1", FirstHit, More},
        {Spike, "4-2", Damage(2.0f), Times(2.0f)},
        {Inferno, "2-1", RangeArea, Times(1.35f)},
        {Inferno, "2-2", Moved(1.5f), Appears},
        {Inferno, "4-1", SecondsWith(StateType::Silence), Appears},
        {Tar, "1-1", Speed(0.5f), Times(0.75f)},
        {Tar, "1-2", SecondsWith(StateType::BanRecover), Appears},
        {Tar, "2-2", SecondsWith(StateType::ArmorPenetration), Appears},
        {Tar, "3-2", Kills(0.1f), Appears},
        {Tar, "3-2", Kills(0.2f), Is(0.0f, 0.0f)},
        {Tar, "4-2", SecondsWith(StateType::Bleed), Appears},
        {Lightning, "1-1", FirstHit, Times(1.3f)},
        {Lightning, "1-2", SecondsWith(StateType::Dizziness), Plus(0.4f)},
        {Lightning, "4-1", Damage(3.0f), More},
    });
}
