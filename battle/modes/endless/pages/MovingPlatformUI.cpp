#include "battle/modes/endless/pages/MovingPlatformUI.h"

#include <algorithm>

#include "battle/modes/endless/pages/TilePreview.h"
#include "engine/time/FrameTime.h"

void MovingPlatformUI::Init(const MovingPlatformData& platform, Vec2 corner) {
    data = platform;
    const std::vector<std::string>& lines = data.Terrain;
    Grid<TileType> types(static_cast<int>(lines.size()),
                         lines.empty() ? 0 : static_cast<int>(lines.front().size()), TileType::Floor);
    for (int row = 0; row < types.Height(); ++row) {
        const std::string& line = lines[lines.size() - 1 - static_cast<std::size_t>(row)];
        for (int col = 0; col < std::min(types.Width(), static_cast<int>(line.size())); ++col) {
            const char cell = line[static_cast<std::size_t>(col)];
            types(row, col) = cell == '1' ? TileType::Wall : cell == '2' ? TileType::Lava : TileType::Floor;
        }
    }
    GetObject().Get<TilePreview>().Show(types);

    const auto length = [](int right, int up) {
        return Vec2{static_cast<float>(right), static_cast<float>(up)} * TilePreview::CellSize;
    };
    checkPoints = {corner + length(data.Col, data.Row)};
    for (std::size_t i = 0; i < std::min(data.RouteH.size(), data.RouteV.size()); ++i)
        checkPoints.push_back(checkPoints.back() + length(data.RouteH[i], data.RouteV[i]));
    positionCursor = 0.0f;
    waitingTimer = data.InitialMoveDelay;
    onCounterDirection = false;
    GetObject().SetLocalPosition(checkPoints.front());
}

void MovingPlatformUI::OnFrame() {
    if (checkPoints.size() < 2) return;
    waitingTimer -= Time().realDelta;
    if (waitingTimer > 0.0f) return;
    Advance(Time().realDelta);
    const std::size_t from = std::min(static_cast<std::size_t>(positionCursor), checkPoints.size() - 2);
    GetObject().SetLocalPosition(
        Lerp(checkPoints[from], checkPoints[from + 1], positionCursor - static_cast<float>(from)));
}

void MovingPlatformUI::Advance(float seconds) {
    const auto last = static_cast<float>(checkPoints.size() - 1);
    float speed = data.MoveSpeed / 0.24f;
    if (!data.isRouteLooped) speed *= std::min(1.0f, 0.1f + std::min(positionCursor, last - positionCursor));
    positionCursor = std::clamp(positionCursor + (onCounterDirection ? -speed : speed) * seconds, 0.0f, last);
    if (positionCursor != (onCounterDirection ? 0.0f : last)) return;
    if (data.isRouteLooped) {
        positionCursor = 0.0f;
    } else {
        onCounterDirection = !onCounterDirection;
        waitingTimer = data.StopTime;
    }
}
