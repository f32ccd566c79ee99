#include "online/ranking/pages/RankingDescChallenge.h"

#include "engine/ui/Text.h"

void RankingDescChallenge::SetDescInfo(const std::vector<DescInfoData>& descInfos, Vec2 pos, bool arrowDown) {
    if (descInfos.empty()) return Hide();
    ShowAt(pos, arrowDown);
    for (std::size_t i = 0; i < infoRoot->ChildCount(); ++i) {
        Object& tile = infoRoot->Child(i);
        tile.SetActive(i < descInfos.size());
        if (i >= descInfos.size()) continue;
        tile.Get<Text>("txt_title").SetText(descInfos[i].title);
        tile.Get<Text>("txt_info").SetText(descInfos[i].info);
    }
}
