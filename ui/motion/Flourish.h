#pragma once

#include <string_view>

#include "engine/time/Tween.h"

class Slider;

// Small movements that a page plays when something has happened. They run in real time. Places are in the
// world.

/// Shows the thing `from` times as large as usual, and lets it spring back.
void Bump(Object& thing, float from, float seconds, float size = 1.0f);
/// Turns the thing like a card, from its edge to its face.
void FlipIn(Object& thing, float seconds, float delay = 0.0f);
void Hop(Object& thing, float height, float seconds = 0.3f);
/// Moves the bar from `share` to its present value.
void GrowFrom(Slider& bar, float share, float seconds);

// These move only an afterimage. The thing itself may lie in a layout, be touched, or be destroyed at once.

/// Lets the thing shine white for a moment.
void Flash(Object& thing);
/// Lets the thing fly to its place from `from`.
void FlyIn(Object& thing, Vec2 from, float seconds);
/// Lets the thing appear and move to its place, from as far away as `beside` says, in page units.
void DriftIn(Object& thing, Vec2 beside, float seconds, float delay);
/// Lets a picture of the thing fly to `goal`, in front of all pages. It vanishes there, `size` times as
/// large.
Tween FlyOff(const Object& thing, Vec2 goal, float seconds, Vec2 size = {1.0f, 1.0f});
/// Lets a picture of the thing change its size and vanish where it is: a ribbon folds up, a lock bursts.
void Vanish(const Object& thing, Vec2 size, float seconds);
/// Lets a picture of the thing tumble down.
void DropOff(const Object& thing);
/// Lets a few pictures fly from one element to another.
void FlyPictures(std::string_view sprite, const Object& from, const Object& to, float seconds = 0.25f);
