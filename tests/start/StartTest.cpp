#include "start/Start.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <sys/resource.h>
#include <sys/wait.h>
#include <csignal>
#include <filesystem>
#include <fstream>

#include "core/boot/GameLoader.h"
#include "core/remote/RemoteSettings.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

class GameStart : public testing::Test {
protected:
    /// Starts the game and gives the seconds until the next scene. Checks that the loading bar never moves
    /// back.
    float RunToNextScene() {
        OpenScene("Start");
        float seconds = 0.0f, shown = 0.0f;
        for (; ActiveSceneName() == "Start" && seconds < 20.0f; seconds += 1.0f / 60.0f) {
            game.RunFrames(1);
            const Object* page =
                ActiveSceneName() == "Start" ? GUIManager::Instance().GetUI(UIName::LoadingView) : nullptr;
            if (!page) continue;
            const float width = page->FindBelow("bar")->Rect()->Width();
            EXPECT_GE(width, shown);
            shown = width;
        }
        return seconds;
    }

    /// Gives the question that the game asks; an empty text when there is none.
    static std::string Question() {
        if (!UIManager::Instance().IsOpen(UIName::ConfirmView)) return "";
        return GUIManager::Instance()
            .GetUI(UIName::ConfirmView)
            ->FindBelow("txt_info")
            ->Find<Text>()
            ->GetText();
    }

    void TryAgain() {
        GUIManager::Instance().GetUI(UIName::ConfirmView)->FindBelow("confirmBtn")->Find<Button>()->Click();
        game.RunSeconds(5.0f);
    }

    TestGame game;
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("pegs-start-" + std::to_string(getpid()));
};

struct WithoutANetwork {
    WithoutANetwork() { ServiceAddresses::Game().remoteSettings = "http://127.0.0.1:1/"; }
    ~WithoutANetwork() { ServiceAddresses::Game().remoteSettings.clear(); }
};

}  // namespace

TEST_F(GameStart, LeadsToTheMenuInGroupAWithoutANetwork) {
    const WithoutANetwork offline;
    PlayerData::Instance().Init();
    GuideView::SkipLessons();
    EXPECT_LT(RunToNextScene(), 4.0f);
    EXPECT_EQ(ActiveSceneName(), "Menu");
    EXPECT_EQ(GameManager::Instance().abControl, 0);
    EXPECT_EQ(RemoteConfig(), nullptr);
    EXPECT_NE(Network::openid, "") << "the copies of the save go by it";

    const DailyTimer* daily = DailyTimer::FindInstance();
    ASSERT_TRUE(daily);
    RunToNextScene();  // a save from the cloud also leads through this scene again
    EXPECT_EQ(ActiveSceneName(), "Menu");
    EXPECT_EQ(DailyTimer::FindInstance(), daily);
}

TEST_F(GameStart, LeadsANewPlayerIntoTheTutorialOnce) {
    RunToNextScene();
    EXPECT_EQ(ActiveSceneName(), "GameScene");
    EXPECT_EQ(GameManager::Instance().gameMode, GameMode::Guide);
    EXPECT_TRUE(PlayerData::Instance().data.hasGuide);
    GameManager::Instance().GuideOver();
    RunToNextScene();
    EXPECT_EQ(ActiveSceneName(), "Menu");
}

TEST_F(GameStart, WaitsForASaveThatIsOutOfReach) {
    std::ofstream(folder) << "no folder";
    ExpectedErrors::Expect("unable to open database file");
    Preferences::Open(folder / "save.sqlite");
    OpenScene("Start");
    game.RunSeconds(5.0f);
    EXPECT_EQ(ActiveSceneName(), "Start") << "the player would begin anew";

    std::filesystem::remove(folder);
    TryAgain();
    EXPECT_EQ(ActiveSceneName(), "GameScene");
    EXPECT_TRUE(std::filesystem::exists(folder / "save.sqlite"));
    Preferences::Close();
    std::filesystem::remove_all(folder);
}

TEST_F(GameStart, WaitsWhileAnotherProgramHasTheSave) {
    int pipeEnds[2];
    ASSERT_EQ(pipe(pipeEnds), 0);
    const pid_t other = fork();
    if (other == 0) {
        Preferences::Open(folder / "save.sqlite");
        Preferences::SetInt("won", 3);
        if (Preferences::Flush() && write(pipeEnds[1], "!", 1) == 1) sleep(60);
        _exit(1);
    }
    close(pipeEnds[1]);
    char ready = 0;
    ASSERT_EQ(read(pipeEnds[0], &ready, 1), 1);
    close(pipeEnds[0]);
    Preferences::Open(folder / "save.sqlite");
    OpenScene("Start");
    game.RunSeconds(1.0f);
    EXPECT_THAT(Question(), testing::HasSubstr("running already"));

    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    TryAgain();
    EXPECT_EQ(ActiveSceneName(), "GameScene");
    EXPECT_EQ(Preferences::GetInt("won"), 3);
    Preferences::Close();
    std::filesystem::remove_all(folder);
}

TEST_F(GameStart, ASaveThatTheDiskRefusesIsToldAndWrittenLater) {
    Preferences::Open(folder / "save.sqlite");
    RunToNextScene();
    game.RunSeconds(1.0f);
    rlimit roomy{};
    getrlimit(RLIMIT_FSIZE, &roomy);
    const rlimit full{0, roomy.rlim_max};
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    ExpectedErrors::Expect("cannot write");
    PlayerData::Instance().data.gold = 4711;
    PlayerData::Instance().SaveNow();
    game.RunSeconds(0.5f);
    const std::string question = Question();
    setrlimit(RLIMIT_FSIZE, &roomy);
    std::signal(SIGXFSZ, handler);
    EXPECT_THAT(question, testing::HasSubstr("can't be saved"));

    for (int waited = 0; Preferences::IsFailing() && waited < 200; ++waited)
        usleep(50'000);
    EXPECT_FALSE(Preferences::IsFailing()) << "it tries again by itself";
    Preferences::Reopen();
    EXPECT_THAT(Preferences::GetText("PLAYER_DATA"), testing::HasSubstr("\"gold\":4711"));
    Preferences::Close();
    std::filesystem::remove_all(folder);
}

TEST_F(GameStart, EndsOnAPageThatNamesABrokenSheet) {
    TBDataManager tables([](std::string_view address) {
        return LoadText(address) +
               (address == "tables/Chapter.csv" || address == "tables/WeChatBuy.csv" ? "x\n" : "");
    });
    ExpectedErrors::Expect("[Tabulon]");
    ExpectedErrors::Expect("tables/Chapter.csv lacks rows");
    tables.Load();
    DataManager::Instance().Use(std::move(tables));
    OpenScene("Start");
    game.RunSeconds(5.0f);
    EXPECT_THAT(Question(), testing::HasSubstr("damaged: tables/Chapter.csv."));
    TryAgain();
    EXPECT_EQ(ActiveSceneName(), "GameScene");
}

TEST_F(GameStart, UsesTheLastRemoteSettingsWithoutANetwork) {
    const WithoutANetwork offline;
    Preferences::SetText(
        "RemoteSettings_RemoteSettingsData",
        R"({"gameLimit":{"role_maxLv":60},"remote_Globality":{"chainPath":"http://unsafe.example"}})");
    RunToNextScene();
    ASSERT_TRUE(RemoteConfig());
    EXPECT_EQ(RemoteConfig()->gameLimit.role_maxLv, 60);
    EXPECT_EQ(RemoteConfig()->gameLimit.card_maxLv, 100);
    EXPECT_EQ(RemoteConfig()->remote_Globality.chainPath, "");
}

TEST_F(GameStart, TakesUnreadableRemoteSettingsForNone) {
    const WithoutANetwork offline;
    Preferences::SetText("RemoteSettings_RemoteSettingsData", R"({"gameLimit": 7)");
    RunToNextScene();
    EXPECT_EQ(ActiveSceneName(), "GameScene");
    EXPECT_EQ(RemoteConfig(), nullptr);
}

TEST_F(GameStart, ABrokenSceneLeadsBackToTheMenu) {
    const SceneBuilder real = AddScene("GameScene", [](Scene&) { throw std::runtime_error("no map"); });
    ExpectedErrors::Expect("scene GameScene: no map");
    std::string loadedIn;
    GameLoader::Instance().LoadScenePrg(SceneName::GameScene, nullptr, [&] { loadedIn = ActiveSceneName(); });
    game.RunFrames(5);
    EXPECT_EQ(loadedIn, "Menu");
    AddScene("GameScene", real);
}
