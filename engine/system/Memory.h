#pragma once

/// Before anything large is made: asks the system to hand out the heap in large pages. Getting it in small
/// ones takes half of the start, above all where graphics are drawn by the processor.
void UseLargeMemoryPages();
