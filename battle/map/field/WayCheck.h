#pragma once

class Field;

/// Throws std::runtime_error with the place when a route has no start or no goal, or when no way leads from
/// one to the other, be it by walking, flying or breaking through. Not for map pieces, or maps that are being
/// edited.
void CheckWays(Field& field);
