#pragma once

#include "data/GameTypes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct TrapSheet;

/// A trap card as a small square: its picture in the frame of its grade, its level, and what else is true of
/// it. Also a place for one.
class TrapCell final : public BaseWindow {
public:
    enum class ShowState { Trap, Empty, Lock };

    void SetTrap(const TrapSheet& row, int grade, int level);
    /// Of a place without a trap.
    void SetShowState(ShowState state);
    /// Taken along into the battle.
    void ShowEquip(bool isEquipped) { check->SetActive(isEquipped); }
    /// Lent for an advert.
    void ShowVideo(bool needsVideo) { video->SetActive(needsVideo); }
    void ShowNew(bool isNew) { dot->SetActive(isNew); }
    void ShowChoice(bool isChosen) { choice->SetActive(isChosen); }

private:
    Ref<Object> trap;  // all that a place without one doesn't show
    Ref<Image> frame;
    Ref<Image> icon;
    Ref<Text> level;
    Ref<Object> check;
    Ref<Object> video;
    Ref<Object> dot;
    Ref<Object> choice;
    Ref<Object> plus;
    Ref<Object> lock;

    FIELDS(TrapCell, trap, frame, icon, level, check, video, dot, choice, plus, lock);
};
REGISTER_COMPONENT(TrapCell);
