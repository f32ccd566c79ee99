/*
 * Drives the wave editor through its own fields and buttons and holds it against the battle code.
 * Input goes from typed text and clicks to the SpawnEditorController, whose preview has to contain
 * the same waves that SpawnManager builds from equivalent JSON. The second test sends wave data
 * through a save and a load and compares it before and after.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "battle/map/waves/SpawnManager.h"
#include "engine/assets/Assets.h"
#include "tests/ExpectedErrors.h"
#include "tests/tools/editors/Desk.h"
#include "tools/spawn_editor/SpawnEditorController.h"

TEST(SpawnEditor, PreviewsWhatTheBattleWouldSend) {
    Desk desk("SpawnEditor");
    SpawnEditorController& editor = *desk.Node("").Find<SpawnEditorController>();
    desk.Type("TopPanel/Name", "meadow");
    desk.Type("TopPanel/DF", "4.5");
    desk.Type("MaxWave", "3");
    desk.Click("WavesList/AddLine");
    desk.Press(Key::Tab);
    TextField::Focused()->Write("2003");
    desk.Click("Preview");

    // Only 2003 is typed into the added line, so the wave number, the interval 0.2 and the count 5
    // must match what that line holds by itself.
    const StageWaveData file = ReadWaves(
        R"({"maxWaveCount": 3, "waves": [{"wave": 1, "spawn": [{"type": 2, "interval": 0.2, "count": 5}]}]})");
    SpawnManager battle;
    battle.Init(4.5f, "meadow", AllowedUnitSetting::OfTheGame(), file);
    EXPECT_EQ(editor.GetPreview().Waves, battle.GetStageData().Waves);
    EXPECT_NE(editor.previewText.find("\n总波数: 3\n第1波  所有怪: "), std::string::npos)
        << editor.previewText;

    // Copied before the failing preview: text in Num that is no integer must leave the last good
    // preview standing.
    const std::string shown = editor.previewText;
    ExpectedErrors::Expect("Count 需要整数");
    desk.Type("WavesList/Num", "many");
    desk.Click("Preview");
    EXPECT_EQ(editor.previewText, shown);

    ExpectedErrors::Expect("Knight不在允许列表中");
    editor.OnOpenWaveDataFile(R"({"allowedUnitTypes": [0], "waves": [{"wave": 2, "spawn": [{"type": 2}]}]})");
    // /dev/full is a device and not a directory, so no file can be opened below it and the save
    // has to report an error.
    desk.Type("TopPanel/File", "/dev/full/waves");
    ExpectedErrors::Expect("can't be written");
    desk.Click("TopPanel/SaveBtn");
}

TEST(SpawnEditor, SavesWhatItDoesNotShow) {
    Desk desk("SpawnEditor");
    SpawnEditorController& editor = *desk.Node("").Find<SpawnEditorController>();
    editor.OnOpenWaveDataFile(LoadText("WaveData/101_10.txt"));
    const StageWaveData opened = editor.stageWaveData;
    // The process id keeps runs at the same time from writing to one another's file.
    const std::string path = testing::TempDir() + "waves_" + std::to_string(getpid()) + ".txt";
    desk.Type("TopPanel/File", path);
    desk.Click("TopPanel/SaveBtn");
    EXPECT_EQ(std::ranges::count(TextOf(path), '\n'),
              std::ranges::count(LoadText("WaveData/101_10.txt"), '\n'));
    desk.Click("SaveConfigBtn");  // asks first, as the file holds waves
    // Replaces the editor's data, so the comparison below passes only if the load brings the waves
    // back from the file.
    editor.OnOpenWaveDataFile("{}");
    desk.Click("TopPanel/LoadBtn");
    EXPECT_EQ(editor.stageWaveData, opened)
        << "also that these waves are played as written, and their bosses";
    editor.OnOpenWaveDataFile(R"({"df": 2.0, "waves": [{"spawn": [{"type": 0, "count": 3}]}]})");
    desk.Click("TopPanel/SaveBtn");
    EXPECT_TRUE(TextOf(path).starts_with("{\n")) << "each member has a line";
    std::remove(path.c_str());
}
