#pragma once

#include "engine/ui/RectTransform.h"

enum class BubbleSide { Above, Below };

/// Places a bubble above or below a thing, within the width of the bubble's parent. The tail, a child on the
/// bubble's edge, points at the thing's middle.
void PlaceBubble(RectTransform& bubble, Object& tail, const RectTransform& thing, BubbleSide side);
