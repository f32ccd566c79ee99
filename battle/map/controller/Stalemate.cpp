#include "battle/map/controller/Stalemate.h"

#include <algorithm>

#include "battle/map/MapConstants.h"
#include "battle/map/field/FlowField.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"

namespace {

int WayLeft(const Unit& unit) {
    const FlowField* const way = unit.pathFinder->OriginFlowFiled();
    const Vec2 place = unit.RootPosition();
    return way ? way->GetIntegrationValue(MapConstants::CellOf(place.y), MapConstants::CellOf(place.x)) : 0;
}

/// Tells whether these are still the enemies of those places, and none has gone far.
bool AreAbout(const std::vector<Unit*>& enemies, const std::vector<Vec2>& places) {
    constexpr float Far = 2.0f * MapConstants::TileSize;  // a rope drags them back and forth
    return std::ranges::equal(enemies, places, [](const Unit* enemy, Vec2 place) {
        return Distance(enemy->RootPosition(), place) < Far;
    });
}

}  // namespace

void Stalemate::Reset(float now) {
    leastWay = std::numeric_limits<std::int64_t>::max();
    lastArrival = now;
    places.clear();
}

void Stalemate::Watch(const std::vector<Unit*>& enemies, float now, bool doesClockEndIt) {
    std::int64_t way = 0;
    float health = 0.0f;
    bool doFight = false, isBossLeft = false;
    areCaught = true;
    for (const Unit* enemy : enemies) {
        way += WayLeft(*enemy);
        health += enemy->curHp;
        isBossLeft |= enemy->IsBoss();
        areCaught &= enemy->stateSystem->IsHeldForEver();
        doFight |= enemy->CurState() == UnitState::Attack;
    }
    const bool isOpen = doFight || (doesClockEndIt && !areCaught);
    if (way < leastWay || isOpen) lastStep = now;
    leastWay = std::min(leastWay, way);
    if (isOpen || isBossLeft) return places.clear();
    if (AreAbout(enemies, places) && health > heldHealth / 2.0f) return;
    heldSince = now;
    heldHealth = health;
    places.clear();
    for (const Unit* enemy : enemies)
        places.push_back(enemy->RootPosition());
}

bool Stalemate::IsReached(float now) const {
    constexpr float PatienceWithTheCaught = 20.0f, Patience = 180.0f;  // the longest way takes less
    constexpr float PatienceWithTheHeld = 60.0f, MostPatience = 600.0f;
    return now - std::max(lastWound, lastStep) >= (areCaught ? PatienceWithTheCaught : Patience) ||
           (!places.empty() && now - heldSince >= PatienceWithTheHeld) || now - lastArrival >= MostPatience;
}
