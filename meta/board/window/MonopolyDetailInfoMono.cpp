#include "meta/board/window/MonopolyDetailInfoMono.h"

#include "data/save/PlayerData.h"
#include "engine/ui/Button.h"
#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"
#include "meta/board/rules/BoardCells.h"

void MonopolyDetailInfoMono::InitProperty() {
    closeBtn->onClick.Listen(*this, &BaseWindow::Hide);
}

void MonopolyDetailInfoMono::OnShow() {
    GetMonopolyData().MonopolyDetail_isRead = true;
    PlayerData::Instance().Save();
    RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
}
