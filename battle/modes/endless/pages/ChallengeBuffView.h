#pragma once

#include "battle/modes/dungeon/BuffBubble.h"
#include "data/tables/ModeSheets.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The shelf of all buffs that the run has gained; a tapped one tells its sum.
class ChallengeBuffView final : public BaseWindow {
public:
    void Init();
    /// The card of a boost that was just taken flies onto the shelf.
    void Receive(const ChallengeBuff& taken, const Object& card);

    void OnEnable() override { Init(); }

private:
    Ref<Object> list;
    Ref<Text> count;
    Ref<BuffBubble> descPanel;

    FIELDS(ChallengeBuffView, list, count, descPanel);
};
REGISTER_COMPONENT(ChallengeBuffView);
