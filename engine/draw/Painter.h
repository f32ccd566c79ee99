#pragma once

/// Draws everything that can be seen into the open window, as the main camera sees it.
void DrawEverything();
