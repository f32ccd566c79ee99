/*
 * Remembers where an object has been and draws a band through these places. Every late frame drops
 * the steps that are too old and may add a new one.
 */
#include "engine/draw/TrailRenderer.h"

#include <algorithm>

#include "engine/base/WorkList.h"
#include "engine/draw/Band.h"
#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

void TrailRenderer::OnEnable() {
    Renderer::OnEnable();
    Clear();
}

void TrailRenderer::OnLateFrame() {
    const double oldest = Time().now - seconds;
    const auto stays =
        std::find_if(track.begin(), track.end(), [&](const Step& step) { return step.time >= oldest; });
    track.erase(track.begin(), stays);
    const Vec2 position = GetObject().Position();
    // A new step needs a tenth of the width, so an object at rest adds none while its last one
    // stays.
    if (track.empty() || Distance(track.back().position, position) > width * 0.1f) {
        track.push_back({position, Time().now});
    }
}

void TrailRenderer::Draw(DrawList& list) {
    WorkList<Vec2> way;
    // Begins at the object itself, as the newest step may lie a little behind it.
    way.push_back(GetObject().Position());
    for (auto step = track.rbegin(); step != track.rend(); ++step)
        way.push_back(step->position);
    Band{width, &widthCurve, &color, sprite, 0.0f, 0.0f, isAdditive}.Draw(list, way);
}
