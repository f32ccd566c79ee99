#pragma once

#include <atomic>
#include <memory>
#include <mutex>

/// Base of all singletons, for `EndSingletons`.
class AnySingleton {
public:
    virtual ~AnySingleton() = default;
    /// For a singleton whose owner calls it in every frame. The frame loop doesn't.
    virtual void Update() {}
    virtual void LateUpdate() {}

protected:
    /// Returns the lock that all singletons share. The same thread may take it again, so a constructor may
    /// use other singletons.
    static std::recursive_mutex& Lock();
    /// Takes over the singleton. `forget` is called before it is destroyed.
    static void Keep(std::unique_ptr<AnySingleton> singleton, void (*forget)());
};

/// Destroys all singletons, the youngest first. The next access makes new ones. Tests use it to begin as a
/// fresh process would.
void EndSingletons();

/// The one shared object of a type, made on first use and kept until the process ends:
///     class PlayerData final : public Singleton<PlayerData> { ... };
///     PlayerData::Instance().Save();
template <class T>
class Singleton : public AnySingleton {
public:
    static T& Instance() {
        if (T* made = instance.load(std::memory_order_acquire)) return *made;
        const std::lock_guard guard(Lock());
        if (T* made = instance.load(std::memory_order_relaxed)) return *made;
        auto made = std::make_unique<T>();  // if this throws, the next access tries again
        T& kept = *made;
        Keep(std::move(made), [] { instance = nullptr; });
        instance.store(&kept, std::memory_order_release);
        return kept;
    }
    /// Returns null before the first use. This is for callers that only want to look.
    static T* FindInstance() { return instance; }

private:
    static inline std::atomic<T*> instance = nullptr;
};
