#pragma once

#include <array>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// The tabs of the home window, in the order of the bar's buttons.
enum class MenuTab { Shop, Cards, World, Hero, Talents };

/// The bar with the tabs. The chosen one stands up; a locked one can't be chosen.
class MenuBottomUI final : public BaseWindow {
public:
    void OnButtonClick(MenuTab tab, bool isPlaySound);
    int CurSelectIndex() const { return selectIndex; }
    Button& ButtonOf(MenuTab tab) const { return *Buttons()[static_cast<std::size_t>(tab)]; }
    bool IsLocked(MenuTab tab) const;

    void OnCreate() override;

private:
    std::array<Ref<Button>, 5> Buttons() const { return {btn1, btn2, btn3, btn4, btn5}; }
    void LockTalents();
    void ShowTab(Button& tab, bool isSelected, float seconds);

    Ref<Button> btn1, btn2, btn3, btn4, btn5;
    Ref<Text> lockInfo;
    const Sprite* defaultImage = nullptr;
    const Sprite* selectImage = nullptr;
    int selectIndex = 2;

    FIELDS(MenuBottomUI, btn1, btn2, btn3, btn4, btn5, lockInfo, selectIndex);
};
REGISTER_COMPONENT(MenuBottomUI);
