#pragma once

#include <vector>

#include "battle/modes/dungeon/BuffBubble.h"
#include "battle/modes/dungeon/FlyCard.h"
#include "battle/modes/hud/ModePanel.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

class DungeonMode;

/// What the dungeons add to the battle's page: the run's three buffs, the counter of what has been won, and
/// the last seconds in large.
class DungeonPanel final : public ModePanel {
public:
    void InitUI(GameView& gameView) override;
    void OnScreenTouch() override { buffPanelDescPanel->Hide(); }
    void OnFrame() override;

private:
    void InitBuffPanel();
    void Throw(Vec2 from);
    Routine Fly(Object& piece, Vec2 from);
    void ThrowCard(int grade, Vec2 from);
    void MoveCards();
    void ShowTimeDown(int number);

    DungeonMode* mode = nullptr;
    Ref<Text> clock;
    Ref<Object> target;                     // where the pieces fly to
    std::vector<Ref<FlyCard>> flyCardList;  // still flying; the counter leaves them out until they arrive
    int shownCount = -1;
    int timeDownNum = 10;  // the number that the countdown shows next

    Ref<Object> buffPanel;
    Ref<BuffBubble> buffPanelDescPanel;
    Ref<Image> counterIcon;
    Ref<Text> counterText;
    Ref<Text> timeDown;
    Ref<Object> flyList;

    FIELDS(DungeonPanel, buffPanel, buffPanelDescPanel, counterIcon, counterText, timeDown, flyList);
};
REGISTER_COMPONENT(DungeonPanel);
