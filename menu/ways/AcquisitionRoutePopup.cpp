#include "menu/ways/AcquisitionRoutePopup.h"

#include <array>
#include <charconv>
#include <sstream>

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/ProfileSheets.h"
#include "engine/ui/RectTransform.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "menu/ways/UIGetWays.h"
#include "ui/pages/Rows.h"

namespace {

/// One picture for each `AcquisitionType`.
constexpr std::array MissingIcons = {"interface/icons/coin", "interface/icons/gem", "interface/icons/card",
                                     "treasure/reward/blueprint"};

}  // namespace

void AcquisitionRoutePopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, &AcquisitionRoutePopup::Hide);
}

void AcquisitionRoutePopup::SetType(AcquisitionType type, int missing) {
    const auto place = static_cast<std::size_t>(type);
    const GetWays& row = DataManager::Instance().GetRowDataList<GetWays>().at(place);
    rewardNode->SetSprite(MissingIcons.at(place));
    titleTxt->SetText(Tools::GetLanguageText(row, "title"));
    std::string tips = Tools::GetLanguageText(row, "tips");
    constexpr std::string_view mark = "[value]";
    if (const std::size_t at = tips.find(mark); at != tips.npos)
        tips.replace(at, mark.size(), "<color=red>" + std::to_string(missing) + "</color>");
    tipsTxt->SetText(tips);

    hasType = true;
    routeItems.clear();
    std::istringstream codes(row.waysList), descriptions(Tools::GetLanguageText(row, "desc"));
    for (RouteItem way; std::getline(codes, way.wayCode, '|'); way = {}) {
        std::getline(descriptions, way.desc, '|');
        int row = 0;
        std::from_chars(way.wayCode.data(), way.wayCode.data() + way.wayCode.size(), row);
        way.feature = static_cast<Feature>(row);
        if (Tools::IsUnlockFunction(way.feature)) routeItems.push_back(way);
    }
}

void AcquisitionRoutePopup::OnShow() {
    if (!hasType) return;
    if (routeItems.empty()) return Hide();
    FillRows(*center, routeItems, [this](Object& row, const RouteItem& way) {
        row.Get<Image>("icon").SetSprite(FunctionUnlock::IconOf(way.feature));
        row.Get<Text>("desc").SetText(way.desc);
        row.Get<Button>("wayBtn").onClick.ListenAnew(*this, &AcquisitionRoutePopup::Go, way.wayCode);
    });
    bg->SetHeight(blueBgHeight + unitHeight * static_cast<float>(routeItems.size() - 1));
}

void AcquisitionRoutePopup::Go(std::string wayCode) {
    Hide();
    UIGetWays::GoFunctionPanel(wayCode);
}
