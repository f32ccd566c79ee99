#include "battle/modes/endless/pages/ChallengeBuffView.h"

#include "battle/modes/dungeon/BuffLook.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/ui/Button.h"
#include "ui/pages/Rows.h"

void ChallengeBuffView::Init() {
    descPanel->Hide();
    const ChallengeMode* mode = ChallengeMode::Find();
    if (!mode) return;
    count->SetText(mode->buffs.Effects().size());
    FillRows(*list, mode->buffs.Effects(), [this](Object& cell, const ChallengeBuffs::EffectBuff& effect) {
        BuffLook::Show(cell, "cell", effect.quality - 1, effect.first->path);
        cell.Get<Button>().onClick.ListenAnew(*this, [this, &cell, effect] {
            descPanel->Show(cell, ChallengeBuffs::MatchDesc(*effect.first, effect.value));
        });
    });
}
