#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/TrackPrizes.h"

/// Shows one level of the account, with what the three tracks give for it.
class GrowthFundItem final : public BaseWindow {
public:
    void Init(int page, int rowIndex, const GrowthFund& row);

    void OnCreate() override;

private:
    void OnInfoClick(GrowthArgType track);
    TrackPrizes& PrizesOf(GrowthArgType track) const;

    int curPage = 1;
    int index = 0;

    Ref<TrackPrizes> arg01, arg02, arg03;
    Ref<Image> img_level;
    Ref<Text> txt_level;

    FIELDS(GrowthFundItem, arg01, arg02, arg03, img_level, txt_level);
};
REGISTER_COMPONENT(GrowthFundItem);
