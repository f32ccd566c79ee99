#pragma once

#include "battle/modes/dungeon/BuffBubble.h"
#include "data/tables/ModeSheets.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct ChallengeBuff;

/// The shelf of all buffs that the run has gained. A tap on a buff tells its sum.
class ChallengeBuffView final : public BaseWindow {
public:
    void Init();
    /// Lets the card of a buff that was just taken fly onto the shelf.
    void Receive(const ChallengeBuff& taken, const Object& card);

    void OnEnable() override { Init(); }

private:
    Ref<Object> list;
    Ref<Text> count;
    Ref<BuffBubble> descPanel;

    FIELDS(ChallengeBuffView, list, count, descPanel);
};
REGISTER_COMPONENT(ChallengeBuffView);
