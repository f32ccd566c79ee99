#include "online/ranking/pages/RankingDesc.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/ui/Layout.h"
#include "ui/cards/TrapCell.h"

void RankingDesc::SetDescInfo(const std::vector<UsedTrapData>& traps, const std::optional<UsedRoleData>& hero,
                              Vec2 pos, bool arrowDown) {
    ShowAt(pos, arrowDown);
    ShowTraps(traps);
    roleInfo->SetActive(hero.has_value());
    if (hero) ShowHero(*hero);
}

void RankingDesc::ShowHero(const UsedRoleData& hero) {
    const DataManager& tables = DataManager::Instance();
    const GameRole& row = *tables.GetRoleSheetByType(static_cast<RoleType>(hero.Id));
    roleInfo->Get<Image>().SetSprite(PathDefine::GetGradePicture("cell", row.quality));
    img_icon->SetSprite("figures/" + row.path);
    txt_name->SetText(Tools::GetLanguageText(row, "name"));
    txt_level->SetText(Tools::FormatLevel(std::min(hero.level, tables.GameLimit().role_maxLv)));
}

void RankingDesc::ShowTraps(const std::vector<UsedTrapData>& traps) {
    const std::size_t count = std::min(traps.size(), trap->ChildCount());
    constexpr std::size_t OneLine = 3;
    trap->Get<GridLayout>().align = count > OneLine ? ChildAlign::TopLeft : ChildAlign::Middle;
    Tools::HideAllChildren(*trap);
    for (std::size_t i = 0; i < count; ++i) {
        Object& cell = trap->Child(i);
        const TrapSheet& row =
            *DataManager::Instance().GetTrapSheetByType(static_cast<TrapType>(traps[i].Id));
        cell.SetActive(true);
        TrapCell& card = cell.Get<TrapCell>();
        card.ShowWithLevel(row, std::max(traps[i].quality, row.cardQuality), traps[i].level);
        card.SetTrapLayer(-1);  // hides the layer, which would be that of the player's own card
    }
}
