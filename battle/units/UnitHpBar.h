#pragma once

#include "data/GameTypes.h"
#include "engine/scene/Object.h"

class SpriteRenderer;

/// The health bar over a unit, a barricade, a breakable tile or a box. Its root has the background's picture
/// and a child "fill".
class UnitHpBar {
public:
    enum class BarStyle { Normal, Boss };

    /// `forceShowStepBar` shows a boss bar's marks also outside of the card dungeon.
    UnitHpBar(Object& rootNode, BarStyle barStyle, bool forceShowStepBar = false);

    void Show();
    void Hide();
    void SetAlpha(float newAlpha);
    float Alpha() const { return alpha; }
    /// Fills that share of the bar, 0 to 1.
    void SetProgress(float share);
    float Progress() const;
    /// Keeps the bar over a figure that is drawn aside of its unit.
    void Follow(Vec2 aside);
    /// Colours the bar: red for enemies, green for all others; a boss keeps its own colour.
    void ApplyCampColor(CampType campType);

private:
    BarStyle barStyle;
    float barDefaultWidth;
    float alpha = 1.0f;
    Object* transform;
    SpriteRenderer* bg;
    SpriteRenderer* bar;
};
