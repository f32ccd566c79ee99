#pragma once

#include "core/state/PauseHold.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "ui/pages/BaseWindow.h"

/// The older settings, which no button of the game opens. They pause the battle, and the player must type a
/// word to have the account deleted.
class SettingView final : public BaseWindow {
public:
    void DelayBindingGoogleLaunch() { isToBind = true; }

    void OnCreate() override;
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;

private:
    void ListenToTheAccountsButtons();
    void ShowSwitch(bool isMusic);
    void ShowRestart();
    void MachUI();
    void Bind();
    void Release();
    void OnDeleteConfirmed();

    bool isToBind = false;
    int framesToClose = 0;  // 0 when it isn't closing
    PauseHold pause;

    Ref<RectTransform> bg;
    Ref<Button> closeButton, homeButton, restartButton, continueButton, musicButton, soundButton;
    Ref<Object> googlePanel, googleTip;
    Ref<Button> googleButton, googleCancelbutton, delAccount, uploadButton, downloadButton, copyID;
    Ref<Text> txt_version;
    Ref<Object> confirm;
    Ref<Button> confirmClose, confirmDelAccount;
    Ref<TextField> confirmInputField;

    FIELDS(SettingView, bg, closeButton, homeButton, restartButton, continueButton, musicButton, soundButton,
           googlePanel, googleTip, googleButton, googleCancelbutton, delAccount, uploadButton, downloadButton,
           copyID, txt_version, confirm, confirmClose, confirmDelAccount, confirmInputField);
};
REGISTER_COMPONENT(SettingView);
