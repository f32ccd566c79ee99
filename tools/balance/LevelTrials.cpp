#include "tools/balance/LevelTrials.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <optional>
#include <string>

#include "battle/map/field/Field.h"
#include "data/save/PlayerData.h"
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
    /// Whether the player brings cards that push; empty where nobody can be pushed into water.
    std::optional<bool> isPushing = std::nullopt;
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

bool IsAtWater(const TileBase* cell) {
    return std::ranges::any_of(MapConstants::DIRECTION_NEIGHBOUR, [cell](std::size_t side) {
        return cell->ConnectedTiles[side] && cell->ConnectedTiles[side]->IsLava();
    });
}

View LookAt(const Field& field) {
    const PlayerData& player = PlayerData::Instance();
    const Crossing ways(field);
    View view = {.map = field.MapData()};
    for (std::size_t barricades = 0; barricades < view.steps.size(); ++barricades)
        view.steps[barricades] = ways.Steps(static_cast<int>(barricades), {.areBoxesWhole = true});
    view.canLengthenWay = view.steps[1] > view.steps[0] || ways.Steps(1, {}) > ways.Steps(0, {});
    const bool passesWater = std::ranges::any_of(
        ways.gates, [](const TileBase* gate) { return std::ranges::any_of(FindWay(*gate), IsAtWater); });
    if (passesWater && player.HasTrap(TrapType::Push))
        view.isPushing = std::ranges::any_of(player.data.equipTraps,
                                             [](TrapType card) { return TrapUse::Of(card).shoves; });
    return view;
}

/// Plays the level without each of its things, and prints how much of the health can be beaten then.
void PrintShares(Trials& trials, int id, const View& view, float beaten) {
    const auto print = [](const std::string& thing, float share) {
        std::printf(" %s %.2f", thing.c_str(), static_cast<double>(share));
        std::fflush(stdout);
    };
    if (view.canLengthenWay)
        print("barricades", trials.FindHealthBeaten({.id = id, .habits = {.lengthensWay = false}}) / beaten);
    if (view.isPushing) {
        const float other = trials.FindHealthBeaten({.id = id, .isPushing = !*view.isPushing});
        print("pushing", *view.isPushing ? other / beaten : beaten / other);
    }
    for (const auto& [thing, map] : TakeThingsOut(view.map)) {
        const Trial without = {.id = id, .map = map};
        print(thing, trials.FindHealthBeaten(without) / beaten);
        float steps = 0.0f;
        trials.Visit(without,
                     [&](const Field& field) { steps = Crossing(field).Steps(0, {.areBoxesWhole = true}); });
        if (steps != view.steps[0]) std::printf(" (%.0f steps)", static_cast<double>(steps));
    }
}

}  // namespace

void PrintIdeas(Trials& trials, const std::vector<int>& ids) {
    std::puts(
        "| level | steps, with a barricade, with two | times today's health | share of that without each "
        "thing |\n|---|---|---|---|");
    for (const int id : ids) {
        View view;
        trials.Visit({.id = id}, [&](const Field& field) { view = LookAt(field); });
        const float beaten = trials.FindHealthBeaten({.id = id});
        std::printf("| %d | %.0f %.0f %.0f | %.2f |", id, static_cast<double>(view.steps[0]),
                    static_cast<double>(view.steps[1]), static_cast<double>(view.steps[2]),
                    static_cast<double>(beaten));
        PrintShares(trials, id, view, beaten);
        std::puts(" |");
    }
}

void PrintBosses(Trials& trials, const std::vector<int>& ids) {
    struct Player {
        const char* name;
        Habits habits;
    };
    const Player players[] = {
        {"sensible", {}},
        {"beginner", Beginner},
        {"guards the gate", {.guarded = {0.0f, 0.33f}}},
        {"guards half way", {.guarded = {0.33f, 0.67f}}},
        {"guards the portal", {.guarded = {0.67f, 1.0f}}},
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
            for (int seed = 1; seed <= trials.battles; ++seed) {
                const Outcome outcome = trials.Play({.id = id, .seed = seed, .habits = player.habits});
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
