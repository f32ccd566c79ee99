/*
 * Checks the card widgets against the real data tables: the trap figure on a card, the small fight
 * in the preview panel and the rows that compare two levels of an ability. The widgets are often
 * filled while hidden and looked at once shown, since both orders have to work. Loops over the
 * table rows make a newly added trap part of these checks.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/CardAbilityDisplayContainer.h"
#include "data/tables/DataManager.h"
#include "data/tables/FirstRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/scene/Template.h"
#include "tests/TestGame.h"
#include "ui/cards/CardUpGradeAbilityPage.h"
#include "ui/cards/TrapCell.h"
#include "ui/cards/VideoPlayPanel.h"

TEST(TrapCard, ShowsEveryTrapInEveryGradeAndKeepsAFigureThatHasNotChanged) {
    TestGame game;
    game.BeginPlaying();
    Object& page = game.Create("page");
    page.SetActive(false);
    auto& card = *InstantiateAs<TrapCell>("TrapCard", &page);
    const auto& figure = card.GetObject().Get<Puppet>("icon");
    for (const TrapSheet& trap : DataManager::Instance().GetRowDataList<TrapSheet>()) {
        for (int grade = 0; grade <= 4; ++grade)
            card.SetTrap(trap, grade);  // logs an error when the skin is missing
    }
    card.SetTrap(TrapType::Spin, 2);
    // Skins count from one and grades from zero, so grade 2 wears lv3.
    EXPECT_THAT(std::string(figure.Skin()), testing::StartsWith("lv3"));
    card.SetTrap(TrapType::Barricade, 2);
    page.SetActive(true);
    game.RunFrames(10);
    EXPECT_EQ(figure.Skin(), "lv3") << "filled while it was hidden";
    EXPECT_TRUE(figure.IsPlaying("100"));
    // The same trap and grade again must not restart the clip. A restart would put its time back
    // to zero, below the 0.1 that the ten frames have passed.
    card.SetTrap(TrapType::Barricade, 2);
    EXPECT_GT(figure.ClipTime(), 0.1f);
}

TEST(Preview, EveryTrapMeetsItsEnemiesOnceThePanelIsShown) {
    TestGame game;
    game.BeginPlaying();
    auto& stage = *InstantiateAs<VideoPlayPanel>("VideoPlayPanel");
    for (const TrapSheet& trap : DataManager::Instance().GetRowDataList<TrapSheet>()) {
        stage.GetObject().SetActive(false);
        // The path is given while the panel is hidden, so showing it has to start the fight.
        stage.PlayVideo(trap.path);
        stage.GetObject().SetActive(true);
        game.RunSeconds(3.0f);
        // No time passes between this repeated call and the check, so asking for the same path
        // must keep the running fight and its blows.
        stage.PlayVideo(trap.path);
        EXPECT_GT(stage.BlowsLanded(), 0) << trap.path;
    }
}

TEST(AbilityRow, ShowsAGainOnlyWhereTheNumberChanges) {
    struct Case {
        int ability;
        float cur, next;
        const char* text;
    };
    // The gain is taken between the rounded figures. From 10.04 to 10.06 the text goes from 10.0
    // to 10.1 and shows +0.1, though the real step is 0.02; from 10.0 to 10.04 both round to 10.0
    // and no gain appears. A current value of zero is left blank, and ability 10 is written
    // without decimals.
    for (const Case& row :
         {Case{0, 10.0f, 10.04f, "10.0"}, Case{0, 10.04f, 10.06f, "10.0 <color=green>+0.1"},
          Case{0, 12.0f, 11.5f, "12.0 <color=green>-0.5"}, Case{0, 0.0f, 2.0f, " <color=green>+2.0"},
          Case{10, 120.0f, 110.0f, "120 <color=green>-10"}})
        EXPECT_EQ(CardUpGradeAbilityPage::Compare({row.ability, true}, row.cur, row.next).text, row.text);
}

TEST(AbilityRow, EachLevelOfATrapCardGivesSomething) {
    constexpr int PlainCardsCap = 15;
    TestGame game;
    game.BeginPlaying();
    const auto& cards = CardAbilityDisplayContainer::Game().Containers;
    for (const TrapSheet& row : DataManager::Instance().GetRowDataList<TrapSheet>()) {
        // The row id less the first trap id gives the enum value, which is also the index into the
        // containers.
        const auto trap = static_cast<TrapType>(row.id - FirstRow::Trap);
        // Stops one short of the cap because each pass compares a level with the next; the last
        // pair is 14 and 15.
        for (int level = 1; level < PlainCardsCap; ++level) {
            const auto rises = [&](const AbilityItem& item) {
                return CardUpGradeAbilityPage::GetAbilityCharArray(item, trap, level, level + 1).isShowUpper;
            };
            EXPECT_TRUE(std::ranges::any_of(cards.at(static_cast<std::size_t>(trap)).abilityItems, rises))
                << row.trapName_en << " from level " << level;
        }
    }
}
