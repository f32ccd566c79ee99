#include "tools/balance/LevelTrials.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <string>
#include <string_view>

#include "battle/map/field/Field.h"
#include "battle/map/waves/StageWaveData.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "tools/balance/MapThings.h"
#include "tools/balance/Trials.h"
#include "tools/balance/Ways.h"

namespace {

/// What is seen of a level before the battle.
struct View {
    MapDataStruct map;
    /// Steps from the gates to the portal, on average, and with the best one and two barricades.
    std::array<float, 3> steps = {};
    bool canLengthenWay = false;  // perhaps only when boxes have been broken
    bool canPushIntoWater = false;
    bool hasTunnels = false;
    bool isWaterCrossed = false;       // by pilots or builders
    std::vector<TrapType> cards = {};  // that the player brings
};

/// The ways across a field, and the cells where a barricade could stand.
struct Crossing {
    explicit Crossing(const Field& field) : gates(FindGates(field)) {
        for (Tile* tile : field.Tiles()) {
            const bool isOpen = std::ranges::any_of(Placing::On(*tile), [](const Placing& placing) {
                return placing.use->type == TrapType::Barricade;
            });
            if (isOpen) places.push_back(tile);
        }
    }

    /// Gives how long the ways are, on average, when so many more barricades stand where they lengthen them
    /// most; 0 when a gate is left without a way.
    float Steps(int barricades, Bars bars) const {
        std::vector<const TileBase*> passed;
        for (const TileBase* gate : gates) {
            const std::vector<const TileBase*> way = FindWay(*gate, bars);
            if (way.empty()) return 0.0f;
            passed.insert(passed.end(), way.begin(), way.end());
        }
        float most = static_cast<float>(passed.size()) / static_cast<float>(gates.size()) - 1.0f;
        if (barricades == 0) return most;
        bars.closed.push_back(nullptr);
        for (const TileBase* place : places) {
            if (std::ranges::count(passed, place) == 0) continue;  // it would change nothing
            bars.closed.back() = place;
            most = std::max(most, Steps(barricades - 1, bars));
        }
        return most;
    }

    std::vector<const TileBase*> gates;
    std::vector<const TileBase*> places;
};

View LookAt(const Field& field) {
    const PlayerData& player = PlayerData::Instance();
    const Crossing ways(field);
    View view = {.map = field.MapData()};
    for (std::size_t barricades = 0; barricades < view.steps.size(); ++barricades)
        view.steps[barricades] = ways.Steps(static_cast<int>(barricades), {.areBoxesWhole = true});
    view.canLengthenWay = view.steps[1] > view.steps[0] || ways.Steps(1, {}) > ways.Steps(0, {});
    view.canPushIntoWater = HasWaterBesideFloor(view.map) && player.HasTrap(TrapType::Push);
    view.hasTunnels = !FindTunnels(field).empty();
    view.cards = player.data.equipTraps;
    return view;
}

bool Brings(int id, UnitType type) {
    const auto& level = NeededRow<Levels>(id);
    const StageWaveData file = ReadWaves(DataManager::Instance().GetWaveData(level.MonsterFile));
    return std::ranges::any_of(file.Waves, [type](const WaveData& wave) {
        return std::ranges::count(*wave.Spawns, type, &SpawnData::Type) > 0;
    });
}

View LookAt(Trials& trials, int id) {
    View view;
    trials.Visit({.id = id}, [&](const Field& field) {
        view = LookAt(field);
        view.isWaterCrossed = HasWaterBesideFloor(view.map) &&
                              (Brings(id, UnitType::Builder) || Brings(id, UnitType::Aircraft));
    });
    return view;
}

void PrintShare(std::string_view thing, float without, float with) {
    std::printf(" %s %.2f", std::string(thing).c_str(), static_cast<double>(without / with));
    std::fflush(stdout);
}

/// Compares who leaves all cards at home that push with who brings a glove, if need be in place of the worst
/// card: other pushers do less beside water.
void PrintShareWithoutPushing(Trials& trials, const View& view, int id, float beaten) {
    std::vector<TrapType> pushers;
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        if (TrapUse::Of(static_cast<TrapType>(kind)).shoves) pushers.push_back(static_cast<TrapType>(kind));
    }
    const bool bringsNone = std::ranges::find_first_of(view.cards, pushers) == view.cards.end();
    const bool bringsGlove = std::ranges::count(view.cards, TrapType::Push) > 0;
    PrintShare("pushing", bringsNone ? beaten : trials.FindHealthBeaten({.id = id, .leftAtHome = pushers}),
               bringsGlove ? beaten : trials.FindHealthBeaten({.id = id, .brought = TrapType::Push}));
}

void PrintShareWithout(Trials& trials, const PoorerMap& poorer, int id, const View& view, float beaten) {
    const Trial trial = {.id = id, .map = poorer.map};
    PrintShare(poorer.thing, trials.FindHealthBeaten(trial), beaten);
    float steps = 0.0f;
    trials.Visit(trial,
                 [&](const Field& field) { steps = Crossing(field).Steps(0, {.areBoxesWhole = true}); });
    if (steps != view.steps[0]) std::printf(" (%.0f steps)", static_cast<double>(steps));
}

}  // namespace

void PrintIdeas(Trials& trials, const std::vector<int>& ids) {
    std::puts(
        "| level | steps, with a barricade, with two | times today's health | share of that without each "
        "thing |\n|---|---|---|---|");
    for (const int id : ids) {
        const View view = LookAt(trials, id);
        const float beaten = trials.FindHealthBeaten({.id = id});
        std::printf("| %d | %.0f %.0f %.0f | %.2f |", id, static_cast<double>(view.steps[0]),
                    static_cast<double>(view.steps[1]), static_cast<double>(view.steps[2]),
                    static_cast<double>(beaten));
        if (view.canLengthenWay) {
            const Trial trial = {.id = id, .habits = {.lengthensWay = false}};
            PrintShare("barricades", trials.FindHealthBeaten(trial), beaten);
        }
        if (view.canPushIntoWater) PrintShareWithoutPushing(trials, view, id, beaten);
        if (view.isWaterCrossed) {
            const Trial trial = {.id = id, .odds = {.isWaterCrossed = false}};
            PrintShare("crossing water", trials.FindHealthBeaten(trial), beaten);
        }
        if (view.hasTunnels) {
            const Trial trial = {.id = id, .habits = {.heedsTunnels = false}};
            PrintShare("heeding tunnels", trials.FindHealthBeaten(trial), beaten);
        }
        for (const PoorerMap& poorer : TakeThingsOut(view.map))
            PrintShareWithout(trials, poorer, id, view, beaten);
        std::puts(" |");
    }
}

void PrintCards(Trials& trials, const std::vector<int>& ids) {
    std::puts("| level | times today's health | share of that without each card |\n|---|---|---|");
    for (const int id : ids) {
        const float beaten = trials.FindHealthBeaten({.id = id});
        std::printf("| %d | %.2f |", id, static_cast<double>(beaten));
        for (const TrapType card : LookAt(trials, id).cards)
            PrintShare(NameOf(card), trials.FindHealthBeaten({.id = id, .leftAtHome = {card}}), beaten);
        std::puts(" |");
    }
}

void PrintBosses(Trials& trials, const std::vector<int>& ids) {
    using enum TrapType;
    struct Player {
        const char* name;
        Trial trial;
    };
    const Player players[] = {
        {"sensible", {}},
        {"beginner", {.habits = Beginner}},
        {"forgets the boss", {.habits = {.heedsBosses = false, .heedsRoars = false}}},
        {"guards the gate", {.habits = {.guarded = {0.0f, 0.33f}, .heedsRoars = false}}},
        {"guards half way", {.habits = {.guarded = {0.33f, 0.67f}, .heedsRoars = false}}},
        {"guards the portal", {.habits = {.guarded = {0.67f, 1.0f}, .heedsRoars = false}}},
        {"builds only on the floor", {.loadout = {Spike, Grind, Spin, Tar, Barricade, Wind}}},
    };
    std::string head = "| level |", rule = "\n|---|";
    for (const Player& player : players) {
        head += " " + std::string(player.name) + " |";
        rule += "---|";
    }
    std::puts((head + rule).c_str());
    for (const int id : ids) {
        std::printf("| %d |", id);
        for (const Player& player : players) {
            int won = 0, met = 0, steps = 0;
            Trial trial = player.trial;
            trial.id = id;
            for (trial.seed = 1; trial.seed <= trials.battles; ++trial.seed) {
                const Outcome outcome = trials.Play(trial);
                won += outcome.isWin;
                met += outcome.bossStepsLeft.has_value();
                steps += outcome.bossStepsLeft.value_or(0);
            }
            std::printf(" %d/%d", won, trials.battles);
            if (met > 0) std::printf(", %.0f steps", static_cast<double>(steps) / met);
            std::printf(" |");
            std::fflush(stdout);
        }
        std::puts("");
    }
}
