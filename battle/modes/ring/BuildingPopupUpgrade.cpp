#include <algorithm>
#include <utility>

#include "battle/map/tiles/TileBase.h"
#include "battle/modes/ring/BuildingPopup.h"
#include "battle/modes/ring/RingCell.h"
#include "battle/traps/Trap.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/system/Languages.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"

// The ring around a trap.

namespace {

std::string PictureOf(const TrapCharacter& trait) {
    return "icons/trait/" + trait.path;
}

std::string TraitCellName(int slot) {
    return "trait" + std::to_string(slot + 1);
}

std::string Warning(std::string_view term) {
    return "\n<color=red>" + Languages::Translate(term) + "</color>";
}

/// Returns the trait that the trap has learnt in that tier, or null.
const TrapCharacter* LearntTrait(const Trap& trap, int tier) {
    const int branch = trap.GetTier(tier, 1) ? 1 : trap.GetTier(tier, 2) ? 2 : 0;
    return branch ? trap.GetTrapCharacter(tier, branch) : nullptr;
}

bool CanMoveFlag(const Trap& trap) {
    switch (trap.trapData.trapType) {
        case TrapType::SpawnerDemon:
        case TrapType::SpawnerMagicRobot:
            return true;
        case TrapType::Teleporter:
            return trap.GetTier(4, 2);
        default:
            return false;
    }
}

}  // namespace

Trap* BuildingPopup::TileTrap() const {
    return tile && tile->InstalledTrap ? &*tile->InstalledTrap : nullptr;
}

void BuildingPopup::ShowUpgrade(TileBase& openedTile) {
    Open(openedTile, ShowState::Upgrade);
    Trap* trap = TileTrap();
    if (!trap) return Hide();
    trap->ShowRectangle();
    nameText->SetText(Tools::GetLanguageText(*trap->trapSheet, "trapName") + "  " +
                      Tools::FormatLevel(trap->trapData.trapLv));
    sellBtn->GetObject().SetActive(true);
    sellPrice->SetText("+" + std::to_string(CalcUtility::CalculateSellTrapGold(trap->trapData.goldPrice)));
    if (CanMoveFlag(*trap)) ShowFlag();
    ShowTraits();
    ShowTiers();
}

void BuildingPopup::ShowTraits() {
    const Trap& trap = *TileTrap();
    const std::vector<const TrapCharacter*> traits =
        DataManager::Instance().GetTrapTierSheet(trap.trapData.trapType, trap.Tier() + 1);
    levelMax->SetActive(traits.empty());
    for (std::size_t i = 0; i < traits.size(); ++i) {
        RingCell& cell = CellAt(i, traits.size(), 270.0f);
        cell.GetObject().name = TraitCellName(static_cast<int>(i));
        const int price = CalcUtility::CalculateTrapCharacterCost(*traits[i]);
        cell.Show(PictureOf(*traits[i]), Tools::GetLanguageText(*traits[i], "characterName"), price,
                  [price] { return GameManager::Instance().bloodStone >= price; });
        cell.ShowLocked(CheckTrait(trap) == TraitSale::Locked);
        cell.GetObject().Get<Button>().onClick.Listen(*this, [this, i] { OnTraitClick(i); });
    }
}

Object* BuildingPopup::GetUpgradeCell(int slot) const {
    return FindShownCell(TraitCellName(slot));
}

/// Explains the trait at the first tap and buys it at the second.
void BuildingPopup::OnTraitClick(std::size_t choice) {
    Trap* trap = TileTrap();
    if (!trap || state != ShowState::Upgrade) return;
    const auto number = static_cast<int>(choice);
    const TraitSale answer = CheckTrait(*trap);
    if (std::exchange(selectedTrait, number) != number || answer != TraitSale::Done) {
        const TrapCharacter* trait = trap->GetTrapCharacter(trap->Tier() + 1, number + 1);
        if (!trait) return;
        std::string info = Tools::GetLanguageText(*trait, "characterDescribe");
        if (answer == TraitSale::Locked) info += Warning("Common_BreakUnlock");
        if (answer == TraitSale::NoMoreInThisBattle) info += Warning("Tips_CoutLimit");
        for (std::size_t i = 0; i < trapCells->ChildCount(); ++i)
            trapCells->Child(i).Get<RingCell>().ShowChosen(i == choice && answer == TraitSale::Done);
        return ShowDetail(trapCells->Child(choice), Tools::GetLanguageText(*trait, "characterName"), info);
    }
    if (const TraitSale sale = BuyTrait(*trap, number + 1); sale != TraitSale::Done) {
        const bool isTooDear = sale == TraitSale::TooDear;  // else an enemy has locked the trap
        return GUIManager::Instance().ShowTipViewByI2(isTooDear ? I2KeysDefine::TIPS_NOTENOUGHBS
                                                                : "Tips_SkillRelease_Invalid");
    }
    trap->Figure().Flash();
    Hop(trap->Figure().GetObject(), 0.25f);
    MatchGuide();
    const bool isExitDue =
        trap->trapData.trapType == TrapType::Teleporter && trap->Tier() == 4 && trap->GetTier(4, 2);
    if (isExitDue) return ShowBox();
    FlyOff(*popup, trap->GetObject().Position(), 0.15f, {0.1f, 0.1f});
    Hide();
}

/// Shows what the trap has learnt so far.
void BuildingPopup::ShowTiers() {
    const Trap& trap = *TileTrap();
    list->SetActive(true);
    for (std::size_t i = 0; i < tiers->ChildCount(); ++i) {
        const TrapCharacter* trait = LearntTrait(trap, static_cast<int>(i) + 1);
        Object& place = tiers->Child(i);
        place.GetChild("icon").SetActive(trait != nullptr);
        place.GetChild("lock").SetActive(!trait);
        place.Get<Image>().SetSprite(trait ? "interface/kit/cell_green" : "interface/kit/slot");
        if (trait) place.Get<Image>("icon").SetSprite(PictureOf(*trait));
    }
}

/// Explains a learnt trait. A trait that was chosen to be bought must be chosen again, since its explanation
/// is gone.
void BuildingPopup::OnTierClick(std::size_t index) {
    const Trap* trap = TileTrap();
    const TrapCharacter* trait = trap ? LearntTrait(*trap, static_cast<int>(index) + 1) : nullptr;
    if (!trait) return;
    selectedTrait = -1;
    for (std::size_t i = 0; i < trapCells->ChildCount(); ++i)
        trapCells->Child(i).Get<RingCell>().ShowChosen(false);
    ShowDetail(tiers->Child(index), Tools::GetLanguageText(*trait, "characterName"),
               Tools::GetLanguageText(*trait, "characterDescribe"));
}

void BuildingPopup::OnSellClick() {
    if (!tile || !SellTrap(*tile)) return GUIManager::Instance().ShowTipViewByI2("Tips_SkillRelease_Invalid");
    Hide();
}
