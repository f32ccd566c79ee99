#pragma once

/// Asks the system to provide the heap in large pages. Call this before anything large is made. With small
/// pages, getting memory takes half of the start, above all where the processor draws the graphics.
void UseLargeMemoryPages();

/// Gets the heap's pages in advance, with several threads at once. Call this after UseLargeMemoryPages, where
/// the processor draws the graphics: the graphics driver then clears the pages of all pictures, and where the
/// system grants no large pages it would wait for each small one in turn.
void FetchHeapForGraphics();
