#pragma once

#include <string>

#include "engine/time/Tween.h"
#include "engine/ui/RectTransform.h"
#include "ui/cards/TrapDescPopup.h"

/// The bubble that names a pile of merge stones or of blueprints. A page has one bubble, which hops from pile
/// to pile. A second tap on the same pile, or a press elsewhere, hides it.
class EquipmentMarDescPopup final : public Component {
public:
    /// The bubble of the page on which the cell lies; null when the page has none.
    static EquipmentMarDescPopup* FindFor(const Object& cell);
    void ShowTip(const Object& cell, int area, int quality);
    void ShowBlueprintTip(const Object& cell, int area);

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void ShowOrHide(const Object& cell, std::string name, std::string info);
    void HopFrom(Vec2 before);
    void OnPress(Object* pressed);

    Ref<const Object> shownAt;
    float pointsAt = 0.0f;  // x in world coordinates
    Tween hop;

    FIELDS(EquipmentMarDescPopup);
};
REGISTER_COMPONENT(EquipmentMarDescPopup);
