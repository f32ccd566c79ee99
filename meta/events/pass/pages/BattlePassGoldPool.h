#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Lies below the last level and gives gold for all further experience.
class BattlePassGoldPool final : public BaseWindow {
public:
    void RefreshUI();

    void OnCreate() override;

private:
    Ref<Text> txt_gold;
    Ref<Button> btn_claimPool;

    FIELDS(BattlePassGoldPool, txt_gold, btn_claimPool);
};
REGISTER_COMPONENT(BattlePassGoldPool);
