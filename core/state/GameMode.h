#pragma once

#include "engine/base/EnumNames.h"

enum class GameStateStruct { ViewMap, Waiting, Gaming, Over, MapEdit, MapChange };
template <>
inline constexpr auto EnumNames<GameStateStruct> =
    std::to_array<EnumName<GameStateStruct>>({{GameStateStruct::ViewMap, "ViewMap"},
                                              {GameStateStruct::Waiting, "Waiting"},
                                              {GameStateStruct::Gaming, "Gaming"},
                                              {GameStateStruct::Over, "Over"},
                                              {GameStateStruct::MapEdit, "MapEdit"},
                                              {GameStateStruct::MapChange, "MapChange"}});

enum class GameMode { Mission, Gold, Card, Challenge, Guide };
template <>
inline constexpr auto EnumNames<GameMode> = std::to_array<EnumName<GameMode>>({{GameMode::Mission, "Mission"},
                                                                               {GameMode::Gold, "Gold"},
                                                                               {GameMode::Card, "Card"},
                                                                               {GameMode::Challenge,
                                                                                "Challenge"},
                                                                               {GameMode::Guide, "Guide"}});

enum class GuideType { Mission1, Talent, Role, RoleGame, Card, None };
template <>
inline constexpr auto EnumNames<GuideType> =
    std::to_array<EnumName<GuideType>>({{GuideType::Mission1, "Mission1"},
                                        {GuideType::Talent, "Talent"},
                                        {GuideType::Role, "Role"},
                                        {GuideType::RoleGame, "RoleGame"},
                                        {GuideType::Card, "Card"},
                                        {GuideType::None, "None"}});
