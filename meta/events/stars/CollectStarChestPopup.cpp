#include "meta/events/stars/CollectStarChestPopup.h"

#include <set>

#include "core/Tools.h"
#include "data/rewards/RewardDraws.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "ui/pages/GUIManager.h"

void CollectStarChestPopup::OnCreate() {
    BaseWindow::OnCreate();
    for (const Ref<Button>& button : {btn_close, event_darken})
        button->onClick.Listen(*this, [] { GUIManager::Instance().CloseUI(UIName::CollectStarChestPopup); });
    spine_chest->onEvent.Listen(*this, [this](std::string_view event) {
        if (event == "chest_tamp") openEffect->Play();
    });
}

void CollectStarChestPopup::SetChestInfo(int chest, std::string_view look) {
    chestId = chest;
    skin = look;
    reward_root->SetActive(false);
}

void CollectStarChestPopup::SetStarInfo(int starCount, int starMax) {
    reward_root->SetActive(true);
    txt_bar->SetText(std::to_string(starCount) + "/" + std::to_string(starMax));
    img_bar->SetValue(starMax == 0 ? 0.0f : static_cast<float>(starCount) / static_cast<float>(starMax));
}

void CollectStarChestPopup::OnShow() {
    UpdateChestRewardInfo();
    spine_chest->SetSkin(skin);
    spine_chest->Play("third", PlayMode::Once);
    spine_chest->Queue("await4");
}

void CollectStarChestPopup::UpdateChestRewardInfo() {
    centerObj->ResetNode();
    const ShopSheet* chest = DataManager::Instance().GetData<ShopSheet>(chestId);
    if (!chest) return;
    txt_title->SetText(Tools::GetLanguageText(*chest, "Name"));
    std::set<ShowRewardType> kinds;
    for (const ShowRewardData& reward :
         Tools::GetChestRewardByShopSheetId(chestId, {.repeats = ChestDraw::Repeats::No}))
        kinds.insert(reward.rewardType);
    for (const ShowRewardType kind : kinds)
        centerObj->AddKind(kind);
}
