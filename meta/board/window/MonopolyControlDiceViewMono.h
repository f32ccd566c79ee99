#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

class MonopolyCellArea;

/// Asks how far a control die is to take the token.
class MonopolyControlDiceViewMono final : public BaseWindow {
public:
    Ref<MonopolyCellArea> monopolyCellArea;

    void InitProperty() override;
    void OnFrame() override;

private:
    void Choose(int steps);

    Ref<Object> faces;
    Ref<Button> closeBtn;

    FIELDS(MonopolyControlDiceViewMono, faces, closeBtn);
};
REGISTER_COMPONENT(MonopolyControlDiceViewMono);
