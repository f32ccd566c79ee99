#include "engine/system/Memory.h"

#include <malloc.h>
#include <sys/mman.h>

#include <cstdlib>

/// The heap is stretched once and keeps the advice; what nobody touches of it costs nothing.
void UseLargeMemoryPages() {
#ifdef __GLIBC__
    constexpr int LargePage = 2 << 20, UsualHeap = 96 * LargePage;
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 2 * UsualHeap);
    void* const heap = std::aligned_alloc(LargePage, UsualHeap);
    if (heap) madvise(heap, UsualHeap, MADV_HUGEPAGE);
    std::free(heap);
#endif
}
