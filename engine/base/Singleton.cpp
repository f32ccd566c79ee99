#include "engine/base/Singleton.h"

#include <vector>

namespace {

struct Kept {
    std::unique_ptr<AnySingleton> singleton;
    void (*forget)();
};

std::vector<Kept>& All() {
    static auto* all = new std::vector<Kept>;  // never destroyed: singletons may outlive main
    return *all;
}

}  // namespace

std::recursive_mutex& AnySingleton::Lock() {
    static std::recursive_mutex lock;
    return lock;
}

void AnySingleton::Keep(std::unique_ptr<AnySingleton> singleton, void (*forget)()) {
    All().push_back({std::move(singleton), forget});
}

void EndSingletons() {
    while (!All().empty()) {
        const Kept last = std::move(All().back());
        All().pop_back();
        last.forget();
    }
}
