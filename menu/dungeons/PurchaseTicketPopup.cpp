/*
 * Sells tickets for the dungeon set by `BrindingMode`, either for gems or for a watched ad. Both
 * ways end in `dungeon.BuyTicket`, and only a successful purchase shows the tip and hides the
 * page. The counts, prices and buttons are all drawn by `UpdateCanBuyCount`, whenever the page is
 * shown or uncovered.
 */
#include "menu/dungeons/PurchaseTicketPopup.h"

#include <optional>

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

using TicketSource = Dungeon::TicketSource;

void PurchaseTicketPopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    gemBuyBtn->onClick.Listen(*this, &PurchaseTicketPopup::GemBuyClick);
    freeBuyBtn->onClick.Listen(*this, &PurchaseTicketPopup::FreeBuyClick);
}

void PurchaseTicketPopup::OnShow() {
    DTLogEvent::Logad_in_view(DTLogEvent::RewardADScene::purchaseTicket);
    UpdateCanBuyCount();
}

void PurchaseTicketPopup::UpdateCanBuyCount() {
    // Gems and videos have separate allowances. A button is disabled once its own allowance
    // reaches 0, whatever the other has left.
    const auto show = [this](TicketSource source, Text& residue, Button& button) {
        residue.SetText(Languages::Translate("Common_Times") + std::to_string(dungeon.BuysLeft(source)));
        button.SetInteractable(dungeon.BuysLeft(source) > 0);
    };
    show(TicketSource::Gem, *gemResidue, *gemBuyBtn);
    show(TicketSource::Video, *freeResidue, *freeBuyBtn);
    constexpr int Price = Globality::ModeTicketBuyConsume;
    gemBuyConsume->SetText(
        Tools::GetShowColor(PlayerData::Instance().data.gem, Price, std::to_string(Price)));
    heldText->SetText(dungeon.TicketText());
    for (const Ref<Image>& icon : {heldIcon, TicketIcon, TicketIcon2})
        icon->SetSprite(dungeon.TicketIcon());
}

void PurchaseTicketPopup::GemBuyClick() {
    // The gems are compared first so that a shortage gets its own tip. If the purchase fails after
    // that, the page stays open without a message.
    if (!PlayerData::Instance().CampareGem(Globality::ModeTicketBuyConsume))
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
    if (dungeon.BuyTicket(TicketSource::Gem)) ShowBought();
}

void PurchaseTicketPopup::FreeBuyClick() {
    // Stays empty for the card dungeon, so only gold tickets pass an achievement entry along with
    // the ad.
    std::optional<AudioViewLogicStruct> watched;
    if (dungeon.IsGold())
        watched =
            AchievementSystem::AudioViewLogicStruct{AchievementSystem::AudioViewLogicType::goldDungeonTicket};
    SocialManager::Instance().RewardAdCheckTicket(
        [page = Ref(this), chosen = dungeon](bool isWatched) {
            // The order matters: the ticket is bought through the copied `chosen` before the page
            // is tested. A player who watched the ad gets the ticket even if the page has gone,
            // and only the message is dropped.
            if (isWatched && chosen.BuyTicket(TicketSource::Video) && page) page->ShowBought();
        },
        DTLogEvent::RewardADScene::purchaseTicket.name, {}, "purchaseTicket", watched);
}

void PurchaseTicketPopup::ShowBought() {
    GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_BUYSUCCESS);
    Hide();
}
