#pragma once

#include <string_view>

#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct Chapter;

/// A chapter's page in the strip: its stars at the chosen difficulty, and their chest.
class ChapterScrollItem final : public BaseWindow {
public:
    void Init(const Chapter& chapter, std::string_view picture);
    void RefreshUI();
    /// Called while stars fly to the chest.
    void SetProgress(int stars);
    int StarCount() const { return starCount; }
    /// Returns the chest, to which the stars fly.
    Object& Chest() const { return spine_chest->GetObject(); }
    int ChapterId() const { return chapterId; }
    /// Opens the chest if it is full. Otherwise it returns false and does nothing.
    bool OnOpenChestClick();

private:
    int chapterId = 0;
    int difficulty = 1;
    int starCount = 0;
    int starMax = 0;

    Ref<Image> img_Bg;
    Ref<Text> txt_title, txt_bar;
    Ref<Slider> img_bar;
    Ref<Puppet> spine_chest;
    Ref<Object> badge, mask;

    FIELDS(ChapterScrollItem, img_Bg, txt_title, txt_bar, img_bar, spine_chest, badge, mask);
};
REGISTER_COMPONENT(ChapterScrollItem);
