#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/base/Signal.h"
#include "engine/draw/Renderer.h"
#include "engine/puppet/PuppetClip.h"

class PuppetData;

enum class PlayMode { Once, Loop };

/// A figure of movable parts: units, traps, chests, heroes on a page. On the battlefield its feet stand at
/// the object's position; in the interface it is as large as fits into the object's rectangle.
///
///     puppet.Play("attack", PlayMode::Once, [this] { ChangeState(UnitState::Cooldown); });
///     puppet.onEvent.Listen(*this, [this](std::string_view event) { if (event == "Hit") AttackTrigger(); });
///
/// It moves between the frame callbacks and the routines, by game time, in the interface by real time. While
/// it is inactive it neither moves nor tells anything. Whoever is told may play something else, or destroy
/// the puppet.
class Puppet final : public Renderer {
public:
    Color color;  // with alpha
    float gray = 0.0f;
    bool isMirrored = false;  // looks to the left
    float timeScale = 1.0f;   // 0 stands still

    // What it is. The names are those in content/puppets.
    /// False, after an error in the log, when there is no such puppet; the old one stays then. Another figure
    /// begins in its first skin and its set-up pose.
    bool SetFigure(std::string_view name);
    const std::string& Figure() const { return figure; }
    bool HasSkin(std::string_view name) const;
    /// False when the figure has no such skin; it keeps the one it has.
    bool SetSkin(std::string_view name);
    const std::string& Skin() const { return skin; }

    // What it does
    /// None when the figure can't do that. Playing none changes nothing.
    const PuppetClip* FindClip(std::string_view name) const;
    /// Begins the animation, also when it is playing already. `onEnd` is called at its end, for a loop at the
    /// end of each round; never when another one takes its place before.
    void Play(const PuppetClip* clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    void Play(std::string_view clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    /// Follows when what plays now, and was queued before, has ended; a loop ends with its round.
    void Queue(const PuppetClip* clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    void Queue(std::string_view clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    /// Back to the set-up pose, without reporting an end. Lets go of the bones that were turned by hand, too.
    void Stop();
    /// What plays, or stands at its end; none after `Stop`.
    const PuppetClip* Clip() const { return playing.clip; }
    bool IsPlaying(std::string_view clip) const { return playing.clip && playing.clip->name == clip; }
    /// Seconds since the animation began; for a loop, since its round began.
    float ClipTime() const { return playing.time; }
    /// Told the name of every event of every animation.
    Signal<std::string_view> onEvent;

    /// White for a moment: it was hit.
    void Flash() { flashSeconds = FlashSeconds; }

    // Its bones, after the animation
    bool HasBone(std::string_view name) const;
    /// In the world; the puppet's own place when there is no such bone.
    Vec2 BonePosition(std::string_view name) const;
    /// Against its parent, degrees anticlockwise, 0 at rest.
    float BoneRotation(std::string_view name) const;
    /// Holds the bone there, whatever the animation does, until `FreeBone` or `Stop`.
    void SetBoneRotation(std::string_view name, float degrees);
    /// Turns the bone together with whatever the animation does to it, until `FreeBone` or `Stop`: a launcher
    /// that recoils away from where it aims.
    void AimBone(std::string_view name, float degrees);
    void FreeBone(std::string_view name);

    /// The room it takes in its set-up pose, in pixels of the drawing around its feet.
    Rect Bounds() const;

    void Draw(DrawList& list) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend void AdvancePuppets();
    template <class Visitor>
    friend void Describe(Visitor& visitor, Puppet& puppet);

    static constexpr float FlashSeconds = 0.12f;
    static constexpr float BlendSeconds = 0.08f;

    struct Playing {
        const PuppetClip* clip = nullptr;
        PlayMode mode = PlayMode::Loop;
        std::function<void()> onEnd;
        float time = 0.0f;
        bool hasEnded = false;
    };
    struct HeldBone {
        int bone = 0;
        float degrees = 0.0f;
        bool isAimed = false;  // moves with the animation, else it holds still
    };
    void SetBone(std::string_view name, float degrees, bool isAimed);

    void Begin(Playing next);
    void Advance(float seconds);
    /// False when a listener has played something else or switched the puppet off.
    bool TellEvents(float from, float to);
    bool TellEnd();
    void FindPose(RecycledVector<BonePose>& pose) const;
    void FindAnimatedPose(RecycledVector<BonePose>& pose) const;  // without the bones that are turned by hand
    Affine ToPage() const;

    std::string figure;
    std::string skin;
    std::string firstClip;
    const PuppetData* data = nullptr;
    int skinPlace = 0;
    Playing playing;
    RecycledVector<Playing> queue;
    RecycledVector<HeldBone> heldBones;
    RecycledVector<BonePose> poseBefore;  // what the running animation grows out of
    float blendSeconds = 0.0f;            // still to go
    float flashSeconds = 0.0f;
    bool isOutOfView = false;  // scrolled away when it was last drawn
    bool isFresh = true;       // nothing was shown yet that an animation could grow out of
    int turns = 0;             // grows whenever something else begins, or nothing may go on
    std::size_t place = 0;     // among the active puppets
};

template <class Visitor>
void Describe(Visitor& visitor, Puppet& puppet) {
    Describe(visitor, static_cast<Renderer&>(puppet));
    visitor("figure", puppet.figure);
    visitor("skin", puppet.skin);
    visitor("clip", puppet.firstClip);
    visitor("color", puppet.color);
    visitor("gray", puppet.gray);
    visitor("isMirrored", puppet.isMirrored);
    visitor("timeScale", puppet.timeScale);
}
REGISTER_COMPONENT(Puppet);

/// Moves all active puppets on by the running frame; their events and ends are told here.
void AdvancePuppets();
