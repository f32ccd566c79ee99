#pragma once

#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct InputEvent;

/// The shelf with things to put on the map. A chosen thing follows the mouse until a click puts it down.
class DrawDecoration final : public BaseWindow {
public:
    void OnStart() override;
    void OnLateFrame() override;

private:
    struct DecorationItem {
        std::string name;  // the picture's name in a map, or the type of a template
        std::string label;
        const Sprite* sprite = nullptr;
        bool isTemplate = false;
    };

    void Choose(std::size_t item);
    void Press(const InputEvent& event);
    void AddDecoration();

    std::vector<DecorationItem> items;
    std::optional<std::size_t> selectItem;
    int layerIndex = 0;

    Ref<Object> content;
    Ref<Button> refreshBtn;
    Ref<Text> penInfo;
    Ref<SpriteRenderer> DrawDecorationPen;

    FIELDS(DrawDecoration, content, refreshBtn, penInfo, DrawDecorationPen);
};
REGISTER_COMPONENT(DrawDecoration);
