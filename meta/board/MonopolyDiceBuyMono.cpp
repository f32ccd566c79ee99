#include "meta/board/MonopolyDiceBuyMono.h"

#include <algorithm>
#include <string>

#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/board/rules/BoardShop.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr int MINBUYCOUNT = 1;

int GemsMissingForDice(int count) {
    return Saturate32(std::int64_t{count} * BoardShop::GEMCOSTPREDICE - PlayerData::Instance().data.gem);
}

}  // namespace

void MonopolyDiceBuyMono::InitProperty() {
    slider->onChange.Listen(*this, &MonopolyDiceBuyMono::ShowCount);
    addBtn->onClick.Listen(*this, &MonopolyDiceBuyMono::OnAddBtnClicked);
    minusBtn->onClick.Listen(*this, &MonopolyDiceBuyMono::OnMinusBtnClicked);
    buyBtn->onClick.Listen(*this, &MonopolyDiceBuyMono::OnBuBtnClicked);
    closeBtn->onClick.Listen(*this, &BaseWindow::Hide);
}

void MonopolyDiceBuyMono::OnShow() {
    nowBuyCount = MINBUYCOUNT;
    OnUncovered();
}

void MonopolyDiceBuyMono::OnFrame() {
    if (BoardSeason::IsOutOfSeason()) Hide();
}

void MonopolyDiceBuyMono::OnUncovered() {
    const int least = nowMaxBuyCount > 0 ? 0 : MINBUYCOUNT;  // the slider may have chosen none
    nowMaxBuyCount = BoardShop::DiceLeft();
    remainText->SetText(Languages::Translate("Common_Times") + std::to_string(nowMaxBuyCount));
    SetCount(std::clamp(nowBuyCount, least, std::max(nowMaxBuyCount, least)));
}

void MonopolyDiceBuyMono::SetCount(int count) {
    slider->SetValueQuietly(BoardShop::ShareOfDice(count, nowMaxBuyCount));
    ShowCount();
}

void MonopolyDiceBuyMono::ShowCount() {
    nowBuyCount = BoardShop::DiceAt(slider->Value(), nowMaxBuyCount);
    buyCountText->SetText(nowBuyCount);
    const bool isShort = GemsMissingForDice(nowBuyCount) > 0;
    buyCostText->SetText((isShort ? "<color=red>X" : "X") +
                         std::to_string(nowBuyCount * BoardShop::GEMCOSTPREDICE));
    buyBtn->LookDisabled(isShort);
}

void MonopolyDiceBuyMono::OnAddBtnClicked() {
    if (nowBuyCount < nowMaxBuyCount) SetCount(nowBuyCount + 1);
}

void MonopolyDiceBuyMono::OnMinusBtnClicked() {
    if (nowBuyCount > MINBUYCOUNT) SetCount(nowBuyCount - 1);
}

void MonopolyDiceBuyMono::OnBuBtnClicked() {
    if (const int missing = GemsMissingForDice(nowBuyCount); missing > 0) {
        GUIManager::Instance().ShowAcquisitionRoutePopup(
            AcquisitionType::Gem, missing,
            {UIName::MonopolyDiceBuy, UIName::MonopolyMisssionAndShop, UIName::MonopolyEvent});
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
    }
    const Receipt receipt = BoardShop::BuyDice(nowBuyCount);
    if (!receipt) return;
    receipt.Show();
    Hide();
}
