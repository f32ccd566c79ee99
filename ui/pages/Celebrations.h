#pragma once

/// Tells whether a chest, a result, a reward or a lesson has the player's whole attention, or is about to.
/// Banners wait until it has gone.
bool IsCelebrating();
