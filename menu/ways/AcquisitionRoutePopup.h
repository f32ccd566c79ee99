#pragma once

#include <string>
#include <vector>

#include "data/tables/Feature.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/GUIManager.h"

/// Lists the ways to get what the player is short of. When none of them is unlocked, it closes at once.
class AcquisitionRoutePopup final : public BaseWindow {
public:
    void SetType(AcquisitionType type, int missing);

    void OnCreate() override;
    void OnShow() override;
    void ShowExample(std::string_view) override { SetType(AcquisitionType::Gold, 1240); }

private:
    struct RouteItem {
        std::string wayCode;
        std::string desc;
        Feature feature = Feature::None;
    };

    void Go(std::string wayCode);

    std::vector<RouteItem> routeItems;
    bool hasType = false;
    float blueBgHeight = 0.0f;  // with a single way
    float unitHeight = 0.0f;    // added for each further way

    Ref<RectTransform> bg;
    Ref<Button> closeBtn;
    Ref<Image> rewardNode;
    Ref<Text> titleTxt, tipsTxt;
    Ref<Object> center;

    FIELDS(AcquisitionRoutePopup, blueBgHeight, unitHeight, bg, closeBtn, rewardNode, titleTxt, tipsTxt,
           center);
};
REGISTER_COMPONENT(AcquisitionRoutePopup);
