#pragma once

#include "online/ranking/RankingProtocol.h"

class Image;
class Text;

/// What the rows of all three rankings share.
namespace RankingRows {

/// The player whom a row shows. The own row uses what this device knows, since the server may not have heard
/// of the last change. An avatar that this game doesn't know is replaced by that of the row's hero.
RankingPlayer ShownPlayer(RankingPlayer player, const std::optional<UsedRoleData>& hero);
/// Shows a medal or a number; a `ranking` of 0 means that there is no rank yet.
void ShowRank(Image& medal, Text& number, int ranking);

}  // namespace RankingRows
