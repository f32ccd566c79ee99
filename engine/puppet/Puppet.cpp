#include "engine/puppet/Puppet.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/puppet/PuppetData.h"
#include "engine/scene/Guarded.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/RectTransform.h"

namespace {

constexpr float BrightestFlash = 0.6f;  // so that the colours of a figure that is hit can still be told

/// Puppets in the order in which they became active. One that becomes inactive leaves a null until the end of
/// the next `AdvancePuppets`.
std::vector<Puppet*> activePuppets;

// Work space for the figure that is being posed. It is kept so that a steady frame allocates nothing.
RecycledVector<BonePose> scratchPose;
std::vector<Affine> scratchPlaces;

BonePose Mix(const BonePose& from, const BonePose& to, float share) {
    return {Lerp(from.position, to.position, share),
            Lerp(from.turn, to.turn, share),
            Lerp(from.scale, to.scale, share),
            Lerp(from.squash, to.squash, share),
            to.show,
            to.frame};
}

void PlaceBones(const PuppetData& data, const RecycledVector<BonePose>& pose, std::vector<Affine>& places) {
    places.resize(data.bones.size());
    for (std::size_t i = 0; i < data.bones.size(); ++i) {
        const PuppetBone& bone = data.bones[i];
        const BonePose& now = pose[i];
        const Vec2 scale = now.scale * Vec2{1.0f + now.squash, 1.0f - now.squash};
        const Affine local = now.turn == 0.0f
                                 ? Affine{{scale.x, 0.0f}, {0.0f, scale.y}, bone.at + now.position}
                                 : Affine::From(bone.at + now.position, now.turn, scale);
        places[i] = bone.parent < 0 ? local : places[static_cast<std::size_t>(bone.parent)] * local;
    }
}

}  // namespace

void AdvancePuppets() {
    const std::size_t count = activePuppets.size();
    const float game = Time().delta, real = Time().realDelta;
    for (std::size_t i = 0; i < count; ++i) {
        Puppet* puppet = activePuppets[i];
        if (puppet) puppet->Advance(puppet->GetObject().Rect() ? real : game);
    }
    std::size_t kept = 0;
    for (Puppet* puppet : activePuppets) {
        if (!puppet) continue;
        puppet->place = kept;
        activePuppets[kept++] = puppet;
    }
    activePuppets.resize(kept);
}

// ---- Figure and skin

bool Puppet::SetFigure(std::string_view name) {
    const PuppetData* found = FindPuppet(name);
    if (!found) return false;
    if (found == data) return true;
    Stop();
    data = found;
    poseBefore.reserve(data->bones.size());
    figure = name;
    skinPlace = 0;
    skin = data->skins.empty() ? std::string() : data->skins.front().name;
    isFresh = true;
    return true;
}

bool Puppet::HasSkin(std::string_view name) const {
    return data && data->FindSkin(name) >= 0;
}

bool Puppet::SetSkin(std::string_view name) {
    if (!HasSkin(name)) return false;
    skinPlace = data->FindSkin(name);
    skin = name;
    return true;
}

void Puppet::OnCreate() {
    if (figure.empty()) return;
    const std::string wantedSkin = skin;
    if (!SetFigure(std::string(figure))) return;
    if (!wantedSkin.empty() && !SetSkin(wantedSkin))
        LogError("the puppet " + figure + " has no skin " + wantedSkin);
    if (!firstClip.empty()) Play(firstClip);
}

void Puppet::OnEnable() {
    Renderer::OnEnable();
    place = activePuppets.size();
    activePuppets.push_back(this);
    isFresh = true;
}

void Puppet::OnDisable() {
    Renderer::OnDisable();
    activePuppets[place] = nullptr;
    ++turns;
}

// ---- Animations

const PuppetClip* Puppet::FindClip(std::string_view name) const {
    return data ? data->FindClip(name) : nullptr;
}

void Puppet::Play(std::string_view clip, PlayMode mode, std::function<void()> onEnd) {
    Play(FindClip(clip), mode, std::move(onEnd));
}

void Puppet::Play(const PuppetClip* clip, PlayMode mode, std::function<void()> onEnd) {
    clip = clip ? FindClip(clip->name) : nullptr;  // the clip may belong to the figure before
    if (!clip) return;
    queue.clear();
    Begin({clip, mode, std::move(onEnd)});
}

void Puppet::Queue(std::string_view clip, PlayMode mode, std::function<void()> onEnd) {
    Queue(FindClip(clip), mode, std::move(onEnd));
}

void Puppet::Queue(const PuppetClip* clip, PlayMode mode, std::function<void()> onEnd) {
    clip = clip ? FindClip(clip->name) : nullptr;
    if (!clip) return;
    if (!playing.clip || playing.hasEnded) return Play(clip, mode, std::move(onEnd));
    queue.push_back({clip, mode, std::move(onEnd)});
}

void Puppet::Stop() {
    queue.clear();
    aimedBones.clear();
    playing = {};
    blendSeconds = 0.0f;
    ++turns;
}

void Puppet::Begin(Playing next) {
    if (isFresh) {
        blendSeconds = 0.0f;
        isFresh = false;
    } else {
        FindAnimatedPose(scratchPose);
        poseBefore = scratchPose;
        blendSeconds = BlendSeconds;
    }
    playing = std::move(next);
    ++turns;
}

void Puppet::Advance(float seconds) {
    flashSeconds = std::max(0.0f, flashSeconds - seconds);
    seconds *= timeScale;
    if (!playing.clip || seconds <= 0.0f) return;
    const bool onlyIdles =
        playing.mode == PlayMode::Loop && !playing.onEnd && queue.empty() && playing.clip->events.empty();
    if (isOutOfView && onlyIdles) return;
    blendSeconds = std::max(0.0f, blendSeconds - seconds);
    while (!playing.hasEnded) {
        const float from = playing.time;
        const float end = playing.clip->seconds;
        playing.time = std::min(end, from + seconds);
        seconds -= end - from;
        if (!TellEvents(from, playing.time)) return;
        if (seconds < 0.0f || !TellEnd()) return;
    }
}

bool Puppet::TellEvents(float from, float to) {
    const PuppetClip& clip = *playing.clip;
    const int turn = turns;
    for (const PuppetClip::Event& event : clip.events) {
        const bool isDue = event.seconds <= to && (event.seconds > from || from == 0.0f);
        if (!isDue) continue;
        CallGuarded(*this, [&] { onEvent(event.name); });
        if (turn != turns) return false;
    }
    return true;
}

bool Puppet::TellEnd() {
    const int turn = turns;
    playing.hasEnded = playing.mode == PlayMode::Once;
    if (playing.onEnd) {
        // The function is moved out while it runs, because it may play another animation, which sets a new
        // one.
        std::function<void()> onEnd = std::move(playing.onEnd);
        CallGuarded(*this, onEnd);
        if (turn != turns) return false;
        playing.onEnd = std::move(onEnd);
    }
    if (!queue.empty()) {
        Playing next = std::move(queue.front());
        queue.erase(queue.begin());
        Begin(std::move(next));
    } else if (!playing.hasEnded) {
        playing.time = 0.0f;
    }
    return true;
}

// ---- Bones

bool Puppet::HasBone(std::string_view name) const {
    return data && data->FindBone(name) >= 0;
}

void Puppet::FindPose(RecycledVector<BonePose>& pose) const {
    FindAnimatedPose(pose);
    for (const AimedBone& aimed : aimedBones) {
        BonePose& bone = pose[static_cast<std::size_t>(aimed.bone)];
        bone.position = Rotated(bone.position, aimed.degrees);
        bone.turn += aimed.degrees;
    }
}

void Puppet::FindAnimatedPose(RecycledVector<BonePose>& pose) const {
    pose.resize(data->bones.size());
    for (std::size_t i = 0; i < pose.size(); ++i)
        pose[i] = data->bones[i].rest;
    if (playing.clip) {
        for (const PuppetClip::Track& track : playing.clip->tracks) {
            BonePose& bone = pose[static_cast<std::size_t>(track.bone)];
            const float value = track.At(playing.time);
            switch (track.channel) {
                case PuppetChannel::X:
                    bone.position.x = value;
                    break;
                case PuppetChannel::Y:
                    bone.position.y = value;
                    break;
                case PuppetChannel::Turn:
                    bone.turn = value;
                    break;
                case PuppetChannel::Wide:
                    bone.scale.x = value;
                    break;
                case PuppetChannel::Tall:
                    bone.scale.y = value;
                    break;
                case PuppetChannel::Squash:
                    bone.squash = value;
                    break;
                case PuppetChannel::Show:
                    bone.show = value;
                    break;
                case PuppetChannel::Frame:
                    bone.frame = value;
                    break;
            }
        }
    }
    if (blendSeconds > 0.0f && poseBefore.size() == pose.size()) {
        const float share = 1.0f - blendSeconds / BlendSeconds;
        for (std::size_t i = 0; i < pose.size(); ++i)
            pose[i] = Mix(poseBefore[i], pose[i], share);
    }
}

/// Returns the transform from the drawing's pixels, measured from the feet, to the object's own units.
Affine Puppet::ToPage() const {
    const float side = isMirrored ? -1.0f : 1.0f;
    const RectTransform* rect = GetObject().Rect();
    if (!rect) {
        const float unit = WorldPerPixel * data->size * stance.size;
        return {{side * unit, 0.0f}, {0.0f, unit}, stance.aside};
    }
    const Rect room = Bounds(), box = rect->Box();
    if (room.width <= 0.0f || room.height <= 0.0f) return {};
    const float unit = std::min(box.width / room.width, box.height / room.height);
    const Vec2 middle = room.Center();
    return {{side * unit, 0.0f}, {0.0f, unit}, box.Center() - Vec2{side * middle.x, middle.y} * unit};
}

Vec2 Puppet::BonePosition(std::string_view name) const {
    const int bone = data ? data->FindBone(name) : -1;
    if (bone < 0) return GetObject().Position();
    FindPose(scratchPose);
    PlaceBones(*data, scratchPose, scratchPlaces);
    return GetObject().ToWorld() * (ToPage() * scratchPlaces[static_cast<std::size_t>(bone)].offset);
}

void Puppet::AimBone(std::string_view name, float degrees) {
    const int bone = data ? data->FindBone(name) : -1;
    if (bone < 0) return;
    const auto aimed = std::ranges::find(aimedBones, bone, &AimedBone::bone);
    (aimed == aimedBones.end() ? aimedBones.emplace_back() : *aimed) = {bone, degrees};
}

void Puppet::FreeBone(std::string_view name) {
    const int bone = data ? data->FindBone(name) : -1;
    std::erase_if(aimedBones, [bone](const AimedBone& aimed) { return aimed.bone == bone; });
}

// ---- Drawing

Rect Puppet::Bounds() const {
    return data ? data->Bounds(skinPlace) : Rect{};
}

void Puppet::Draw(DrawList& list) {
    if (!data || data->skins.empty() || color.a <= 0.0f) return;
    if (const RectTransform* rect = GetObject().Rect()) {
        const Rect box = rect->WorldBox();  // parts may swing out by half its size
        isOutOfView = list.IsClippedAway(
            {box.x - box.width * 0.5f, box.y - box.height * 0.5f, box.width * 2.0f, box.height * 2.0f});
        if (isOutOfView) return;
    }
    FindPose(scratchPose);
    PlaceBones(*data, scratchPose, scratchPlaces);
    const Affine toWorld = GetObject().ToWorld() * ToPage();
    const PuppetSkin& look = data->skins[static_cast<std::size_t>(skinPlace)];
    const std::vector<const Sprite*>& sprites = data->SpritesOf(skinPlace);
    Paint paint{color * stance.light * look.tint, gray, BrightestFlash * flashSeconds / FlashSeconds, false};
    const float alpha = paint.color.a;
    for (std::size_t i = 0; i < data->slots.size(); ++i) {
        const std::size_t bone = static_cast<std::size_t>(data->slots[i].bone);
        if (!sprites[i] || scratchPose[bone].show <= 0.0f) continue;
        paint.color.a = alpha * scratchPose[bone].show;
        const bool hasFrames = data->slots[i].frames > 1;
        list.Add(hasFrames ? data->FrameOf(skinPlace, i, scratchPose[bone].frame) : sprites[i],
                 toWorld * scratchPlaces[bone], paint);
    }
}
