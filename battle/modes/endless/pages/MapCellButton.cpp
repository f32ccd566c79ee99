#include "battle/modes/endless/pages/MapCellButton.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

void MapCellButton::OnLateFrame() {
    constexpr Vec2 Margin{320.0f, 360.0f};  // page units that the buttons keep from the screen's edges
    const Object& canvas = Canvas::Of(GetObject())->GetObject();
    const Rect seen = FindMainCamera()->VisibleRect();
    const Vec2 onPage = (place - seen.Center()) * (canvas.Rect()->Width() / seen.width);
    const Vec2 reach = canvas.Rect()->Size() * 0.5f - Margin;
    const Vec2 held = {std::max(std::min(onPage.x, reach.x), -reach.x) + offset,
                       std::max(std::min(onPage.y, reach.y), -reach.y)};
    GetObject().SetPosition(canvas.ToWorld() * held);
}
