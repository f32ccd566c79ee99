/*
 * Carries riders along three-point curves by game time; an entry lasts until its time is up or its
 * rider is gone.
 */
#include "battle/traps/types/joker/BezierCalculate.h"

#include "data/formulas/BezierCurve.h"
#include "engine/time/FrameTime.h"

void BezierCalculate::AddItem(Component& rider, float seconds, const ControlPoints& points) {
    rider.GetObject().SetPosition(points.front());
    items.push_back({rider, points, seconds});
}

void BezierCalculate::OnFrame() {
    for (BezierItem& item : items) {
        if (!item.rider) continue;
        item.btimer += Time().delta;
        const auto& [from, over, to] = item.posList;
        const float share = item.btimer < item.btime ? item.btimer / item.btime : 1.0f;
        item.rider->GetObject().SetPosition(BezierCurve::GetBezier(from, over, to, share));
    }
    // Erased after the loop, so a finished rider already stands on its end point.
    std::erase_if(items, [](const BezierItem& item) { return !item.rider || item.btimer >= item.btime; });
}

void BezierCalculate::FollowMap(const ShiftAt& shiftAt) {
    for (BezierItem& item : items) {
        // All three points move, as the next frame places the rider from them alone.
        for (Vec2& point : item.posList)
            point += shiftAt(point);
    }
}
