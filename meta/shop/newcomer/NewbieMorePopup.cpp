#include "meta/shop/newcomer/NewbieMorePopup.h"

#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "meta/shop/newcomer/NewbiePackInP.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void NewbieMorePopup::OnCreate() {
    BaseWindow::OnCreate();
    newbieBtn->onClick.Listen(*this, &NewbieMorePopup::NewbiePackMore);
}

void NewbieMorePopup::Open(const Object& target) {
    GUIManager::Instance().ShowUI<NewbieMorePopup>(
        [button = Ref<const Object>(&target)](NewbieMorePopup& page) {
            if (button) page.Init(*button);
        });
}

void NewbieMorePopup::Init(const Object& target) {
    brightBtn->SetPosition(target.Get<RectTransform>().WorldCenter());
}

void NewbieMorePopup::OnShow() {
    const std::vector<int> tiers = NewbiePacks::OpenTiers();
    more->SetActive(!tiers.empty());
    FillRows(*more, tiers, [this](Object& entry, int tier) {
        ShowRows(entry.GetChild("stars"), static_cast<std::size_t>(tier) + 1);
        entry.GetChild("badge").SetActive(NewbiePacks::HasNewDay(tier));
        entry.Get<Button>().onClick.ListenAnew(*this, &NewbieMorePopup::NewbiePackSignIn, tier);
    });
    more->SetLocalScale({0.1f, 1.0f});
    ScaleTo(*more, 1.0f, 0.25f);
}

void NewbieMorePopup::NewbiePackSignIn(int tier) {
    Hide();
    NewbiePackInP::Open(tier);
}
