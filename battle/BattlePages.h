#pragma once

#include <functional>

class TileBase;

/// What the battle asks of its pages. `BattleScreens` fills it in; what stands here answers in a battle
/// without pages, as tests and the balance player have it.
struct BattlePages {
    using Step = std::function<void()>;

    /// At the battle's start, below the loading page.
    Step OpenGameView = [] {};
    /// The camera has shown the map: the loadout, where the mode has one.
    Step ShowBeginning = [] {};
    /// The last enemy on the field is gone, and more waves will come.
    Step ShowNextWavePopup = [] {};
    /// The player has touched the map.
    Step OnScreenTouch = [] {};
    /// What can be built there. `isOnlyDemon`: nothing but the demons' pit; `isMoving`: on a platform.
    std::function<void(TileBase& tile, bool isOnlyDemon, bool isMoving)> ShowBuild = [](TileBase&, bool,
                                                                                        bool) {};
    std::function<void(TileBase& tile)> ShowUpgrade = [](TileBase&) {};
    /// The trap that the ring shows there is gone.
    std::function<void(const TileBase& tile)> HideUpgradeOf = [](const TileBase&) {};
    /// Offers another chance; `decline` when the player doesn't take it. Without a page he can't.
    std::function<void(Step decline)> OfferRevive = [](const Step& decline) { decline(); };
    /// Opens the result and calls `settled` once its rewards are reckoned: until then they count with the
    /// battle's modifiers.
    std::function<void(bool isWin, Step settled)> ShowResult = [](bool, const Step& settled) { settled(); };
};

BattlePages& GetBattlePages();
