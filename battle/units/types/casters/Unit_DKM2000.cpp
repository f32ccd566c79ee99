/*
 * Two timers fill side by side while the unit is in no skill, and a full one starts the shared
 * state SkillRelease. DetectionSkillRelease notes the choice in rstype, and the state's entry
 * plays the clip that goes with it. The clip's event then carries out the skill and empties that
 * skill's timer alone, and the clip's end leaves the state. The tiles found before the clip began
 * wait in influenceTiles for the event.
 */
#include "battle/units/types/casters/Unit_DKM2000.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

void Unit_DKM2000::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    // The jam is ready as soon as a life begins. The robot timer is left as it is here.
    m_SilenceCD = silenceInterval;
}

void Unit_DKM2000::OnFrame() {
    if (CurState() != UnitState::SkillRelease) {
        m_SilenceCD += Time().delta;
        m_GenRobotCD += Time().delta;
    }
    DetectionSkillRelease();
    Unit::OnFrame();
}

void Unit_DKM2000::DetectionSkillRelease() {
    if (DetectBlockSkill()) return;
    // The search for traps runs only with a full timer, and its result decides between the skills.
    // With 10 and 6 seconds loaded and a trap near, it jams first and the robot waits with its
    // timer still full; with no trap near, the robot comes at once.
    const bool silences = m_SilenceCD >= silenceInterval && SilenceDetect();
    if (!silences && m_GenRobotCD < generatorInterval) return;
    rstype = silences ? ReleaseSkillType::Silence : ReleaseSkillType::GenRobot;
    ChangeState(UnitState::SkillRelease);
}

bool Unit_DKM2000::SilenceDetect() {
    influenceTiles.clear();
    TileBase* const here =
        MapController::Instance().field->GetTileOrMovingTile(RootPosition().x, RootPosition().y);
    if (!here) return false;
    const auto consider = [this](TileBase* near) {
        if (near && (near->TrapInstallableBarricade || (near->InstalledTrap && !near->IsBarricade())))
            influenceTiles.emplace_back(near);
    };
    consider(here);
    std::ranges::for_each(here->ConnectedTiles, consider);
    return !influenceTiles.empty();
}

void Unit_DKM2000::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    const PuppetClip* const clip =
        skeletonAnimation->FindClip(rstype == ReleaseSkillType::Silence ? "skill" : "skill2");
    SetSpineAnimation(
        clip, false, [this] { SkillExit(); }, true);
}

void Unit_DKM2000::HandleEvent(std::string_view event) {
    Unit::HandleEvent(event);
    if (event == "skill") SilenceSkillTrigger();
    if (event == "skill2") GenRobotSkillTrigger();
}

void Unit_DKM2000::SilenceSkillTrigger() {
    m_SilenceCD = 0.0f;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_JAMMING, RealPosition());
    SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::lightning_charge);
    for (const Ref<TileBase>& near : influenceTiles) {
        // The list is as old as the start of the clip, so a tile may have gone or lost its trap
        // since then.
        if (!near) continue;
        Trap* const trap = (near->InstalledTrap ? near->InstalledTrap : near->TrapInstallableBarricade).Get();
        if (trap) trap->SetSilence(silenceInfluenceDuration);
    }
}

void Unit_DKM2000::GenRobotSkillTrigger() {
    m_GenRobotCD = 0.0f;
    Tricks::ShareProgress(*this, Tricks::Summon(genUnitType, RootPosition()));
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SUMMON, RootPosition());
}
