#include "tools/editors/FoldButton.h"

void FoldButton::OnStart() {
    Toggle& toggle = *GetObject().Find<Toggle>();
    panel->SetActive(toggle.IsOn());
    toggle.onChange.Listen(*this, [this](bool isOpen) { panel->SetActive(isOpen); });
}
