#pragma once

#include <functional>
#include <string_view>

#include "data/save/BaseEquipItem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Shows a piece of equipment, or a pile of blueprints or merge stones. Filling it removes all marks.
class EquipCell final : public BaseWindow {
public:
    void InitEquips(const BaseEquipItem& item);
    void ShowBlueprints(int area, int count);
    /// A count of 0 isn't shown.
    void ShowStones(int quality, int area, int count);
    void ShowGold(int count);
    /// Shows the empty place for a piece of that area, or for any piece when `area` is 0.
    void ShowEmpty(int area);
    /// Shows a shadow of the material that the merge rule, 1 to 5, asks for to raise `main`.
    void ShowWanted(const BaseEquipItem& main, int rule);

    void ShowCover(bool isTicked);
    void ShowWorn(bool isShown) { worn->SetActive(isShown); }
    void ShowDot(bool isShown) { dot->SetActive(isShown); }
    void ShowArrow(bool isShown) { arrowNode->SetActive(isShown); }
    void OnTap(std::function<void()> action) { onTap = std::move(action); }

    void OnCreate() override;

private:
    void ShowPicture(std::string_view sprite, int quality, int cornerArea, int count);

    std::function<void()> onTap;

    Ref<Image> equipSP, cornerImg;
    Ref<Text> levelTxt, starTxt, amount;
    Ref<Object> level, starImg, cover, tick, worn, dot, arrowNode;

    FIELDS(EquipCell, equipSP, cornerImg, levelTxt, starTxt, amount, level, starImg, cover, tick, worn, dot,
           arrowNode);
};
REGISTER_COMPONENT(EquipCell);
