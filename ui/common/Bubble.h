#pragma once

#include "engine/ui/RectTransform.h"

enum class BubbleSide { Above, Below };

/// Hangs a bubble above or below a thing, inside the width of the bubble's parent. Its tail, a child on that
/// edge, points at the thing's middle.
void PlaceBubble(RectTransform& bubble, Object& tail, const RectTransform& thing, BubbleSide side);
