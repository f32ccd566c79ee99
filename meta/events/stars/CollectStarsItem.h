#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"
#include "ui/rewards/RewardShowItem.h"

struct CollectStars;

/// One of the milestones for the stars of all chapters.
class CollectStarsItem final : public BaseWindow {
public:
    void Init(const CollectStars& milestone);

    void OnCreate() override;

private:
    void Claim();
    static void PreviewChest(const ShowRewardData& reward);

    const CollectStars* sheet = nullptr;

    Ref<Image> arg_bg, img_star;
    Ref<Text> txt_star;
    Ref<Object> rewardRoot, img_done, img_lock;
    Ref<Button> btn_claim;

    FIELDS(CollectStarsItem, arg_bg, img_star, txt_star, rewardRoot, img_done, img_lock, btn_claim);
};
REGISTER_COMPONENT(CollectStarsItem);
