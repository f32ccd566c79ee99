#pragma once

#include "engine/scene/Object.h"

// Small movements that a page plays when something has happened, in real time.

/// Springs back to its size from `from` times that.
void Bump(Object& thing, float from, float seconds, float size = 1.0f);
/// The thing seems to come from that place in the world: it is unseen while a copy flies there, in front of
/// all else in `layer`.
void FlyIn(Object& thing, Vec2 from, Object& layer, float seconds);
