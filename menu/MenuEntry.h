#pragma once

#include <string>

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "ui/pages/UIName.h"

/// A button of the home window that opens a feature's page. As long as the feature is locked it isn't there,
/// and its neighbours move up.
class MenuEntry final : public Component {
public:
    int function = 0;  // row of the sheet `Function`; 0: open from the start
    UIName page = UIName::None;
    std::string report;  // what analytics call it

    void OnCreate() override;

private:
    void Open() const;

    FIELDS(MenuEntry, function, page, report);
};
REGISTER_COMPONENT(MenuEntry);
