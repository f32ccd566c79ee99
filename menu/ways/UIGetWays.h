#pragma once

#include <string_view>

#include "data/tables/Feature.h"

class Object;

/// Opens the pages where something can be got or done.
namespace UIGetWays {

/// Opens what a code in the tables means: a row of the sheet `Function`, as in "214"; for the shop also with
/// a section, as in "203,g"; or "setting". Ignores any other text.
void GoFunctionPanel(std::string_view wayCode);

void GoRolePanel();
void GoTrapPanel();
void GoEquipMentPanel();
/// Opens the talents or, while they are locked, says when they open.
void GoTalentPanel();
void GoShopChest();
void GoShopGems();
void GoShopPack();
void GoShopEquipMentChest();
/// Opens the next level of the campaign, or the last one when all are won.
void GoChapterConfirmView();
/// Opens the players' community. False when it has no address or there is no browser.
bool GoToDiscord();

/// The node in the home window that leads to a feature. Null when the window isn't there, and for features
/// without a button.
Object* GetHomeListTarget(Feature feature);

}  // namespace UIGetWays
