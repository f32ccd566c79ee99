#include "menu/settings/AccountActions.h"

#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/boot/SceneRegistry.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/formulas/VideoBuff.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "engine/system/Languages.h"
#include "menu/MenuView.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "menu/ways/UIGetWays.h"
#include "meta/board/rules/OpenTurn.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "online/mail/MailManager.h"
#include "online/ranking/RankingSystem.h"
#include "services/account/CloudAccount.h"
#include "services/account/CloudCopy.h"
#include "services/facade/SocialManager.h"
#include "services/platform/DateText.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/common/ConfirmView.h"
#include "ui/common/LoadingView.h"
#include "ui/pages/GUIManager.h"

namespace {

void BeginWaiting() {
    GUIManager::Instance().ShowUI(UIName::WaitView);
}

void EndWaiting(std::string_view tip = {}) {
    GUIManager::Instance().CloseUI(UIName::WaitView);
    if (!tip.empty()) GUIManager::Instance().ShowTipViewByI2(tip);
}

bool IsBoundOrTold() {
    if (!GameManager::Instance().hasLoginGoogle) GUIManager::Instance().ShowTipViewByI2("Tip_NoGooleBinded");
    return GameManager::Instance().hasLoginGoogle;
}

/// Stores the save that has replaced the player's, and resets everything that was made from the old one.
void FollowTheNewSave() {
    PlayerData& player = PlayerData::Instance();
    player.SaveNow();
    static_cast<void>(Network::Save());
    AccountActions::ResetAllManager();
    Tools::SetLanguage();
    SoundManager::Instance().SetBGMVolume(player.data.isMusicOn ? 1.0f : 0.0f);
    SoundManager::Instance().SetSoundVolume(player.data.isSoundOn ? 1.0f : 0.0f);
    player.MatchDayData();
    // The game may be closed before it has started anew.
    MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
}

Task<> ReloadScene() {
    FollowTheNewSave();
    co_await NextFrame();  // lets the tap end first: its page is destroyed with the scene
    OpenScene("Start");
}

void TakeCloudSave(const std::string& copy) {
    if (!CloudCopy::Adopt(copy)) return EndWaiting("Tips_DownloadCloudFailure");
    static_cast<void>(ReloadScene());
}

std::string Tell(std::string_view term, const PlayerDataStruct& game) {
    const std::int64_t day = game.history.lastDay > 0 ? game.history.lastDay : game.lastDayTime;
    TextParameters facts;
    facts["LEVEL"] = std::to_string(game.level);
    facts["STARS"] = std::to_string(game.StarCount());
    facts["DAY"] = DateText(std::chrono::local_days(std::chrono::days(day))).substr(0, 10);
    return "\n" + Languages::Translate(term, facts) + "\n" +
           Languages::Translate("Setting_GameProgress", facts);
}

/// Asks which game is to be kept, and tells by what they can be known.
void AskBetweenGames(std::string_view question, const std::string& copy, std::function<void()> onYes) {
    EndWaiting();
    std::string text = Languages::Translate(question);
    text += Tell("Setting_GameOfDevice", PlayerData::Instance().data);
    if (const auto game = CloudCopy::ReadGame(copy)) text += Tell("Setting_GameOfCloud", *game);
    ConfirmView::Warn(text, "Button_Cancel", "Button_Confirm", std::move(onYes));
}

void AskToTake(const std::string& copy) {
    AskBetweenGames("Setting_GoogleOverwriteWarning", copy, [copy] { TakeCloudSave(copy); });
}

void ReplaceCopy(const std::string& copy) {
    CloudCopy::Replace(copy, [](bool isDone) {
        EndWaiting(isDone ? "Tips_UploadCloudSuccess" : "Tips_UploadCloudFailure");
    });
}

/// `given`: the copy that the player has given up already. Meanwhile another device may have written one.
void BackUp(const std::string& given) {
    BeginWaiting();
    SocialManager::Instance().LoadCloudString([given](const std::optional<std::string>& copy) {
        if (!copy) return EndWaiting("Tips_UploadCloudFailure");
        if (!CloudCopy::IsHeld() || *copy == given) return ReplaceCopy(*copy);
        AskBetweenGames("Setting_BackupOverwriteWarning", *copy, [copy] { BackUp(*copy); });
    });
}

void OfferCloudSave(const std::optional<std::string>& copy) {
    if (!copy) return EndWaiting("Common_NotNetConnected");
    copy->empty() || CloudCopy::IsContained(*copy) ? ReplaceCopy(*copy) : AskToTake(*copy);
}

void TakeBinding(int state) {
    constexpr int failed = -1, boundBefore = 3;
    if (state == failed) return EndWaiting("Setting_GoogleFailed");
    RankingSystem::Instance().Join();
    if (state == boundBefore) {
        CloudCopy::UploadIfOurs();
        return EndWaiting("Setting_GoogleTwiceWarning");
    }
    GUIManager::Instance().ShowTipViewByI2("Setting_GoogleSuccess");
    SocialManager::Instance().LoadCloudString(OfferCloudSave);
}

void PrepareTheTutorial() {
    GameManager& game = GameManager::Instance();
    game.guideStep = 0;
    game.guideType = GuideType::Mission1;
    game.needGuide = game.isGuide = true;
    game.pointLevel1Wave1 = game.pointLevel1Wave2 = game.pointLevel1Wave3 = true;
    game.needWave1OverGuide = game.needWave2OverGuide = game.needWave3OverGuide = true;
    game.gameMode = GameMode::Guide;
    game.mission = 1;
    MenuView::menuIndex = 0;
}

}  // namespace

void AccountActions::Bind(std::function<void()> onAnswer) {
    BeginWaiting();
    SocialManager::Instance().ConnectToGoogle([onAnswer](const ConnectGoogleData& answer) {
        TakeBinding(answer.state);
        onAnswer();
    });
}

void AccountActions::Release(std::function<void()> onReleased) {
    BeginWaiting();
    const auto signOut = [onReleased](bool isCopied) {
        SocialManager::Instance().CancelGoogle([=](bool isReleased) {
            if (!isReleased) return EndWaiting("Setting_CancelGoogleFailure");
            EndWaiting(isCopied || CloudCopy::IsHeld() ? "" : "Tips_UploadCloudFailure");
            GameManager::Instance().hasLoginGoogle = false;
            onReleased();
        });
    };
    // Whoever signs in next may take another game here. Without a user, the copy would ask for a sign-in
    // first.
    CloudAccount::Instance().currentUser ? CloudCopy::UploadIfOurs(signOut) : signOut(false);
}

void AccountActions::Upload() {
    if (IsBoundOrTold()) BackUp({});
}

void AccountActions::Download() {
    if (!IsBoundOrTold()) return;
    BeginWaiting();
    SocialManager::Instance().LoadCloudString([](const std::optional<std::string>& copy) {
        if (!copy) return EndWaiting("Tips_DownloadCloudFailure");
        CloudCopy::IsBehind(*copy) ? AskToTake(*copy) : TakeCloudSave(*copy);
    });
}

void AccountActions::Delete() {
    MailManager::Instance().BeginAnew();
    OpenTurn::Close();
    PlayerData::Instance().ResetAccount();
    CloudCopy::ForgetOldGame();
    if (GameManager::Instance().hasLoginGoogle) SocialManager::Instance().SaveCloudData([](bool) {});
    FollowTheNewSave();
    static_cast<void>(GameLoader::Instance().RenewRemoteSettings());  // the scene "Start" does this itself
    RedDotRoot::Instance().Init();
    PrepareTheTutorial();
    GUIManager::Instance().ShowUI<LoadingView>([](LoadingView& page) {
        page.Show();
        GameLoader::Instance().LoadScenePrg(SceneName::GameScene, &page);
    });
}

void AccountActions::CopyId() {
    SocialManager::Instance().GetOpenId([](const std::string& id) {
        SocialManager::Instance().AddToClipBoard(id);
        GUIManager::Instance().ShowTipViewByI2("Common_AddToClipBoard");
    });
}

bool AccountActions::JoinCommunity() {
    if (!UIGetWays::GoToDiscord()) {
        GUIManager::Instance().ShowTipViewByI2("Common_ServerError");
        return false;
    }
    DailyMissionManager::ReportCommunityVisit();
    return true;
}

void AccountActions::ResetAllManager() {
    VideoBuff::Reset();
    DailyMissionManager::Instance().LoadMission();
    MissionTaskSystem::Instance().missionTip.reset();
    if (DailyTimer* daily = DailyTimer::FindInstance()) daily->ForceReset();
    PlayerData::Instance().ResetCache();
    RankingSystem::Instance().Reset();
    FunctionUnlock::Instance().Reset();
    if (NoobSevenDaysSystem* sevenDays = NoobSevenDaysSystem::FindInstance())
        sevenDays->CheckAllMissionStates();
}
