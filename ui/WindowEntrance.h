#pragma once

#include "engine/base/Registration.h"
#include "engine/ui/Widget.h"

/// Lets a window appear, in real time: the dark ground fades in, then the panel pops up or slides in from
/// below.
class WindowEntrance final : public Component {
public:
    enum class Way { Pop, SlideUp };

    Ref<Widget> shade;
    Ref<RectTransform> panel;
    Way way = Way::Pop;

    void OnCreate() override;
    void OnEnable() override;

private:
    float shadeAlpha = 1.0f;
    Vec2 panelPlace;
};
template <>
inline constexpr auto EnumNames<WindowEntrance::Way> = std::to_array<EnumName<WindowEntrance::Way>>(
    {{WindowEntrance::Way::Pop, "Pop"}, {WindowEntrance::Way::SlideUp, "SlideUp"}});

template <class Visitor>
void Describe(Visitor& visitor, WindowEntrance& entrance) {
    visitor("shade", entrance.shade);
    visitor("panel", entrance.panel);
    visitor("way", entrance.way);
}
REGISTER_COMPONENT(WindowEntrance);
