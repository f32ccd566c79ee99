#include "start/Start.h"

#include <algorithm>

#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/delog.h"
#include "core/remote/RemoteSettings.h"
#include "core/remote/ServiceAddresses.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/Globality.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "menu/handbook/HandBookViewMono.h"
#include "meta/board/MonopolyMissionMono.h"
#include "meta/board/rules/BoardTurn.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "meta/events/idle/AFKCalcBonus.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "online/mail/MailManager.h"
#include "online/ranking/RankingSystem.h"
#include "services/facade/SDKManager.h"
#include "services/facade/SocialManager.h"
#include "services/localserver/LocalServer.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/IAPManager.h"
#include "start/ProgramLife.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/common/LoadingView.h"
#include "ui/common/TurnedPrice.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr float OpenIdSeconds = 3.0f;
constexpr float UntilOutsideIsDone = 0.75f;  // how far the progress bar is by then
constexpr float UntilAllHasStarted = 0.8f;

/// Runs one step of the start and logs its exceptions: one feature that can't start must not keep the player
/// from the others.
void Guarded(const char* name, const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& problem) {
        LogError(std::string("额外系统初始化异常 ") + name + ": " + problem.what());
    }
}

void UseServiceAddresses() {
    const ServiceAddresses& addresses = ServiceAddresses::Game();
    const auto orLocal = [](const std::string& address, const char* ending) {
        return address.empty() ? LocalServer::Address + std::string(ending) : address;
    };
    Http::AnswerLocally(LocalServer::Answer);
    RemoteSettingsClient::serviceAddress = orLocal(addresses.remoteSettings, "/");
    Network::serverUrl = orLocal(addresses.storage, "/");
    Globality::RankingServerUrl = orLocal(addresses.ranking, "");
}

void HearClick(Button& button) {
    TurnedPrice::NoteClick(button);
    if (button.clickSound > 0) SoundManager::Instance().PlayUISound(button.clickSound);
}

}  // namespace

void StartScene::Build(Scene& scene) {
    scene.Create("Main Camera").Add<Camera>();
    scene.Create("Start").Add<Start>();
}

void Start::OnCreate() {
    if (Languages::Codes().empty()) Languages::Load();
    Button::onAnyClick = HearClick;
    UseServiceAddresses();
    InitGameSvc();
}

// ---- The steps of the start

Routine Start::InitGameSvc() {
    Log("界面初始化---");
    GUIManager::Instance().Init();
    while (!HasTemplate(NameOf(UIName::LoadingView)))  // every change of a scene needs it
        co_await LoadingView::AskAboutDamage(ForgetUnreadableTemplates());
    AddLoadingView();
    Log("玩家数据初始化---");
    co_await LoadSave();
    TimerSvc::Instance();  // reads the clock in each frame before `ProgramLife` looks what has come meanwhile
    ProgramLife::Instance();
    Tools::SetLanguage();
    SoundManager::Instance().Init(SoundContainer::Game());

    IAPManager::Instance().SetGameReady(false);
    Guarded("services", [] { SDKManager::Instance().initSDK(); });
    Guarded("account", [this] { LoadData(); });
    Log("云控数据初始化---");
    (void)GameLoader::Instance().InitAsyncServce();
    const double giveUpAt = Time().realNow + OpenIdSeconds;
    co_await Until([this, giveUpAt] {
        return IsOutsideDone() || (GameLoader::Instance().IsNetDone() && Time().realNow >= giveUpAt);
    });
    isLoadDataOver = true;

    Guarded("remote settings", [this] { MatchRemoteSettings(); });
    co_await LoadTables();
    InitManagers();
    IAPManager::Instance().SetGameReady(true);

    delog::ColorLog(LogColor::Green, "[Start] DoLoadDataOver: 首次初始化异步服务完成");
    isWaitToJump = true;
    JumpScene();
    SocialManager::Instance().LogEvent("Game_Start");
    Guarded("handbook", HandBookViewMono::MatchHandBookMeetData);
}

bool Start::IsOutsideDone() const {
    return isLoadDataOver && GameLoader::Instance().IsNetDone();
}

/// Loads the save. While it can't be read, the player is told so and can try again: starting without it would
/// begin a new game.
Task<> Start::LoadSave() {
    while (!Preferences::IsUsable()) {
        Tools::SetLanguage();  // the device's language, as the player's choice is in the save
        co_await LoadingView::AskToRetry(
            Languages::Translate(Preferences::IsTaken() ? "Start_SaveTaken" : "Start_SaveOutOfReach"));
        Preferences::Reopen();
    }
    Guarded("save", [] { PlayerData::Instance().Init(); });
}

void Start::LoadData() {
    GameManager::Instance().hasLoginGoogle = SocialManager::Instance().MatchLoginState();
    const Ref<Start> self = this;
    SocialManager::Instance().GetOpenId([self](std::string openId) {
        if (!openId.empty())
            Network::openid = std::move(openId);  // also when the start has stopped waiting for it
        if (self) self->isLoadDataOver = true;
    });
}

void Start::MatchRemoteSettings() {
    GameManager& game = GameManager::Instance();
    if (RemoteSettings<RemoteSettingsData>::Instance().IsDone()) {
        GameLoader::Instance().RemoteSettingDone();
        game.MatchABControl();
    } else if (!game.abControlHasSet) {
        PlayerDataStruct& data = PlayerData::Instance().data;
        game.abControlHasSet = data.abHasLocalControl = true;
        game.abControl = data.abControl = 0;
    }
    Log(std::string("AB包配置_最终 ") + (game.abControl != 0 ? "B" : "A"));
    SocialManager::Instance().AnalyticsUserSet(game.abControl);
}

/// Loads the tables. The game can't run without them, so while some are missing, the player is told so and
/// can try again.
Task<> Start::LoadTables() {
    DataManager& tables = DataManager::Instance();
    tables.Init();
    while (!tables.MissingSheets().empty()) {
        std::vector<std::string> files;
        for (const std::string& sheet : tables.MissingSheets()) {
            files.push_back("tables/" + sheet + ".csv");
            LogError(files.back() + " lacks rows that the game needs");
        }
        co_await LoadingView::AskAboutDamage(files);
        TBDataManager read;
        read.Load();
        tables.Use(std::move(read));
    }
}

/// The clock has been read, and the tables are there. "Any order" stands where the others don't mind.
void Start::InitManagers() {
    PlayerData& player = PlayerData::Instance();
    // Any order: the first timed task would start it, too.
    TimerSvc::Instance().InitSvc();
    // All below trust that the save names only rows that there are.
    Guarded("save", [&] { player.ResetCache(); });
    // Listens before the new day reports a login.
    Guarded("achievements", AchievementSystem::Init);
    // Stands before all that wins something, as the board's turn does: gold and cards count for its missions.
    Guarded("daily missions", [] { DailyMissionManager::Instance().Init(); });
    // Any order: only `JumpScene` asks for it.
    MatchFirstRun();
    // Takes over the claims of older saves before the badges look for chests that can be opened.
    Guarded("collect stars", CollectStarSystem::FixCollectStarData);
    // Any order: whoever asks for a fund's record makes it.
    Guarded("growth fund", [] { GrowthFundSystem::Instance().Init(); });
    // Needs the remote settings, which say when seasons run.
    Guarded("battle pass", [] { BattlePassSystem::Instance().Init(); });
    // Any order: whoever asks for the idle time begins it.
    Guarded("idle rewards", AFKCalcBonus::Launch);

    // Stands before the new day, which makes an offer through it.
    Guarded("daily cycles", [] {
        if (DailyTimer* running = DailyTimer::FindInstance()) return running->ForceReset();
        CurrentScene().Create("DailyTimer").Add<DailyTimer>();
    });

    // What counts by the day begins here. All below that is daily reads the new counts.
    Guarded("new day", [&] { player.MatchDayData(); });
    // Needs the repaired save, from which it reckons the combat power.
    Guarded("ranking", [] { RankingSystem::Instance().Init(); });
    // Needs the repaired save, whose cards and purses it reports. Other events wait for this one.
    Guarded("purchases", [] { IAPLogDataMgr::Instance().Init(); });
    // Needs the new day, which hands out the board's missions.
    Guarded("board event", [] {
        MonopolyMissionMono::ResetMissions();
        MonopolyMissionMono::CheckMomopolyMissionAccomplish(MomopolyMissionDefine::Mission1);
        MonopolyMissionMono::CheckMissionStates();
    });
    // Needs the new day, which may be one more of the seven.
    Guarded("seven days", [] { NoobSevenDaysSystem::Instance().InitSystem(); });
    // Needs all above, whose rewards it points out.
    Guarded("badges", [] { RedDotRoot::Instance().Init(); });
    // The gems that it wins count for the seven days, which must listen by now.
    Guarded("board turn", BoardTurn::FinishInterrupted);
    // Needs the new day: letters with rewards last for some logins.
    Guarded("mail", [] { MailManager::Instance().Init(); });
    // Needs the mail box, into which it puts what wasn't claimed on the days before.
    Guarded("monthly rewards", [] { MonthlyCardSystem::Instance().CheckNotGetMonthlyReward(); });
}

void Start::MatchFirstRun() {
    PlayerData& player = PlayerData::Instance();
    if (player.data.hasGuide || player.data.missionProgress != -1) return;
    player.data.hasGuide = true;
    GameManager::Instance().needGuide = true;
    player.Save();
}

// ---- The loading page

void Start::AddLoadingView() {
    GUIManager::Instance().ShowUI<LoadingView>([this](LoadingView& page) {
        loadingView = &page;
        page.Show();
        UpdateProgress();
    });
}

Routine Start::UpdateProgress() {
    constexpr float speed = 0.25f;  // a second: full when the wait for the network ends
    float progress = 0.0f;
    while (!isWaitToJump) {
        const bool isOutsideDone = IsOutsideDone();
        if (isOutsideDone) progress = std::max(progress, UntilOutsideIsDone);
        progress = std::min(progress + speed * Time().realDelta,
                            isOutsideDone ? UntilAllHasStarted : UntilOutsideIsDone);
        loadingView->SetProgress(progress);
        co_await NextFrame();
    }
}

void Start::JumpScene() {
    GameManager& game = GameManager::Instance();
    SceneName next = SceneName::Menu;
    if (game.needGuide) {
        game.isGuide = true;
        game.gameMode = GameMode::Guide;
        game.mission = 1;
        next = SceneName::GameScene;
    }
    GameLoader::Instance().LoadScenePrg(
        next, loadingView.Get(), [] { GameManager::Instance().MatchRemote(); }, UntilAllHasStarted);
}
