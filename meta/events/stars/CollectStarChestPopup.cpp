#include "meta/events/stars/CollectStarChestPopup.h"

#include "ui/pages/GUIManager.h"

void CollectStarChestPopup::OnCreate() {
    BaseWindow::OnCreate();
    for (const Ref<Button>& button : {btn_close, event_darken})
        button->onClick.Listen(*this, [] { GUIManager::Instance().CloseUI(UIName::CollectStarChestPopup); });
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

void CollectStarChestPopup::ShowExample(std::string_view) {
    SetChestInfo(11601, "Woodenchest");
    SetStarInfo(22, 30);
}
