#pragma once

#include <span>

class ScrollView;

// Tracks of rewards: rows or steps of one length, each with its mark in the middle, and a line that fills.

/// How far the line is filled, in rows: 0.5 at the first mark, 1.5 at the second, in proportion between them.
float GetFilledRows(int value, std::span<const int> marks);
/// Brings what lies `depth` below the top of the content into the middle of the view, as far as it goes.
void GlideTo(ScrollView& view, float depth);
