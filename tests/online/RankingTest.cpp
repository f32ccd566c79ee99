/*
 * Tests the exchange with the ranking server: which results are sent and kept, how replies are
 * checked and stored, and what the ranking pages show of them. The fixture runs a real local
 * server on its own thread; it records requests in `asked` and answers with `reply`. Tests
 * therefore set `reply` first, start a push or pull, and wait with Await or AwaitAnswers before
 * they read `asked` or the save. Waiting stops game time, so timeouts count only where a test runs
 * the time itself. The page fixtures add opening a page and finding its rows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>

#include "core/Tools.h"
#include "core/remote/RemoteSettings.h"
#include "core/remote/Version.h"
#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "meta/campaign/Campaign.h"
#include "online/ranking/RankingSystem.h"
#include "online/ranking/pages/FightRankingPanel.h"
#include "online/ranking/pages/RankingTrapInfo.h"
#include "services/facade/SocialManager.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "tests/TestServices.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

namespace {

/// A player who is signed in, and a ranking server that answers `reply`.
class Ranking : public testing::Test {
protected:
    Ranking() {
        game.BeginPlaying();
        GUIManager::Instance().Init();
        AcceptRemoteConfig({});
        GameManager::Instance().hasLoginGoogle = true;
        Globality::RankingServerUrl = server.url;
        Network::openid = "me";
    }
    ~Ranking() override {
        // Both values are static and would otherwise leave later tests signed in to a server that
        // is gone.
        Globality::RankingServerUrl.clear();
        Network::openid.clear();
    }

    /// Runs frames until the task is done. Game time stands still, so that a slow machine doesn't run into a
    /// timeout.
    template <class Result>
    decltype(auto) Await(const Task<Result>& task) {
        Time().SetScale(0.0f);
        // The limit makes a task that never ends fail the check below instead of hanging the test.
        // The sleep of a millisecond gives the server's thread time to answer.
        for (int frame = 0; frame < 5000 && !task.IsDone(); ++frame) {
            game.RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        Time().SetScale(1.0f);
        EXPECT_TRUE(task.IsDone());
        // decltype(auto) passes on a reference if Result gives one. It then lives no longer than
        // the task, so callers that pass a temporary use the result in the same expression.
        return task.Result();
    }
    void Win(int star, std::int64_t passTime) {
        ChapterRankingPush push;
        push.level = 11001;
        push.star = star;
        push.passTime = passTime;
        Await(RankingSystem::Instance().PushChapterRankingProcess(push));
    }

    static ChallengeRankingPush EndlessRun(int difficulty, std::int64_t score) {
        ChallengeRankingPush push;
        push.difficulty = difficulty;
        push.score = score;
        push.kill = 300;
        push.win = true;
        push.survival = 25;
        return push;
    }
    /// Runs frames until no new request has come for a while.
    void AwaitAnswers() {
        Time().SetScale(0.0f);
        // Counts frames in a row without a new request and stops at 150. `before` starts at -1, so
        // the first frame can't count as quiet, and a request that follows from an earlier answer
        // starts the count again.
        for (int quiet = 0, frame = 0, before = -1; quiet < 150 && frame < 5000; ++frame) {
            game.RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            quiet = std::exchange(before, questions) == questions ? quiet + 1 : 0;
        }
        // Callers that stopped time beforehand get it back running at normal speed.
        Time().SetScale(1.0f);
    }
    long TimesAsked(const std::string& operation) const {
        return std::ranges::count_if(asked, [&](const std::string& question) {
            // The path of a request ends right before " HTTP", so an operation whose name merely
            // begins with the given word isn't counted.
            return question.find(operation + " HTTP") != question.npos;
        });
    }

    // Written by the server's thread while AwaitAnswers reads it on the test's thread, hence
    // atomic.
    std::atomic<int> questions = 0;
    // The server's thread only uses these two between a request and its answer.
    std::string reply = R"({"result":"OK"})";
    std::vector<std::string> asked;

    // Declared after the members it uses, so they exist before its thread starts and outlast it.
    // An empty `reply` is returned without the HTTP wrapping of Ok, which leaves the game without
    // a usable answer until it gives up.
    TestServer server{[this](const std::string& question) {
        asked.push_back(question);
        ++questions;
        return reply.empty() ? reply : TestServer::Ok(reply);
    }};
    TestGame game;
    PlayerDataStruct& data = PlayerData::Instance().data;
};

class RankingPage : public Ranking {
protected:
    /// Opens the first level's ranking and waits for the answer.
    Object& Open() {
        ChapterConfirmView::Open(Campaign::GetNextLevel());
        game.RunFrames(3);
        Object& page = *GUIManager::Instance().GetUI(UIName::ChapterConfirmView);
        page.FindBelow("tab_ranking")->Find<Toggle>()->SetOn(true);
        // Switching the tab gives no task to wait for, so the test pulls the same level's ranking
        // itself. The two frames afterwards let the page draw it.
        Await(RankingSystem::Instance().PullChapterRanking(11001));
        game.RunFrames(2);
        return *page.FindBelow("levelRankingPanel");
    }
    static std::string TextOf(const Object& row, std::string_view name) {
        return row.FindBelow(name)->Find<Text>()->GetText();
    }
    static Object& RowOf(const Object& panel, std::size_t index) {
        return *panel.FindBelow("rankRoot")->Find<ListView>()->FindCell(static_cast<int>(index));
    }
};

class FightRankingPage : public RankingPage {
protected:
    /// Sets up twenty players, the same in both rankings, none of them with a hero.
    FightRankingPage() {
        // The rows carry the fields of both rankings and values that a server shouldn't send, such
        // as markup as a name, a negative head, grade 99 and difficulty -3. The pages have to cope
        // with them.
        Json rows = Json::array();
        for (int rank = 1; rank <= 20; ++rank) {
            rows.push_back({{"playerName", rank == 4 ? "<size=900>" : "P" + std::to_string(rank)},
                            {"ranking", rank},
                            {"headId", -7},
                            {"fighting", 1'000'000'000},
                            {"highTraps", {{{"Id", 2}, {"quality", 99}}}},
                            {"difficulty", -3},
                            {"score", 1234},
                            {"kill", 77}});
        }
        // One reply holds the same rows under both keys, so it serves whichever ranking is asked
        // for.
        reply = Json{{"fightRankings", rows}, {"rankings", rows}}.dump();
    }
    Object& Open() {
        FightRankingPanel::Open(FightRankingPanel::RankingType::Fight);
        // Time has to stand still before the first frames, in which the page already sends its
        // request. AwaitAnswers starts it again.
        Time().SetScale(0.0f);
        game.RunFrames(3);
        AwaitAnswers();
        return *GUIManager::Instance().GetUI(UIName::FightRankingPanel);
    }
    static ListView& ListOf(const Object& page) { return *page.FindBelow("rankingRoot")->Find<ListView>(); }
    static void Choose(const Object& page, std::string_view tab) {
        page.FindBelow(tab)->Find<Toggle>()->SetOn(true);
    }
};

}  // namespace

TEST_F(Ranking, HearsOfAWonLevelOnlyWhatIsBetterThanWhatItHas) {
    data.playerName = "Mira";
    data.isCheat = true;
    struct Step {
        int star;
        std::int64_t passTime;
        const char* reply;
        std::size_t asked;  // requests so far
        int starKept;
    };
    // "ok" in small letters and "[]" don't count as success, so nothing is kept and the same
    // result goes out again. After "OK" an equal one isn't sent. More stars win even with a slower
    // time, and with equal stars 90'001 loses to 90'000. Results without stars or without a time
    // are not sent.
    const Step steps[] = {
        {2, 60'000, R"({"result":"ok"})", 1, 0}, {2, 60'000, "[]", 2, 0},
        {2, 60'000, R"({"result":"OK"})", 3, 2}, {2, 60'000, R"({"result":"OK"})", 3, 2},
        {3, 90'000, R"({"result":"OK"})", 4, 3}, {3, 90'001, R"({"result":"OK"})", 4, 3},
        {0, 10'000, R"({"result":"OK"})", 4, 3}, {3, 0, R"({"result":"OK"})", 4, 3},
    };
    for (const Step& step : steps) {
        reply = step.reply;
        Win(step.star, step.passTime);
        EXPECT_EQ(asked.size(), step.asked) << step.star << " stars in " << step.passTime;
        const ChapterRankingData* kept = data.rankingData.chapterRankingDic.Find(11001);
        EXPECT_EQ(kept ? kept->star : 0, step.starKept) << step.star << " stars in " << step.passTime;
    }
    EXPECT_THAT(asked.front(), HasSubstr("POST /vendrel/ranking/setUserLevelInfo HTTP"));
    EXPECT_THAT(asked.front(), HasSubstr("Content-Type: application/json;charset=utf-8\r\n"));
    // A smaller `sorting` is better: each star short of three adds 100'000'000 to the time, so two
    // stars in 60'000 give 100'060'000. The message is compared as text, so the order of its
    // fields counts too.
    EXPECT_THAT(asked.front(),
                EndsWith(R"({"playerName":"Mira","playerId":"me","version":")" + data.version +
                         R"(","isCheat":true,"headId":16601,"frameId":16801,"level":11001,"star":2,)"
                         R"("passTime":60000,"sorting":100060000,"usedRole":{"Id":0,"level":1},"usedTraps":[)"
                         R"({"Id":0,"level":1,"quality":0},{"Id":1,"level":1,"quality":0},)"
                         R"({"Id":2,"level":1,"quality":0}]})"));
}

TEST_F(Ranking, HearsNothingOfWhoIsNotSignedIn) {
    GameManager::Instance().hasLoginGoogle = false;
    Win(3, 60'000);
    EXPECT_TRUE(asked.empty());
}

TEST_F(Ranking, FindsWhatIsPublishedForThisVersionOnThisDevice) {
    const std::string version(GameVersion), device(GameManager::MatchDevice());
    RemoteSettingsData remote;
    // The first entry fails by its device and the second by its version. Just the third matches in
    // both, and its forceJump shows that it was the one found.
    remote.remote_Globality.versionConfigs = {{version, "Toaster"}, {"0.1", device}, {version, device, true}};
    AcceptRemoteConfig(remote);
    EXPECT_TRUE(RankingSystem::GetCurVersionConfig()->forceJump);
    AcceptRemoteConfig({});
    EXPECT_FALSE(RankingSystem::GetCurVersionConfig());
}

TEST_F(Ranking, IsFetchedOnceAndAgainWhenItIsOld) {
    const auto isThere = [this] {
        return Await(RankingSystem::Instance().PullChapterRanking(11001)).has_value();
    };
    // In turn: no JSON, no object, no list, null for a list, a rank that is a text, and a row that
    // is no object. One bad row spoils the whole reply.
    for (const char* broken :
         {"<html>", "[1]", "{}", R"({"chapterRankings":null})",
          R"({"chapterRankings":[{"ranking":"first"}]})", R"({"chapterRankings":[7]})"}) {
        reply = broken;
        EXPECT_FALSE(isThere()) << broken;
    }
    asked.clear();
    // An empty list is a proper answer, so it is kept, and the second call is served without a
    // request.
    reply = R"({"chapterRankings":[]})";
    EXPECT_TRUE(isThere());
    EXPECT_TRUE(isThere());
    EXPECT_EQ(asked.size(), 1u);
    // At four times the speed, 151 seconds make 604, after which the kept ranking is too old and
    // is fetched again.
    Time().SetScale(4.0f);
    game.RunSeconds(151.0f);
    EXPECT_TRUE(isThere());
    EXPECT_EQ(asked.size(), 2u);

    // The accepted push discards the kept ranking, so the next pull asks the server, whose reply
    // now holds no list.
    reply = R"({"result":"OK"})";
    Win(3, 60'000);
    EXPECT_FALSE(isThere()) << "the player's own place has changed";
    Globality::RankingServerUrl.clear();
    EXPECT_FALSE(isThere());
    // Two pulls from above, the push and the pull after it make four. Without a server address the
    // last pull ends without a request.
    EXPECT_EQ(asked.size(), 4u);
}

TEST_F(Ranking, IsGivenUpAfterFiveSecondsOfTheGame) {
    // With no reply the task can end only by its timeout. The test runs the seconds itself, since
    // Await would stop the time that is being measured.
    reply.clear();
    const auto pull = RankingSystem::Instance().PullChapterRanking(11001);
    game.RunSeconds(4.9f);
    EXPECT_FALSE(pull.IsDone());
    game.RunSeconds(0.2f);
    ASSERT_TRUE(pull.IsDone());
    EXPECT_FALSE(pull.Result());
}

TEST(RankingReply, LosesWhatTheGameCannotShow) {
    // Each row has a name of 16 characters, one too many, a rank below zero, a hero that doesn't
    // exist, and traps at the limits: -1 and TrapTypeCount are the nearest ids outside the valid
    // range.
    const std::string row =
        R"({"playerName":"九尾の狐九尾の狐九尾の狐九尾の狐","ranking":-1,"usedRole":{"Id":2147483647},)"
        R"("usedTraps":[{"Id":3},{"Id":-1},{"Id":)" +
        std::to_string(TrapTypeCount) + "}]}";
    std::string rows = row;
    for (int i = 0; i < 200; ++i)
        rows += "," + row;
    const auto response = ReadChapterRanking(R"({"chapterRankings":[)" + rows + "]}");
    ASSERT_TRUE(response);
    // Of the 201 rows the first 100 are kept. The checks use the last of them, so the clean-up has
    // to reach the end of the list.
    EXPECT_EQ(response->chapterRankings.size(), 100u);
    const ChapterRankingPull& last = response->chapterRankings.back();
    EXPECT_EQ(last.playerName, "九尾の狐九尾の狐九尾の狐九尾の");
    // A rank below zero becomes 0, whereas an unknown hero or trap is left out and the rest of the
    // row stays.
    EXPECT_EQ(last.ranking, 0);
    EXPECT_FALSE(last.usedRole);
    EXPECT_THAT(*last.usedTraps, ElementsAre(UsedTrapData{3}));
}

TEST_F(RankingPage, ShowsTheBestAndThePlayerAsHeIsKnownHere) {
    data.playerName = "Mira";
    // The player's own record on this device: level 11001 with two stars in 65'432 milliseconds.
    // The reply has no selfRanking, so the page's own row has to be filled from here.
    data.rankingData.chapterRankingDic[11001] = {11001, 2, 65'432, true, {}, {{0, 1, 0}}};
    reply = R"({"selfRanking":null,"chapterRankings":[
        {"playerId":"me","playerName":"Old name","ranking":1,"passTime":6000000,"usedTraps":[{"Id":0}]},
        {"playerId":"you","playerName":"<b>You","ranking":4,"star":1,"passTime":-5}]})";
    const Object& panel = Open();
    const Object& first = RowOf(panel, 0);
    const Object& second = RowOf(panel, 1);
    // The row's playerId is the player's own openid, so the name in the save replaces the outdated
    // one from the server.
    EXPECT_EQ(TextOf(first, "txt_name"), "Mira");
    // 6'000'000 milliseconds are 100 minutes, which are not turned into hours. The negative time
    // of the second row is shown as zero.
    EXPECT_EQ(TextOf(first, "txt_passTime"), "100:00.00");
    EXPECT_EQ(TextOf(second, "txt_ranking"), "4");
    EXPECT_EQ(TextOf(second, "txt_passTime"), "00:00.00");
    const Object& own = *panel.FindBelow("selfLevelRanking");
    EXPECT_EQ(TextOf(own, "txt_ranking"), Languages::Translate("Ranking_NoRecord"));
    // 65'432 milliseconds are 1 minute and 5.432 seconds; the last digit is cut off.
    EXPECT_EQ(TextOf(own, "txt_passTime"), "01:05.43");

    const Object& detail = *panel.FindInParents<ChapterConfirmView>()->GetObject().FindBelow("rankingDesc");
    second.Find<Button>()->Click();
    EXPECT_FALSE(detail.IsActive()) << "nobody knows his traps";
    for (const Object* row : {&first, &own}) {
        row->Find<Button>()->Click();
        EXPECT_TRUE(detail.IsActive());
        // Hidden again so that the next round can't pass on a panel that the first click left
        // open.
        detail.Find<RankingDesc>()->Hide();
    }
}

TEST_F(RankingPage, DrawsAStrangersTrapAtLevelOneAtLeast) {
    Object& cell = Instantiate("RankingTrapInfo");
    cell.Get<RankingTrapInfo>().SetDescInfo({3, 0});
    EXPECT_EQ(TextOf(cell, "txt_level"), Tools::FormatLevel(1));
}

TEST_F(RankingPage, IsOnlyForPlayersWhoSignIn) {
    TestServices services;
    reply = R"({"chapterRankings":[]})";
    for (const auto& [state, isShown] : {std::pair{-1, false}, std::pair{3, false}, std::pair{1, true}}) {
        // Opening the page may sign the player in, so every round has to start signed out.
        GameManager::Instance().hasLoginGoogle = false;
        // What the sign-in will report. Of these states 1 alone counts as signed in; after the
        // others the page opens without the player's own row, and the waiting view must be closed
        // in each case.
        services.plugin.binding = ToJsonText(ConnectGoogleData{state, "me"});
        const Object& panel = Open();
        EXPECT_EQ(GameManager::Instance().hasLoginGoogle, isShown) << state;
        EXPECT_EQ(panel.FindBelow("selfLevelRanking")->IsActive(), isShown) << state;
        EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::WaitView)) << state;
    }
}

TEST_F(Ranking, HearsOfTheBestEndlessRunAndLaterOfOneThatDidNotArrive) {
    RankingSystem& rankings = RankingSystem::Instance();
    Await(rankings.PushChallengeRankingProcess(EndlessRun(2, 123'456)));
    // The numbers in `sortingString` are padded with zeros to fixed widths, so comparing texts
    // gives the same order as comparing numbers: difficulty, score, kills, win, survival. The
    // player's id follows after the "#".
    EXPECT_THAT(asked.back(),
                EndsWith(R"("sorting":10000123456,"sortingString":"000002|0000123456|00000300|1|000025#me",)"
                         R"("difficulty":2,"score":123456,"kill":300,"win":true,"survival":25,)"
                         R"("preSurvival":0,"second":0})"));
    Await(rankings.PushChallengeRankingProcess(EndlessRun(2, 123'456)));
    // Difficulty comes before score, so even 99'000'000'000 points at difficulty 1 don't beat the
    // run at 2.
    Await(rankings.PushChallengeRankingProcess(EndlessRun(1, 99'000'000'000)));
    EXPECT_EQ(asked.size(), 1u) << "neither is better";

    reply = "{}";
    // Better than the kept run, but the reply isn't "OK", so the record stays at difficulty 2 for
    // now.
    Await(rankings.PushChallengeRankingProcess(EndlessRun(3, 1)));
    EXPECT_EQ(data.rankingData.highestChallengeRankingData.difficulty, 2);
    reply = R"({"result":"OK"})";
    // The run that failed to arrive is remembered, and Init sends it again. With the server
    // answering properly it becomes the record.
    rankings.Init();
    AwaitAnswers();
    EXPECT_EQ(data.rankingData.highestChallengeRankingData.difficulty, 3);
    EXPECT_GT(data.rankingData.highestChallengeRankingData.score, 1) << "it is scored anew";
}

TEST_F(Ranking, KeepsTheBetterOfTwoResultsThatAreUnderWay) {
    RankingSystem& rankings = RankingSystem::Instance();
    // Both rounds start their pushes without running a frame, so the weaker result sets out before
    // the better one has been confirmed.
    for (const auto& [star, passTime] : {std::pair{3, 65'432}, std::pair{2, 30'000}}) {
        ChapterRankingPush push;
        push.level = 11001;
        push.star = star;
        push.passTime = passTime;
        (void)rankings.PushChapterRankingProcess(push);
        (void)rankings.PushChallengeRankingProcess(EndlessRun(star, 1));
    }
    AwaitAnswers();
    // The order of arrival is open and the endless runs are among the requests, so the test asks
    // just that both level results came. Three stars add nothing to the time, two stars add
    // 100'000'000.
    EXPECT_THAT(asked, testing::IsSupersetOf(
                           {HasSubstr(R"("sorting":65432,)"), HasSubstr(R"("sorting":100030000,)")}));
    // The later answer for two stars must not overwrite the three, whichever of them arrives
    // first.
    EXPECT_EQ(data.rankingData.chapterRankingDic[11001].star, 3);
    EXPECT_EQ(data.rankingData.highestChallengeRankingData.difficulty, 3);
}

TEST_F(Ranking, HearsOfCombatPowerAtTheStartAndThenOfItsChanges) {
    const auto tenMinutesLater = [this] {
        // Sets the clock forward at once by a little more than ten minutes, because AwaitAnswers
        // stops time and no cycle would come due in it.
        Time().now += 601.0;
        AwaitAnswers();
        return TimesAsked("setUserInfo");
    };
    // Each start sends the combat power once, even though it is the same as before, while the user
    // name goes out at the first start alone.
    for (int start = 1; start <= 2; ++start) {
        game.PassTime(2000.0);
        RankingSystem::Instance().Init();
        AwaitAnswers();
        EXPECT_EQ(TimesAsked("setUserInfo"), start);
    }
    EXPECT_EQ(TimesAsked("updateUserName"), 1);
    EXPECT_EQ(data.curFightVlue, RankingSystem::CombatPower());
    // The cycle has come due, but the power is unchanged, so nothing is sent. Raising talentCost
    // changes it and leads to exactly one more request.
    EXPECT_EQ(tenMinutesLater(), 2);
    ++data.talentCost;
    EXPECT_EQ(tenMinutesLater(), 3) << "the second start has begun no second cycle";
}

TEST_F(FightRankingPage, PutsThreeOnThePodiumAndKeepsWhatItHasFetched) {
    const Object& page = Open();
    const Object& podium = *page.FindBelow("rankingTop");
    EXPECT_EQ(TextOf(podium.Child(2), "txt_name"), "P3");
    // Three of the twenty players stand on the podium, so 17 remain for the list, and its first
    // cell shows rank 4.
    EXPECT_EQ(ListOf(page).Count(), 17);
    const Object& fourth = *ListOf(page).FindCell(0);
    EXPECT_EQ(TextOf(fourth, "txt_name"), "<size=900>");
    EXPECT_TRUE(fourth.FindBelow("txt_name")->Find<Text>()->style.isPlain);
    // A billion is more than the display has room for, so it is shown as the highest value, 99.9m.
    EXPECT_EQ(TextOf(fourth, "txt_fight"), "99.9m");
    fourth.FindBelow("btn_info")->Find<Button>()->Click();
    EXPECT_TRUE(page.FindBelow("rankingDesc")->IsActive());
    const Object& own = *page.FindBelow("selfRanking");
    EXPECT_EQ(TextOf(own, "txt_ranking"), Languages::Translate("Ranking_NoRecord"));
    EXPECT_EQ(TextOf(own, "txt_fight"), std::to_string(RankingSystem::CombatPower()));

    Choose(page, "tab_challenge");
    EXPECT_FALSE(own.IsActive()) << "it still holds the other ranking's";
    AwaitAnswers();
    // The difficulty of -3 in the reply is shown as stage 1, the lowest there is.
    EXPECT_EQ(TextOf(podium.Child(0), "txt_stage"), "1");
    podium.Child(0).FindBelow("btn_info")->Find<Button>()->Click();
    EXPECT_EQ(TextOf(*page.FindBelow("rankingDescChallenge"), "txt_info"), "77");
    Choose(page, "tab_fight");
    EXPECT_EQ(ListOf(page).Count(), 17);
    // One request for each ranking. Returning to the first tab shows the kept rows without asking
    // again.
    EXPECT_EQ(asked.size(), 2u);
}

TEST_F(FightRankingPage, HasWhoSignsInBeforeItAsksAgain) {
    TestServices services;
    services.plugin.binding = ToJsonText(ConnectGoogleData{1, "me"});
    GameManager::Instance().hasLoginGoogle = false;
    // This reply serves both requests that follow the sign-in: "OK" confirms the push, and the
    // empty list answers the pull.
    reply = R"({"result":"OK","fightRankings":[]})";
    const Object& page = Open();
    EXPECT_EQ(TextOf(page, "txt_nobody"), Languages::Translate("Ranking_NobodyYet"));
    asked.clear();
    page.FindBelow("TigBindGoogleBtn")->Find<Button>()->Click();
    AwaitAnswers();
    ASSERT_GE(asked.size(), 2u);
    // The player's own data has to arrive before the ranking is fetched, or the new list would not
    // yet include them.
    EXPECT_THAT(asked.front(), HasSubstr("setUserInfo HTTP"));
    EXPECT_EQ(TimesAsked("getUserInfo"), 1);
    // The text for an empty list differs once the player is signed in.
    EXPECT_EQ(TextOf(page, "txt_nobody"), Languages::Translate("Ranking_NobodyHere"));
}

TEST_F(FightRankingPage, DropsTheReplyForATabThatWasLeft) {
    const Object& page = Open();
    // No frame runs between the two choices, so the reply to the first finds its tab already left.
    Choose(page, "tab_challenge");
    Choose(page, "tab_fight");
    AwaitAnswers();
    EXPECT_TRUE(page.FindBelow("selfRanking")->FindBelow("fightValueItem")->IsActive());
    // The late reply isn't stored either, so coming back to the tab later fetches the ranking
    // anew.
    EXPECT_TRUE(RankingSystem::Instance().KeptChallengeRanking().rows.empty());
    EXPECT_FALSE(GUIManager::Instance().FindLatestTip()) << "the player knows what they have left";
}

TEST_F(FightRankingPage, EndsInATipWhenTheReplyIsNoRanking) {
    // A ranking cut off after 500 characters, brackets nested 100'000 deep, an object without a
    // list, and a very long text in place of the list. The first is taken from the fixture's
    // `reply` before the loop overwrites it.
    for (const std::string& broken : {reply.substr(0, 500), std::string(100'000, '['), std::string("{}"),
                                      R"({"fightRankings":")" + std::string(2'000'000, 'x') + "\"}"}) {
        reply = broken;
        // Sets the interface up anew, so that a tip or page from the round before can't satisfy
        // the checks.
        GUIManager::Instance().Init();
        const Object& page = Open();
        // Waits for the fight ranking by a pull of its own, and the frames after it let the page
        // react to the failure.
        Await(RankingSystem::Instance().PullFightRanking(1, {}));
        game.RunFrames(3);
        EXPECT_EQ(ListOf(page).Count(), 0);
        EXPECT_FALSE(page.FindBelow("selfRanking")->IsActive());
        EXPECT_TRUE(GUIManager::Instance().FindLatestTip());
    }
}
