#include <gtest/gtest.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "core/update/Loading.h"
#include "core/update/Sha256.h"
#include "engine/scene/Template.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "tests/TestServices.h"

TEST(Launcher, KeepsOnlyWholeFilesAndGoesOnAfterACutLine) {
    TestGame game;
    TestServices services;
    std::atomic<int> asked = 0;
    const TestServer server([&asked](const std::string& question) {
        if (question.find("catalog.json") != question.npos) {
            return TestServer::Ok(R"({"files": [{"name": "maps/a.txt", "size": 3, "hash":
                "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"}]})");
        }
        return TestServer::Ok(++asked == 1 ? "abd" : "abc");
    });
    const Ref<Loading> page = Instantiate("Launcher").Find<Loading>();
    const std::filesystem::path folder = testing::TempDir() + "launcher" + std::to_string(getpid());
    page->folder = folder;
    page->serverAddress = server.url + "/";
    const auto runUntil = [&game](const auto& isDone) {
        for (int frame = 0; frame < 5000 && !isDone(); ++frame) {
            game.RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    };

    ExpectedErrors::Expect("下载失败");
    runUntil([&] { return asked == 1; });
    runUntil([frames = std::make_shared<int>()] { return ++*frames > 40; });
    EXPECT_EQ(asked, 1) << "it waits before it tries again";
    EXPECT_FALSE(std::filesystem::exists(folder / "maps/a.txt"));

    ExpectedErrors::Expect("网络链接未打开");
    services.phone.isOnline = false;
    game.RunSeconds(5.0f);
    EXPECT_EQ(page->GetHotState(), Loading::HotState::StopDownload);
    services.phone.isOnline = true;
    runUntil([&] { return !page; });
    EXPECT_EQ(std::filesystem::file_size(folder / "maps/a.txt"), 3u);
    std::filesystem::remove_all(folder);

    const auto list = [](const std::string& name, const std::string& size) {
        return ContentCatalog::Read(R"({"files": [{"name": "a/b"}, {"name": ")" + name + R"(", "size": )" +
                                    size + "}]}");
    };
    for (const std::string name :
         {"../a", "/etc/a", "a/../../b", "", "a//c", "c/", "./c", "a", "a/b", "a/b/c"})
        EXPECT_ANY_THROW(list(name, "1")) << name;
    EXPECT_ANY_THROW(list(std::string(300, 'c'), "1"));
    EXPECT_ANY_THROW(list("a/c", "100000000")) << "more than can be received";
    EXPECT_EQ(list("a/c", "1000").files.size(), 2u);
    EXPECT_EQ(Sha256(std::string(56, 'a')).substr(0, 16), "b35439a4ac6f0948");
}
