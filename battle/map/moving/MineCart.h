#pragma once

#include <vector>

#include "engine/base/Registration.h"
#include "engine/draw/SpriteRenderer.h"

class IHittable;
class Tile;
class Unit;
struct NeutralUnit;

/// Runs along its rail once and throws aside everybody in its way, each once.
class MineCart final : public Component {
public:
    enum class Kind { Gold, Bomb, Plain };

    /// Mostly a plain one.
    static Kind DrawKind();
    /// One of the pool sets out. The route has two cells at least.
    static MineCart* Send(const std::vector<Tile*>& route, Kind kind, Object& parent);

    Ref<SpriteRenderer> GoldImage;
    Ref<SpriteRenderer> BombImage;
    Ref<SpriteRenderer> NormalImage;
    float radius = 0.5f;

    void OnFrame() override;

private:
    void Init(const std::vector<Tile*>& rail, Kind kind);
    Vec2 PlaceOf(std::size_t index) const;
    /// Degrees; it begins to turn half a cell before a bend. `share`: of the present step.
    float Heading(float share) const;
    void Sway(float heading);
    void Hit(Unit& unit);
    void Explode(Unit& touching);
    void BlowUp(Unit& unit) const;
    float DamageTo(IHittable& target) const;

    std::vector<Ref<Tile>> route;
    std::vector<int> hitUnit;
    const NeutralUnit* row = nullptr;
    Kind type = Kind::Plain;
    std::size_t routeCursor = 0;  // the cell that it left last
    float movingTimer = 0.0f;     // seconds since
    float Hp = 0.0f;              // hits to go
    float lastRotation = 0.0f;
    float rotationMomentum = 0.0f;

    FIELDS(MineCart, GoldImage, BombImage, NormalImage, radius);
};
REGISTER_COMPONENT(MineCart);
