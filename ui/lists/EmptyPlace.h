#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// Says in an empty list what belongs there and how to get it: the widget of the same name.
class EmptyPlace final : public Component {
public:
    Ref<Object> words;
    /// Holds the rows. Without it, the page decides when the words show.
    Ref<Object> rows;
    /// Whether the words also show in the room that a few rows leave below them.
    bool staysBelowRows = false;
    /// While this shows, the rows are still on their way.
    Ref<Object> wait;

    void OnEnable() override { Match(); }
    void OnLateFrame() override { Match(); }

private:
    void Match();
    bool HasRoom();

    FIELDS(EmptyPlace, words, rows, staysBelowRows, wait);
};
REGISTER_COMPONENT(EmptyPlace);
