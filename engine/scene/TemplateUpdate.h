#pragma once

class Object;

/// Brings an instance of a template up to date after its file was changed: what differs between the
/// prototypes `before` and `now` is changed in the instance, everything that the game has done to it since
/// stays.
void UpdateInstance(Object& instance, const Object& before, const Object& now);
