#include "core/Tools.h"
#include "menu/MenuView.h"
#include "meta/events/tasks/MissionTaskView.h"
#include "meta/heroes/cards/CardPanel.h"
#include "meta/heroes/chests/ShopTrapChestUI.h"
#include "meta/heroes/roster/RoleMessagePopup.h"
#include "meta/heroes/roster/RolePanelNew.h"
#include "meta/heroes/talents/TalentView.h"
#include "ui/pages/GUIManager.h"

// Finds what the tutorial's lessons point at, in the home window and on the pages that it leads to.

namespace {

template <class Page, class Node>
Node* FindAnchor(const Page* page, Ref<Node> Page::*node) {
    return page ? (page->*node).Get() : nullptr;
}

}  // namespace

Object* MenuView::MissionTaskBtn() const {
    const auto* task = GetObject().FindInChildren<MissionTaskView>();
    return task ? &task->GetObject() : nullptr;
}

Object* MenuView::GetChapterCurrentPoint() const {
    RectTransform* point = chapterBgView->GetCurrentPoint();
    return point ? &point->GetObject() : nullptr;
}

Button* MenuView::GetGuideChest(int /*index*/) const {
    const auto* chest = panels[Shop] ? panels[Shop]->FindInChildren<ShopTrapChestUI>() : nullptr;
    return chest ? chest->TenOpenBtn() : nullptr;
}

Object* MenuView::GetCardPanelCell(std::string_view trapName) const {
    const CardPanel* cards = FindPanel<CardPanel>();
    return cards ? cards->GetCardCell(Tools::ToEnum<TrapType>(trapName)) : nullptr;
}

Button* MenuView::GetRolePanelUpgrade() const {
    return FindAnchor<HeroPanel>(FindPanel<RolePanelNew>(), &HeroPanel::btn_upgrade);
}

Object* MenuView::GetRolePanelSkillUpgradeBtn() const {
    const RolePanelNew* heroes = FindPanel<RolePanelNew>();
    return heroes ? heroes->FirstSkillButton() : nullptr;
}

Button* MenuView::GetRoleMessageSkillUpgradeBtn() const {
    return FindAnchor(GUIManager::Instance().FindUI<RoleMessagePopup>(), &RoleMessagePopup::btn_skll_lvup);
}

Button* MenuView::GetRoleMessageSkillCloseBtn() const {
    return FindAnchor(GUIManager::Instance().FindUI<RoleMessagePopup>(), &RoleMessagePopup::btn_close);
}

Object* MenuView::GetTalentSpBg() const {
    return FindAnchor(FindPanel<TalentView>(), &TalentView::SpBg);
}

Button* MenuView::GetTalentStudyBtn() const {
    return FindAnchor(FindPanel<TalentView>(), &TalentView::StudyBtn);
}

Object* MenuView::GetTalentProgressNumBg() const {
    return FindAnchor(FindPanel<TalentView>(), &TalentView::ProgressNumBg);
}
