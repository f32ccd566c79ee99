#pragma once

#include <memory>

/// Pauses the battle for as long as it is kept. The battle goes on when the last hold is gone. A page takes
/// one in `OnShow` and releases it in `OnClose`:
///     pause = GameManager::Instance().HoldPause();      pause = {};
/// The end of a battle releases all of them.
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
