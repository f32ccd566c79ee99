#pragma once

#include <string>

#include "data/tables/Sheet.h"

/// A portrait of the player. Everyone has the first row's.
struct HeadIcon {
    int id = 0;
    int type = 0;
    int bindingRole = 0;                       // `GameRole` id of the hero who brings it
    std::string path;                          // picture
    std::string unlock, unlock_en, unlock_ja;  // tells how to get it
    float arg1 = 0.0f;
    std::string arg1desc;

    FIELDS(HeadIcon, id, type, bindingRole, path, unlock, unlock_en, unlock_ja, arg1, arg1desc);
};

/// A frame around the portrait. Everyone has the first row's.
struct HeadFrame {
    int id = 0;
    std::string path;  // picture
    int sort = 0;
    int type = 0;
    std::string bindingLevel;  // id of the level that brings it
    int showProgressBar = 0;
    std::string unlock, unlock_en, unlock_ja;  // tells how to get it

    FIELDS(HeadFrame, id, path, sort, type, bindingLevel, showProgressBar, unlock, unlock_en, unlock_ja);
};

REGISTER_SHEET(HeadIcon);
REGISTER_SHEET(HeadFrame);
