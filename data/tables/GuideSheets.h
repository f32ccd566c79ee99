#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A step of the first battle's tutorial. The save keeps the position of the row that the player has reached.
struct Guide {
    int id = 0;
    std::string desc, desc_en, desc_ja;
    std::string func;          // a function of the tutorial's page
    std::vector<int> intArgs;  // {0} for none
    std::vector<std::string> stringArgs;
    int delay = 0;    // milliseconds before the next step
    int useHand = 0;  // 0: no pointing hand
    int hideText = 0;
    int canSkip = 0;
    int specialSkip = 0;
    int sizeAdd = 0;           // how much larger the highlight is than its target
    std::vector<int> maskAdd;  // {width, height} added to the highlight
    int hideMask = 0;
    int showBlock = 0;  // 1: nothing else can be tapped

    FIELDS(Guide, id, desc, desc_en, desc_ja, func, intArgs, stringArgs, delay, useHand, hideText, canSkip,
           specialSkip, sizeAdd, maskAdd, hideMask, showBlock);
};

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
    int type = 0;  // 2: unlocked by a level, 999: always, else never
    int need = 0;  // `Levels` id
    std::string note;
    int tipsUnlock = 0;  // above 0: a popup announces it, not only a short tip

    FIELDS(Function, id, name, name_en, name_ja, type, need, note, tipsUnlock);
};

/// Where the player can get something; the row at position t is for kind t: gold, gem, card, blueprint.
struct GetWays {
    int id = 0;
    std::string name;
    std::string waysList;                // the pages that the buttons open, separated by "|"
    std::string desc_en;                 // the buttons' texts, separated by "|"
    std::string desc, desc_ja;           // the buttons' texts, separated by "|"
    std::string tips, tips_en, tips_ja;  // [value] is replaced by the missing amount
    std::string title_en;
    std::string title, title_ja;

    FIELDS(GetWays, id, name, waysList, desc_en, desc, desc_ja, tips, tips_en, tips_ja, title_en, title,
           title_ja);
};

REGISTER_SHEET(Guide);
REGISTER_SHEET(GuideTalent);
REGISTER_SHEET(GuideRole);
REGISTER_SHEET(GuideRoleGame);
REGISTER_SHEET(GuideCard);
REGISTER_SHEET(Function);
REGISTER_SHEET(GetWays);
