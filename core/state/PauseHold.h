#pragma once

#include <memory>

/// Keeps the battle still for as long as it is kept; time goes on when the last one is gone. A page takes one
/// in `OnShow` and lets go in `OnClose`:
///     pause = GameManager::Instance().HoldPause();      pause = {};
/// The end of a battle makes all of them void.
class PauseHold {
public:
    PauseHold() = default;
    PauseHold(PauseHold&&) = default;
    PauseHold& operator=(PauseHold&& other) noexcept;
    ~PauseHold() { Release(); }

    explicit operator bool() const { return !holds.expired(); }

private:
    friend class GameManager;

    explicit PauseHold(const std::shared_ptr<int>& count) : holds(count) { ++*count; }
    void Release();

    std::weak_ptr<int> holds;
};
