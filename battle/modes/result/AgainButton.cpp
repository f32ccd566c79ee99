#include "battle/modes/result/AgainButton.h"

#include <string>

#include "battle/modes/rules/BattleExit.h"
#include "battle/modes/rules/GameModeBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

void AgainButton::OnEnable() {
    const AgainPrice price = BattleExit::PriceOfRestart();
    GetObject().Get<Image>("face/price/icon").SetSprite(price.icon);
    GetObject().Get<Text>("face/price/amount").SetText("−" + std::to_string(price.amount));
    OnFrame();
}

/// Stamina returns while the player looks at the button.
void AgainButton::OnFrame() {
    GetObject().Get<Button>().LookDisabled(BattleExit::PriceOfRestart().IsTooHigh());
}
