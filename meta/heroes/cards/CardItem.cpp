#include "meta/heroes/cards/CardItem.h"

#include <string>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/UIName.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/ui/Button.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"

void CardItem::OnCreate() {
    BaseWindow::OnCreate();
    trapCell->GetObject().Get<Button>().onClick.Listen(*this, &CardItem::CardOnClick);
}

void CardItem::Show(TrapType trapType, bool isLock) {
    const PlayerData& player = PlayerData::Instance();
    SetTrapcell(trapType, player.GetCardQuality(trapType));
    img_lock->SetActive(isLock);
    if (isLock) return txt_des_unlock->SetText(CardGrowth::UnlockText(trapType));
    if (!player.HasTrap(trapType)) return;
    ShowLevel(player.GetCardMaxLv(trapType));
    if (CardGrowth::HasStepLeft(trapType))
        trapCell->SetProgress(player.GetCardCount(trapType), CalcUtility::GetCardUpGradeConsume(trapType));
    if (isEnableClick) CheckRedDotTips();
}

void CardItem::ShowInGradeUpMode(TrapType trapType, int grade, int layer) {
    SetTrapcell(trapType, grade);
    trapCell->SetTrapLayer(layer);
    ShowLevel(PlayerData::GetCardMaxLv(grade, layer));
}

void CardItem::SetTrapcell(TrapType trapType, int grade) {
    NodePath::LinkNode(*this);
    m_Traptype = trapType;
    trapCell->SetTrap(trapType, grade);
    trapCell->SetShowState(TrapCell::ShowState::CardItem);
    trapCell->ShowName();
    for (const Ref<Object>& mark : {lvUpTips, gradeUpTips, img_lock})
        mark->SetActive(false);
}

void CardItem::ShowLevel(int cap) {
    const int level = PlayerData::Instance().GetTrapLv(m_Traptype);
    trapCell->ShowLevel(level);
    trapCell->SetTrapLevelString(Tools::FormatLevel(level) + "/" + std::to_string(cap));
}

void CardItem::CheckRedDotTips() {
    bool canLvUp = false, canGradeUp = false;
    CalcUtility::GetCardRedDotInfo(m_Traptype, canLvUp, canGradeUp);
    gradeUpTips->SetActive(canGradeUp);
    lvUpTips->SetActive(canLvUp && !canGradeUp);
    trapCell->ShowNew(
        !RedDotDataMgr::GetTrapRedDotDataById(DataManager::Instance().GetTrapIdByType(m_Traptype)).isRead);
}

void CardItem::CardOnClick() {
    if (!isEnableClick) return;
    const int row = DataManager::Instance().GetTrapIdByType(m_Traptype);
    if (PlayerData::Instance().HasTrap(m_Traptype)) {
        RedDotDataMgr::SetTrapRedDotDataById(nullptr, row, true);
        trapCell->ShowNew(false);
        RedDotSystem::Instance().UpdateRedDotState("Card_Trap_Root");
    }
    s_CurTrapType = m_Traptype;
    GUIManager::Instance().ShowUI(UIName::CardUpgradePanel,
                                  [](Object&) { GameManager::Instance().MatchGuide(); });
    SocialManager::Instance().LogEvent("Game_UI", "Card_Trap" + std::to_string(row));
    SocialManager::Instance().LogEvent_DIC("ui_card_detail", {{"card_trapid", std::to_string(row)}});
}
