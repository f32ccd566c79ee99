#pragma once

#include <vector>

#include "engine/time/Tasks.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Counts kills that follow each other quickly. When the streak ends, it flies to the counter as blood
/// stones.
class MultiKillUI final : public BaseWindow {
public:
    void OnStart() override;
    void OnDestroy() override;

private:
    void ShowCount(int count);
    void OnStreakEnd(int count);
    void ApplyStyle(std::size_t step);
    Routine FlyGold();

    Ref<Object> showNode;
    Ref<Object> smallFire;  // behind the number, in the second style
    Ref<Object> bigFire;    // behind the number, in the third style
    Ref<Text> countTxt;
    Ref<Object> tagNode;
    Ref<Object> flyGoldNode;
    Routine flight;

    FIELDS(MultiKillUI, showNode, smallFire, bigFire, countTxt, tagNode, flyGoldNode);
};
REGISTER_COMPONENT(MultiKillUI);
