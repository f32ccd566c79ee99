#include "tests/battle/traps/TraitTable.h"

#include <gtest/gtest.h>

#include <sstream>

#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/TrapSheets.h"

namespace {

constexpr float OneFrame = 1.0f / 60.0f;

/// Puts on every piece of equipment, so that a test needn't know which one belongs to its trap.
void EquipAll(int lastEntry) {
    constexpr int Items = 27;
    for (int id = 0; id < Items; ++id) {
        const auto item = std::make_shared<BaseEquipItem>();
        item->Id = id;
        item->Quality = static_cast<QualityState>(static_cast<int>(QualityState::Blue) + lastEntry);
        PlayerData::Instance().data.curEquip[id] = item;
    }
}

std::string WithoutLast(std::string_view traits) {
    std::string fewer(traits);
    if (fewer[fewer.size() - 2] == 'E' && fewer.back() != '0') return --fewer.back(), fewer;
    return fewer.substr(0, fewer.find(' ') == std::string::npos ? 0 : fewer.rfind(' '));
}

/// Returns what the player reads before buying a trait, or about the first entry of the trap's equipment.
std::string TextOf(const Trap& trap, std::string_view trait) {
    if (trait[0] != 'E') return trap.GetTrapCharacter(trait[0] - '0', trait[2] - '0')->characterDescribe_en;
    const auto& items = DataManager::Instance().GetRowDataList<Equipment>();
    return std::ranges::find(items, trap.trapSheet->id, &Equipment::DestationTrap)->arg1desc_en;
}

/// Checks that a trait which does nothing without the one before it says so: players may have chosen another.
void CheckNeeds(const TraitRow& row, const std::function<float(std::string_view)>& play) {
    const std::size_t gap = row.traits.rfind(' ');
    const std::string_view last = row.traits.substr(gap + 1);
    if (gap == row.traits.npos || last == "E1" || last == "E2") return;
    if (play(last) != play(WithoutLast(last))) return;
    const TraitScene scene(row.trap);
    const std::string_view needed = row.traits.substr(gap - 3, 3);
    const std::string& name =
        scene.trap->GetTrapCharacter(needed[0] - '0', needed[2] - '0')->characterName_en;
    EXPECT_TRUE(SpeaksOf(TextOf(*scene.trap, last), name))
        << NameOf(row.trap) << ' ' << last << " does nothing without " << name;
}

bool IsAbout(float value, float wanted) {
    return std::abs(value - wanted) <= 0.04f + 0.01f * std::abs(wanted);
}

}  // namespace

TraitScene::TraitScene(TrapType type, std::string_view traits)
    : TrapBattle({"11111111111", "1A000000091", "10000000001", "10000000001", "10000000001", "10000000001",
                  "10000000001", "10000000001", "11111111111"}),
      type(type) {
    const auto build = static_cast<BuildType>(DataManager::Instance().GetTrapSheetByType(type)->buildType);
    isOnWall = build != BuildType::Floor && build != BuildType::FloorAllDir;
    usualPlace = isOnWall ? 1.5f : 0.1f;
    if (const std::size_t at = traits.find('E'); at != traits.npos) EquipAll(traits[at + 1] - '0');
    BuildTrap();
    std::istringstream words{std::string(traits)};
    for (std::string word; words >> word;) {
        if (word[0] != 'E') trap->UpGradeTier(word[0] - '0', word[2] - '0', 0);
    }
}

void TraitScene::BuildTrap() {
    constexpr int Above = 2;
    trap = controller.field->InstallTrap(controller.field->GetTile(isOnWall ? 0 : 3, Column), type,
                                         Direction::Up, Above);
    if (trap) trap->trapData.trapLv = std::max(trap->trapData.trapLv, 1);  // the player may lack the card
}

Vec2 TraitScene::Place(float ahead, float aside) const {
    return Field::GetTilePosition(isOnWall ? 0 : 3, Column) + Vec2{aside, ahead} * MapConstants::TileSize;
}

Unit& TraitScene::Enemy(float ahead, float aside, float health) {
    return Stand(UnitType::Peasant, Place(ahead, aside), health);
}

bool TraitScene::RunUntil(const std::function<bool()>& isTrue, float seconds) {
    for (float passed = 0.0f; passed < seconds && !isTrue(); passed += OneFrame)
        Run(OneFrame);
    return isTrue();
}

void CheckTraits(std::initializer_list<TraitRow> rows) {
    for (const TraitRow& row : rows) {
        const auto play = [&row](std::string_view traits) {
            TraitScene scene(row.trap, traits);
            return row.situation(scene);
        };
        const float without = play(WithoutLast(row.traits));
        const float with = play(row.traits);
        EXPECT_TRUE(row.effect(without, with))
            << NameOf(row.trap) << ' ' << row.traits << ": " << without << " without, " << with << " with";
        CheckNeeds(row, play);
    }
}

bool SpeaksOf(std::string_view text, std::string_view name) {
    const auto isSame = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    std::istringstream words{std::string(name)};
    for (std::string word; words >> word;) {
        if (!std::ranges::search(text, word, isSame).empty()) return true;
    }
    return false;
}

namespace Situation {

float CoolDown(TraitScene& scene) {
    return scene.trap->trapData.coolDown;
}

float RangeArea(TraitScene& scene) {
    return scene.trap->Range().width * scene.trap->Range().length;
}

float FirstHit(TraitScene& scene) {
    const Unit& unit = scene.Enemy();
    scene.RunUntil([&] { return LostBy(unit) > 0.0f; });
    return LostBy(unit);
}

Measure Damage(float seconds) {
    return [=](TraitScene& scene) {
        const Ref<Unit> unit = scene.Enemy();
        scene.Run(seconds);
        return unit ? LostBy(*unit) : TraitScene::Health;
    };
}

Measure Moved(float seconds) {
    return [=](TraitScene& scene) {
        Unit& unit = scene.Enemy();
        unit.unitData.originMoveSpeed = unit.unitData.moveSpeed = 0.0f;
        const Vec2 before = unit.RootPosition();
        scene.Run(seconds);
        return Distance(before, unit.RootPosition());
    };
}

Measure Speed(float seconds) {
    return [=](TraitScene& scene) {
        const Unit& unit = scene.Enemy();
        scene.Run(seconds);
        return 100.0f * unit.MoveSpeed() / unit.unitData.originMoveSpeed;
    };
}

Measure SecondsWith(StateType state, float atMost) {
    return [=](TraitScene& scene) {
        const Ref<Unit> unit = scene.Enemy();
        const auto hasIt = [&] { return unit && unit->stateSystem->IsBringState(state); };
        float seconds = 0.0f;
        for (scene.RunUntil(hasIt, 4.0f); hasIt() && seconds < atMost; seconds += OneFrame)
            scene.Run(OneFrame);
        return seconds;
    };
}

Measure Kills(float healthShare) {
    return [=](TraitScene& scene) {
        const Ref<Unit> unit = scene.Enemy();
        unit->curHp *= healthShare;
        return scene.RunUntil([&] { return !unit || unit->IsDie(); }, 3.0f) ? 1.0f : 0.0f;
    };
}

Measure Hurt(float seconds, std::vector<Vec2> places) {
    return [=](TraitScene& scene) {
        std::vector<Ref<Unit>> units;
        for (const Vec2 place : places)
            units.emplace_back(scene.Enemy(place.x, place.y));
        scene.Run(seconds);
        return static_cast<float>(std::ranges::count_if(
            units, [](const Ref<Unit>& unit) { return !unit || LostBy(*unit) > 0.0f; }));
    };
}

Measure Earned(Measure measure) {
    return [=](TraitScene& scene) {
        const std::int64_t before = GameManager::Instance().bloodStone;
        measure(scene);
        return static_cast<float>(GameManager::Instance().bloodStone - before);
    };
}

Measure AfterResting(float seconds, Measure measure) {
    return [=](TraitScene& scene) {
        scene.Run(seconds);
        return measure(scene);
    };
}

Measure AfterAKill(Measure measure) {
    return [=](TraitScene& scene) {
        EXPECT_EQ(Kills(1.0f / TraitScene::Health)(scene), 1.0f);
        return measure(scene);
    };
}

Effect Times(float factor) {
    return [=](float without, float with) {
        return without > 0.0f && std::abs(with / without - factor) < 0.015f;
    };
}

Effect Plus(float amount) {
    return [=](float without, float with) { return IsAbout(with - without, amount); };
}

Effect Is(float before, float after) {
    return [=](float without, float with) { return IsAbout(without, before) && IsAbout(with, after); };
}

bool More(float without, float with) {
    return with > 1.02f * without;
}

bool Less(float without, float with) {
    return More(with, without);
}

bool Appears(float without, float with) {
    return without < 0.001f && with > 0.01f;
}

bool Vanishes(float without, float with) {
    return Appears(with, without);
}

}  // namespace Situation
