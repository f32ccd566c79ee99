#include "engine/physics/Body.h"

void Body::AddImpulse(Vec2 impulse) {
    if (type == BodyType::Dynamic) velocity += impulse / mass;
}

void Body::OnEnable() {}
void Body::OnDisable() {}
