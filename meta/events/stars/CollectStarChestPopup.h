#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/ChestPreview.h"

/// Shows what a chest may hold that is opened with stars. Set it up while it opens.
class CollectStarChestPopup final : public BaseWindow {
public:
    /// Takes the chest's row in the shop, and the look of the chest that was tapped.
    void SetChestInfo(int chest, std::string_view look);
    /// Also shows how many of the needed stars the player has.
    void SetStarInfo(int starCount, int starMax);

    void OnCreate() override;
    void OnShow() override { preview->Show(chestId, skin); }
    void ShowExample(std::string_view which) override;

private:
    int chestId = 0;
    std::string skin;

    Ref<Button> btn_close, event_darken;
    Ref<ChestPreview> preview;
    Ref<Object> reward_root;  // the bar of stars
    Ref<Slider> img_bar;
    Ref<Text> txt_bar;

    FIELDS(CollectStarChestPopup, btn_close, event_darken, preview, reward_root, img_bar, txt_bar);
};
REGISTER_COMPONENT(CollectStarChestPopup);
