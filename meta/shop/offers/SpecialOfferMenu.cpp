#include "meta/shop/offers/SpecialOfferMenu.h"

#include <chrono>

#include "core/time/DailyTimer.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/goods/OfferClock.h"
#include "meta/shop/offers/SpecialOfferPopup.h"
#include "ui/pages/GUIManager.h"

void SpecialOfferMenu::OnCreate() {
    GetObject().Get<Button>().onClick.Listen(*this, &SpecialOfferMenu::OnBtnClick);
    GetObject().Get<OfferClock>("time").Run([this] {
        const DailyTimer* timer = DailyTimer::FindInstance();
        return timer ? timer->GetCAPackResidueTime(cardType) : std::chrono::milliseconds(0);
    });
}

void SpecialOfferMenu::SetSprite(std::span<const Sprite* const> specialOfferIcons) {
    const int place = DataManager::Instance().GetTrapSheetByType(cardType)->cardQuality - 1;
    if (place >= 0 && place < std::ssize(specialOfferIcons))
        GetObject().Get<Image>().sprite = specialOfferIcons[static_cast<std::size_t>(place)];
}

void SpecialOfferMenu::OnBtnClick() {
    const CardAssistPack* pack = PlayerData::Instance().GetCAPack(cardType);
    if (!pack) return;
    GUIManager::Instance().ShowUI<SpecialOfferPopup>(
        UIName::SpecialOfferPackPopup, [rowId = pack->stId, trap = cardType](SpecialOfferPopup& popup) {
            popup.SetPackSheet(Goods::GetRow<PackSheet>(rowId), trap);
            popup.SetIAPPackState(BP_IAP_PayClickState::Icon);
        });
}
