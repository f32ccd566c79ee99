#pragma once

#include <string_view>

class Object;

/// Takes the player to where something is got or done.
namespace UIGetWays {

/// A row of the sheet `Function`, for the shop with its section: "214", "203,g"; or "setting". Any other text
/// opens nothing.
void GoFunctionPanel(std::string_view wayCode);

void GoRolePanel();
void GoTrapPanel();
void GoEquipMentPanel();
/// While talents are locked, it says when they open.
void GoTalentPanel();
void GoShopChest();
void GoShopGems();
void GoShopPack();
void GoShopEquipMentChest();
/// The next level of the campaign, or the last one.
void GoChapterConfirmView();
/// False when there is no such place or no browser.
bool GoToDiscord();

/// What stands for a feature in the home window. None without the window, or for a feature that has no
/// button.
Object* GetHomeListTarget(int funcId);

}  // namespace UIGetWays
