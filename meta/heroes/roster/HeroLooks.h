#pragma once

#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "data/UIName.h"

class Button;
class Object;

/// Texts and pictures that several hero windows show.
namespace HeroLooks {
/// Writes "owned/price". The first number is red when it is too small.
std::string GoldAgainst(int price);
/// Says how to win the hero.
std::string GetLockDesc(RoleType hero);
/// Names the hero level at which a locked skill opens.
std::string OpensAtText(SkillType skill);
/// Fills a line that has the children "icon" and "label" with the hero's level, or with how to win them.
void ShowTerms(Object& line, RoleType hero);
/// Shows the same on the button that buys the hero.
void ShowBuyButton(Button& button, RoleType hero);
/// Fills a widget `HeroSkill`.
void ShowSkill(Object& slot, RoleType hero, SkillType skill);
/// Tells the player that gold is short, and offers the ways to get more.
void TellTooLittleGold(int price, std::vector<UIName> pagesToClose = {});
/// Ends the current lesson, if there is one.
void EndLesson();
}  // namespace HeroLooks
