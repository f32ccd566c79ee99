#include "ui/rewards/ChestPreview.h"

#include <set>

#include "core/Tools.h"
#include "data/rewards/RewardDraws.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"

void ChestPreview::OnCreate() {
    BaseWindow::OnCreate();
    spine_chest->onEvent.Listen(*this, [this](std::string_view event) {
        if (event != "chest_tamp") return;
        openEffect->Play();
        lightParticle->Play();
    });
}

void ChestPreview::OnDisable() {
    for (const Ref<ParticleSystem>& effect : {openEffect, lightParticle}) {
        if (effect) effect->Stop();
    }
}

void ChestPreview::Show(int chestId, std::string_view skin) {
    spine_chest->SetSkin(skin);
    spine_chest->Play("third", PlayMode::Once);
    spine_chest->Queue("await4");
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
