#pragma once

class Object;

/// Updates a copy of a template after its file was changed. Only what differs between the prototypes `before`
/// and `now` is changed in the copy; everything that the game has done to it stays.
void UpdateInstance(Object& instance, const Object& before, const Object& now);
