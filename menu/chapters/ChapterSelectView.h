#pragma once

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The chapters as a strip of cards that comes to rest on the nearest. An open card becomes the menu's
/// chapter.
class ChapterSelectView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;

private:
    void Choose(int chapterId);
    void GrowIntoMap(const Object& card) const;
    /// Where the strip is when that card is in the middle, from 0 to 1.
    float PosOf(int card) const {
        return static_cast<float>(card) / static_cast<float>(std::max(lastCard, 1));
    }
    void Select(int card);
    /// By that share of the way to their sizes.
    void ScaleCards(float share);

    static constexpr float selectScale = 1.0f, otherScale = 0.8f;
    int lastCard = 0;
    int selected = 0;

    Ref<Button> closeBtn;
    Ref<ScrollView> strip;
    Ref<Object> content, dots;
    Ref<Text> title;

    FIELDS(ChapterSelectView, closeBtn, strip, content, dots, title, selected);
};
REGISTER_COMPONENT(ChapterSelectView);
