#pragma once

#include <string>

#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Stands where a page will be that nobody has made yet: its name, and a way back, so that what leads there
/// can be followed.
class StandInPage final : public BaseWindow {
public:
    void OnCreate() override;

private:
    Ref<Text> txt_name;
    Ref<Button> btn_close;

    FIELDS(StandInPage, txt_name, btn_close);
};
REGISTER_COMPONENT(StandInPage);

Task<Ref<Object>> MakeStandInPage(std::string name, Ref<Object> layer);
/// A camera, and a page with the scene's name.
void BuildStandInScene(Scene& scene, const std::string& name);
