#pragma once

#include <string_view>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The box that explains a thing. It appears below what was tapped, or above where there is no room. Its tail
/// points there.
class RewardNodeDesc final : public BaseWindow {
public:
    void ReInitText(RectTransform& callFrom, std::string_view title, std::string_view desc);

private:
    Ref<Text> titleText;
    Ref<Text> descText;
    Ref<RectTransform> layout;  // the box
    Ref<Image> tail;

    FIELDS(RewardNodeDesc, titleText, descText, layout, tail);
};
REGISTER_COMPONENT(RewardNodeDesc);
