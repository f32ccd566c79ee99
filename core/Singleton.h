#pragma once

#include <atomic>
#include <memory>
#include <mutex>

/// What `EndSingletons` knows of them all.
class AnySingleton {
public:
    virtual ~AnySingleton() = default;
    /// For a singleton whose owner runs it frame by frame; the frame loop doesn't.
    virtual void Update() {}
    virtual void LateUpdate() {}

protected:
    /// One lock for all; whoever holds it may take it again, so a constructor may reach other singletons.
    static std::recursive_mutex& Lock();
    /// Owns it from now on; `forget` is called before it ends.
    static void Keep(std::unique_ptr<AnySingleton> singleton, void (*forget)());
};

/// Ends all singletons, the youngest first; the next access makes new ones. For tests, which begin with a
/// fresh process in mind.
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
        auto made = std::make_unique<T>();  // when this throws, the next access tries again
        T& kept = *made;
        Keep(std::move(made), [] { instance = nullptr; });
        instance.store(&kept, std::memory_order_release);
        return kept;
    }
    /// None before the first use; for those who only look.
    static T* FindInstance() { return instance; }

private:
    static inline std::atomic<T*> instance = nullptr;
};
