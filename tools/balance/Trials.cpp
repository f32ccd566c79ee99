#include "tools/balance/Trials.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <stdexcept>

#include "battle/map/controller/MapController.h"
#include "core/state/DemoMap.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "meta/heroes/roster/Heroes.h"

namespace {

void ChooseBattle(int id) {
    const DataManager& tables = DataManager::Instance();
    GameManager& game = GameManager::Instance();
    game.mission = game.challengeDifficultySelect = id;
    if (tables.GetData<Levels>(id)) {
        game.gameMode = GameMode::Mission;
    } else if (const Levels* gold = tables.GetData<GoldModeLevels>(id)) {
        game.gameMode = GameMode::Gold;
        game.dungeonDifficulty = gold->LevelDifficulty;
    } else if (const Levels* card = tables.GetData<CardModeLevels>(id)) {
        game.gameMode = GameMode::Card;
        game.dungeonDifficulty = card->LevelDifficulty;
    } else if (tables.GetData<ChallengeModeSheet>(id)) {
        game.gameMode = GameMode::Challenge;
    } else {
        throw std::runtime_error("there is no level " + std::to_string(id));
    }
}

void Lend(const std::vector<TrapType>& loadout) {
    PlayerData& player = PlayerData::Instance();
    const TrapType best = player.data.equipTraps.front();
    const int level = player.GetTrapLv(best);
    const int grade = player.GetCardQuality(best);
    for (const TrapType card : loadout) {
        if (!player.HasTrap(card)) player.data.cardCollection.push_back(card);
        player.data.trapLv[card] = level;
        player.data.cardQuality[card] = grade;
    }
    player.data.equipTraps = loadout;
}

/// Lowers all cards, as those of a player who never raises them.
void Lower(float cardShare) {
    PlayerData& player = PlayerData::Instance();
    for (const TrapType card : player.data.cardCollection) {
        const auto level = static_cast<float>(player.GetTrapLv(card));
        player.data.trapLv[card] = std::max(1, static_cast<int>(level * cardShare));
    }
}

/// Takes the player's own cards, those that are best against this level's enemies.
void PackFor(const Trial& trial) {
    const Levels* const level = DataManager::Instance().GetData<Levels>(trial.id);
    if (!level) return;
    PlayerDataStruct& player = PlayerData::Instance().data;
    std::erase_if(player.cardCollection,
                  [&](TrapType card) { return std::ranges::count(trial.leftAtHome, card) > 0; });
    player.equipTraps = trial.isForStars ? SensiblePlayer::ChooseLoadoutForStars(*level)
                                         : SensiblePlayer::ChooseLoadout(*level);
    if (trial.brought && std::ranges::count(player.equipTraps, *trial.brought) == 0)
        player.equipTraps.back() = *trial.brought;
}

/// Lets another hero fight, who is as far as the player's own.
void Send(RoleType hero) {
    PlayerDataStruct& player = PlayerData::Instance().data;
    const RoleData own = player.roleDatas[player.curUsedRole];
    const std::vector<int>&ownSkills = Heroes::RowOf(own.id).SkillList,
          &skills = Heroes::RowOf(hero).SkillList;
    RoleData sent = {.id = hero, .Lv = own.Lv, .skillLv = {}};
    for (std::size_t i = 0; i < std::min(ownSkills.size(), skills.size()); ++i) {
        if (const int* const level = own.skillLv.Find(static_cast<SkillType>(ownSkills[i])))
            sent.skillLv[static_cast<SkillType>(skills[i])] = *level;
    }
    player.roleDatas[hero] = sent;
    player.curUsedRole = hero;
}

/// Takes off what is worn where the trap's item belongs, and puts on a new purple one.
void EquipFor(TrapType trap, bool isEquipped) {
    PlayerDataStruct& player = PlayerData::Instance().data;
    const int trapRow = DataManager::Instance().GetTrapSheetByType(trap)->id;
    for (const Equipment& row : DataManager::Instance().GetRowDataList<Equipment>()) {
        if (row.DestationTrap != trapRow) continue;
        if (const EquipItem worn = EquipRules::FindWorn(row.area)) worn->apparel = ApparelState::NotEquipped;
        if (isEquipped)
            player.equipAll.push_back(
                std::make_shared<BaseEquipItem>(BaseEquipItem{.apparel = ApparelState::Equipped,
                                                              .Id = row.id - PlayerData::GetEquipmentID(0),
                                                              .Quality = QualityState::Purple}));
        player.RebuildEquip();
    }
}

/// Lets the level's enemies come over another map, as a designer's demo does.
DemoMap DemoOn(MapDataStruct map, const Levels& level) {
    map.StartGold = level.InitialCoins;
    Json waves = ParseJson(DataManager::Instance().GetWaveData(level.MonsterFile));
    waves["df"] = level.df;
    return {WriteMap(map), waves.dump()};
}

}  // namespace

/// Gives the player of the running game the save and the cards for that battle, and chooses it.
void Trials::Prepare(const Trial& trial) const {
    constexpr int Last = 0;
    PlayerData::Instance().Adopt(saves.at(saves.contains(trial.id) ? trial.id : Last));
    if (trial.cardShare < 1.0f) Lower(trial.cardShare);
    trial.loadout.empty() ? PackFor(trial) : Lend(trial.loadout);
    if (trial.hero) Send(*trial.hero);
    if (trial.isEquipped && trial.brought) EquipFor(*trial.brought, *trial.isEquipped);
    ChooseBattle(trial.id);
    currentDemoMap.reset();
    if (trial.map) currentDemoMap = DemoOn(*trial.map, NeededRow<Levels>(trial.id));
}

void Trials::Visit(const Trial& trial, const std::function<void(const Field&)>& look) {
    Preferences::RemoveAll();
    FastGame game(FastGame::Start::SaveOnly);
    Prepare(trial);
    look(game.OpenBattle().GetField());
}

Outcome Trials::Play(const Trial& trial) {
    constexpr float MostMinutes = 20.0f;
    Preferences::RemoveAll();
    GameRandom().Seed(static_cast<std::uint64_t>(trial.seed));
    FastGame game(FastGame::Start::SaveOnly);
    Prepare(trial);
    IdlePlayer idle;
    RandomPlayer random(static_cast<std::uint64_t>(trial.seed));
    SensiblePlayer sensible(trial.favourite, trial.habits);
    CoinBoxPlayer coinBoxes(sensible);
    TaughtPlayer taught(sensible, trial.favourite.value_or(TrapType::Dart), trial.traits);
    RushingPlayer rushing;
    const std::array<ScriptedPlayer*, 6> players = {&idle, &random, &sensible, &coinBoxes, &taught, &rushing};
    const Outcome outcome = game.Fight(*players[static_cast<std::size_t>(trial.kind)], trial.odds);
    if (GameManager::Instance().gameMode == GameMode::Mission && outcome.minutes > MostMinutes) {
        hasEveryBattleEnded = false;
        std::fprintf(stderr, "level %d, seed %d: still fighting after %.0f minutes\n", trial.id, trial.seed,
                     static_cast<double>(MostMinutes));
    }
    return outcome;
}

int Trials::CountWins(Trial trial) {
    int won = 0;
    for (trial.seed = 1; trial.seed <= battles; ++trial.seed)
        won += Play(trial).isWin;
    return won;
}

Trials::Limit Trials::FindLimit(Trial trial) {
    constexpr int Halvings = 6;
    Limit limit = {.difficulty = 1.0f};
    float lost = 16.0f;
    for (int i = 0; i < Halvings; ++i) {
        trial.odds.difficulty = std::sqrt(limit.difficulty * lost);
        const Outcome outcome = Play(trial);
        const bool holds = trial.odds.isEndless ? outcome.beaten >= 0.5f : outcome.isWin;
        (holds ? limit.difficulty : lost) = *trial.odds.difficulty;
        if (!holds) limit.fatalWave = outcome.wavesBegun;
    }
    return limit;
}

float Trials::MeanBeaten(Trial trial) {
    float sum = 0.0f;
    for (trial.seed = 1; trial.seed <= battles; ++trial.seed)
        sum += Play(trial).beaten;
    return sum / static_cast<float>(battles);
}

/// After a win the next enemies are stronger, after a loss weaker. The steps shrink while the limit comes
/// nearer; what is counted is the mean of the battles around it.
float Trials::FindHealthBeaten(Trial trial) {
    constexpr int BattlesToTheLimit = 6;
    constexpr float FirstStep = 2.0f, LastStep = 1.08f;
    float step = FirstStep;
    float sum = 0.0f;  // of logarithms
    bool wasWon = true;
    for (trial.seed = 1; trial.seed <= BattlesToTheLimit + battles; ++trial.seed) {
        const bool isWon = Play(trial).isWin;
        if (isWon != wasWon) step = std::max(std::sqrt(step), LastStep);
        wasWon = isWon;
        trial.odds.health *= isWon ? step : 1.0f / step;
        if (trial.seed > BattlesToTheLimit) sum += std::log(trial.odds.health);
    }
    return std::exp(sum / static_cast<float>(battles));
}
