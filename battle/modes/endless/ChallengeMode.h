#pragma once

#include <functional>

#include "battle/modes/endless/ChallengeBuffs.h"
#include "battle/modes/endless/ChallengeRun.h"
#include "battle/modes/endless/MapCellController.h"
#include "battle/modes/endless/MapCellDeck.h"
#include "battle/modes/endless/WishingPoolOffer.h"
#include "battle/modes/rules/GameModeBase.h"
#include "core/state/PauseHold.h"
#include "engine/base/Ref.h"

struct ChallengeModeSheet;

/// The endless challenge: the player builds the map piece by piece, pays traps with cards from the wishing
/// pool and gains buffs with the run's levels, while the waves grow harder. It opens its windows at the right
/// moments, and each pauses the battle until the player has chosen.
class ChallengeMode final : public GameModeBase, public Referable {
public:
    using FollowUp = std::function<void()>;

    ChallengeMode();
    /// May only be called during an endless challenge.
    static ChallengeMode& Current();
    /// Returns null in any other battle, and outside.
    static ChallengeMode* Find();

    BattleSetup ChooseLevel() override;
    void Init() override;
    std::string_view HudPanel() const override { return "ChallengePanel"; }
    void OnViewOver() override;
    bool BeginsWithLoadout() const override { return false; }
    /// Returns true once the first piece lies on the map and the player has seen the wishing pool.
    bool CanStart() const override { return isReady; }
    void OnGameStart() override;
    void OnNextWave() override;
    void KillUnitEarn(Unit& unit, UnitDeathReason reason) override;

    std::vector<TrapType> TrapsOfBattle() const override;
    int TrapPrice(TrapType trap) const override;
    std::string_view TrapPriceIcon() const override { return "interface/icons/card"; }
    bool CanPayTrap(TrapType trap) const override;
    void PayTrap(TrapType trap, int price) override;
    int TrapWorth(TrapType trap) const override;

    bool HasRevive() const override { return true; }
    void ReportRevive() const override;
    BattleResult Settle(bool isWin) override;
    UIName ResultPage() const override { return UIName::CMGameOver; }

    // ---- The player's choices

    void ShowMapCellPopup(FollowUp onConfirm = {});
    bool IsChoosingPiece() const { return piecePause && !mcc.Waiting(); }
    /// Lays a piece of the deck's offer onto the map, until it is confirmed or taken back.
    void SelectPiece(std::size_t index);
    void ConfirmPiece();
    void UndoPiece();
    void ShowWishingPool(FollowUp onConfirm = {});
    void CloseWishingPool();
    void OnPoolClosed();
    /// Takes a buff of the offer.
    void PickBuff(std::size_t index);

    MapCellDeck deck;
    MapCellController mcc;
    WishingPoolOffer pool;
    ChallengeBuffs buffs;
    ChallengeRun run;

private:
    void RaiseDifficulty();
    void MultiKillEvent(int num);
    void MultiKIllEndEvent(int num);
    void MatchExpBar();
    void ShowBuffView();
    void ChangeOver();
    static void Interrupt(UIName page);

    const ChallengeModeSheet* challengeData = nullptr;
    float difficulty = 0.0f;  // without the surge during a long chain of kills
    float expBonus = 1.0f;
    float bsBonus = 1.0f;
    bool firstSelectBlock = true;
    bool isReady = false;
    GameStateStruct gameStateBackup = GameStateStruct::Waiting;
    FollowUp afterPiece;
    FollowUp afterPool;
    PauseHold piecePause;
    PauseHold poolPause;
    PauseHold buffPause;
};
