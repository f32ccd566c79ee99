#pragma once

/// Before anything large is made: asks the system to hand out the heap in large pages. Getting it in small
/// ones takes half of the start, above all where graphics are drawn by the processor.
void UseLargeMemoryPages();

/// After that, where graphics are drawn by the processor: their driver is about to clear the pages of all
/// pictures in the heap, and where the system grants no large pages it would wait for every small one in
/// turn. Several threads get them side by side.
void FetchHeapForGraphics();
