#include "bench/DrawCalls.h"

#include <GLES3/gl3.h>
#include <dlfcn.h>

namespace {

std::size_t drawCallCount = 0;

template <class... Arguments>
void CountAndCall(const char* name, Arguments... arguments) {
    ++drawCallCount;
    reinterpret_cast<void (*)(Arguments...)>(dlsym(RTLD_NEXT, name))(arguments...);
}

}  // namespace

std::size_t DrawCallCount() {
    return drawCallCount;
}

// The game calls these functions instead of the driver's.

void glDrawArrays(GLenum mode, GLint first, GLsizei count) {
    CountAndCall(__func__, mode, first, count);
}

void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices) {
    CountAndCall(__func__, mode, count, type, indices);
}
