#pragma once

#include <string>
#include <vector>

#include "engine/puppet/Puppet.h"
#include "engine/ui/Image.h"
#include "ui/cards/PreviewScript.h"
#include "ui/pages/BaseWindow.h"

/// A small stage on which a trap, or a hero with a skill, fights enemies who walk up to it: the widget
/// `VideoPlayPanel`, which can have any width. It plays while it is seen, in real time, and doesn't affect a
/// battle.
class VideoPlayPanel final : public BaseWindow {
public:
    /// Plays the scene for the `path` of a trap's or a skill's row. If it plays already, it just goes on.
    void PlayVideo(const std::string& videoName);
    /// Returns how many blows have hit since the scene was chosen.
    int BlowsLanded() const { return blowsLanded; }

    void OnFrame() override;

private:
    /// An enemy on the stage. Places are measured from the stage's left edge.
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
    /// Lets the trap that the skill helps fight in the hero's place, who stands behind it.
    void CastPartner(int heroId, const std::string& skill);
    void PlaceShot();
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
    float sinceStrike = -1.0f;  // seconds; negative while no enemy is in reach
    float shotGoal = 0.0f;
    int blowsLanded = 0;

    Ref<Puppet> actor;
    Ref<Puppet> helper;  // the hero behind the trap that their skill helps
    Ref<Image> sign;     // of that skill
    Ref<Image> shot;
    Ref<Object> enemies;

    FIELDS(VideoPlayPanel, actor, helper, sign, shot, enemies);
};
REGISTER_COMPONENT(VideoPlayPanel);
