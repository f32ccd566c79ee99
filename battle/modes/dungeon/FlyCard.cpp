#include "battle/modes/dungeon/FlyCard.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Object.h"

void FlyCard::SetDisplayGradeCard(int nGrade, Vec2 generatePos) {
    if (nGrade < 0 || static_cast<std::size_t>(nGrade) >= GetObject().ChildCount()) return;
    Tools::HideAllChildren(GetObject());
    GetObject().Child(static_cast<std::size_t>(nGrade)).SetActive(true);
    static Random random;  // its own, so that effects don't change what the battle draws
    const float angle = random.Range(0.0f, 2.0f * Pi);
    throwDone = false;
    Throw(generatePos, generatePos + ellipseSize * Vec2{std::cos(angle), std::sin(angle)});
}

void FlyCard::Recycle() {
    EffectManager::Instance().Recycle(EffectDefine::EF_FLY_CARD, *this);
}

Routine FlyCard::Throw(Vec2 generatePos, Vec2 dropPoint) {
    Object& card = GetObject();
    float seconds = 0.0f;
    for (float share = 0.0f; share < 1.0f; co_await NextFrame()) {
        share += upSpeed * Time().realDelta;
        card.SetPosition(generatePos + upDistance * share);
        Whirl(seconds += Time().realDelta);
    }
    const Vec2 top = card.Position();
    const Vec2 bend = top + Vec2{(dropPoint.x - generatePos.x) * bezierHPointRatio, bezierVHeight};
    for (float share = 0.0f; share < 1.0f; co_await NextFrame()) {
        share = std::min(share + bezierSpeed * Time().realDelta, 1.0f);
        card.SetPosition(Lerp(Lerp(top, bend, share), Lerp(bend, dropPoint, share), share));
        Whirl(seconds += Time().realDelta);
    }
    Whirl(0.0f);  // face up
    co_await RealSeconds(0.35f);
    throwDone = true;
}

void FlyCard::Whirl(float seconds) {
    GetObject().SetLocalRotation(700.0f * seconds);
    if (isRotateY) GetObject().SetLocalScale({std::cos(500.0f * DegreesToRadians * seconds), 1.0f});
}
