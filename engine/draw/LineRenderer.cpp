#include "engine/draw/LineRenderer.h"

#include "engine/base/WorkList.h"
#include "engine/draw/Band.h"
#include "engine/scene/Object.h"

void LineRenderer::Draw(DrawList& list) {
    const Affine& toWorld = GetObject().ToWorld();
    Band band{width, &widthCurve, &color, sprite, tileLength, offset, isAdditive};
    if (!isLocal) return band.Draw(list, points);
    const float scale = toWorld.x.Length();
    band.width *= scale;
    band.tileLength *= scale;
    WorkList<Vec2> way;
    for (const Vec2 point : points)
        way.push_back(toWorld * point);
    band.Draw(list, way);
}
