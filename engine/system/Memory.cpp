#include "engine/system/Memory.h"

#include <malloc.h>
#include <sys/mman.h>

#include <cstdlib>

#ifdef __GLIBC__

namespace {

constexpr int LargePage = 2 << 20, UsualHeap = 96 * LargePage, HeapOfGraphics = 48 * LargePage;

/// The part of the heap that is handed out next keeps the advice.
void AdviseHeap(int bytes, int advice) {
    void* const heap = std::aligned_alloc(LargePage, bytes);
    if (heap) madvise(heap, bytes, advice);
    std::free(heap);
}

}  // namespace

/// The heap is stretched once; what nobody touches of it costs nothing.
void UseLargeMemoryPages() {
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 2 * UsualHeap);
    AdviseHeap(UsualHeap, MADV_HUGEPAGE);
}

void FetchHeapForGraphics() {
    AdviseHeap(HeapOfGraphics, MADV_POPULATE_WRITE);
}

#else

void UseLargeMemoryPages() {}
void FetchHeapForGraphics() {}

#endif
