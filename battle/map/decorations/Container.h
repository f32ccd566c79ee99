#pragma once

#include <array>

#include "battle/map/decorations/Decoration_Box.h"
#include "engine/time/Tasks.h"

struct NeutralUnitDeathrattle;

/// A box on two by two cells of floor: its tile, and those to the right and below. Broken, it pays blood
/// stones or lets enemies out, and its cells are free. A level's stars may count those that are left.
class Container : public Decoration_Box {
public:
    std::string_view FindFault(const TileBase& place, const DecorationData& data) const override;
    void Init(TileBase& tileBase, const DecorationData& data) override;
    void Reset() override;

    void OnDestroy() override;

protected:
    /// The column `type` of `NeutralUnitDeathrattle`.
    enum class DeathType { Node, Explode, Vault, Tomb, Random };

    /// The record's own, else that of its kind. None when the table lacks it.
    virtual const NeutralUnitDeathrattle* FindDeathrattle(const DecorationData& data) const;
    virtual void Open(const NeutralUnitDeathrattle& deathrattle) = 0;
    void PayOut(const NeutralUnitDeathrattle& deathrattle);
    /// `isAnybody`: of the level's kinds, whomever the row names.
    void Release(const NeutralUnitDeathrattle& deathrattle, bool isAnybody);
    /// Nothing comes out, and it stays on its own cell.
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
