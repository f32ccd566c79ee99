#pragma once

#include <vector>

#include "battle/map/MapFollower.h"
#include "engine/base/Registration.h"
#include "engine/draw/SpriteRenderer.h"

class IHittable;
class Tile;
class Unit;
struct NeutralUnit;

/// A cart that runs along its rail once and throws aside every unit in its way, each once.
class MineCart final : public Component, public MapFollower {
public:
    enum class Kind { Gold, Bomb, Plain };

    /// Draws the next cart's kind; usually Plain.
    static Kind DrawKind();
    /// Sends a cart from the pool along the route, which has at least two cells.
    static MineCart* Send(const std::vector<Tile*>& route, Kind kind, Object& parent);

    Ref<SpriteRenderer> GoldImage;
    Ref<SpriteRenderer> BombImage;
    Ref<SpriteRenderer> NormalImage;
    float radius = 0.5f;

    void OnFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override;

private:
    void Init(const std::vector<Tile*>& rail, Kind kind);
    Vec2 PlaceOf(std::size_t index) const;
    /// Returns the cart's direction in degrees. It begins to turn half a cell before a bend. `share`: how
    /// much of the present step is done.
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
    std::size_t routeCursor = 0;  // index of the cell that it left last
    float movingTimer = 0.0f;     // seconds since it left that cell
    float Hp = 0.0f;              // how many more units it can hit
    float lastRotation = 0.0f;
    float rotationMomentum = 0.0f;

    FIELDS(MineCart, GoldImage, BombImage, NormalImage, radius);
};
REGISTER_COMPONENT(MineCart);
