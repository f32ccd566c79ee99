#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A step of the first battle's tutorial. The player's progress is the position of the row.
struct Guide {
    int id = 0;
    std::string desc, desc_en, desc_ja;
    std::string func;          // an operation of the tutorial's page
    std::vector<int> intArgs;  // {0} for none
    std::vector<std::string> stringArgs;
    int delay = 0;    // milliseconds before the next step
    int useHand = 0;  // 0: no pointing hand
    int hideText = 0;
    int canSkip = 0;
    int specialSkip = 0;
    int sizeAdd = 0;           // how much larger than its target the highlight is
    std::vector<int> maskAdd;  // {width, height} more
    int hideMask = 0;
    int showBlock = 0;  // 1: nothing else can be tapped
};

template <class Visitor>
void Describe(Visitor& visitor, Guide& row) {
    visitor("id", row.id);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("func", row.func);
    visitor("intArgs", row.intArgs);
    visitor("stringArgs", row.stringArgs);
    visitor("delay", row.delay);
    visitor("useHand", row.useHand);
    visitor("hideText", row.hideText);
    visitor("canSkip", row.canSkip);
    visitor("specialSkip", row.specialSkip);
    visitor("sizeAdd", row.sizeAdd);
    visitor("maskAdd", row.maskAdd);
    visitor("hideMask", row.hideMask);
    visitor("showBlock", row.showBlock);
}

/// Steps that show the talents.
struct GuideTalent : Guide {};

template <class Visitor>
void Describe(Visitor& visitor, GuideTalent& row) {
    Describe(visitor, static_cast<Guide&>(row));
}

/// Steps that show the heroes.
struct GuideRole : Guide {};

template <class Visitor>
void Describe(Visitor& visitor, GuideRole& row) {
    Describe(visitor, static_cast<Guide&>(row));
}

/// Steps that show a hero's skills in battle.
struct GuideRoleGame : Guide {};

template <class Visitor>
void Describe(Visitor& visitor, GuideRoleGame& row) {
    Describe(visitor, static_cast<Guide&>(row));
}

/// Steps that show the cards.
struct GuideCard : Guide {};

template <class Visitor>
void Describe(Visitor& visitor, GuideCard& row) {
    Describe(visitor, static_cast<Guide&>(row));
}

/// A feature that has to be unlocked.
struct Function {
    int id = 0;
    std::string name, name_en, name_ja;
    int type = 0;  // 2 by level, 999 always, else never
    int need = 0;  // `Levels` id
    std::string note;
    int tipsUnlock = 0;  // above 0: a popup tells of it, not only a tip
};

template <class Visitor>
void Describe(Visitor& visitor, Function& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("type", row.type);
    visitor("need", row.need);
    visitor("note", row.note);
    visitor("tipsUnlock", row.tipsUnlock);
}

/// Where something can be got; the row at position t serves kind t: gold, gem, card, blueprint.
struct GetWays {
    int id = 0;
    std::string name;
    std::string waysList;                // where the buttons lead, separated by "|"
    std::string desc_en;                 // the buttons' texts, separated by "|"
    std::string desc, desc_ja;           // the buttons' texts, separated by "|"
    std::string tips, tips_en, tips_ja;  // [value] stands for what is missing
    std::string title_en;
    std::string title, title_ja;
};

template <class Visitor>
void Describe(Visitor& visitor, GetWays& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("waysList", row.waysList);
    visitor("desc_en", row.desc_en);
    visitor("desc", row.desc);
    visitor("desc_ja", row.desc_ja);
    visitor("tips", row.tips);
    visitor("tips_en", row.tips_en);
    visitor("tips_ja", row.tips_ja);
    visitor("title_en", row.title_en);
    visitor("title", row.title);
    visitor("title_ja", row.title_ja);
}

REGISTER_SHEET(Guide);
REGISTER_SHEET(GuideTalent);
REGISTER_SHEET(GuideRole);
REGISTER_SHEET(GuideRoleGame);
REGISTER_SHEET(GuideCard);
REGISTER_SHEET(Function);
REGISTER_SHEET(GetWays);
