#pragma once

#include <functional>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Random.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

/// Drawn anew for each particle, anywhere between the two. In templates "0.5, 1", or just one value.
template <class T>
struct Between {
    T low{};
    T high{};

    constexpr Between(T value = {}) : low(value), high(value) {}
    constexpr Between(T low, T high) : low(low), high(high) {}
    constexpr bool operator==(const Between&) const = default;
};
template <class T>
struct FieldText<Between<T>> : CopiedPlainly<Between<T>> {
    static std::string Write(const Between<T>& span) {
        const std::string low = FieldText<T>::Write(span.low);
        return span.low == span.high ? low : low + ", " + FieldText<T>::Write(span.high);
    }
    static bool Read(std::string_view text, Between<T>& span, const FieldContext& context) {
        std::vector<T> values;
        if (!FieldText<std::vector<T>>::Read(text, values, context)) return false;
        if (values.empty() || values.size() > 2) return false;
        span = {values.front(), values.back()};
        return true;
    }
};

/// Particles that come at once, `cycles` times in a row. In templates "time count cycles interval", of which
/// the last two may be missing; several are separated by commas.
struct Burst {
    float time = 0.0f;
    int count = 10;
    int cycles = 1;
    float interval = 0.0f;
    bool operator==(const Burst&) const = default;
};
template <>
struct FieldText<Burst> : CopiedPlainly<Burst> {
    static std::string Write(const Burst& burst);
    static bool Read(std::string_view text, Burst& burst, const FieldContext& context);
};

/// Where particles begin: at the object, anywhere in a circle, on its rim, anywhere in a box.
enum class EmitterShape { Point, Circle, Ring, Box };
template <>
inline constexpr auto EnumNames<EmitterShape> =
    std::to_array<EnumName<EmitterShape>>({{EmitterShape::Point, "point"},
                                           {EmitterShape::Circle, "circle"},
                                           {EmitterShape::Ring, "ring"},
                                           {EmitterShape::Box, "box"}});

/// Many small pictures with short lives. All lengths are the object's own units, so that the same burst works
/// in the world and, with an object scaled up, in the interface.
class ParticleSystem final : public Renderer {
public:
    // The whole
    float duration = 1.0f;  // for how long particles come
    bool isLooping = false;
    bool playsByItself = true;  // whenever its object becomes active
    bool isRealTime = false;    // runs while the game is paused
    bool isLocal = false;       // particles move along with the object
    float speedFactor = 1.0f;   // of its time
    int seed = 0;               // 0: another one each time
    float delay = 0.0f;

    // How many
    float rate = 10.0f;  // a second
    RecycledVector<Burst> bursts;
    int most = 1000;

    // Each particle
    const Sprite* sprite = nullptr;  // none: a soft disc
    bool isAdditive = false;
    Between<float> life = 1.0f;
    Between<float> speed = 1.0f;
    Between<float> startSize = 0.2f;  // the picture's longer side
    Between<float> rotation;          // degrees
    Between<float> spin;              // degrees a second
    Between<Color> startColor;
    Gradient colorOverLife;
    Curve sizeOverLife;
    Curve speedOverLife;
    Vec2 gravity;          // what the speed gains each second, upright whatever way the object is turned
    float stretch = 0.0f;  // lengthened along its way, by this many seconds of it
    bool facesItsWay = false;

    // Where
    EmitterShape shape = EmitterShape::Point;
    Vec2 shapeSize{0.5f, 0.5f};  // the circle's radius is x
    float direction = 90.0f;     // degrees
    float spread = 360.0f;       // around the direction; a circle's particles then fly outwards

    /// Particles are drawn to this object and end there, as coins that fly to their counter.
    Ref<Object> target;
    std::function<void()> onArrived;  // for each that reached the target
    std::function<void()> onStopped;  // once no particle is left and none will come

    /// From the beginning; what still flies stays. A system that runs runs on.
    void Play(bool withChildren = true);
    /// No new ones; what flies ends its life.
    void Stop(bool withChildren = true);
    /// Takes away what flies.
    void Clear(bool withChildren = true);
    /// Has particles or will have some.
    bool IsAlive(bool withChildren = true) const;
    bool IsPlaying() const { return isPlaying; }
    std::size_t Count() const { return particles.size(); }

    void Draw(DrawList& list) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    /// Runs it by hand, for instance to begin in the middle.
    void Advance(float seconds);

private:
    /// In world units, or the object's own when the system is local.
    struct Particle {
        Vec2 position;
        Vec2 velocity;
        float age;
        float life;
        float size;
        float scale;  // of the object when it began
        float rotation;
        float spin;
        Color color;
    };

    void Emit(float seconds);
    int BurstParticles(float from, float to) const;
    bool WillEmit() const;
    void Add();
    Vec2 StartOffset();
    int Move(float seconds);
    void Report(int arrived);
    Vec2 Shown(const Particle& particle) const;
    template <class T>
    T Choose(const Between<T>& between) {
        return Lerp(between.low, between.high, random.Value());
    }

    RecycledVector<Particle> particles;
    Random random;
    float time = 0.0f;  // since it began, the delay included
    float owed = 0.0f;  // parts of a particle that the rate has not filled up yet
    bool isPlaying = false;
    bool hasStopped = true;  // and reported it

    DERIVED_FIELDS(ParticleSystem, Renderer, duration, isLooping, playsByItself, isRealTime, isLocal,
                   speedFactor, seed, delay, rate, bursts, most, sprite, isAdditive, life, speed, startSize,
                   rotation, spin, startColor, colorOverLife, sizeOverLife, speedOverLife, gravity, stretch,
                   facesItsWay, shape, shapeSize, direction, spread, target);
};
REGISTER_COMPONENT(ParticleSystem);
