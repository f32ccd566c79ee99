#include "engine/system/Preferences.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <functional>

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

std::string ReadBytes(const std::string& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Root may write protected files, too, so for a while the program is somebody else, to whom the folder
/// belongs.
class WithoutRootsRights {
public:
    explicit WithoutRootsRights(const std::filesystem::path& folder) {
        if (geteuid() != 0) return;
        constexpr uid_t nobody = 65534;
        int refused = chown(folder.c_str(), nobody, nobody);
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
            refused |= chown(file.path().c_str(), nobody, nobody);
        EXPECT_EQ(refused | seteuid(nobody), 0);
    }
    ~WithoutRootsRights() { EXPECT_EQ(seteuid(getuid()), 0); }
    WithoutRootsRights(const WithoutRootsRights&) = delete;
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

TEST_F(PreferencesTest, GoOnFromTheCopyWhenTheFileIsDamagedAndKeepWhatWasBroken) {
    const std::string rubbish(10'000, '?');
    const std::pair<const char*, std::function<void()>> damages[] = {
        {"is damaged: file is not a database", [&] { std::ofstream(path) << rubbish; }},
        {"is damaged: no such table", [&] { std::ofstream(path) << ""; }},
        {"is damaged: wrong checksum of won",
         [&] {
             std::string bytes = ReadBytes(path);
             std::ofstream(path) << bytes.replace(bytes.find("level 2"), 7, "level 9");
         }},
        {"is missing, and comes from its copy",
         [&] {
             std::filesystem::remove(path);
             std::filesystem::rename(folder / "log", path + "-wal");  // is never played into the copy
         }},
    };
    for (const auto& [error, damage] : damages) {
        Preferences::Open(path);
        Preferences::SetText("won", "level 1");
        Preferences::SetText("mail", "unclaimed");
        Preferences::KeepCopy();
        Preferences::EndFrame();
        Preferences::SetText("won", "level 2");
        Preferences::Remove("mail");
        Preferences::Flush();
        std::filesystem::copy_file(path + "-wal", folder / "log",
                                   std::filesystem::copy_options::overwrite_existing);
        Preferences::Close();
        damage();
        ExpectedErrors::Expect(error);
        for (int start = 0; start < 2; ++start) {
            Preferences::Open(path);
            EXPECT_EQ(Preferences::GetText("won"), "level 1") << error;
            EXPECT_EQ(Preferences::GetText("mail"), "unclaimed") << "what was claimed since has gone as well";
        }
    }
    Preferences::Close();
    for (const char* ending : {"", ".copy"})
        std::ofstream(path + ending) << rubbish;
    Preferences::Open(path);
    Preferences::SetInt("level", 3);
    EXPECT_TRUE(Preferences::Flush()) << "with nothing left, a new file serves";
    for (const char* kept : {".broken", ".copy.broken"})
        EXPECT_EQ(std::filesystem::file_size(path + kept), 10'000u) << kept;
    EXPECT_TRUE(std::filesystem::exists(path + ".broken3"));
    EXPECT_FALSE(std::filesystem::exists(path + ".broken4")) << "a failing disk isn't filled with them";
}

TEST_F(PreferencesTest, TakeADamagedValueWhenNothingBetterIsLeft) {
    Preferences::Open(path);
    Preferences::SetText("won", "level 1");
    Preferences::SetText("mail", "unclaimed");
    Preferences::KeepCopy();
    Preferences::Close();
    for (const char* ending : {"", ".copy"}) {
        std::string bytes = ReadBytes(path + ending);
        std::ofstream(path + ending) << bytes.replace(bytes.find("level 1"), 7, "level!1");
    }
    ExpectedErrors::Expect("is damaged: wrong checksum of won");
    Preferences::Open(path);
    EXPECT_EQ(Preferences::GetText("won"), "level!1");
    EXPECT_EQ(Preferences::GetText("mail"), "unclaimed");
    EXPECT_EQ(Preferences::GetCopiedText("won"), "level!1") << "for a caller who can't understand the first";
}

TEST_F(PreferencesTest, AreWrittenAgainWhenTheirFolderIsDeletedOrTheFileBreaks) {
    Preferences::Open(path);
    Preferences::SetInt("level", 1);
    EXPECT_TRUE(Preferences::Flush());
    EXPECT_FALSE(Preferences::TakeMended());
    std::filesystem::remove_all(folder / "save");
    Preferences::SetInt("gems", 2);
    EXPECT_TRUE(Preferences::Flush());
    EXPECT_TRUE(Preferences::TakeMended());
    EXPECT_FALSE(Preferences::TakeMended());
    Preferences::Open(path);
    EXPECT_EQ(Preferences::GetInt("level") + Preferences::GetInt("gems"), 3);
}

TEST_F(PreferencesTest, DontGoBackToANewFileThatWasNeverPutInPlace) {
    Preferences::Open(path);
    Preferences::SetInt("gems", 1);
    Preferences::KeepCopy();
    Preferences::Close();
    std::filesystem::copy_file(path + ".copy", path + ".new");  // killed while it replaced a broken file
    Preferences::Open(path);
    Preferences::SetInt("gems", 2);
    Preferences::KeepCopy();
    Preferences::Close();
    std::ofstream(path) << "rubbish";
    ExpectedErrors::Expect("is damaged: file is not a database");
    Preferences::Open(path);
    EXPECT_EQ(Preferences::GetInt("gems"), 2);
}

TEST_F(PreferencesTest, ReplaceAWriteProtectedFileOnce) {
    Preferences::Open(path);
    Preferences::SetInt("start", 0);
    Preferences::Close();
    std::filesystem::permissions(path, std::filesystem::perms::owner_read);
    const WithoutRootsRights rights(folder);
    for (int start = 1; start <= 3; ++start) {
        Preferences::Open(path);
        EXPECT_EQ(Preferences::GetInt("start"), start - 1);
        Preferences::SetInt("start", start);
        EXPECT_TRUE(Preferences::Flush());
        EXPECT_EQ(Preferences::TakeMended(), start == 1);
    }
    Preferences::Close();
}

TEST_F(PreferencesTest, TakeOverTheFileOfTheFirstVersion) {
    std::filesystem::create_directories(folder / "save");
    sqlite3* file = nullptr;
    sqlite3_open(path.c_str(), &file);
    sqlite3_exec(file,
                 "PRAGMA journal_mode=WAL;"
                 "CREATE TABLE preferences(key TEXT PRIMARY KEY, value);"
                 "INSERT INTO preferences VALUES('level', 7), ('name', 'Zoë')",
                 nullptr, nullptr, nullptr);
    sqlite3_close(file);
    for (int start = 0; start < 2; ++start) {
        Preferences::Open(path);
        EXPECT_EQ(Preferences::GetInt("level"), 7);
        EXPECT_EQ(Preferences::GetText("name"), "Zoë");
        EXPECT_FALSE(std::filesystem::exists(path + ".broken"));
    }
}

TEST_F(PreferencesTest, SayWhenTheDiskRefuses) {
    std::ofstream(folder / "file") << "no folder";
    ExpectedErrors::Expect("unable to open database file");
    Preferences::Open(folder / "file" / "preferences.db");
    Preferences::SetInt("level", 1);
    EXPECT_EQ(Preferences::GetInt("level"), 1) << "the game goes on";
    EXPECT_FALSE(Preferences::Flush());
}
