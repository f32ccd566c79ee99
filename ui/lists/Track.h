#pragma once

#include <span>

class ScrollView;

// Tracks of rewards: rows or steps of equal length, each with a mark in its middle, and a line that fills up.

/// Returns how far the line is filled, in rows: 0.5 at the first mark, 1.5 at the second, and evenly between
/// them. `marks` are the values at the marks.
float GetFilledRows(int value, std::span<const int> marks);
/// Scrolls until what lies `depth` below the content's upper edge is in the middle of the view, or as near as
/// possible.
void GlideTo(ScrollView& view, float depth);
