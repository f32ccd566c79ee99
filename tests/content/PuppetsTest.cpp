#include <gtest/gtest.h>

#include <algorithm>

#include "data/GameTypes.h"
#include "engine/base/FieldText.h"
#include "engine/puppet/PuppetData.h"

namespace {

/// Checks that the puppet has these clips; "skill:die" means the clip `skill` with the event `die`.
void ExpectClips(std::string_view puppet, std::string_view wanted) {
    const PuppetData* data = FindPuppet(puppet);
    ASSERT_TRUE(data) << puppet;
    for (const std::string_view word : SplitList(wanted)) {
        const std::string_view name = word.substr(0, word.find(':'));
        const PuppetClip* clip = data->FindClip(name);
        ASSERT_TRUE(clip) << puppet << " can't " << name;
        if (name == word) continue;
        EXPECT_TRUE(std::ranges::count(clip->events, word.substr(name.size() + 1), &PuppetClip::Event::name))
            << puppet << " tells nothing like " << word;
    }
}

}  // namespace

// The battle finds clips and events by name and simply goes on without missing ones. A unit without the event
// of its strike would never do damage.
TEST(Puppets, CanDoWhatTheBattleAsksOfThem) {
    for (const auto& [type, name] : EnumNames<UnitType>) {
        if (type == UnitType::Count) continue;
        ExpectClips(name, "await, run, death");
        if (type != UnitType::PPRobot) ExpectClips(name, "attack:Hit");
    }
    for (const auto& [type, name] : EnumNames<TrapType>) {
        if (type == TrapType::Count) continue;
        ExpectClips(name, "create, await, attack, cd, reload");
        EXPECT_GE(FindPuppet(name)->FindSkin("lv1"), 0) << name;
    }
    constexpr std::pair<std::string_view, std::string_view> Special[] = {
        {"Puppet", "create"},
        {"Warrior", "change, await2, attack2:Hit, run2"},
        {"Wizard", "skill:skill"},
        {"Pastor", "skill:skill"},
        {"Drummer", "skill:skill"},
        {"MasterWizard", "skill:skill, run:run"},
        {"JungleWarrior", "skill:skill"},
        {"Spliter", "skill:skill"},
        {"KingSlime", "skill2:die, death:die"},
        {"KingSlimeOne", "skill:die, death:die"},
        {"Dwarf", "caution"},
        {"Builder", "caution, skill:skill"},
        {"Berserker", "skill"},
        {"MysteriousChallenger", "skill:skill"},
        {"MoleMiner", "skill, skill2"},
        {"Pharaoh", "skill, change, await2, change2"},
        {"Yeti", "change:skill, skill, await2, attack2:Hit, run2"},
        {"Frog", "run:run_start, run:run_end, caution"},
        {"DKM2000", "skill:skill, skill2:skill2"},
        {"MagicRobot", "attack1:Hit, attack2:Hit"},
        {"PPRobot", "attack1:Hit"},
        {"PPRobot", "attack:skill"},
        {"Rocket", "raise, collimation, attack:fire, attack_2:fire, recycle"},
        {"Spider", "raise, attack:fire, recycle"},
        {"Spin", "raise, recycle"},
        {"Axe", "raise, recycle"},
        {"Furnace", "recycle"},
        {"Laser", "preattack"},
        {"Harpoon", "attack:fire, pull"},
        {"SnowMan", "skill"},
        {"Barricade", "100, 60, 20"},
        {"Chest", "await_pass, await1, await3, await5, create, first:fire, await2, third:chest_tamp, await4"},
    };
    for (const auto& [puppet, clips] : Special)
        ExpectClips(puppet, clips);
}
