#include "online/ranking/pages/RankingTrapInfo.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "ui/pages/NodePath.h"

void RankingTrapInfo::SetDescInfo(const UsedTrapData& trap) {
    NodePath::LinkNode(*this);
    const DataManager& tables = DataManager::Instance();
    const TrapSheet& row = *tables.GetTrapSheetByType(static_cast<TrapType>(trap.Id));
    txt_level->SetText(Tools::FormatLevel(std::max(std::min(trap.level, tables.GameLimit().card_maxLv), 1)));
    Tools::UpdateTrapSpine(row, *figure);
    bg_trap->SetSprite(PathDefine::GetGradePicture("cell", row.cardQuality));
}
