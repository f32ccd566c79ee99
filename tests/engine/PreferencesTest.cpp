#include "engine/system/Preferences.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "tests/ExpectedErrors.h"

namespace {

/// Gives each test an empty folder, and deletes it afterwards.
class PreferencesTest : public testing::Test {
protected:
    PreferencesTest() { std::filesystem::create_directories(folder); }
    ~PreferencesTest() override {
        Preferences::Close();
        std::filesystem::remove_all(folder);
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("pegs-preferences-" + std::to_string(getpid()));
    const std::string path = folder / "save" / "preferences.db";
};

/// Writes in every frame until it is killed, always the same number under both keys. Tells the parent process
/// which frame is certainly on disk.
[[noreturn]] void WriteUntilKilled(const std::string& path, int toParent) {
    Preferences::Open(path);
    for (int frame = Preferences::GetInt("frame") + 1;; ++frame) {
        Preferences::SetInt("frame", frame);
        Preferences::SetText("save", std::to_string(frame) + " " + std::string(50'000, 'x'));
        Preferences::EndFrame();
        if (frame % 4 != 0) continue;
        Preferences::Flush();
        if (write(toParent, &frame, sizeof(frame)) != sizeof(frame)) _exit(1);
    }
}

}  // namespace

TEST_F(PreferencesTest, ReadBackWhatWasWritten) {
    Preferences::Open(path);
    Preferences::SetInt("level", -7);
    Preferences::SetText("name", "Zoë \"; DROP TABLE preferences; --");
    Preferences::SetText("empty", "");
    Preferences::SetInt("gone", 1);
    Preferences::EndFrame();
    Preferences::Remove("gone");
    Preferences::SetInt("level", 8);
    Preferences::Open(path);  // closes the open file first

    EXPECT_EQ(Preferences::GetInt("level"), 8);
    EXPECT_EQ(Preferences::GetText("name"), "Zoë \"; DROP TABLE preferences; --");
    EXPECT_TRUE(Preferences::Has("empty"));
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_EQ(Preferences::GetInt("gone", 3), 3);
    EXPECT_EQ(Preferences::GetText("level", "a number"), "a number");

    Preferences::RemoveAll();
    Preferences::Open(path);
    EXPECT_FALSE(Preferences::Has("level"));
}

TEST_F(PreferencesTest, SurviveBeingKilledAtAnyMoment) {
    int safeFrame = 0;
    // A busy disk needs more rounds.
    for (int round = 0; round < 25 || (safeFrame == 0 && round < 100); ++round) {
        int pipeEnds[2];
        ASSERT_EQ(pipe(pipeEnds), 0);
        const pid_t child = fork();
        if (child == 0) WriteUntilKilled(path, pipeEnds[1]);
        close(pipeEnds[1]);
        // In most rounds the kill waits until a frame is certainly on disk.
        if (round % 5 != 0 && read(pipeEnds[0], &safeFrame, sizeof(safeFrame)) < 0) FAIL();
        usleep(static_cast<useconds_t>(round * 1'371));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int frame = 0; read(pipeEnds[0], &frame, sizeof(frame)) == sizeof(frame);)
            safeFrame = frame;
        close(pipeEnds[0]);

        Preferences::Open(path);
        const int frame = Preferences::GetInt("frame");
        EXPECT_GE(frame, safeFrame) << "a flushed frame was lost";
        if (frame > 0) {
            EXPECT_EQ(std::stoi(Preferences::GetText("save")), frame) << "half a frame was written";
        }
        Preferences::Close();
    }
    EXPECT_GT(safeFrame, 0);
}

TEST_F(PreferencesTest, KeepABrokenFileAsideAndBeginAnew) {
    std::filesystem::create_directories(folder / "save");
    std::ofstream(path) << std::string(10'000, '?');
    ExpectedErrors::Expect("preferences.db: file is not a database");
    Preferences::Open(path);
    Preferences::SetInt("level", 1);
    EXPECT_TRUE(Preferences::Flush());
    EXPECT_EQ(std::filesystem::file_size(path + ".broken"), 10'000u);
    Preferences::Open(path);
    EXPECT_EQ(Preferences::GetInt("level"), 1);
}

TEST_F(PreferencesTest, GoOnFromWhatTheLastStartFoundWhenTheFileBreaks) {
    const std::string rubbish(10'000, '?');
    ExpectedErrors::Expect("preferences.db: file is not a database");
    for (const std::string& rest : {rubbish, std::string()}) {
        Preferences::Open(path);
        Preferences::SetInt("level", 1);
        Preferences::Open(path);
        Preferences::SetInt("level", 2);
        Preferences::Close();
        std::ofstream(path) << rest;
        Preferences::Open(path);
        EXPECT_EQ(Preferences::GetInt("level"), 1) << rest.size();
    }
    Preferences::Close();
    std::ofstream(path) << rubbish;
    std::ofstream(path + ".copy") << rubbish;
    Preferences::Open(path);
    Preferences::SetInt("level", 3);
    EXPECT_TRUE(Preferences::Flush()) << "with nothing left, a new file serves";
}

TEST_F(PreferencesTest, SayWhenTheDiskRefuses) {
    std::ofstream(folder / "file") << "no folder";
    ExpectedErrors::Expect("unable to open database file");
    Preferences::Open(folder / "file" / "preferences.db");
    Preferences::SetInt("level", 1);
    EXPECT_EQ(Preferences::GetInt("level"), 1) << "the game goes on";
    EXPECT_FALSE(Preferences::Flush());
}
