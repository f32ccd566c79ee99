#pragma once

#include <string>

#include "data/UIName.h"
#include "data/tables/Feature.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// A button of the home window that leads to a feature. While the feature is locked the button is hidden, and
/// its neighbours move up. `HomeMenuList` opens the pages that need more than their name.
class MenuEntry final : public Component {
public:
    Feature feature = Feature::None;  // None when no feature locks the button
    UIName page = UIName::None;
    bool marksSeen = false;  // whether a tap marks the feature as seen, for its badge
    std::string report;      // the tap's name in analytics
    std::string pageType;    // the opened page's name in analytics

    void MatchUnlock();

    void OnCreate() override;

private:
    void Open() const;

    FIELDS(MenuEntry, feature, page, marksSeen, report, pageType);
};
REGISTER_COMPONENT(MenuEntry);
