#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/pages/BaseWindow.h"

struct Equipment;
struct TrapSheet;
struct UnitSheet;

/// An entry of the handbook, pale and locked until the player has met it. A tap opens its details.
class HandBookItemMono final : public BaseWindow {
public:
    void SetMonster(const UnitSheet& row);
    void SetEquipment(const Equipment& row);
    void SetTrap(const TrapSheet& row);
    bool IsUnlocked() const { return !lockImage->IsActiveSelf(); }

private:
    void ShowLook(int grade, bool hasFigure, bool isMet);

    Ref<Puppet> figure;
    Ref<Image> entity;
    Ref<Object> lockImage;

    FIELDS(HandBookItemMono, figure, entity, lockImage);
};
REGISTER_COMPONENT(HandBookItemMono);
