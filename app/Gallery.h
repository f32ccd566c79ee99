#pragma once

#include <string_view>

#include "engine/time/Tasks.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"

/// The artists' page, `game --scene Gallery`: shows and plays everything that the game has, on pages to swipe
/// or tap through.
class Gallery final : public Component, public DragHandler {
public:
    static constexpr std::string_view Address = "Gallery";
    static void Build(Scene& scene);

    void ShowPage(int index);
    void Turn(int pages) { ShowPage(shownPage + pages); }
    /// Shows the text in the line at the bottom.
    void Say(std::string_view text);

    void OnCreate() override;
    void OnDrag(const PointerEvent&) override {}
    void OnEndDrag(const PointerEvent& event) override;

private:
    int shownPage = -1;
    Ref<Object> page;
    Ref<Text> title;
    Ref<Text> footer;
};
