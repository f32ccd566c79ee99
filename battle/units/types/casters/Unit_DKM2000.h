#pragma once

#include "battle/units/Unit.h"
#include "engine/base/Recycled.h"

/// Has two skills that load side by side: it jams the traps next to it, and builds little robots.
class Unit_DKM2000 final : public Unit {
public:
    void Init(const UnitSheet& sheet) override;
    void OnFrame() override;

    float silenceInfluenceDuration = 5.0f;  // seconds, like the next two
    float silenceInterval = 10.0f;
    float generatorInterval = 6.0f;
    UnitType genUnitType = UnitType::PPRobot;

protected:
    void SkillReleaseStateEnter() override;
    void HandleEvent(std::string_view event) override;

private:
    enum class ReleaseSkillType { Silence, GenRobot };

    void DetectionSkillRelease();
    bool SilenceDetect();
    void SilenceSkillTrigger();
    void GenRobotSkillTrigger();

    float m_SilenceCD = 0.0f;  // seconds loaded
    float m_GenRobotCD = 0.0f;
    ReleaseSkillType rstype = ReleaseSkillType::Silence;
    RecycledVector<Ref<TileBase>> influenceTiles;

    DERIVED_FIELDS(Unit_DKM2000, Unit, silenceInfluenceDuration, silenceInterval, generatorInterval,
                   genUnitType);
};
REGISTER_COMPONENT(Unit_DKM2000);
