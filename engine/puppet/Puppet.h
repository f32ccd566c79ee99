#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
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
/// It is animated after the frame callbacks and before the routines, by game time, in the interface by real
/// time. While it is inactive it neither moves nor reports anything. A listener may play something else or
/// destroy the puppet.
class Puppet final : public Renderer {
public:
    Color color;  // its alpha counts, too
    float gray = 0.0f;
    bool isMirrored = false;  // looks to the left
    /// How it is drawn against its object on the battlefield; bones go with it.
    struct Stance {
        Vec2 aside;
        float size = 1.0f;
        Color light;  // multiplied into its colour
    } stance;
    float timeScale = 1.0f;  // 0: it stands still

    // Figure and skin, by their names in content/puppets.
    /// Returns false, with an error in the log, when there is no such figure; the old one then stays. A new
    /// figure begins in its first skin and its set-up pose.
    bool SetFigure(std::string_view name);
    const std::string& Figure() const { return figure; }
    bool HasSkin(std::string_view name) const;
    /// Returns false when the figure has no such skin; it then keeps the one it has.
    bool SetSkin(std::string_view name);
    const std::string& Skin() const { return skin; }

    // Animations
    /// Returns null when the figure has no such animation. Playing null changes nothing.
    const PuppetClip* FindClip(std::string_view name) const;
    /// Begins the animation, also when it is playing already. `onEnd` is called at its end, and for a loop at
    /// the end of each round. It isn't called when another animation takes over before that.
    void Play(const PuppetClip* clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    void Play(std::string_view clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    /// Plays this animation after the running one and those queued before. A loop then ends with its round.
    void Queue(const PuppetClip* clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    void Queue(std::string_view clip, PlayMode mode = PlayMode::Loop, std::function<void()> onEnd = {});
    /// Returns to the set-up pose without calling `onEnd`. Bones that were turned by hand are freed, too.
    void Stop();
    /// Returns what plays, or has played to its end; null after `Stop`.
    const PuppetClip* Clip() const { return playing.clip; }
    bool IsPlaying(std::string_view clip) const { return playing.clip && playing.clip->name == clip; }
    /// Returns the seconds since the animation began; for a loop, since its round began.
    float ClipTime() const { return playing.time; }
    /// Sends the name of each event that an animation reaches.
    CallBack<std::string_view> onEvent;

    /// Turns the figure white for a moment, as when it is hit.
    void Flash() { flashSeconds = FlashSeconds; }

    // Bones, as the animation has placed them
    bool HasBone(std::string_view name) const;
    /// Returns the bone's place in the world; the puppet's own place when there is no such bone.
    Vec2 BonePosition(std::string_view name) const;
    /// Turns the bone and lets the animation move it from there, until `FreeBone` or `Stop`: a launcher
    /// recoils away from where it aims.
    void AimBone(std::string_view name, float degrees);
    void FreeBone(std::string_view name);

    /// Returns the box around the set-up pose, in pixels of the drawing from its feet.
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
    struct AimedBone {
        int bone = 0;
        float degrees = 0.0f;
    };

    void Begin(Playing next);
    void Advance(float seconds);
    /// Returns false when a listener has played something else or switched the puppet off.
    bool TellEvents(float from, float to);
    bool TellEnd();
    void FindPose(RecycledVector<BonePose>& pose) const;
    void FindAnimatedPose(RecycledVector<BonePose>& pose) const;  // without the bones that are aimed
    Affine ToPage() const;

    std::string figure;
    std::string skin;
    std::string firstClip;
    const PuppetData* data = nullptr;
    int skinPlace = 0;
    Playing playing;
    RecycledVector<Playing> queue;
    RecycledVector<AimedBone> aimedBones;
    RecycledVector<BonePose> poseBefore;  // the pose from which the running animation takes over
    float blendSeconds = 0.0f;            // what is left of that transition
    float flashSeconds = 0.0f;
    bool isOutOfView = false;  // whether it was out of sight when it was last drawn
    bool isFresh = true;    // nothing has been shown yet, so the next animation begins without a transition
    int turns = 0;          // grows whenever something else begins to play, or the puppet stops
    std::size_t place = 0;  // in the list of active puppets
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

/// Moves all active puppets on by the running frame, and reports their events and ends.
void AdvancePuppets();
