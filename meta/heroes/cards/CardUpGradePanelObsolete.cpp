#include "meta/heroes/cards/CardUpGradePanelObsolete.h"

#include <array>
#include <string>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/PathDefine.h"
#include "data/UIName.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "engine/ui/PointerEvents.h"
#include "meta/heroes/cards/CardCharacterInfo.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/cards/CardItem.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void CardUpGradePanelObsolete::OnCreate() {
    BaseWindow::OnCreate();
    btn_card_upgrade->onClick.Listen(*this, &CardUpGradePanelObsolete::CardAbiliyUp);
    btn_card_break->onClick.Listen(*this, &CardUpGradePanelObsolete::CardBreak);
    btn_close->onClick.Listen(*this, [] {
        GUIManager::Instance().CloseUI(UIName::CardUpgradePanel);
        GameManager::Instance().MatchGuide();
    });
    OnAnyPress().Listen(*this, [this](Object* pressed) {
        if (!pressed || !pressed->FindInParents<CardCharacterInfo>()) descPopup->GetObject().SetActive(false);
    });
}

void CardUpGradePanelObsolete::OnShow() {
    ShowInfo(CardItem::s_CurTrapType);
}

void CardUpGradePanelObsolete::Hide() {
    if (!GameManager::Instance().isGuide) BaseWindow::Hide();
}

// ---- Showing

void CardUpGradePanelObsolete::ShowInfo(TrapType trap) {
    curType = trap;
    const auto& row = NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(trap));
    const bool isOwned = PlayerData::Instance().HasTrap(trap);
    ShowTitle(row);
    ShowLevel(isOwned);
    if (isOwned) ShowPrices();
    trapAbilityPanel->SetData(row);
    trapAbilityPanel->ShowPicture();
    trapAbilityPanel->SetLocked(!isOwned);
    trapAbilityPanel->Card().ShowProgress();
    FillRows<CardCharacterInfo>(
        *node_character, std::array{1, 2, 3, 4},
        [this](CardCharacterInfo& slot, int) { slot.UpdateInfo(curType, *descPopup); });
}

bool CardUpGradePanelObsolete::IsMax() const {
    return PlayerData::Instance().GetTrapLv(curType) >= DataManager::Instance().GameLimit().card_maxLv;
}

/// Shows the grade that the card began with. In this window the names of the grades begin one higher.
void CardUpGradePanelObsolete::ShowTitle(const TrapSheet& row) {
    txt_tarp_name->SetText(Tools::GetLanguageText(row, "trapName"));
    img_grade->SetSprite(PathDefine::GetGradePicture("tag", row.cardQuality));
    txt_grade->SetTerm(std::string(TrapCell::GradeTerm(row.cardQuality + 1)));
}

void CardUpGradePanelObsolete::ShowLevel(bool isOwned) {
    const int level = PlayerData::Instance().GetTrapLv(curType);
    node_consume_group->SetActive(isOwned && !IsMax() && btn_upgrade_state);
    btn_card_upgrade->GetObject().SetActive(isOwned && btn_upgrade_state);
    btn_card_upgrade->GetObject().Get<WidgetGroup>().gray = IsMax() ? 1.0f : 0.0f;
    node_break->SetActive(isOwned);
    node_lv_preview->SetActive(isOwned && !IsMax());
    node_card_max->SetActive(IsMax());
    txt_upgrade->SetTerm(IsMax() ? "Card_AtMost" : "Card_Upgrade");
    txt_break->SetTerm(IsMax() ? "Card_AtMost" : "Card_RaiseGrade");
    txt_card_lv_cur->SetText(Tools::FormatLevel(level));
    txt_card_maxlv->SetText(Tools::FormatLevel(level));
    txt_card_lv_next->SetText(Tools::FormatLevel(level + 1));
}

/// A price is red when it can't be paid; when gold or gears are short, the price in copies is red too.
void CardUpGradePanelObsolete::ShowPrices() {
    const auto line = [](bool isShort, int held, int price) {
        return (isShort ? "<color=red>" + std::to_string(held) + "</color>" : std::to_string(held)) + "/" +
               std::to_string(price);
    };
    const PlayerData& player = PlayerData::Instance();
    const bool lacks = !CardGrowth::FindLack(curType).empty();
    const int copies = player.GetCardCount(curType);
    txt_consume_gear->SetText(line(lacks, player.GetGearCount(),
                                   CalcUtility::GetCardConsumeWithLv(player.GetTrapLv(curType)).gear));
    txt_consume_break->SetText(line(lacks || copies < CardGrowth::WholePile, copies, CardGrowth::WholePile));
}

// ---- Upgrading

void CardUpGradePanelObsolete::CardAbiliyUp() {
    GUIManager& pages = GUIManager::Instance();
    const PlayerData& player = PlayerData::Instance();
    if (IsMax() || player.IsCardMaxLv(curType)) return pages.ShowTipViewByI2(I2KeysDefine::TIPS_LV_MAX);
    if (!CardGrowth::LevelUpForGear(curType)) {
        const bool hasGear =
            player.CampareGear(CalcUtility::GetCardConsumeWithLv(player.GetTrapLv(curType)).gear);
        return pages.ShowTipViewByI2(hasGear ? "Tips_CardUpGrade_Fail" : I2KeysDefine::TIPS_NOTENOUGHGEAR);
    }
    ShowResult(CardGrowth::LevelSound);
    GameManager::Instance().MatchGuide();
}

void CardUpGradePanelObsolete::CardBreak() {
    GUIManager& pages = GUIManager::Instance();
    const PlayerData& player = PlayerData::Instance();
    if (player.IsCardMaxGrade(curType)) return pages.ShowTipViewByI2("Tips_MaxQuality");
    if (CardGrowth::GradeUpForPile(curType)) return ShowResult(CardGrowth::StepSound);
    pages.ShowAcquisitionRoutePopup(AcquisitionType::Card,
                                    CardGrowth::WholePile - player.GetCardCount(curType),
                                    {UIName::CardUpgradePanel});
}

void CardUpGradePanelObsolete::ShowResult(int sound) {
    SoundManager::Instance().PlaySound(sound);
    EventCenter::Broadcast(UIEvent::HID_MENU_VIEW);
    GUIManager::Instance().CloseUI(UIName::CardUpgradePanel);
    GUIManager::Instance().ShowUI(UIName::CardUpGradeResultPanel);
}
