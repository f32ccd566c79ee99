#pragma once

#include <array>

#include "battle/map/decorations/Decoration_Box.h"
#include "engine/time/Tasks.h"

struct NeutralUnitDeathrattle;

/// A box that covers two by two cells of floor: its tile, and those to the right and below. When it breaks,
/// it pays blood stones or lets enemies out, and its cells are free again. A level's stars may depend on the
/// number of boxes that are left.
class Container : public Decoration_Box {
public:
    std::string_view FindFault(const TileBase& place, const DecorationData& data) const override;
    void Init(TileBase& tileBase, const DecorationData& data) override;
    void Reset() override;

    void OnDestroy() override;
    /// Returns what it pays on average when it looks like a vault; nobody knows what the others hold.
    float UsualGold() const;

protected:
    /// The values of the column `type` of `NeutralUnitDeathrattle`.
    enum class DeathType { Node, Explode, Vault, Tomb, Random };

    /// Returns the row that the map's record names, else that of the box's kind; null when the table lacks
    /// it.
    virtual const NeutralUnitDeathrattle* FindDeathrattle(const DecorationData& data) const;
    virtual void Open(const NeutralUnitDeathrattle& deathrattle) = 0;
    void PayOut(const NeutralUnitDeathrattle& deathrattle);
    /// Lets enemies out. `isAnybody`: of any of the level's kinds, whatever the row names.
    void Release(const NeutralUnitDeathrattle& deathrattle, bool isAnybody);
    /// Leaves the broken box, smaller, on its own cell; nothing comes out.
    void StayEmpty();

    void Break() final;

private:
    static constexpr std::array<std::size_t, 3> posRule = {0, 6, 7};

    void SetBlocking(bool isBlocking);
    void Summon(UnitType kind, int count) const;
    Routine FlyGold();
    void Clear();
    void ReportNeighbours() const;

    std::array<Ref<TileBase>, 3> neighbours;
    bool isCounted = false;
};
