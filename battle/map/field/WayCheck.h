#pragma once

class Field;

/// Throws std::runtime_error with the place when the enemies of a battle can't come, or have nowhere to go,
/// neither walking, flying nor breaking through. Not for map pieces, or maps that are being edited.
void CheckWays(Field& field);
