#include "battle/modes/dungeon/DungeonPanel.h"

#include "battle/modes/dungeon/BuffLook.h"
#include "battle/modes/dungeon/BuffRoulette.h"
#include "battle/modes/dungeon/CardMode.h"
#include "battle/modes/hud/GameView.h"
#include "core/Tools.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/ModeBuff.h"
#include "data/tables/ModeSheets.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "ui/pages/Rows.h"

void DungeonPanel::InitUI(GameView& gameView) {
    mode = &dynamic_cast<DungeonMode&>(GameModeBase::Current());
    mode->OnThrow += {this, &DungeonPanel::Throw};
    if (auto* cards = dynamic_cast<CardMode*>(mode)) cards->OnThrowCard += {this, &DungeonPanel::ThrowCard};
    const bool isGold = mode->dungeon.IsGold();
    clock = &gameView.TimeText();
    target = isGold ? &counterIcon->GetObject() : &gameView.GoldNum().GetObject();
    counterIcon->SetSprite(isGold ? "interface/icons/coin" : "interface/icons/card");
    flyList->Child(0).Get<Image>().SetSprite(isGold ? "interface/icons/coin" : "interface/icons/bloodstone");
    InitBuffPanel();
}

void DungeonPanel::InitBuffPanel() {
    FillRows(*buffPanel, ModeBuff::goldModeBuffs, [this](Object& cell, const ModeBuffSheet* buff) {
        BuffLook::Show(cell, BuffLook::FrameOf("cell", BuffRoulette::BucketOf(*buff)), buff->path);
        cell.Get<Button>().onClick.ListenAnew(*this, [this, &cell, buff] {
            buffPanelDescPanel->Show(cell, Tools::GetLanguageText(*buff, "desc"));
        });
    });
}

void DungeonPanel::OnFrame() {
    if (!mode) return;
    MoveCards();
    const int count = mode->Count() - static_cast<int>(flyCardList.size());
    if (shownCount != count) counterText->SetText(shownCount = count);
    const bool isGaming = GameManager::Instance().GameState() == GameStateStruct::Gaming;
    if (isGaming && timeDownNum >= 0 && mode->ShowTimeNum() <= static_cast<float>(timeDownNum + 1))
        ShowTimeDown(timeDownNum--);
}

void DungeonPanel::ShowTimeDown(int number) {
    constexpr float Seconds = 0.9f;
    constexpr Color Urgent{1.0f, 0.541f, 0.541f};
    clock->color = Urgent;
    Object& object = timeDown->GetObject();
    KillTweensOf(object);
    timeDown->SetText(number);
    timeDown->color.a = 1.0f;
    object.SetLocalScale({1.0f, 1.0f});
    FadeTo(*timeDown, 0.0f, Seconds);
    ScaleTo(object, 1.3f, Seconds);
    SoundManager::Instance().PlaySound(SoundDefine::time_down);
}

void DungeonPanel::Throw(Vec2 from) {
    if (!GetObject().IsActive()) return;
    std::size_t idle = 0;
    while (idle < flyList->ChildCount() && flyList->Child(idle).IsActiveSelf())
        ++idle;
    if (idle == flyList->ChildCount()) ShowRows(*flyList, idle + 1);
    Fly(flyList->Child(idle), from);
}

/// Lets a piece fly to the counter, whose place is asked in each frame: the camera may move meanwhile.
Routine DungeonPanel::Fly(Object& piece, Vec2 from) {
    piece.SetActive(true);
    for (float seconds = 0.0f; seconds < CardMode::FlightSeconds; seconds += Time().delta) {
        const float share = seconds / CardMode::FlightSeconds;
        piece.SetPosition(Lerp(from, target->Position(), share * share));
        co_await NextFrame();
    }
    piece.SetActive(false);
}

void DungeonPanel::ThrowCard(int grade, Vec2 from) {
    auto* card = EffectManager::Instance().GetObject<FlyCard>(EffectDefine::EF_FLY_CARD);
    if (!card) return;
    card->SetDisplayGradeCard(grade, from);
    flyCardList.push_back(card);
}

void DungeonPanel::MoveCards() {
    const Vec2 counter = counterText->GetObject().Position();
    for (const Ref<FlyCard>& card : flyCardList) {
        if (!card || !card->throwDone) continue;
        const float step = (10.0f - card->flySpeed) * 20.0f * Time().realDelta;
        const Vec2 place = MoveTowards(card->GetObject().Position(), counter, step);
        card->GetObject().SetPosition(place);
        if (place == counter) card->Recycle();
    }
    std::erase_if(flyCardList, [](const Ref<FlyCard>& card) { return !card; });
}
