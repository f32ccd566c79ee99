#include "engine/system/Memory.h"

#include <malloc.h>
#include <sys/mman.h>

#include <cstdlib>
#include <thread>

#ifdef __GLIBC__

namespace {

constexpr int LargePage = 2 << 20, UsualHeap = 96 * LargePage, HeapOfGraphics = 48 * LargePage;
constexpr int SmallPage = 4096, Fetchers = 4;

void Fetch(char* memory, int bytes) {
    madvise(memory, bytes, MADV_POPULATE_WRITE);
    for (int offset = 0; offset < bytes; offset += SmallPage)
        static_cast<volatile char*>(memory)[offset] = 0;  // a virtual machine provides it only now
}

}  // namespace

/// Stretches the heap once. The parts of it that are never used cost nothing.
void UseLargeMemoryPages() {
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 2 * UsualHeap);
    void* const heap = std::aligned_alloc(LargePage, UsualHeap);
    if (heap) madvise(heap, UsualHeap, MADV_HUGEPAGE);
    std::free(heap);
}

void FetchHeapForGraphics() {
    constexpr int Share = HeapOfGraphics / Fetchers;
    char* const heap = static_cast<char*>(std::aligned_alloc(LargePage, HeapOfGraphics));
    if (!heap) return;
    std::jthread fetchers[Fetchers];
    for (int i = 0; i < Fetchers; ++i)
        fetchers[i] = std::jthread(Fetch, heap + i * Share, Share);
    for (std::jthread& fetcher : fetchers)
        fetcher.join();
    std::free(heap);
}

#else

void UseLargeMemoryPages() {}
void FetchHeapForGraphics() {}

#endif
