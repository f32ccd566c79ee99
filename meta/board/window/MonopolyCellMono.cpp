#include "meta/board/window/MonopolyCellMono.h"

#include <string>
#include <utility>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardCells.h"
#include "ui/rewards/RewardPicture.h"

namespace {

std::string_view FrameOf(const MonopolyCellDefine& cell) {
    switch (cell.cellType) {
        case CellType::StartOrEnd:
            return "start";
        case CellType::Item:
            return (cell.column + cell.row) % 2 == 0 ? "item" : "item_b";
        case CellType::RouteSign:
            return "sign";
        case CellType::ToTheEnd:
            return "slide";
        case CellType::Battle:
            return "battle";
        case CellType::none:
            break;
    }
    return "none";
}

}  // namespace

void MonopolyCellMono::Init(const BoardCells& board, const MonopolyCellDefine& define) {
    cells = &board;
    id = define.id;
    GetObject().name = "CellId:" + std::to_string(id);
    Frame->SetSprite("treasure/board/cell_" + std::string(FrameOf(define)));
    RouteSignNode->SetActive(define.cellType == CellType::RouteSign);
    ShowCar(true);
    UpdateCellState();
}

void MonopolyCellMono::UpdateCellState() {
    const ShowRewardData* reward = cells->FindReward(id);
    RewardNode->GetObject().SetActive(reward != nullptr);
    DebugText->GetObject().SetActive(reward != nullptr);
    if (!reward) return;
    const RewardPicture picture = GetRewardPicture(*reward, GetObject().name);
    RewardNode->SetSprite(picture.sprite);
    sign->GetObject().SetActive(!picture.sign.empty());
    if (!picture.sign.empty()) sign->SetSprite(picture.sign);
    DebugText->SetText("X" + std::to_string(reward->rdValue));
}

void MonopolyCellMono::Flip(float delay) {
    constexpr float halfSeconds = 0.3f;
    motion.Complete();
    motion = InSequence({After(*this, delay),
                         ScaleTo(GetObject(), Vec2{0.0f, 1.0f}, halfSeconds).Ease(Easing::InSine),
                         After(*this, 0.0f, [this] { UpdateCellState(); }),
                         ScaleTo(GetObject(), 1.0f, halfSeconds).Ease(Easing::OutBack)});
}

void MonopolyCellMono::Bump() {
    if (motion.IsRunning()) return;
    motion = InSequence(
        {ScaleTo(GetObject(), 0.86f, 0.06f), ScaleTo(GetObject(), 1.0f, 0.24f).Ease(Easing::OutBack)});
}

void MonopolyCellMono::TurnArrow(bool isDown) {
    if (std::exchange(isArrowDown, isDown) == isDown) return;
    KillTweensOf(*RouteSignNode);
    RotateTo(*RouteSignNode, isDown ? 90.0f : 0.0f, 0.45f).Ease(Easing::OutBack);
}

void MonopolyCellMono::ShowCar(bool isThere) {
    ToTheEndNode->SetActive(isThere && BoardCells::Get(id).cellType == CellType::ToTheEnd);
}
