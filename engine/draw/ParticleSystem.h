#pragma once

#include <functional>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Random.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

/// A range from which a value is drawn for each particle. Templates write "0.5, 1", or a single value.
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

/// Particles that appear at once, `cycles` times in a row. Templates write "time count cycles interval", of
/// which the last two may be missing; several bursts are separated by commas.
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

/// Many small pictures with short lives. All lengths are in the object's own units, so that the same effect
/// works in the world and, on an object that is scaled up, in the interface.
class ParticleSystem final : public Renderer {
public:
    // The system as a whole
    float duration = 1.0f;  // seconds during which particles appear
    bool isLooping = false;
    bool playsByItself = true;  // starts whenever its object becomes active
    bool isRealTime = false;    // also runs while the game is paused
    bool isLocal = false;       // particles move along with the object
    float speedFactor = 1.0f;   // speed of its time
    int seed = 0;               // 0: different each time
    float delay = 0.0f;

    // How many particles
    float rate = 10.0f;  // particles a second
    RecycledVector<Burst> bursts;
    int most = 1000;

    // Each particle
    const Sprite* sprite = nullptr;  // null: a soft disc
    bool isAdditive = false;
    Between<float> life = 1.0f;
    Between<float> speed = 1.0f;
    Between<float> startSize = 0.2f;  // of the picture's longer side
    Between<float> rotation;          // degrees
    Between<float> spin;              // degrees a second
    Between<Color> startColor;
    Gradient colorOverLife;
    Curve sizeOverLife;
    Curve speedOverLife;
    Vec2 gravity;          // added to the velocity each second, whichever way the object is turned
    float stretch = 0.0f;  // lengthens the picture by the way of this many seconds
    bool facesItsWay = false;

    // Where particles begin
    EmitterShape shape = EmitterShape::Point;
    Vec2 shapeSize{0.5f, 0.5f};  // the circle's radius is x
    float direction = 90.0f;     // degrees
    float spread = 360.0f;       // degrees around the direction; at 360, those of a circle fly outwards

    /// Particles are drawn to this object and end there, as coins that fly to their counter.
    Ref<Object> target;
    std::function<void()> onArrived;  // called for each particle that reached the target
    std::function<void()> onStopped;  // called once no particle is left and none will come

    /// Starts from the beginning. Particles that already fly go on; a system that already runs isn't
    /// restarted.
    void Play(bool withChildren = true);
    /// Lets no new particles appear. Those that fly finish their lives.
    void Stop(bool withChildren = true);
    /// Removes the particles that fly.
    void Clear(bool withChildren = true);
    /// Returns whether there are particles, or will be some.
    bool IsAlive(bool withChildren = true) const;
    bool IsPlaying() const { return isPlaying; }
    std::size_t Count() const { return particles.size(); }

    void Draw(DrawList& list) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    /// Moves the system on by hand, for instance to begin in the middle.
    void Advance(float seconds);

private:
    /// In world units, or the object's own when the system is local.
    struct Particle {
        Vec2 position;
        Vec2 velocity;
        float age;
        float life;
        float size;
        float scale;  // of the object when the particle began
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
    float time = 0.0f;  // since it started, the delay included
    float owed = 0.0f;  // the fraction of a particle that `rate` has left over
    bool isPlaying = false;
    bool hasStopped = true;  // and `onStopped` was called

    DERIVED_FIELDS(ParticleSystem, Renderer, duration, isLooping, playsByItself, isRealTime, isLocal,
                   speedFactor, seed, delay, rate, bursts, most, sprite, isAdditive, life, speed, startSize,
                   rotation, spin, startColor, colorOverLife, sizeOverLife, speedOverLife, gravity, stretch,
                   facesItsWay, shape, shapeSize, direction, spread, target);
};
REGISTER_COMPONENT(ParticleSystem);
