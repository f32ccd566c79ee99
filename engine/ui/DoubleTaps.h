#pragma once

/// Whether the second half of a double tap is ignored when it lands on another element. Fingers need that, a
/// mouse that goes quickly from one control to the next doesn't.
inline bool guardsAgainstDoubleTaps = true;
