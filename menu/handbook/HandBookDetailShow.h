#pragma once

#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

struct TrapSheet;
struct UnitSheet;

/// Shows one enemy or trap of the handbook. The window is as high as its contents.
class HandBookDetailShow final : public BaseWindow {
public:
    void OpenFromMonster(const UnitSheet& row);
    void OpenFromTrap(const TrapSheet& row, int showGrade);
    /// Lets the tapped cell grow into this window's picture.
    void GrowOutOf(const Object& cell) const;

    void OnCreate() override;
    /// "trap" shows a trap, anything else an enemy.
    void ShowExample(std::string_view which) override;

private:
    void ShowKind(bool isTrap, bool isUnlocked);
    void ShowTags(const TrapSheet& row);
    void ShowLooks(const TrapSheet& row);
    void MoveScrollPos(bool left);
    /// Leads to where the trap can be got. `unlock` is the value of that column in the trap's row.
    void GoToObtainTrap(int unlock);
    static void CloseHandbook();

    Ref<Button> closeBtn, goGetBtn, sliderLeftBtn, sliderRightBtn;
    Ref<Puppet> monsterSpine, trapSpine;
    Ref<Image> shade, statusIcon;
    Ref<Text> bgbgText, nameTitleText, nameDescText, desc1Text, unlockText;
    Ref<Object> stand, ability, wallOrFloor, airAndFloor, skinSlider, skinSliderContent;
    Ref<ScrollView> scrollRect;
    Color unitShade, trapShade, unlockedColor, lockedColor;

    FIELDS(HandBookDetailShow, closeBtn, goGetBtn, sliderLeftBtn, sliderRightBtn, monsterSpine, trapSpine,
           shade, statusIcon, bgbgText, nameTitleText, nameDescText, desc1Text, unlockText, stand, ability,
           wallOrFloor, airAndFloor, skinSlider, skinSliderContent, scrollRect, unitShade, trapShade,
           unlockedColor, lockedColor);
};
REGISTER_COMPONENT(HandBookDetailShow);
