#include "menu/settings/SettingViewNew.h"

#include <utility>

#include "battle/modes/rules/BattleExit.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/remote/Version.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "engine/ui/Image.h"
#include "menu/settings/AccountActions.h"
#include "online/mail/MailActions.h"
#include "online/mail/MailManager.h"
#include "services/facade/SocialManager.h"
#include "services/platform/AnswerOnce.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {

constexpr auto AsTheDevice = "defaultLanguage";

}  // namespace

void SettingViewNew::OnCreate() {
    BaseWindow::OnCreate();
    outHeight = BG1->Height();
    for (const Ref<Button>& button : {settingDarken, SettingSecurity})
        button->onClick.Listen(*this, &SettingViewNew::OnSettingDarkenClick);
    for (const Ref<Button>& button : {closeBtn, ContinueButton})
        button->onClick.Listen(*this, &SettingViewNew::Hide);
    HomeButton->onClick.Listen(*this, BattleExit::AskToGoHome);
    RestartButton->onClick.Listen(*this, BattleExit::AskToRestart);
    languageBtn->onClick.Listen(*this, [this] { ShowPanel(languageObj.Get()); });
    cdKeyShowBtn->onClick.Listen(*this, [this] {
        ShowPanel(cdkeyObj.Get());
        cdkeyViewInputField->Focus();
    });
    cdkeyBtn->onClick.Listen(*this, &SettingViewNew::OnRedeemClick);
    discordBtn->onClick.Listen(*this, [] { AccountActions::JoinCommunity(); });
    ListenToTheAccountsButtons();
    versionText->SetText(std::string(GameVersion));
    SocialManager::Instance().GetOpenId([label = copyIdText](const std::string& id) {
        if (label) label->SetText("ID:" + id);
    });
}

void SettingViewNew::ListenToTheAccountsButtons() {
    changeOrBindAccountBtn->onClick.Listen(*this, &SettingViewNew::OnChangeOrBindClick);
    uploadBtn->onClick.Listen(*this, AccountActions::Upload);
    downLoadBtn->onClick.Listen(*this, AccountActions::Download);
    copyBtn->onClick.Listen(*this, AccountActions::CopyId);
    deleteAccountBtn->onClick.Listen(*this, [this] { ShowPanel(checkDeleteObj.Get()); });
    checkDeletBtn->onReach = AccountActions::Delete;
}

void SettingViewNew::OnShow() {
    ShowPanel(nullptr);
    ShowBlock();
    ShowLanguages();
    UpdateGoogleUserName();
    const PlayerProfile& profile = PlayerData::Instance().GetProfile();
    if (InGameHide->GetObject().IsActive())
        playerHead->SetPlayerHead(profile.avatarId, profile.avatarFrameId);
}

void SettingViewNew::OnFrame() {
    checkDeleteSlider->SetValue(checkDeletBtn->pressTime / ButtonHoldPress::HOLDTIME);
    if (std::exchange(isToBind, false)) OnBindGoogleClick();
}

void SettingViewNew::ShowBlock() {
    const bool isInGame = GameManager::Instance().IsInLevel();
    InGameHide->GetObject().SetActive(!isInGame);
    InGame->GetObject().SetActive(isInGame);
    BG1->SetHeight(outHeight + (isInGame ? InGame->Height() - InGameHide->Height() : 0.0f));
}

/// Shows one of the three panels that lie over the page, or none when `panel` is null.
void SettingViewNew::ShowPanel(Object* panel) {
    for (const Ref<Object>& each : {languageObj, checkDeleteObj, cdkeyObj})
        each->SetActive(each.Get() == panel);
    SettingSecurity->GetObject().SetActive(panel != nullptr);
}

void SettingViewNew::OnSettingDarkenClick() {
    SettingSecurity->GetObject().IsActiveSelf() ? ShowPanel(nullptr) : Hide();
}

// ---- Languages

void SettingViewNew::ShowLanguages() {
    std::vector<std::string> codes = Languages::Codes();
    codes.insert(codes.begin(), AsTheDevice);
    FillRows(*languageContent, codes, [this](Object& row, const std::string& code) {
        const std::string name = code == AsTheDevice ? code : Languages::NameOf(code);
        row.Get<Text>("words").SetText(code == AsTheDevice ? Languages::Translate(code)
                                                           : Languages::TranslateTo(code, code));
        row.GetChild("chosen").SetActive(name == PlayerData::Instance().data.playerLanguageFromCode);
        row.Get<Button>().onClick.ListenAnew(*this, [this, name] { ChooseLanguage(name); });
    });
    languageText->SetText(Languages::Translate(Languages::Current()));
}

void SettingViewNew::ChooseLanguage(const std::string& name) {
    PlayerData::Instance().data.playerLanguageFromCode = name;
    PlayerData::Instance().Save();
    Tools::SetLanguage();
    EventCenter::Broadcast(UIEvent::ChangeLanguage);
    ShowLanguages();
    UpdateGoogleUserName();
}

// ---- The account

void SettingViewNew::UpdateGoogleUserName() {
    const bool isBound = GameManager::Instance().hasLoginGoogle;
    ChangeOrBindGoogleAccountBtnText->SetTerm(isBound ? "Common_SwitchGoogleBind" : "Common_Bind");
    boundText->GetObject().SetActive(isBound);
    BindGoogleNameText->SetText(Languages::Translate("Common_BindGoole"));
    if (!isBound) return;
    SocialManager::Instance().GetUserNameWithGoogle([label = BindGoogleNameText](const std::string& name) {
        if (label && !name.empty()) label->SetText(name);
    });
}

void SettingViewNew::OnBindGoogleClick() {
    AccountActions::Bind([self = Ref(this)] {
        if (self) self->UpdateGoogleUserName();
    });
}

void SettingViewNew::OnChangeOrBindClick() {
    if (!GameManager::Instance().hasLoginGoogle) return OnBindGoogleClick();
    AccountActions::Release([self = Ref(this)] {
        if (!self) return;
        self->UpdateGoogleUserName();
        self->OnBindGoogleClick();
    });
}

void SettingViewNew::OnRedeemClick() {
    const std::string code = cdkeyViewInputField->GetText();
    if (code.empty()) return;
    if (MailManager::Instance().HasRemoteMails()) return MailActions::Redeem(code);
    const auto answered = [code](bool isLoaded) {
        GUIManager::Instance().CloseUI(UIName::WaitView);
        isLoaded ? MailActions::Redeem(code)
                 : GUIManager::Instance().ShowTipViewByI2("Common_NotNetConnected");
    };
    GUIManager::Instance().ShowUI(UIName::WaitView);
    const AnswerOnce<bool> answer(answered, Patience::WithAService);
    MailManager::Instance().LoadData([answer] { answer(true); }, [answer] { answer(false); });
}
