#pragma once

#include "data/GameTypes.h"
#include "ui/pages/BaseWindow.h"

/// Presents a hero who has just joined the player.
class NewRoleView final : public BaseWindow {
public:
    void SetRole(RoleType role);
};
