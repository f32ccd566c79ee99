#pragma once

/// Tells whether a chest, a result, a reward or a lesson has the player's whole attention, or is about to.
/// Banners and messages that nobody has asked for wait until it has gone, and until the game has loaded.
bool IsCelebrating();
