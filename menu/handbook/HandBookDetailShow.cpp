#include "menu/handbook/HandBookDetailShow.h"

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/system/Languages.h"
#include "engine/ui/Layout.h"
#include "menu/MenuView.h"
#include "menu/handbook/HandBookEntries.h"
#include "menu/ways/UIGetWays.h"
#include "services/platform/DateText.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {

std::string AbilityText(const UnitSheet& unit) {
    if (unit.skill == 0) return Languages::Translate("Common_NoSpecialAbility");
    if (const auto* skill = DataManager::Instance().GetData<UnitSkillSheet>(unit.skill))
        return Tools::GetLanguageText(*skill, "description");
    LogError(std::to_string(unit.skill) + "id Error");
    return {};
}

void ShowTag(Object& tag, bool applies) {
    tag.Get<Image>().SetSprite(applies ? "interface/kit/chip_on" : "interface/kit/chip_off");
}

}  // namespace

void HandBookDetailShow::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    sliderLeftBtn->onClick.Listen(*this, &HandBookDetailShow::MoveScrollPos, true);
    sliderRightBtn->onClick.Listen(*this, &HandBookDetailShow::MoveScrollPos, false);
}

void HandBookDetailShow::ShowExample(std::string_view which) {
    const DataManager& tables = DataManager::Instance();
    if (which == "trap") return OpenFromTrap(tables.GetRowDataList<TrapSheet>().back(), 0);
    OpenFromMonster(tables.GetRowDataList<UnitSheet>().front());
}

void HandBookDetailShow::OpenFromMonster(const UnitSheet& row) {
    const SavedTime* met = PlayerData::Instance().data.handBookStruct.hasMetUnitid.Find(row.id);
    ShowKind(false, met != nullptr);
    HandBookEntries::ShowUnit(row, *monsterSpine);
    monsterSpine->gray = met ? 0.0f : 1.0f;
    nameTitleText->SetText(Tools::GetLanguageText(row, "name"));
    nameDescText->SetText(Tools::GetLanguageText(row, "desc"));
    desc1Text->SetText(AbilityText(row));
    if (!met) return unlockText->SetTerm(I2KeysDefine::TIPS_LOCKED);
    const std::string moment = DateText(met->time);
    unlockText->SetText(Languages::Translate("Common_HasUnlock") + " " + moment.substr(0, moment.find(' ')));
}

void HandBookDetailShow::OpenFromTrap(const TrapSheet& row, int showGrade) {
    const bool isOwned = PlayerData::Instance().HasTrap(DataManager::Instance().GetTrapTypeBySheet(row));
    ShowKind(true, isOwned);
    HandBookEntries::ShowTrap(row, *trapSpine, showGrade);
    nameTitleText->SetText(Tools::GetLanguageText(row, "trapName"));
    nameDescText->SetText(Tools::GetLanguageText(row, "trapDescription"));
    unlockText->SetTerm(isOwned ? "MonopolyGained" : "Common_NotGained");
    ShowTags(row);
    ShowLooks(row);
    goGetBtn->onClick.ListenAnew(*this, &HandBookDetailShow::GoToObtainTrap, row.unlock);
}

void HandBookDetailShow::GrowOutOf(const Object& cell) const {
    SettleLayouts();
    FlyOff(cell, shade->GetRect().WorldCenter(), 0.2f, {2.4f, 2.4f});
}

void HandBookDetailShow::ShowKind(bool isTrap, bool isUnlocked) {
    bgbgText->SetTerm(isTrap ? "Common_Trap" : "Common_Unit");
    shade->color = isTrap ? trapShade : unitShade;
    for (Object* part : {&monsterSpine->GetObject(), &*stand, &*ability})
        part->SetActive(!isTrap);
    for (Object* part : {&trapSpine->GetObject(), &*wallOrFloor, &*airAndFloor, &*skinSlider})
        part->SetActive(isTrap);
    goGetBtn->GetObject().SetActive(isTrap && !isUnlocked);
    statusIcon->SetSprite(isUnlocked ? "interface/kit/check" : "interface/icons/lock");
    unlockText->color = isUnlocked ? unlockedColor : lockedColor;
}

void HandBookDetailShow::ShowTags(const TrapSheet& row) {
    const auto place = static_cast<BuildType>(row.buildType);
    const bool isOnFloor = place == BuildType::Floor || place == BuildType::FloorAllDir;
    ShowTag(wallOrFloor->GetChild("first"), isOnFloor);
    ShowTag(wallOrFloor->GetChild("second"), !isOnFloor);
    const auto range = static_cast<TrapUsableRange>(row.attackRoleType);
    if (range != TrapUsableRange::All && range != TrapUsableRange::Land && range != TrapUsableRange::Air)
        return LogError("attackRoleType Error");
    ShowTag(airAndFloor->GetChild("first"), range != TrapUsableRange::Air);
    ShowTag(airAndFloor->GetChild("second"), range != TrapUsableRange::Land);
}

void HandBookDetailShow::ShowLooks(const TrapSheet& row) {
    FillRows(*skinSliderContent, HandBookEntries::LooksOf(*trapSpine),
             [&row](Object& cell, const std::string& skin) {
                 Puppet& figure = cell.Get<Puppet>("figure");
                 Tools::UpdateTrapSpine(row, figure);
                 figure.SetSkin(skin);
             });
    scrollRect->Stop();
    scrollRect->content->SetAnchoredPosition({});
}

void HandBookDetailShow::MoveScrollPos(bool left) {
    scrollRect->SetVelocity({left ? 800.0f : -800.0f, 0.0f});
}

void HandBookDetailShow::GoToObtainTrap(int unlock) {
    enum { Campaign = 1, Crates, Pass, HeroPack };
    switch (unlock) {
        case Campaign:
            CloseHandbook();
            return UIGetWays::GoChapterConfirmView();
        case Crates:
            CloseHandbook();
            return UIGetWays::GoShopChest();
        case Pass:
            return (void)MenuView::OnBattlePassClickAsync(CloseHandbook);
        case HeroPack:
            return GUIManager::Instance().ShowTipViewByI2("Common_RolePackGain");
        default:
            return LogError("Unlock Error");
    }
}

void HandBookDetailShow::CloseHandbook() {
    GUIManager::Instance().CloseUI(UIName::HandBookView);
    GUIManager::Instance().CloseUI(UIName::HandBookDetailShow);
}
