#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Renderer.h"

struct PuppetData;

/// One animation of a puppet. It stays where it is until the program ends, so it may be kept.
struct PuppetClip {
    struct Event {
        std::string name;
        float seconds = 0.0f;
    };

    std::string name;
    float seconds = 0.0f;
    std::vector<Event> events;  // in the order of their times
    int place = 0;              // among the clips of its puppet
};

enum class PlayMode { Once, Loop };

/// A figure of movable parts: units, traps, chests, heroes on a page. The object's place is where its feet stand.
///
///     puppet.Play("attack", PlayMode::Once, [this] { ChangeState(UnitState::Cooldown); });
///     puppet.onEvent = [this](std::string_view event) { if (event == "Hit") AttackTrigger(); };
///
/// It moves by game time between the frame callbacks and the routines. While its object is inactive it neither
/// moves nor tells anything. Events and completions may play something else, or destroy the puppet.
class Puppet final : public Renderer {
public:
    Color color;             // with alpha
    float gray = 0.0f;       // 1: without colour
    bool isMirrored = false;  // looks to the left
    float timeScale = 1.0f;  // 0 stands still

    // What it is. The names are those of the files in content/puppets.
    /// False, after an error in the log, when there is no such puppet; the old one stays then. Another figure begins
    /// in its first skin and its set-up pose.
    bool SetFigure(std::string_view name);
    const std::string& Figure() const { return figure; }
    bool HasSkin(std::string_view name) const;
    /// False when the figure has no such skin; it keeps the one it has.
    bool SetSkin(std::string_view name);
    std::string_view Skin() const;

    // What it does
    /// None when the figure can't do that. Playing none changes nothing.
    const PuppetClip* FindClip(std::string_view name) const;
    /// Begins the animation, also when it is playing already. `onEnd` is called at its end, for a loop at the end of
    /// each round; never when another one takes its place before.
    void Play(const PuppetClip* clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    void Play(std::string_view clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    /// Follows when what plays now, and was queued before, has ended; a loop ends with its round.
    void Queue(const PuppetClip* clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    void Queue(std::string_view clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    /// Back to the set-up pose, without reporting an end. Forgets the bones that were turned by hand as well.
    void Stop();
    /// What plays, or stands at its end; none after `Stop`.
    const PuppetClip* Clip() const { return playing.clip; }
    bool IsPlaying(std::string_view clip) const { return playing.clip && playing.clip->name == clip; }
    /// Seconds since the animation began; for a loop, since its round began.
    float ClipTime() const { return playing.time; }
    /// Told the name of every event of every animation.
    std::function<void(std::string_view event)> onEvent;

    /// White for a moment: it was hit.
    void Flash();

    // Its bones, after the animation
    bool HasBone(std::string_view name) const;
    /// In the world; the puppet's own place when there is no such bone.
    Vec2 BonePosition(std::string_view name) const;
    /// Against its parent, degrees anticlockwise, 0 at rest.
    float BoneRotation(std::string_view name) const;
    /// Holds the bone there, whatever the animation does, until `FreeBone` or `Stop`.
    void SetBoneRotation(std::string_view name, float degrees);
    void FreeBone(std::string_view name);

    /// The room it takes in its set-up pose, in pixels of the drawing around its feet.
    Rect Bounds() const;

    void Draw(DrawList& list) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Playing {
        const PuppetClip* clip = nullptr;
        PlayMode mode = PlayMode::Loop;
        float time = 0.0f;
        std::function<void()> onEnd;
    };

    template <class Visitor>
    friend void Describe(Visitor& visitor, Puppet& puppet);

    std::string figure;
    std::string skin;
    Playing playing;
    std::vector<Playing> queue;
};
