#pragma once

#include "battle/IHittable.h"
#include "engine/base/Registration.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Component.h"

/// The drone that a talent gives to the home portal. It circles the portal and shoots at enemies that come
/// near, from a magazine that refills shot by shot.
class UAVGroup final : public Component {
public:
    void Init(Object& portal);

    void OnFrame() override;

private:
    void DivideBar();
    void Scout();
    void Fire(IHittable& target);
    void Reload();
    void Circle();

    float xDis = 1.0f;  // half axes of its orbit
    float yDis = 1.0f;
    Ref<Puppet> skeletonAnimation;
    Ref<Object> line;  // divides the bar between two shots
    Ref<Object> mask;  // the bar's filling, one unit wide

    Ref<Object> centerPoint;
    float atkValue = 0.0f;
    float reLoadSpeed = 0.0f;  // seconds for each shot
    float atkInterval = 0.0f;
    float scoutRadius = 0.0f;
    int maxLoadCount = 0;

    int curLoadProjectile = 0;
    float curAtkCoolDown = 0.0f;
    float curReload = 0.0f;
    float angle = 0.0f;  // degrees
    HittableRef targetHitable;

    FIELDS(UAVGroup, xDis, yDis, skeletonAnimation, line, mask);
};
REGISTER_COMPONENT(UAVGroup);
