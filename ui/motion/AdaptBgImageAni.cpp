#include "ui/motion/AdaptBgImageAni.h"

#include <cmath>

#include "core/Tools.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Canvas.h"

namespace {

constexpr float BeyondThePage = 1200.0f;  // above and below the page

}  // namespace

void AdaptBgImageAni::OnStart() {
    Object& paper = GetObject();
    Tools::HideAllChildren(paper);
    patterns = paper.ChildCount();
    if (patterns == 0 || width <= 0.0f || height <= 0.0f) return;
    const Canvas* canvas = Canvas::Of(paper);
    canvasWidth = paper.Rect()->Width();
    canvasHeight = (canvas ? canvas->GetObject() : paper).Rect()->Height() + 2.0f * BeyondThePage;
    std::size_t createIndex = 0;
    for (int column = -1; static_cast<float>(column) < canvasWidth / width + 1.0f; ++column) {
        for (int row = -2; static_cast<float>(row) < canvasHeight / height; ++row) {
            Object& tile = paper.Child(createIndex++ % patterns).Clone(&paper);
            const float stagger = row % 2 == 1 ? 0.0f : std::trunc(width / 2.0f);
            tile.SetLocalPosition({static_cast<float>(column) * width - canvasWidth / 2.0f + stagger,
                                   static_cast<float>(row) * height - canvasHeight + BeyondThePage});
            tile.SetActive(true);
        }
    }
}

void AdaptBgImageAni::OnFrame() {
    const Vec2 step = move * (Time().realDelta * 60.0f);
    for (std::size_t i = patterns; i < GetObject().ChildCount(); ++i) {
        Object& tile = GetObject().Child(i);
        Vec2 place = tile.LocalPosition() + step;
        if (place.x >= canvasWidth / 2.0f + width) place.x = -canvasWidth / 2.0f - width;
        if (place.y >= height + BeyondThePage) place.y = -canvasHeight - height + BeyondThePage;
        tile.SetLocalPosition(place);
    }
}
