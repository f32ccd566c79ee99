#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/base/Random.h"
#include "engine/system/Preferences.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestPlayer.h"

namespace {

/// Has the save in a file of its own, and with it the copy that each start makes.
class DamagedSave : public testing::Test {
protected:
    DamagedSave() { Preferences::Open(path); }
    ~DamagedSave() override {
        Preferences::Close();
        std::filesystem::remove_all(folder);
    }

    void Start() {
        EndSingletons();
        player->Init();
        player.scene.RunFrames(1);
        Preferences::Flush();
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("pegs-damaged-save-" + std::to_string(getpid()));
    const std::string path = folder / "save.sqlite";
    TestPlayer player;
};

}  // namespace

TEST_F(DamagedSave, ARecordThatCannotBeReadIsKeptAndMendedFromTheCopy) {
    player->data.gold = 50;
    player->SaveNow();
    Start();
    ExpectedErrors::Expect("PLAYER_DATA can't be read");
    for (const std::string& text : {std::string("{}"), std::string(100'000, '[') + std::string(100'000, ']'),
                                    std::string(R"({"gold":70,"cardCo)")}) {
        Preferences::SetText("PLAYER_DATA", text);
        Start();
        EXPECT_EQ(player->data.gold, 50);
        EXPECT_EQ(Preferences::GetText("PLAYER_DATA_UNREADABLE"), text);
    }
    Preferences::SetText("PLAYER_DATA", R"({"level":3,"gem":9,"gold":[1],"missionStar":7})");
    ExpectedErrors::Expect("lost from the save: gold");
    ExpectedErrors::Expect("lost from the save: missionStar");
    Start();
    EXPECT_EQ(player->data.gem, 9) << "what can be read counts";
    EXPECT_EQ(player->data.gold, 50);
}

TEST_F(DamagedSave, ADeletedAccountDoesNotComeBackFromTheCopy) {
    player->data.gold = 50;
    player->SaveNow();
    Start();
    player->ResetAccount();
    Preferences::Close();
    std::filesystem::remove(path);
    ExpectedErrors::Expect("is missing, and comes from its copy");
    Preferences::Open(path);
    Start();
    EXPECT_EQ(player->data.gold, 0);
    EXPECT_TRUE(player->data.hasGuide);
}

TEST_F(DamagedSave, ComesBackWithoutTakingItselfForTheNewerGameInTheCloud) {
    player->SaveNow();
    Start();
    player->data.CountDeed();
    player->SaveNow();
    const GameHistory inTheCloud = player->data.history;
    Preferences::Close();
    std::filesystem::remove(path);
    ExpectedErrors::Expect("is missing, and comes from its copy");
    Preferences::Open(path);
    Start();
    for (int deed = 0; deed < 3; ++deed)
        player->data.CountDeed();
    EXPECT_TRUE(inTheCloud.HasMoreThan(player->data.history));
    EXPECT_TRUE(player->data.history.HasMoreThan(inTheCloud));
}

namespace {

using Bytes = std::string;
constexpr std::size_t PageSize = 4096;

Bytes ReadBytes(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Does what disks, cards and cleaners do to files. `earlier` is the same file as it was some days ago.
void Damage(const std::string& path, const Bytes& earlier, Random& chance) {
    Bytes bytes = ReadBytes(path);
    const auto anyBelow = [&](std::size_t size) {
        return static_cast<std::size_t>(chance.Range(0, static_cast<int>(size)));
    };
    const std::size_t page = anyBelow(bytes.size() / PageSize) * PageSize;
    const std::size_t other = anyBelow(bytes.size() / PageSize) * PageSize;
    switch (chance.Range(0, 7)) {
        case 0:
            std::filesystem::remove(path);
            return;
        case 1:
            bytes.resize(anyBelow(bytes.size()));
            break;
        case 2:
            bytes.replace(page, PageSize, PageSize, '\0');
            break;
        case 3:
            if (page + PageSize <= earlier.size()) bytes.replace(page, PageSize, earlier, page, PageSize);
            break;
        case 4:
            if (page != other) std::swap_ranges(&bytes[page], &bytes[page] + PageSize, &bytes[other]);
            break;
        default:
            for (int wrong = chance.Range(1, 6); wrong > 0; --wrong)
                bytes[anyBelow(bytes.size())] = static_cast<char>(chance.Range(0, 256));
    }
    std::ofstream(path, std::ios::binary) << bytes;
}

}  // namespace

/// With `--gtest_repeat=50 --gtest_shuffle` it becomes a long run, each time with other damages.
TEST_F(DamagedSave, CostsNoMoreThanWhatWasPlayedSinceTheLastStart) {
    constexpr int damages = 20;
    Random chance(static_cast<std::uint64_t>(testing::UnitTest::GetInstance()->random_seed()));
    ExpectedErrors::Expect(path);
    for (int level = 0; level < 500; ++level)
        player->data.missionStar[11001 + level] = 3;
    player->SaveNow();
    Preferences::Close();

    std::vector<Bytes> days;
    int found = 0;
    const auto play = [&](int leastGold) {
        Preferences::Open(path);
        Start();
        found = player->GetGoldCount();
        EXPECT_GE(found, leastGold) << "after " << days.size() << " damages";
        EXPECT_EQ(Preferences::GetInt("bought"), found) << "what belongs together is of the same time";
        EXPECT_EQ(player->data.missionStar.Size(), 500u);
        player->AddGoldCount(1, DTLogEvent::common_source::none);
        Preferences::SetInt("bought", found + 1);
        player->SaveNow();
        EXPECT_FALSE(Preferences::IsFailing());
        Preferences::Close();
    };
    play(0);
    while (days.size() < damages) {
        play(found + 1);
        days.push_back(ReadBytes(path));
        Damage(path, days[static_cast<std::size_t>(chance.Range(0, static_cast<int>(days.size())))], chance);
        play(found);
    }
    play(found + 1);
}
