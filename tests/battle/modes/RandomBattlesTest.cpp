#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/skills/BaseBomb.h"
#include "core/EventCenter.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Random.h"
#include "tests/battle/modes/ModeBattle.h"
#include "ui/UIEvent.h"

namespace {

/// A battle in one of the campaign's levels, with traps, traits and skills that nobody has chosen.
class RandomBattle : public ModeBattle {
public:
    explicit RandomBattle(int number) : ModeBattle(GameMode::Mission) {
        std::vector<int> levels;
        for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
            if (level.id / 10000 == 1) levels.push_back(level.id);
        }
        game.mission = levels[static_cast<std::size_t>(number) % levels.size()];
        GameRandom().Seed(static_cast<std::uint64_t>(number));
        Open();
        EventCenter::Broadcast(UIEvent::GAME_START);
        game.isGuide = true;  // turns off the notices about new enemies
        // Else a boss at the portal would end the battle.
        game.OnHeartChangeEvent += {[](int) { GameManager::Instance().SetHeart(100); }};
        battle = &MapController::Instance();
    }

    void Play(int frames) {
        for (int frame = 0; frame < frames && !battle->isFinal && !testing::Test::HasFailure(); ++frame) {
            if (frame % 120 == 0) BuildAnyTrap();
            if (frame % 60 == 30) SendAnyEnemy();
            if (frame % 100 == 50) CastAnySkillAtAStunnedUnit();
            RunFrames(1);
            ExpectNobodyToWalkWhoIsHeld();
        }
    }

private:
    Tile& AnyTile() const {
        const Grid<Tile*>& tiles = battle->GetField().Tiles();
        return **(tiles.begin() + GameRandom().Range(0, tiles.Width() * tiles.Height()));
    }
    void BuildAnyTrap() const {
        Tile& tile = AnyTile();
        const auto type = static_cast<TrapType>(GameRandom().Range(0, TrapTypeCount));
        const std::vector<Direction> ways =
            tile.IsWall() ? GetOpenDirections(tile) : std::vector{Direction::Up};
        if (tile.IsNearStart || !tile.IsTrapBuildAvailable() || ways.empty()) return;
        const Ref<Trap> trap =
            battle->GetField().InstallTrap(&tile, type, RandomUtility::AnyOf(ways, GameRandom()), 0);
        for (int tier = 1; tier <= 4 && trap; ++tier)
            trap->UpGradeTier(tier, GameRandom().Range(1, 3), 10);
    }
    void SendAnyEnemy() const {
        constexpr UnitType Friends[] = {UnitType::Demon, UnitType::DemonLord, UnitType::Frog,
                                        UnitType::MagicRobot};
        const auto type = static_cast<UnitType>(GameRandom().Range(0, UnitTypeCount));
        if (!DataManager::Instance().GetUnitSheetByType(type) || std::ranges::count(Friends, type) > 0)
            return;
        Unit& unit = Enemy(type);
        unit.curHp = unit.unitData.hp *= 20.0f;
    }
    void CastAnySkillAtAStunnedUnit() const {
        constexpr int Active[] = {0, 1, 3};  // of each hero's four
        const int hero = GameRandom().Range(0, 8);
        const int skill = Active[GameRandom().Range(0, 3)];
        const std::vector<Unit*>& units = battle->battle.crowd.Units();
        if (units.empty()) return;
        Unit& target = *RandomUtility::AnyOf(units, GameRandom());
        target.AddFixedState(GameRandom().Range(0, 2) == 0 ? StateType::Dizziness : StateType::Freeze, 0.0f,
                             GameRandom().Range(1.0f, 10.0f), "AUTO");
        const Vec2 place = target.RootPosition();
        TileBase* const tile = battle->GetField().GetTileOrMovingTile(place.x, place.y);
        if (tile && !tile->IsWall() && !tile->IsLoadRoleSkill)
            BaseBomb::Cast(static_cast<SkillType>(1101 + 20 * hero + skill), *tile, {1.0f, 0.0f}, 3);
    }
    /// Whoever is stunned or frozen stays so, unless a skill holds him or he can't be touched.
    void ExpectNobodyToWalkWhoIsHeld() const {
        constexpr UnitState Still[] = {UnitState::Dizziness, UnitState::Freeze, UnitState::BeControll,
                                       UnitState::Invincible};
        for (const Unit* unit : battle->battle.crowd.Units()) {
            if (unit->IsDie() || !unit->stateSystem->IsBringState(StateType::Dizziness | StateType::Freeze))
                continue;
            ASSERT_GT(std::ranges::count(Still, unit->CurState()), 0)
                << NameOf(unit->Type()) << ' ' << NameOf(unit->CurState());
        }
    }

    GameManager& game = GameManager::Instance();
    MapController* battle = nullptr;
};

}  // namespace

/// Plays one battle, or as many as the environment variable RANDOM_BATTLES says, from the one with the number
/// FIRST_BATTLE on.
TEST(RandomBattles, HoldWhoeverIsStunned) {
    const char* const wanted = std::getenv("RANDOM_BATTLES");
    const char* const first = std::getenv("FIRST_BATTLE");
    const int from = first ? std::atoi(first) : 0;
    for (int number = from; number < from + (wanted ? std::atoi(wanted) : 1) && !testing::Test::HasFailure();
         ++number) {
        SCOPED_TRACE("battle " + std::to_string(number));
        RandomBattle(number).Play(60 * 60);
    }
}
