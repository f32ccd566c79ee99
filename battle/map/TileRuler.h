#pragma once

/// Chooses the drawings of a tile from its neighbours.
class TileRuler {
public:
    /// What the player sees of a cell while a hero's skill is dragged over the map.
    enum class State {
        SkillReleaseArea,
        SkillRectangleInvalid,
        SkillRectangle,
        InvalidTip,
        CloseAllWithoutTip
    };

    void SetSkillImage(State state);
};
