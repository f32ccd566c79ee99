#pragma once

#include "core/IRecycle.h"
#include "data/GameTypes.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class TileBase;
struct TrapSheet;

struct TrapData {
    TrapType trapType = TrapType::Dart;
};

/// What the player builds against the enemies. Kinds derive from it. Here is only what the battlefield needs of it
/// so far.
class Trap : public Component, public IRecycle {
public:
    // In this order, when the battlefield has placed it.
    virtual void BuildingByDir(Direction) {}
    virtual void Init(const TrapSheet&, Vec2 /*facing*/) {}
    virtual void LoadEquipment() {}
    virtual void UpGradeTier(int /*tier*/, int /*branch*/, bool /*isFree*/) {}

    virtual void HideRectangle() {}
    virtual void UpdateSortingOrder() {}
    void Recycle() override {}

    TrapData trapData;
    const TrapSheet* trapSheet = nullptr;
    TileBase* tileBase = nullptr;
    TileBase* generatePoint = nullptr;
    int generatePointIndex = -1;
    Direction dataDirection = Direction::Up;
    bool isPrebuilt = false;
    int prebuiltLv = 0;
    int goldPrice = 0;
};
