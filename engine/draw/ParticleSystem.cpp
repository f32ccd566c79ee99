#include "engine/draw/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Texture.h"
#include "engine/scene/ForEachInChildren.h"
#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

std::string FieldText<Burst>::Write(const Burst& burst) {
    return NumberText(burst.time) + ' ' + std::to_string(burst.count) + ' ' + std::to_string(burst.cycles) +
           ' ' + NumberText(burst.interval);
}

bool FieldText<Burst>::Read(std::string_view text, Burst& burst, const FieldContext& context) {
    const std::vector<std::string_view> parts = SplitList(text, ' ');
    if (parts.size() < 2 || parts.size() > 4) return false;
    const auto read = [&](std::size_t i, auto& value) {
        return i >= parts.size() ||
               FieldText<std::remove_cvref_t<decltype(value)>>::Read(parts[i], value, context);
    };
    burst = {};
    return read(0, burst.time) && read(1, burst.count) && read(2, burst.cycles) && read(3, burst.interval);
}

namespace {

/// The picture of particles that have none: white, fading towards its rim.
const Sprite& SoftDisc() {
    constexpr int Size = 64;
    constexpr int Border = 4;  // stays empty: other pictures lie beside it
    static const Sprite& disc = *[] {
        Pixels pixels;
        for (int i = 0; i < Size * Size; ++i) {
            const Vec2 fromMiddle{static_cast<float>(i % Size) + 0.5f - Size / 2,
                                  static_cast<float>(i / Size) + 0.5f - Size / 2};
            const float height = Clamp01(1.0f - fromMiddle.Length() / (Size / 2 - Border - 1));
            pixels.insert(pixels.end(), 4,
                          static_cast<std::uint8_t>(255.0f * height * height * (3.0f - 2.0f * height)));
        }
        auto* sprite = new Sprite;
        sprite->texture = new Texture(Size, Size, std::move(pixels));
        sprite->uvMin = Vec2{Border, Border} / Size;
        sprite->uvMax = Vec2{Size - Border, Size - Border} / Size;
        sprite->size = {Size - 2 * Border, Size - 2 * Border};
        sprite->pivot = sprite->size * 0.5f;
        sprite->drawn = {0.0f, 0.0f, sprite->size.x, sprite->size.y};
        return sprite;
    }();
    return disc;
}

std::uint64_t AnotherSeed() {
    static std::uint64_t last = 0;
    return ++last;
}

template <class Call>
void ForAllBelow(const Object& object, Call call) {
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        ForEachInChildren<ParticleSystem>(object.Child(i), call);
}

}  // namespace

void ParticleSystem::Play(bool withChildren) {
    if (withChildren) ForAllBelow(GetObject(), [](ParticleSystem& system) { system.Play(false); });
    if (isPlaying) return;
    random.Seed(seed != 0 ? static_cast<std::uint64_t>(seed) : AnotherSeed());
    time = owed = 0.0f;
    isPlaying = true;
    hasStopped = false;
}

void ParticleSystem::Stop(bool withChildren) {
    if (withChildren) ForAllBelow(GetObject(), [](ParticleSystem& system) { system.Stop(false); });
    isPlaying = false;
}

void ParticleSystem::Clear(bool withChildren) {
    if (withChildren) ForAllBelow(GetObject(), [](ParticleSystem& system) { system.Clear(false); });
    particles.clear();
}

bool ParticleSystem::IsAlive(bool withChildren) const {
    bool isAlive = isPlaying || !particles.empty();
    if (withChildren && !isAlive) {
        ForAllBelow(GetObject(), [&](ParticleSystem& system) { isAlive = isAlive || system.IsAlive(false); });
    }
    return isAlive;
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    if (playsByItself) Play(false);
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    isPlaying = false;
    hasStopped = true;
    particles.clear();
}

void ParticleSystem::OnLateFrame() {
    Advance(isRealTime ? Time().realDelta : Time().delta);
}

void ParticleSystem::Advance(float seconds) {
    if (hasStopped) return;
    seconds *= speedFactor;
    const int arrived = Move(seconds);
    if (isPlaying) Emit(seconds);
    Report(arrived);
}

/// Tells the listeners, which may destroy the system.
void ParticleSystem::Report(int arrived) {
    const Ref<ParticleSystem> self(this);
    if (arrived > 0 && onArrived) {
        const auto tellArrived = onArrived;
        for (; arrived > 0 && self; --arrived)
            tellArrived();
    }
    if (!self || isPlaying || !particles.empty() || hasStopped) return;
    hasStopped = true;
    if (const auto tellStopped = onStopped) tellStopped();
}

// ---- Emitting

void ParticleSystem::Emit(float seconds) {
    const float from = time - delay;
    time += seconds;
    const float to = time - delay;
    if (to < 0.0f) return;
    const float end = isLooping ? to : std::min(to, duration);
    owed += rate * std::max(0.0f, end - std::max(from, 0.0f));
    int count = static_cast<int>(owed);
    owed -= static_cast<float>(count);
    count += BurstParticles(from, to);
    for (; count > 0 && static_cast<int>(particles.size()) < most; --count)
        Add();
    if (!isLooping && !WillEmit()) isPlaying = false;
}

/// Counts the particles of bursts that are due after `from`, up to `to`. A burst at time 0 belongs to the
/// first frame.
int ParticleSystem::BurstParticles(float from, float to) const {
    if (from <= 0.0f) from = -1.0f;
    if (isLooping && duration > 0.0f) {
        const float round = std::floor(std::max(from, 0.0f) / duration) * duration;
        from -= round;
        to -= round;
    }
    int count = 0;
    for (const Burst& burst : bursts) {
        for (int cycle = 0; cycle < burst.cycles; ++cycle) {
            const float at = burst.time + static_cast<float>(cycle) * burst.interval;
            const bool isAgain = isLooping && at + duration > from && at + duration <= to;
            if ((at > from && at <= to) || isAgain) count += burst.count;
        }
    }
    return count;
}

bool ParticleSystem::WillEmit() const {
    const float now = time - delay;
    if (now >= duration) return false;
    if (rate > 0.0f) return true;
    return std::any_of(bursts.begin(), bursts.end(), [&](const Burst& burst) {
        return burst.time + static_cast<float>(burst.cycles - 1) * burst.interval > now;
    });
}

void ParticleSystem::Add() {
    const Vec2 offset = StartOffset();
    const bool isRound = shape == EmitterShape::Circle || shape == EmitterShape::Ring;
    const float angle =
        isRound && spread >= 360.0f ? AngleOf(offset) : direction + spread * (random.Value() - 0.5f);
    Particle particle{};
    particle.position = offset;
    particle.velocity = Rotated({Choose(speed), 0.0f}, angle);
    particle.life = std::max(0.01f, Choose(life));
    particle.size = Choose(startSize);
    particle.rotation = Choose(rotation);
    particle.spin = Choose(spin);
    particle.color = Choose(startColor);
    particle.scale = 1.0f;
    if (!isLocal) {
        const Affine& toWorld = GetObject().ToWorld();
        particle.position = toWorld * particle.position;
        particle.velocity = toWorld.Direction(particle.velocity);
        particle.scale = toWorld.x.Length();
        particle.size *= particle.scale;
    }
    particles.push_back(particle);
}

Vec2 ParticleSystem::StartOffset() {
    switch (shape) {
        case EmitterShape::Point:
            return {};
        case EmitterShape::Circle: {
            const float radius = shapeSize.x * std::sqrt(random.Value());
            return Rotated({radius, 0.0f}, random.Range(0.0f, 360.0f));
        }
        case EmitterShape::Ring:
            return Rotated({shapeSize.x, 0.0f}, random.Range(0.0f, 360.0f));
        case EmitterShape::Box:
            return {shapeSize.x * (random.Value() - 0.5f), shapeSize.y * (random.Value() - 0.5f)};
    }
    return {};
}

// ---- Moving and drawing

/// Returns how many particles have reached the target.
int ParticleSystem::Move(float seconds) {
    int arrived = 0;
    for (Particle& particle : particles) {
        particle.age += seconds;
        if (particle.age >= particle.life) arrived += target ? 1 : 0;
        particle.velocity += gravity * (particle.scale * seconds);
        particle.position += particle.velocity * (speedOverLife.At(particle.age / particle.life) * seconds);
        particle.rotation += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
    return arrived;
}

/// Returns a particle's place in the world. A target attracts it more and more as it gets older.
Vec2 ParticleSystem::Shown(const Particle& particle) const {
    const Vec2 free = isLocal ? GetObject().ToWorld() * particle.position : particle.position;
    if (!target) return free;
    const float age = particle.age / particle.life;
    return Lerp(free, target->Position(), age * age * age);
}

void ParticleSystem::Draw(DrawList& list) {
    const Sprite& picture = sprite ? *sprite : SoftDisc();
    const float longerSide = std::max(picture.size.x, picture.size.y);
    const Affine middle{{1.0f, 0.0f}, {0.0f, 1.0f}, picture.pivot - picture.size * 0.5f};
    const Affine& toWorld = GetObject().ToWorld();
    const float scale = isLocal ? toWorld.x.Length() : 1.0f;
    for (const Particle& particle : particles) {
        const float age = particle.age / particle.life;
        const float size = particle.size * scale * sizeOverLife.At(age) / longerSide;
        Vec2 sides{size, size};
        float turned = particle.rotation;
        if (facesItsWay || stretch > 0.0f) {
            turned += AngleOf(isLocal ? toWorld.Direction(particle.velocity) : particle.velocity);
            sides.x += particle.velocity.Length() * scale * stretch / longerSide;
        }
        const Paint paint{particle.color * colorOverLife.At(age), 0.0f, 0.0f, isAdditive};
        list.Add(&picture, Affine::From(Shown(particle), turned, sides) * middle, paint);
    }
}
