#pragma once

#include <string_view>

#include "engine/time/Tween.h"

class Slider;

// Small movements that a page plays when something has happened, in real time. Places are in the world.

/// Springs back to its size from `from` times that.
void Bump(Object& thing, float from, float seconds, float size = 1.0f);
/// Turns from its edge to its face.
void FlipIn(Object& thing, float seconds, float delay = 0.0f);
void Hop(Object& thing, float height, float seconds = 0.3f);
/// The bar runs from that share to the one that it has now.
void GrowFrom(Slider& bar, float share, float seconds);

// These move only an afterimage, so the thing may lie in a layout, be touched, or be gone at once.

/// Is white for a moment.
void Flash(Object& thing);
/// The thing seems to come from that place.
void FlyIn(Object& thing, Vec2 from, float seconds);
/// It appears from so many page units beside its place.
void DriftIn(Object& thing, Vec2 beside, float seconds, float delay);
/// Its picture flies there, in front of all pages, and vanishes `size` times as large.
Tween FlyOff(const Object& thing, Vec2 goal, float seconds, Vec2 size = {1.0f, 1.0f});
/// The same on the spot: a ribbon folds up, a lock bursts.
void Vanish(const Object& thing, Vec2 size, float seconds);
/// Its picture tumbles down.
void DropOff(const Object& thing);
/// A few of these pictures fly from one element to another.
void FlyPictures(std::string_view sprite, const Object& from, const Object& to, float seconds = 0.25f);
