/*
 * Runs the two draw buttons from the price to the opened chest. UpdateUI prices both buttons and
 * binds to each the currency it shows. OnOpenClick works out the price again, checks it and asks
 * for confirmation before gems are spent. Open then buys through the derived class and passes the
 * rewards to the opening panel, with an offer that leads back to OnOpenClick.
 */
#include "meta/heroes/chests/ChestSection.h"

#include <string>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "ui/UIEvent.h"
#include "ui/common/TurnedPrice.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/RewardPicture.h"

bool ChestSection::Price::IsAffordable() const {
    return IsInKeys() || PlayerData::Instance().CampareGem(gems);
}

void ChestSection::OnCreate() {
    BaseWindow::OnCreate();
    EventCenter::AddListener(UIEvent::ChangeLanguage, this, &ChestSection::UpdateUI);
    EventCenter::AddListener(UIEvent::UPDATE_SHOP_CHEST_INFO, this, &ChestSection::UpdateUI);
}

void ChestSection::UpdateUI() {
    UpdateOpenChestCount();
    ShowPrice(*onceBtn, 1);
    ShowPrice(*tenTimesBtn, 10);
}

void ChestSection::ShowCount(Text& label, std::string_view term, int count) {
    TextParameters left;
    left["COUNT"] = std::to_string(count);
    const bool isNext = count == 1;
    label.SetText((isNext ? "<color=#D98A00>" : "") + Languages::Translate(term, left));
    label.GetObject().Get<Pulse>().SetEnabled(isNext);
}

void ChestSection::ShowPrice(Button& button, int num) {
    const Price price = PriceOf(num);
    // Bound again at each refresh, so that the click carries the currency now on the button.
    button.onClick.ListenAnew(*this, &ChestSection::OnOpenClick, num, price.IsInKeys());
    const std::int64_t gems = PlayerData::Instance().data.gem;
    const Object& tag = button.GetObject().GetChild("face/price");
    tag.Get<Image>("icon").SetSprite(GetRewardPicture(price.Due()).sprite);
    tag.Get<Text>("amount").SetText(
        price.IsInKeys() ? std::to_string(num) + "/" + std::to_string(price.keysHeld)
                         : Tools::GetShowColor(gems, price.gems, "x" + std::to_string(price.gems)));
    button.LookDisabled(!price.IsInKeys() && gems < price.gems);
}

void ChestSection::OnOpenClick(int num, bool withKeys) {
    const Price price = PriceOf(num);
    if (!MayDraw()) return;
    // Only the loss of keys stops the draw. If the button showed gems and the player has gained
    // enough keys since, the draw goes on with keys.
    if (withKeys && !price.IsInKeys()) {
        UpdateUI();
        return GUIManager::Instance().ShowTipViewByI2("Common_NoTicket");
    }
    if (!price.IsAffordable()) return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
    if (price.IsInKeys()) return Open(num);
    TurnedPrice::Confirm(ConfirmModel::Gem, price.gems, [section = Ref(this), num] {
        // The section may be gone by the time the player confirms, so the reference is tested
        // first.
        if (section) section->Open(num);
    });
}

void ChestSection::Open(int num) {
    const OneWrite withItsCount;
    std::optional<ChestReveal> reveal = Buy(num, PriceOf(num).IsInKeys());
    if (!reveal) return;
    reveal->chestSkinName = "Grandchest";
    reveal->chestOpenNum = num;
    // Priced after the purchase, from what is left. If ten draws cost 10 keys and 15 were held, 5
    // remain and the next offer is in gems.
    if (const Price next = PriceOf(num); next.IsAffordable())
        reveal->openMore = OpenMoreOffer{[section = Ref(this), num] {
                                             if (section)
                                                 section->OnOpenClick(num, section->PriceOf(num).IsInKeys());
                                         },
                                         next.Due(), num};
    EquipmentChestOpenPanel::Open(*reveal);
    UpdateUI();
    GameManager::Instance().MatchGuide();
}
