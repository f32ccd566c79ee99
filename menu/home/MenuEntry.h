#pragma once

#include <string>

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "ui/pages/UIName.h"

/// A button of the home window that leads to a feature. As long as the feature is locked it isn't there, and
/// its neighbours move up. Where more than a page's name is needed, `HomeMenuList` does the opening.
class MenuEntry final : public Component {
public:
    int function = 0;  // row of the sheet `Function`; 0: no lock of its own
    UIName page = UIName::None;
    bool marksSeen = false;  // the feature's badge wants to know that it was visited
    std::string report;      // what analytics call the tap
    std::string pageType;    // and the page that it enters

    void MatchUnlock();

    void OnCreate() override;

private:
    void Open() const;

    FIELDS(MenuEntry, function, page, marksSeen, report, pageType);
};
REGISTER_COMPONENT(MenuEntry);
