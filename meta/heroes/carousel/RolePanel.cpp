/*
 * Fills the hero page for the hero now shown: the marks on the portraits, a row for each skill and
 * the use button. The button is hidden while the hero is locked, and it changes its sprite and
 * label once the hero is in use.
 */
#include "meta/heroes/carousel/RolePanel.h"

#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "meta/heroes/carousel/RoleSelectListener.h"
#include "meta/heroes/carousel/RoleSkillPanelItem.h"
#include "meta/heroes/roster/HeroLooks.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void RolePanel::OnCreate() {
    HeroPanel::OnCreate();
    btn_use->onClick.Listen(*this, &RolePanel::OnUseClick);
}

void RolePanel::OnStart() {
    selectListener->Launch();
}

void RolePanel::UpdateALLRoleInfo() {
    // Count is no hero, so there would be no row to read the skills from.
    if (curShowRole == RoleType::Count) return;
    UpdateRoleInfo();
    selectListener->CheckUnlock();
    FillRows<RoleSkillPanelItem>(
        *node_skillList, Heroes::RowOf(curShowRole).SkillList,
        [this](RoleSkillPanelItem& row, int id) { row.Show(curShowRole, static_cast<SkillType>(id)); });

    const PlayerData& player = PlayerData::Instance();
    const bool isUsed = curShowRole == player.GetCurRoleType();
    Object& use = btn_use->GetObject();
    use.SetActive(player.IsUnlockRole(curShowRole));
    use.Get<Image>().SetSprite(isUsed ? "interface/kit/button_disabled" : "interface/kit/button_secondary");
    use.GetChild("use").SetActive(!isUsed);
    use.GetChild("used").SetActive(isUsed);
}

void RolePanel::RoleUpgrade() {
    if (!RaiseShownHero(Heroes::Errands::DontCount))
        EventCenter::Broadcast(UIEvent::NoobSevenDays_RoleUpGrade);
    GameManager::Instance().MatchGuide();
}

void RolePanel::OpenOffer() {
    if (PlayerData::Instance().HasTLPack(HeroPackRow)) return OpenHeroPack();
    GUIManager::Instance().ShowTipView(HeroLooks::GetLockDesc(curShowRole));
}

void RolePanel::OnUseClick() {
    UsedRole();
    // The refresh comes last because it reads the current hero from PlayerData to choose the
    // button's look.
    UpdateALLRoleInfo();
}
