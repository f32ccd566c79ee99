#include "meta/shop/newcomer/NewbieMorePopup.h"

#include <vector>

#include "core/Tools.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/shop/newcomer/NewbiePackInP.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Rows.h"

void NewbieMorePopup::OnCreate() {
    BaseWindow::OnCreate();
    newbieBtn->onClick.Listen(*this, [this] { Hide(); });
}

void NewbieMorePopup::OnShow() {
    const std::vector<int> tiers = NewbiePacks::OpenTiers();
    if (tiers.size() == 1) return NewbiePackSignIn(tiers.front());
    FillRows(*more, tiers, [this](Object& entry, int tier) {
        entry.Get<Text>("label").SetText(
            Tools::GetLanguageText(NewbiePacks::RowOf(tier * NewbiePacks::RowsPerTier), "Name"));
        entry.Get<Button>().onClick.ListenAnew(*this, &NewbieMorePopup::NewbiePackSignIn, tier);
    });
    more->SetLocalScale({0.1f, 1.0f});
    ScaleTo(*more, 1.0f, 0.25f);
}

void NewbieMorePopup::NewbiePackSignIn(int tier) {
    Hide();
    NewbiePackInP::Open(tier);
}
