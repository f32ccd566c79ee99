#pragma once

#include <functional>
#include <optional>

#include "engine/base/Math.h"

class TileBase;

/// The pages that the battle opens and what it tells them. `BattleScreens` fills this in; the defaults below
/// are for a battle without pages, as in tests and in the balance player.
struct BattlePages {
    using Step = std::function<void()>;

    /// Called at the battle's start, while the loading page still covers the screen. Throws when a page is
    /// missing without which the battle can't be played to its end.
    Step OpenGameView = [] {};
    /// Opens the page that leads through the tutorial, and begins its first lesson.
    Step OpenGuide = [] {};
    /// Called when the camera has shown the map, in modes where the player then chooses the loadout.
    Step ShowBeginning = [] {};
    /// Called when the last enemy on the field is gone and more waves will come.
    Step ShowNextWavePopup = [] {};
    /// Called when the player has touched the map.
    Step OnScreenTouch = [] {};
    /// Shows what can be built on the tile. `isOnlyDemon`: only the demons' pit can; `isMoving`: the tile is
    /// on a moving platform.
    std::function<void(TileBase& tile, bool isOnlyDemon, bool isMoving)> ShowBuild = [](TileBase&, bool,
                                                                                        bool) {};
    std::function<void(TileBase& tile)> ShowUpgrade = [](TileBase&) {};
    std::function<bool()> IsRingOpen = [] { return false; };
    /// Returns where the player's blood stones are counted, if they can be seen.
    std::function<std::optional<Vec2>()> FindCounter = [] { return std::optional<Vec2>(); };
    /// Called when the tile's trap is gone: closes the upgrade page if it shows that trap.
    std::function<void(const TileBase& tile)> HideUpgradeOf = [](const TileBase&) {};
    /// Called when the battle is decided. Closes what the player may have opened in that very frame; later
    /// nothing can be decided behind it, because the battle stands still.
    Step CloseQuestions = [] {};
    /// Keeps the player's fingers off the battle until its result is shown.
    Step CoverBattle = [] {};
    /// Offers the player another chance and calls `decline` if they don't take it. Without a page, calls it
    /// at once.
    std::function<void(Step decline)> OfferRevive = [](const Step& decline) { decline(); };
    /// Closes the battle's pages and opens that of its result. Calls `settled` as soon as the rewards are
    /// calculated, because the battle's modifiers must stay in force until then.
    std::function<void(bool isWin, Step settled)> ShowResult = [](bool, const Step& settled) { settled(); };
};

BattlePages& GetBattlePages();
