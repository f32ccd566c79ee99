#include "meta/heroes/equipment/EquipCell.h"

#include <algorithm>
#include <string>

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/ui/Button.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/equipment/EquipTexts.h"
#include "meta/heroes/equipment/EquipmentMarDescPopup.h"
#include "ui/pages/NodePath.h"

void EquipCell::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, [this] {
        if (const auto action = onTap) action();  // a copy, because it may fill this cell anew
    });
}

void EquipCell::InitEquips(const BaseEquipItem& item) {
    const Equipment& row = EquipRules::RowOf(item);
    ShowPicture("treasure/equipment/" + std::to_string(row.id), static_cast<int>(item.Quality), row.area, 0);
    level->SetActive(true);
    levelTxt->SetText(Tools::FormatLevel(item.Level));
    starImg->SetActive(EquipRules::HasStars(item));
    starTxt->SetText(item.Star);
}

void EquipCell::ShowBlueprints(int area, int count) {
    ShowPicture(EquipTexts::AreaPicture("blueprint", area), 1, 0, count);
    OnTap([this, area] {
        if (auto* bubble = EquipmentMarDescPopup::FindFor(GetObject()))
            bubble->ShowBlueprintTip(GetObject(), area);
    });
}

void EquipCell::ShowStones(int quality, int area, int count) {
    constexpr const char* stones[] = {"0_grey", "1_green", "2_blue", "3_purple", "4_gold"};
    ShowPicture(std::string("treasure/merge_stone/") + stones[std::clamp(quality, 0, 4)], quality, area,
                count);
    OnTap([this, area, quality] {
        if (auto* bubble = EquipmentMarDescPopup::FindFor(GetObject()))
            bubble->ShowTip(GetObject(), area, quality);
    });
}

void EquipCell::ShowGold(int count) {
    ShowPicture("treasure/reward/gold", 1, 0, count);
}

void EquipCell::ShowEmpty(int area) {
    ShowPicture(EquipTexts::AreaPicture("area", area), 0, 0, 0);
    GetObject().Get<Image>().SetSprite("interface/kit/slot");
    equipSP->color.a = area > 0 ? 0.35f : 0.0f;
}

void EquipCell::ShowWanted(const BaseEquipItem& main, int rule) {
    InitEquips(main);
    const bool isOfAnyArea = rule == 3 || rule == 5;
    if (rule != 1) equipSP->SetSprite(EquipTexts::AreaPicture("area", EquipRules::RowOf(main).area));
    if (isOfAnyArea) equipSP->SetSprite("interface/icons/plus");
    if (rule >= 4) starImg->SetActive(false);
    cornerImg->GetObject().SetActive(!isOfAnyArea);
    level->SetActive(false);
    ShowCover(false);
}

void EquipCell::ShowCover(bool isTicked) {
    cover->SetActive(true);
    tick->SetActive(isTicked);
}

void EquipCell::ShowPicture(std::string_view sprite, int quality, int cornerArea, int count) {
    NodePath::LinkNode(*this);
    onTap = nullptr;
    GetObject().Get<Image>().SetSprite(PathDefine::GetGradePicture("cell", quality));
    equipSP->SetSprite(sprite);
    equipSP->color.a = 1.0f;
    cornerImg->GetObject().SetActive(cornerArea > 0);
    cornerImg->SetSprite(EquipTexts::AreaPicture("area", cornerArea));
    amount->SetText(count == 0 ? ""
                               : "x" + (count <= 10000 ? std::to_string(count) : Tools::FormatNum(count)));
    for (const Ref<Object>& mark : {level, starImg, cover, worn, dot, arrowNode})
        mark->SetActive(false);
}
