#include "menu/settings/SettingView.h"

#include <utility>

#include "battle/modes/rules/BattleExit.h"
#include "core/remote/Version.h"
#include "core/state/GameManager.h"
#include "engine/ui/Image.h"
#include "menu/settings/AccountActions.h"
#include "menu/settings/SoundSwitch.h"
#include "ui/pages/GUIManager.h"

void SettingView::OnCreate() {
    BaseWindow::OnCreate();
    closeButton->onClick.Listen(*this, [this] { framesToClose = 2; });
    continueButton->onClick.Listen(*this, &SettingView::Hide);
    homeButton->onClick.Listen(*this, BattleExit::AskToGoHome);
    restartButton->onClick.Listen(*this, BattleExit::AskToRestart);
    for (const bool isMusic : {true, false}) {
        (isMusic ? musicButton : soundButton)->onClick.Listen(*this, [this, isMusic] {
            SoundChoice::Flip(isMusic);
            ShowSwitch(isMusic);
        });
    }
    ListenToTheAccountsButtons();
    txt_version->SetText(std::string(GameVersion) + "." + std::to_string(GameManager::Instance().abControl));
}

void SettingView::ListenToTheAccountsButtons() {
    googleButton->onClick.Listen(*this, &SettingView::Bind);
    googleCancelbutton->onClick.Listen(*this, &SettingView::Release);
    uploadButton->onClick.Listen(*this, AccountActions::Upload);
    downloadButton->onClick.Listen(*this, AccountActions::Download);
    copyID->onClick.Listen(*this, AccountActions::CopyId);
    delAccount->onClick.Listen(*this, [this] { confirm->SetActive(true); });
    confirmClose->onClick.Listen(*this, [this] { confirm->SetActive(false); });
    confirmDelAccount->onClick.Listen(*this, &SettingView::OnDeleteConfirmed);
}

void SettingView::OnShow() {
    GameManager& game = GameManager::Instance();
    const bool isInBattle = game.IsInLevel();
    framesToClose = 0;
    if (isInBattle) pause = game.HoldPause();
    if (game.isGuide) GUIManager::Instance().CloseUI(UIName::GuideView);
    for (const Ref<Button>& button : {homeButton, restartButton, continueButton})
        button->GetObject().SetActive(isInBattle);
    delAccount->GetObject().SetActive(!isInBattle);
    if (isInBattle) ShowRestart();
    ShowSwitch(true);
    ShowSwitch(false);
    MachUI();
}

void SettingView::OnClose() {
    pause = {};
    BaseWindow::OnClose();
    if (GameManager::Instance().isGuide) GUIManager::Instance().ShowUI(UIName::GuideView);
}

void SettingView::OnFrame() {
    if (framesToClose > 0 && --framesToClose == 0) Hide();
    if (std::exchange(isToBind, false)) Bind();
}

void SettingView::ShowSwitch(bool isMusic) {
    Object& node = (isMusic ? musicButton : soundButton)->GetObject();
    const bool isOn = SoundChoice::IsOn(isMusic);
    RectTransform& knob = node.Get<RectTransform>("way/knob");
    knob.SetAnchoredPosition({isOn ? 23.0f : 150.0f, knob.AnchoredPosition().y});
    node.GetChild("way/on").SetActive(isOn);
    node.GetChild("way/off").SetActive(!isOn);
}

void SettingView::ShowRestart() {
    const GameMode mode = GameManager::Instance().gameMode;
    Object& button = restartButton->GetObject();
    button.GetChild("face/price").SetActive(mode != GameMode::Guide);
    if (mode != GameMode::Challenge) return;
    button.SetActive(false);
    RectTransform& alone = *continueButton->GetObject().Rect();
    alone.SetAnchoredPosition({0.0f, alone.AnchoredPosition().y});
}

void SettingView::MachUI() {
    const GameManager& game = GameManager::Instance();
    const bool isInMenu = !game.IsInLevel(), isBound = game.hasLoginGoogle;
    googlePanel->SetActive(isInMenu);
    googleTip->SetActive(isBound);
    googleButton->GetObject().SetActive(!isBound);
    for (const Ref<Button>& button : {uploadButton, downloadButton})
        button->GetObject().SetActive(isInMenu && isBound);
    bg->SetHeight(isInMenu && !isBound ? 550.0f : 692.0f);
}

void SettingView::Bind() {
    AccountActions::Bind([self = Ref(this)] {
        if (self) self->MachUI();
    });
}

void SettingView::Release() {
    AccountActions::Release([self = Ref(this)] {
        GUIManager::Instance().ShowTipViewByI2("Setting_CancelGoogleSuccess");
        if (self) self->MachUI();
    });
}

void SettingView::OnDeleteConfirmed() {
    if (confirmInputField->GetText() != "Delete")
        return GUIManager::Instance().ShowTipViewByI2("Setting_DelAccountTip");
    confirm->SetActive(false);
    AccountActions::Delete();
}
