#pragma once

#include "battle/modes/dungeon/BuffBubble.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The shelf of all buffs that the run has gained; a tapped one tells its sum.
class ChallengeBuffView final : public BaseWindow {
public:
    void Init();

    void OnEnable() override { Init(); }

private:
    Ref<Object> list;
    Ref<Text> count;
    Ref<BuffBubble> descPanel;

    FIELDS(ChallengeBuffView, list, count, descPanel);
};
REGISTER_COMPONENT(ChallengeBuffView);
