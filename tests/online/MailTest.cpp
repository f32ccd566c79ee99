/*
 * Runs the mail box against a mail service that is answered in process: which mails and rewards
 * are taken in, and how mails are claimed, redeemed, deleted and aged out. Tests put the service's
 * answer into `remote` and call Load, which fetches it into the box. `mails` refers to the box's
 * own list, so assigning to it replaces the stored mails. Ages are measured from the test game's
 * start, and the tests of expiry then move the clock.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "engine/scene/Scene.h"
#include "engine/system/Http.h"
#include "engine/system/Preferences.h"
#include "engine/ui/ListView.h"
#include "online/mail/MailActions.h"
#include "online/mail/MailBoxPopup.h"
#include "online/mail/MailManager.h"
#include "online/mail/MailRemoteSettings.h"
#include "online/mail/VideoMailControler.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestPlayer.h"
#include "tests/TestServices.h"
#include "ui/pages/GUIManager.h"

namespace {

/// A player, and a mail service that answers everybody with `remote`.
class Mail : public testing::Test {
protected:
    Mail() {
        // `remote` is static, because the answering lambda captures nothing, so it outlives a test
        // and has to be emptied for the next one.
        remote = Json::object();
        RemoteSettingsClient::serviceAddress = "local://mail/";
        Http::AnswerLocally([](const HttpRequest&) {
            return HttpReply{200, Json{{"content", {{"bannerConfig", remote}}}}.dump()};
        });
    }
    ~Mail() override { RemoteSettingsClient::serviceAddress.clear(); }

    // The id is the sending time as a whole number of milliseconds, and the mail's age is read
    // from it. Two calls with the same `daysAgo` therefore give the same id. With `gold` 0 the
    // mail is a letter without rewards.
    static MailConfig Written(double daysAgo, int gold = 100) {
        MailConfig mail;
        mail.id = std::to_string(static_cast<std::int64_t>(TestGame::Start - daysAgo * TestGame::Day));
        if (gold != 0) mail.items = {{ShowRewardType::Gold, 0, gold}};
        return mail;
    }
    /// Returns whether the service's mails were received.
    bool Load() {
        // Stays empty until one of the callbacks has run. If neither runs within the three frames,
        // value() throws and the test fails instead of taking silence for an answer.
        std::optional<bool> isLoaded;
        box.LoadData([&] { isLoaded = true; }, [&] { isLoaded = false; });
        player.scene.RunFrames(3);
        return isLoaded.value();
    }
    void Pass(double minutes) {
        player.scene.PassTime(minutes * 60'000.0);
        // PassTime counts in milliseconds but realNow in seconds, and both clocks have to move by
        // the same span. The frames afterwards let the running code notice the new time.
        Time().realNow += minutes * 60.0;
        player.scene.RunSeconds(1.1f);
    }

    static inline Json remote;
    TestPlayer player;
    MailManager& box = MailManager::Instance();
    std::vector<MailConfig>& mails = box.data.mailDatas;
};

}  // namespace

TEST_F(Mail, ComesFromTheServiceOnceUnlessItIsTooOldOrTooNew) {
    // Two of the six mails are to remain. The second shares its id with the first and is dropped,
    // as the 100 gold below shows; the others fail by their age of 30 days, by version 1.1, and by
    // an id that begins with a number but isn't one.
    MailConfig forThisGame = Written(2), forANewerGame = Written(3), withoutADate;
    forThisGame.version = 1.0f;
    forANewerGame.version = 1.1f;
    withoutADate.id = "12 monkeys";
    const RemoteSettingsMailData list{
        {Written(29.9), Written(29.9, 5), Written(30), forThisGame, forANewerGame, withoutADate}};
    remote = ToJsonText(list);  // the service may send the list as a text
    ASSERT_TRUE(Load());
    ASSERT_EQ(mails.size(), 2u);
    EXPECT_EQ(mails[0].items, Written(0).items);

    // A deleted mail stays in the box unlisted. That is how the next load, which brings the same
    // id again, knows not to show it anew.
    MailActions::Delete(forThisGame.id);
    remote = ToJson(list);
    ASSERT_TRUE(Load());
    ASSERT_EQ(mails.size(), 2u);
    EXPECT_FALSE(mails[1].IsListed());

    // A list of the wrong type makes the load fail and leaves the mails from before untouched.
    remote = {{"mails", 7}};
    EXPECT_FALSE(Load());
    EXPECT_EQ(mails.size(), 2u);
}

TEST_F(Mail, FromTheServiceKeepsOnlyTheRewardsThatCanBeGranted) {
    using enum ShowRewardType;
    // The id without its ten-thousands, which carry the grade. With 50'000 added the item is
    // accepted below, while the bare id and the one with 60'000 are refused.
    const int item = PlayerData::GetEquipmentID(1) % 10'000;
    const std::vector<ShowRewardData> sound{{Gem, 0, 5}, {ChestKey, 53, 1}, {Equipment, 50'000 + item, 0}};
    MailConfig mail = Written(1);
    mail.items = {{Gold, 0, -5},
                  {RandomEquipmentBluePrint, 0, 2'000'000'000},
                  {static_cast<ShowRewardType>(999), 0, 1},
                  {Card, -1, 1},
                  {Role, 7, 1},
                  {Avatar, 1, 1},
                  {ChestKey, 55, 1},
                  {EquipmentBluePrint, 61, 1},
                  {Equipment, 19'999, 1},
                  {Equipment, item, 1},
                  {Equipment, 60'000 + item, 1}};
    // The good rewards stand behind the bad ones, so a bad one must be skipped without ending the
    // list. They have to come out in the same order, including the equipment whose count is 0.
    mail.items.insert(mail.items.end(), sound.begin(), sound.end());
    remote = ToJson(RemoteSettingsMailData{{mail}});
    ASSERT_TRUE(Load());
    EXPECT_EQ(MailActions::Claim(mail.id).rewards, sound);
}

TEST_F(Mail, HasATitleThatFitsItsPlace) {
    MailConfig mail = Written(1);
    mail.titles = {std::string(10'000, 'W')};
    EXPECT_LT(mail.Title().size(), 100u);
    mail.titles = {"Your gift"};
    EXPECT_EQ(mail.Title(), "Your gift");
}

TEST_F(Mail, ThatCannotBeReadIsPutAside) {
    ExpectedErrors::Expect("MAIL_DATA");
    Preferences::SetText("MAIL_DATA", "{broken");
    EXPECT_TRUE(Load());
    // The broken text moves to a second key, so saving the box under the first one doesn't destroy
    // it.
    EXPECT_EQ(Preferences::GetText("MAIL_DATA_UNREADABLE"), "{broken");
}

TEST_F(Mail, IsClaimedTogetherAndOnceButNotBeforeItsCode) {
    MailConfig gift = Written(3.6, 7);
    gift.day = 7;
    gift.cdkey = gift.cdKeyBake = "PEGS";
    mails = {Written(1), Written(2), Written(3, 0), gift};
    const std::int64_t gold = player->data.gold;
    // The gold of both mails is merged into one reward, 100 + 100 = 200. The letter has nothing to
    // give, and the gift still waits for its code.
    EXPECT_EQ(MailActions::ClaimAll().rewards, Written(0, 200).items);
    EXPECT_FALSE(MailActions::Claim(gift.id));
    Load();  // reads the stored mails again
    // The claimed state has to be stored with the mails, or loading them again would pay out
    // twice.
    EXPECT_FALSE(MailActions::ClaimAll());
    EXPECT_EQ(player->data.gold, gold + 200);

    using enum MailManager::Redemption;
    // Codes are compared with regard to case.
    EXPECT_EQ(box.CheckCDKEY("pegs"), NoSuchCode);
    EXPECT_EQ(box.CheckCDKEY("PEGS"), Redeemed);
    EXPECT_EQ(box.CheckCDKEY("PEGS"), RedeemedBefore);
    EXPECT_FALSE(box.RedeemAll("PEGS"));
    // Redeeming adds the whole days that the mail has already waited to its term: 3 of its 3.6
    // days plus 7 make 10.
    EXPECT_EQ(box.FindMail(gift.id)->day, 10);
    box.SortMailData();
    EXPECT_EQ(mails[1].id, gift.id) << "behind the newer one that waits, before those that were claimed";
    EXPECT_TRUE(MailActions::Claim(gift.id));
    EXPECT_FALSE(MailActions::Claim(gift.id));
    // Removes the three claimed mails from view. The letter, which nobody has opened, remains.
    MailActions::DeleteAllReceived();
    EXPECT_EQ(std::ranges::count_if(mails, &MailConfig::IsListed), 1);
}

TEST_F(Mail, OfADeletedAccountDoesNotWaitForTheNextPlayer) {
    const MailConfig forEverybody = Written(1);
    remote = ToJson(RemoteSettingsMailData{{forEverybody}});
    ASSERT_TRUE(Load());
    EXPECT_TRUE(MailActions::ClaimAll());
    box.SendMail(Written(2));
    box.BeginAnew();
    // BeginAnew fetches the service's mails again, and the answer needs a few frames. The mail
    // sent to the old player must not come back with them.
    player.scene.RunFrames(3);
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(mails.front().id, forEverybody.id);
    EXPECT_TRUE(MailActions::ClaimAll()) << "a new player gets the service's gifts";
}

TEST_F(Mail, WithRewardsOutlivesAClockThatWasWrongOnce) {
    PlayerDataStruct& save = player->data;
    save.loginDayCount = 1;
    mails = {Written(1), Written(1, 0)};
    TimerSvc::Instance().InitSvc();
    // Acts like leaving the game and starting it again `days` later: the box is stored, the clock
    // moves, and the mails are read back. Tells whether any mail is shown.
    const auto startIn = [&](double days) {
        box.Save();
        player.scene.PassTime(days * TestGame::Day);
        Load();
        return std::ranges::count_if(mails, &MailConfig::IsListed) > 0;
    };
    EXPECT_FALSE(startIn(365));
    ASSERT_EQ(mails.size(), 1u) << "nothing is lost with a letter alone";
    // While the clock says it is too old, the mail with rewards is kept but neither shown nor
    // claimable. Setting the clock back brings it into view again.
    EXPECT_FALSE(MailActions::ClaimAll());
    EXPECT_TRUE(startIn(-365));

    EXPECT_FALSE(startIn(40));
    EXPECT_EQ(mails.size(), 1u);
    // Forty days on the clock alone didn't remove the mail. It goes for good once the count of
    // login days, which a wrong clock doesn't raise, has grown too.
    save.loginDayCount += 7;
    startIn(0);
    EXPECT_TRUE(mails.empty());
}

TEST_F(Mail, ForAVideoIsOfferedOneAtATimeAndLeavesTheOpenBoxWhenItIsOver) {
    TestServices services;
    Load();
    GUIManager::Instance().Init();
    CurrentScene().Create("videos").Add<VideoMailControler>();
    Pass(5);
    Pass(29);
    ASSERT_EQ(mails.size(), 1u);
    GUIManager::Instance().ShowUI(UIName::MailBoxPopup);
    player.scene.RunFrames(3);
    auto& list = *GUIManager::Instance().GetUI(UIName::MailBoxPopup)->FindBelow("list")->Find<ListView>();
    EXPECT_EQ(list.Count(), 1);
    // A copy, because the box drops the mail when its time is over and a reference would then
    // point to nothing.
    const MailConfig first = mails.front();
    // The mail came within the first five minutes, and 29 + 1 minutes end its half hour. The open
    // list has to lose it without being shown again.
    Pass(1);
    EXPECT_EQ(list.Count(), 0);

    Pass(14);
    EXPECT_TRUE(mails.empty()) << "the wait counts from the end of the first";
    // With the 14 minutes before, this passes the 15 minutes of waiting, so the second mail is
    // there.
    Pass(1.1);
    GUIManager::Instance().ShowUI(UIName::MailBoxPopup);
    const std::int64_t gems = player->data.gem;
    list.FindCell(0)->FindBelow("FreeBtn")->Find<Button>()->Click();
    player.scene.RunSeconds(3.0f);
    EXPECT_EQ(player->data.gem, gems + 10);
    EXPECT_EQ(list.Count(), 0);
    EXPECT_THAT(services.events.Texts("Game_Mail"), testing::ElementsAre("ADmail_2"));
    // ClaimVideo takes the mail itself and not its id, so a mail that has already left the box can
    // still be paid, but just once.
    EXPECT_TRUE(MailActions::ClaimVideo(first)) << "as when it runs out during its ad";
    EXPECT_FALSE(MailActions::ClaimVideo(first));
}
