#pragma once

#include <string>

#include "data/tables/Sheet.h"

/// A portrait of the player. The first row is everyone's.
struct HeadIcon {
    int id = 0;
    int type = 0;
    int bindingRole = 0;                       // `GameRole` id of the hero who brings it
    std::string path;                          // picture
    std::string unlock, unlock_en, unlock_ja;  // how to get it
    float arg1 = 0.0f;
    std::string arg1desc;
};

template <class Visitor>
void Describe(Visitor& visitor, HeadIcon& row) {
    visitor("id", row.id);
    visitor("type", row.type);
    visitor("bindingRole", row.bindingRole);
    visitor("path", row.path);
    visitor("unlock", row.unlock);
    visitor("unlock_en", row.unlock_en);
    visitor("unlock_ja", row.unlock_ja);
    visitor("arg1", row.arg1);
    visitor("arg1desc", row.arg1desc);
}

/// A frame around the portrait. The first row is everyone's.
struct HeadFrame {
    int id = 0;
    std::string path;  // picture
    int sort = 0;
    int type = 0;
    std::string bindingLevel;  // id of the level that brings it
    int showProgressBar = 0;
    std::string unlock, unlock_en, unlock_ja;  // how to get it
};

template <class Visitor>
void Describe(Visitor& visitor, HeadFrame& row) {
    visitor("id", row.id);
    visitor("path", row.path);
    visitor("sort", row.sort);
    visitor("type", row.type);
    visitor("bindingLevel", row.bindingLevel);
    visitor("showProgressBar", row.showProgressBar);
    visitor("unlock", row.unlock);
    visitor("unlock_en", row.unlock_en);
    visitor("unlock_ja", row.unlock_ja);
}

REGISTER_SHEET(HeadIcon);
REGISTER_SHEET(HeadFrame);
