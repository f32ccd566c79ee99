#include "battle/modes/endless/pages/ChallengeBuffView.h"

#include "battle/modes/dungeon/BuffLook.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "data/PathDefine.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/Rows.h"

void ChallengeBuffView::Init() {
    descPanel->Hide();
    const ChallengeMode* mode = ChallengeMode::Find();
    if (!mode) return;
    count->SetText(mode->buffs.Effects().size());
    FillRows(*list, mode->buffs.Effects(), [this](Object& cell, const ChallengeBuffs::EffectBuff& effect) {
        BuffLook::Show(cell, PathDefine::GetGradePicture("cell", effect.quality - 1), effect.first->path);
        cell.Get<Button>().onClick.ListenAnew(*this, [this, &cell, effect] {
            descPanel->Show(cell, ChallengeBuffs::MatchDesc(*effect.first, effect.value));
        });
    });
}

void ChallengeBuffView::Receive(const ChallengeBuff& taken, const Object& card) {
    constexpr float flightSeconds = 0.25f;
    Init();
    for (const int axis : {0, 1})
        list->Get<GridLayout>().Settle(axis);  // by hand, since the page is closed and only fades away
    const auto& effects = ChallengeMode::Current().buffs.Effects();
    const auto effect =
        std::ranges::find(effects, taken.path, [](const auto& known) { return known.first->path; });
    if (effect == effects.end()) return;
    Object& cell = list->Child(static_cast<std::size_t>(effect - effects.begin()));
    FlyOff(card, cell.Position(), flightSeconds, {0.3f, 0.3f});
    After(cell, flightSeconds, [&cell] { Bump(cell, 1.4f, 0.2f); }).InRealTime();
}
