#pragma once

#include "engine/ui/Button.h"
#include "ui/pages/BaseWindow.h"

/// The rules of the board. Opening them removes their badge.
class MonopolyDetailInfoMono final : public BaseWindow {
public:
    void InitProperty() override;
    void OnShow() override;

private:
    Ref<Button> closeBtn;

    FIELDS(MonopolyDetailInfoMono, closeBtn);
};
REGISTER_COMPONENT(MonopolyDetailInfoMono);
