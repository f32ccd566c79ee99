/*
 * Sets up the red dots of the dungeon menu as a small tree: one entry with a gold and a card node
 * below it. The handlers of the two lower nodes look at the player's tickets, while the entry's
 * handler reads a stored flag and so depends on a lower handler having run.
 */
#include "menu/dungeons/RedDot_DungeonMode_Root.h"

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"

namespace {

/// The flags in `RedDotDataMgr` say the opposite of `redDotActive`: that there is nothing to see.
void MenuDungeonModeGoldHandle(RedDotTreeNode& node) {
    node.redDotActive = PlayerData::Instance().data.goldModeTicket > 0;
    RedDotDataMgr::Menu_DungeonMode_Gold = !node.redDotActive;
}

void MenuDungeonModeCardHandle(RedDotTreeNode& node) {
    // Tickets for a locked dungeon don't light the dot: 2 tickets without the unlock give false
    // here, and so true in the flag below.
    node.redDotActive =
        Tools::IsUnlockFunction(Feature::CardDungeon) && PlayerData::Instance().data.cardModeTicket > 0;
    RedDotDataMgr::Menu_DungeonMode_Card = !node.redDotActive;
}

void MenuDungeonModeHandle(RedDotTreeNode& node) {
    RedDotDataMgr::Menu_DungeonMode = RedDotDataMgr::Menu_DungeonMode_Gold;
    node.redDotActive = !RedDotDataMgr::Menu_DungeonMode;
}

}  // namespace

void RedDot_DungeonMode_Root::Init() {
    RedDotTreeNode entry, gold, card;
    // The tree is linked by name: the entry's `node` and the `parentNode` of both others must be
    // the same text.
    entry.node = gold.parentNode = card.parentNode = "Menu_DungeonMode_Root";
    entry.logicHander = &MenuDungeonModeHandle;
    gold.node = "Menu_DungeonMode_Gold_Root";
    gold.logicHander = &MenuDungeonModeGoldHandle;
    card.node = "Menu_DungeonMode_Card_Root";
    card.logicHander = &MenuDungeonModeCardHandle;
    RedDotSystem::Instance().InitlizateRedDotTree({entry, gold, card});
    // Comes after the tree is registered, since the states are looked up by node name.
    RedDotSystem::Instance().UpdateRedDotState(card.node);
    RedDotSystem::Instance().UpdateRedDotState(gold.node);
}
