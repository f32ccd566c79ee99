#pragma once

#include <bitset>
#include <optional>
#include <unordered_map>
#include <vector>

#include "tools/balance/HeroHand.h"
#include "tools/balance/Opponents.h"
#include "tools/balance/Players.h"
#include "tools/balance/Traffic.h"
#include "tools/balance/TrapUse.h"

class Field;
struct Levels;
class Trap;
class WishingPoolOffer;

/// What somebody knows of the game, and how quickly they play. The defaults are those of an expert.
struct Habits {
    bool learnsTraits = true;
    bool castsSkills = true;
    bool lengthensWay = true;
    int actsMissed = 0;   // before the first trap; the first 30 come before the battle, two a second follow
    int actsForEach = 1;  // between two decisions
    int wavesCalled = 0;  // early, the first ones
    bool isInHurry = false;  // calls each wave as soon as few are left
    /// The player thinks of no other part of the way when placing traps.
    Stretch guarded = {};
    bool heedsBosses = true;   // else only where ordinary enemies walk counts
    bool heedsRoars = true;    // else traps may stand close together when a roar will stop them
    bool heedsTunnels = true;  // else everybody is expected to walk the whole way
};

/// Makes the way longer, watches where enemies walk, buys what does the most there for its price, and uses
/// the hero's skills.
class SensiblePlayer final : public ScriptedPlayer {
public:
    /// A favourite trap gets a third of the blood stones, wherever it is of any use.
    explicit SensiblePlayer(std::optional<TrapType> favourite = std::nullopt, const Habits& habits = {})
        : favourite(favourite),
          habits(habits),
          traffic(habits.guarded, habits.heedsBosses, habits.heedsTunnels) {}

    /// Gives the cards that the player takes into a battle against them, the best first. `hasWater`: beside
    /// the way, so that pushing pays.
    static std::vector<TrapType> ChooseLoadout(const Opponents& opponents = {}, float df = 1.0f,
                                               bool hasWater = false);
    static std::vector<TrapType> ChooseLoadout(const Levels& level);
    /// Leaves the weakest at home when the level's third star allows only a few kinds.
    static std::vector<TrapType> ChooseLoadoutForStars(const Levels& level);

    void Act(MapController& battle) override;
    /// Builds the next barricade that makes the way longer. Returns false once there is none to build.
    bool LayWay(Field& field) { return habits.lengthensWay && !isWayLaid && LengthenTheWay(field); }
    bool CallsNextWave() const override;
    std::size_t ChoosePiece(const std::vector<MapCell>& offer) const override;
    std::size_t ChooseBuff(const std::vector<const ChallengeBuff*>& offer) const override;

private:
    /// A new trap, or a trait for a trap that is already built.
    struct Purchase {
        /// Does nothing while the price is too high.
        void Make() const;

        Placing placing;
        Trap* pupil = nullptr;
        int branch = 1;
        float worth = 0.0f;  // gain for each blood stone
    };
    /// What the built traps do on a cell.
    struct Cover {
        float damage = 0.0f;  // per second
        float hold = 0.0f;
        std::bitset<TrapTypeCount> kinds;  // those that do damage
    };
    struct Post {
        const TileBase* tile;
        float damage;  // per second, of its trap
    };

    void Spend(const Field& field);
    void SpendInRun(const Field& field, WishingPoolOffer& pool) const;
    bool IsPatient() const;
    bool LengthenTheWay(Field& field);
    bool CloseTheWayAgain() const;
    bool RobAVault(const Field& field);
    float DamageOf(const TrapUse& use, float cells) const;
    void MatchCover(const Field& field);
    float WorthWhenRoared(const TileBase& tile) const;
    float CellsOf(const Placing& placing, const std::vector<const TileBase*>& reached) const;
    float GainOf(const Placing& placing) const;
    Purchase FindPurchase(const Field& field, bool isFavourite, float mostPrice) const;
    void ConsiderTrait(Trap& trap, float mostPrice, Purchase& best) const;

    std::optional<TrapType> favourite;
    Habits habits;
    int acts = 0;
    Opponents opponents;
    float lastPurchase = 0.0f;  // in seconds of the battle
    int favouriteLead = 0;      // negative while it has had less than its share
    bool isWayLaid = false;
    std::vector<Placing> barricades;  // that make the way longer
    std::optional<bool> areMolesComing;
    std::optional<int> roarReach;  // of a boss who will come, in cells; 0 when none roars
    Traffic traffic;
    std::unordered_map<const TileBase*, Cover> cover;
    std::vector<Post> posts;
    HeroHand hand;
};
