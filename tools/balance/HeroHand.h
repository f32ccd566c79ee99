#pragma once

#include <map>

class MapController;

/// What a player does between building traps: drops the hero's skills on crowds and bosses, and sends
/// boulders into full lanes.
class HeroHand {
public:
    void Act(MapController& battle);

private:
    void CastSkills(MapController& battle);
    static void RollBoulders(MapController& battle);

    std::map<int, float> readyAt;  // skill -> game seconds when it can be used again
};
