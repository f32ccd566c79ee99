/*
 * Gives a trap its traits and keeps its bonuses in step with the player's talents. `UpGradeTier`
 * and `UpLogicGradeTier` look up the trait's row and share `MarkTrait` for price, skin and
 * bookkeeping. Reload bonuses are shares passed to `UniversalCoolDownChange`; each is remembered
 * here, because it ends by passing the same share with the opposite sign. `LoadTalentBuff` should
 * run once for a trap, as a second call would lengthen the range again, and `TalentBuffUpdate`
 * then runs frame by frame to switch or end the bonuses.
 */
#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TalentSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/puppet/Puppet.h"
#include "meta/events/achievements/AchievementSystem.h"

// A trap's traits, and what the player's talents give to it.

// ---- Traits

const TrapCharacter* Trap::GetTrapCharacter(int ofTier, int branch) const {
    const DataManager& tables = DataManager::Instance();
    const int trapId = tables.GetTrapIdByType(trapData.trapType);
    for (const TrapCharacter& trait : tables.GetRowDataList<TrapCharacter>()) {
        if (trait.trapId == trapId && trait.characterRank == ofTier && trait.characterNumber == branch)
            return &trait;
    }
    return nullptr;
}

void Trap::UpGradeTier(int newTier, int branch, int paid) {
    const TrapCharacter* const trait = GetTrapCharacter(newTier, branch);
    // Without a row nothing has changed yet: no tier is counted and no price added.
    if (!trait) return;
    MarkTrait(*trait, paid, newTier, branch);
    // Cleared before `OnTierUpAction` runs, so no refund from an earlier tier-up is left when its
    // listeners are called.
    tierUpRefund = 0;
    OnTierUpAction(*this, paid);
    LearnTrait(Trait(newTier, branch), *trait);
    AchievementSystem::UpdateTrapFeatureLearnStructStruct(trapSheet->id, entityID, newTier);
}

// Takes the trait's row from one place and marks another in `tiers`. It adds the table's cost
// instead of a paid sum, and neither learns the trait nor reports it to listeners or achievements.
void Trap::UpLogicGradeTier(int newTier, int branch, int logicTier, int logicBranch) {
    if (const TrapCharacter* const trait = GetTrapCharacter(newTier, branch))
        MarkTrait(*trait, CalcUtility::CalculateTrapCharacterCost(*trait), logicTier, logicBranch);
}

void Trap::MarkTrait(const TrapCharacter& trait, int cost, int logicTier, int logicBranch) {
    ++tier;
    tiers[Place(logicTier)][Place(logicBranch)] = true;
    trapData.goldPrice += cost;
    if (trait.characterRank == 4) GameManager::Instance().TrapUltimateCCRise(trapData.trapType);
    SoundManager::Instance().PlaySound(SoundDefine::anvil);
    // The skin follows the trait's own rank and number, not the logic place marked above.
    SetTrapSkin(trait.characterRank, trait.characterNumber);
}

/// Shows the trait in the figure's skin: "lv3", or "lv3_2" where the branches look different.
void Trap::SetTrapSkin(int ofTier, int branch) {
    std::string skin = "lv" + std::to_string(ofTier + 1);
    if (!skeletonAnimation->HasSkin(skin)) skin += "_" + std::to_string(branch);
    if (!skeletonAnimation->SetSkin(skin))
        LogWarning("[Trap] SetTrapSkin:\n 经过皮肤异常处理,没有皮肤:" + skin + ",请及时处理!!!!!!!!!!");
}

// ---- Talents

void Trap::LoadTalentBuff() {
    if (const float farther = AllAbility::TrapBallisticMultplier(); farther != 0.0f) {
        const auto* talent = DataManager::Instance().GetTalentSheetByType(TalentType::Talent_7);
        if (talent &&
            std::ranges::find(talent->arg3, static_cast<float>(trapSheet->id)) != talent->arg3.end()) {
            // A range that surrounds the trap grows at both ends.
            if (!range.endsAtWalls) range.rectangleOffsetY -= 0.5f * farther * range.MaxLength;
            // Must follow the shift of the offset, which needs the old length: with an offset of
            // -2, a length of 4 and a share of 0.25 the range goes from -2..2 to -2.5..2.5.
            range.MaxLength *= 1.0f + farther;
            DetectRealAttackRange();
        }
    }
    RefreshKindBonuses();
    overLoadBonus = AllAbility::OnBuildTrapReloadMultiplier();
    overLoadDuration = AllAbility::OnBuildTrapBonusReloadDuration();
    if (overLoadBonus != 0.0f) UniversalCoolDownChange(overLoadBonus);
}

void Trap::TalentBuffUpdate() {
    const float forTheRich = AllAbility::CornerBloodStoneReloadMultiplier();
    const bool isRich = forTheRich != 0.0f &&
                        GameManager::Instance().bloodStone >= AllAbility::CornerBloodStoneBonusLaunchCount();
    // Acts only when the state flips; otherwise the share would be added again in each frame.
    if (isRich != isCornerBonus) {
        isCornerBonus = isRich;
        UniversalCoolDownChange(isRich ? forTheRich : -forTheRich);
    }

    if (overLoadBonus == 0.0f) return;
    overLoadDuration -= GameManager::Instance().DeltaTime();
    if (overLoadDuration > 0.0f) return;
    UniversalCoolDownChange(-overLoadBonus);
    // Zero marks the bonus as over, so the early return above keeps it from being taken back
    // twice.
    overLoadBonus = 0.0f;
}

/// Called when a trap of this kind was built or has gone.
void Trap::RefreshKindBonuses() {
    if (!tileBase || !tileBase->field) return;
    for (const TileBase* tile : tileBase->field->TrapTiles()) {
        // A tile has two places for a trap, and both can hold one of this kind.
        for (const Ref<Trap>& trap : {tile->InstalledTrap, tile->TrapInstallableBarricade}) {
            if (trap && trap->trapData.trapType == trapData.trapType) trap->RefreshKindBonus();
        }
    }
}

void Trap::RefreshKindBonus() {
    const bool isAlone = GameManager::Instance().GetTrapBuildCount(trapData.trapType) == 1;
    // Being the only one of its kind goes before having a neighbour; the two bonuses don't add up.
    const float wanted = isAlone                   ? AllAbility::UniqueKindTrapReloadMultiplier()
                         : HasNeighbourOfItsKind() ? AllAbility::AdjacenyKindTrapReloadMultiplier()
                                                   : 0.0f;
    if (wanted == kindBonus) return;
    // Swaps the old share for the new one: from 0.2 to 0.1 it passes -0.2 and then 0.1.
    UniversalCoolDownChange(-kindBonus);
    UniversalCoolDownChange(wanted);
    kindBonus = wanted;
}

bool Trap::HasNeighbourOfItsKind() const {
    return std::ranges::any_of(MapConstants::AROUND_4_RULER, [this](int side) {
        const TileBase* next = tileBase ? tileBase->ConnectedTiles[static_cast<std::size_t>(side)] : nullptr;
        return next && next->InstalledTrap && next->InstalledTrap->trapData.trapType == trapData.trapType;
    });
}
