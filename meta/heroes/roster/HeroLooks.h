#pragma once

#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "ui/pages/UIName.h"

class Object;

/// What the hero windows show alike.
namespace HeroLooks {
/// "owned/price", the first red when it is too little.
std::string GoldAgainst(int price);
/// What it takes to win him.
std::string GetLockDesc(RoleType hero);
/// The hero level that a locked skill waits for.
std::string OpensAtText(SkillType skill);
/// Fills a line with the children "icon" and "label": his level, or what it takes to win him.
void ShowTerms(Object& line, RoleType hero);
/// Fills a widget `HeroSkill`.
void ShowSkill(Object& slot, RoleType hero, SkillType skill);
/// Says so, and offers the ways to more.
void TellTooLittleGold(int price, std::vector<UIName> pagesToClose = {});
/// Ends the lesson that runs, if one does.
void EndLesson();
}  // namespace HeroLooks
