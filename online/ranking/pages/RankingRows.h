#pragma once

#include "online/ranking/RankingProtocol.h"

class Image;
class Text;

/// What the rows of all three rankings share.
namespace RankingRows {

/// Who a row shows. The player himself appears as this device knows him, since the server may not have heard
/// of his last change; an avatar from a newer game gives way to that of the row's hero.
RankingPlayer ShownPlayer(RankingPlayer player, const std::optional<UsedRoleData>& hero);
/// A medal, a number, or for 0 that there is no rank yet.
void ShowRank(Image& medal, Text& number, int ranking);

}  // namespace RankingRows
