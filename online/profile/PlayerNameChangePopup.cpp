#include "online/profile/PlayerNameChangePopup.h"

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/save/PlayerData.h"
#include "online/profile/PlayerName.h"
#include "ui/pages/GUIManager.h"

void PlayerNameChangePopup::OnCreate() {
    BaseWindow::OnCreate();
    closeBtn->onClick.Listen(*this, &PlayerNameChangePopup::Hide);
    confirmBtn->onClick.Listen(*this, &PlayerNameChangePopup::ConfirmClick);
    inputField->onChange.Listen(*this, [this](const std::string& name) { ShowLength(name); });
}

void PlayerNameChangePopup::Show() {
    GetObject().SetActive(true);
    inputField->SetText("");
    inputField->Focus();
    ShowLength("");

    const PlayerDataStruct& data = PlayerData::Instance().data;
    const bool isPaid = data.firstNameChange;
    firstTips->SetActive(!isPaid);
    ruleTips->SetActive(isPaid);
    Object& face = confirmBtn->GetObject().GetChild("face");
    face.Get<RectTransform>("content").SetAnchoredPosition({0.0f, isPaid ? 26.0f : 0.0f});
    face.GetChild("price").SetActive(isPaid);
    face.Get<Text>("price/amount")
        .SetText(
            Tools::GetShowColor(data.gem, PlayerName::consumeGem, std::to_string(PlayerName::consumeGem)));
    confirmBtn->LookDisabled(isPaid && data.gem < PlayerName::consumeGem);
}

void PlayerNameChangePopup::ShowLength(const std::string& name) {
    length->SetText(std::to_string(PlayerName::LengthOf(name)) + "/" + std::to_string(PlayerName::Longest));
}

void PlayerNameChangePopup::ConfirmClick() {
    using enum PlayerName::Outcome;
    const PlayerName::Outcome outcome = PlayerName::Change(inputField->GetText());
    GUIManager::Instance().ShowTipViewByI2(outcome == Changed ? "Common_Completed"
                                           : outcome == NoGem ? I2KeysDefine::TIPS_NOGEM
                                                              : "Tips_InvalidName");
    if (outcome == Changed) Hide();
}
