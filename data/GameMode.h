#pragma once

#include "engine/base/EnumNames.h"

enum class GameStateStruct { ViewMap, Waiting, Gaming, Over, MapEdit, MapChange };
ENUM_NAMES(GameStateStruct, ViewMap, Waiting, Gaming, Over, MapEdit, MapChange);

enum class GameMode { Mission, Gold, Card, Challenge, Guide };
ENUM_NAMES(GameMode, Mission, Gold, Card, Challenge, Guide);

enum class GuideType { Mission1, Talent, Role, RoleGame, Card, None };
ENUM_NAMES(GuideType, Mission1, Talent, Role, RoleGame, Card, None);
