#pragma once

#include <string>
#include <vector>

#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "ui/cards/PreviewScript.h"
#include "ui/pages/BaseWindow.h"

/// A small stage on which a trap, or a hero with a skill, meets enemies who walk up to it: the widget
/// `VideoPlayPanel`, in any width. It plays while it is seen, in real time, and touches no battle.
class VideoPlayPanel final : public BaseWindow {
public:
    /// The `path` of a trap's or a skill's row. What plays already goes on.
    void PlayVideo(const std::string& videoName);
    /// Since it was last asked for something else.
    int BlowsLanded() const { return blowsLanded; }

    void OnFrame() override;

private:
    /// Places count from the stage's left edge.
    struct Walker {
        Ref<Puppet> figure;
        Ref<Image> effect;
        std::string name;
        float x = 0.0f;
        int wounds = 0;
        float sinceBlow = 9.0f;  // seconds
    };

    bool CastTrap(const std::string& name);
    bool CastSkill(const std::string& name);
    void Enter(Walker& walker, float x);
    void Walk(Walker& walker, float seconds);
    float SpeedOf(const Walker& walker) const;
    void Strike(float seconds);
    void Land();
    bool IsInReach(const Walker& walker) const;
    Walker* FindFirstInReach();
    float StageWidth() const { return GetObject().Rect()->Width(); }

    std::string lastVideo;
    const PreviewScript* script = nullptr;
    std::vector<Walker> walkers;
    float actorX = 0.0f;
    float sinceStrike = -1.0f;  // seconds; below 0 it waits for somebody
    float shotGoal = 0.0f;
    int blowsLanded = 0;

    Ref<Puppet> actor;
    Ref<Image> shot;
    Ref<Object> enemies;

    FIELDS(VideoPlayPanel, actor, shot, enemies);
};
REGISTER_COMPONENT(VideoPlayPanel);
