#pragma once

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The chapters as a strip of cards that stops at the nearest one. A tap on an unlocked card shows its
/// chapter in the menu.
class ChapterSelectView final : public BaseWindow {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;

private:
    void Choose(int chapterId);
    void GrowIntoMap(const Object& card) const;
    /// The scroll position, from 0 to 1, that brings the card to the middle.
    float PosOf(int card) const {
        return static_cast<float>(card) / static_cast<float>(std::max(lastCard, 1));
    }
    void Select(int card);
    /// Brings the cards nearer to the sizes that they should have, by this share of the difference.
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
