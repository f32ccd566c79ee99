// Combat power, and what the server is told about the player.

#include "online/ranking/RankingSystem.h"

#include <algorithm>
#include <memory>

#include "core/EventCenter.h"
#include "core/remote/RemoteSettings.h"
#include "core/remote/Version.h"
#include "core/state/GameManager.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "menu/fightvalue/FightValueTips.h"
#include "online/ranking/FightingValue.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/Celebrations.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// Fills the number up with zeros. One that has too many digits becomes all nines.
std::string AddZeroByDigit(std::int64_t number, std::size_t digits) {
    const std::string text = std::to_string(number);
    return text.size() > digits ? std::string(digits, '9') : std::string(digits - text.size(), '0') + text;
}

/// The power before the first change that the player hasn't been told of. It ends with the task that tells.
std::weak_ptr<const std::int64_t> untold;

/// Waits for the pages that show what has been gained, and then tells all changes at once.
Task<> TellPowerLater(std::shared_ptr<const std::int64_t> from) {
    co_await NextFrame();
    co_await Until([] { return !IsCelebrating(); });
    RankingSystem::ShowFightValueTips(*from, RankingSystem::CombatPower());
}

}  // namespace

void RankingSystem::Reset() {
    chapterRankingDic.Clear();
    fightRankings = {};
    challengeRankings = {};
    CalcFighting(false);
}

std::int64_t RankingSystem::CalcFighting(bool showTip) {
    const std::int64_t to = FightingValue::CalcFighting();
    const std::int64_t from = std::exchange(Instance().fightingValueCache, to);
    EventCenter::Broadcast(UIEvent::FIGHTVALUE_REFRESH, std::int64_t{to});
    if (showTip && from != to && untold.expired()) {
        auto before = std::make_shared<const std::int64_t>(from);
        untold = before;
        (void)TellPowerLater(std::move(before));
    }
    return to;
}

void RankingSystem::ShowFightValueTips(std::int64_t from, std::int64_t to) {
    const bool hasPages = UIManager::IsLaunch() && UIManager::Instance().GetPageBean(UIName::FightValueTips);
    if (from == to || !hasPages) return;
    GUIManager::Instance().ShowUI<FightValueTips>([from, to](FightValueTips& tip) { tip.init(from, to); });
}

void RankingSystem::SignIn(std::function<void()> onSignedIn) {
    GUIManager::Instance().ShowUI(UIName::WaitView);
    SocialManager::Instance().ConnectToGoogle([onSignedIn](const ConnectGoogleData& answer) {
        GUIManager::Instance().CloseUI(UIName::WaitView);
        const bool isBound = answer.state == 1 || answer.state == 2;
        if (!isBound) return;
        Instance().Join();
        onSignedIn();
    });
}

// ---- The player

RankingPlayer RankingSystem::GetCurPlayer() {
    PlayerData& player = PlayerData::Instance();
    const PlayerProfile& profile = player.GetProfile();
    return {.playerName = player.data.playerName,
            .playerId = Network::openid,  // read each time, because it may arrive after the start
            .version = player.data.version,
            .isCheat = player.data.isCheat,
            .headId = profile.avatarId,
            .frameId = profile.avatarFrameId};
}

UsedRoleData RankingSystem::GetCurUsedRole() {
    const PlayerData& player = PlayerData::Instance();
    const RoleType hero = player.GetCurRoleType();
    return {static_cast<int>(hero), player.GetRoleLv(hero)};
}

std::vector<UsedTrapData> RankingSystem::GetCurUsedTraps() {
    const PlayerData& player = PlayerData::Instance();
    std::vector<UsedTrapData> traps;
    for (const TrapType trap : player.data.equipTraps)
        traps.push_back({static_cast<int>(trap), player.GetTrapLv(trap), player.GetCardQuality(trap)});
    return traps;
}

UsedRoleData RankingSystem::GetCurHighRole() {
    const auto& [type, hero] =
        *std::ranges::max_element(PlayerData::Instance().data.roleDatas, {}, [](const auto& owned) {
            return std::pair{DataManager::Instance().GetRoleSheetByType(owned.first)->quality,
                             owned.second.Lv};
        });
    return {static_cast<int>(type), hero.Lv};
}

std::vector<UsedTrapData> RankingSystem::GetCurHighTraps() {
    constexpr std::size_t Most = 6;
    const PlayerData& player = PlayerData::Instance();
    std::vector<UsedTrapData> traps;
    for (const auto& [trap, level] : player.data.trapLv)
        traps.push_back({static_cast<int>(trap), level, player.GetCardQuality(trap)});
    std::ranges::stable_sort(traps, std::greater(), [](const UsedTrapData& trap) {
        return std::pair{trap.quality, trap.level};
    });
    traps.resize(std::min(traps.size(), Most));
    return traps;
}

FightRankingPush RankingSystem::GetSelfFightingData() {
    return {GetCurPlayer(), CalcFighting(false), GetCurUsedRole(), GetCurHighTraps()};
}

const VersionConfig* RankingSystem::GetCurVersionConfig() {
    for (const VersionConfig& published : RemoteGlobality().versionConfigs) {
        if (published.device == GameManager::MatchDevice() && published.version == GameVersion)
            return &published;
    }
    return nullptr;
}

// ---- What is better

std::int64_t RankingSystem::CalcChapterSorting(int star, std::int64_t passTime) {
    constexpr std::int64_t MissingStar = 100'000'000, NoResult = 1'000'000'000;
    const std::int64_t sorting = (3 - star) * MissingStar + std::min(passTime, MissingStar - 1);
    return sorting < 0 ? NoResult : sorting;
}

std::int64_t RankingSystem::CalcChallengeSorting(const ChallengeRankingData& run) {
    return run.score + (run.difficulty - 1) * (MaxChallengeScore + 1);
}

std::string RankingSystem::CalcChallengeSorting_String(const ChallengeRankingData& run) {
    return AddZeroByDigit(run.difficulty, 6) + "|" + AddZeroByDigit(run.score, 10) + "|" +
           AddZeroByDigit(run.kill, 8) + (run.win ? "|1|" : "|0|") + AddZeroByDigit(run.survival, 6) + "#" +
           Network::openid;
}
