#include "app/Watcher.h"

#include <algorithm>
#include <cctype>
#include <ranges>
#include <utility>
#include <vector>

#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "core/time/TimeLeft.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menu/MenuView.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/UIManager.h"
#include "ui/pages/Uncovered.h"
#include "ui/rewards/RewardInfoContainer.h"

namespace {

/// Returns whether `Owned` tells of such rewards.
bool IsAmongHoldings(const ShowRewardData& reward) {
    switch (reward.rewardType) {
        case ShowRewardType::PassExp:
        case ShowRewardType::AccountExp:
        case ShowRewardType::Avatar:
        case ShowRewardType::AvatarFrame:
            return false;
        default:
            return true;
    }
}

Holdings ShownRewards() {
    constexpr std::pair<UIName, std::string_view> windows[] = {
        {UIName::PurchaseResultPopup, "rewardInfoContainer"},
        {UIName::EquipmentChestOpenPanel, "node_result_content"}};
    std::vector<ShowRewardData> rewards;
    for (const auto& [window, list] : windows) {
        const Object* page = UIManager::Instance().GetPage(window);
        const Object* cells = page ? page->FindBelow(list) : nullptr;
        if (!cells || !cells->IsActive()) continue;
        const auto& container = cells->Get<RewardInfoContainer>();
        for (std::size_t i = 0; i < container.Count(); ++i) {
            const ShowRewardData& reward = container.CellAt(i).Reward();
            std::ranges::copy_if(reward.otherReward.empty() ? std::vector{reward} : reward.otherReward,
                                 std::back_inserter(rewards), IsAmongHoldings);
        }
    }
    return Plus({}, rewards);
}

/// What each node of a page shows, by its path. What moves by itself doesn't count.
using Looks = std::map<std::string, std::string>;

/// A clock may strike just now.
std::string WithoutTime(const std::string& text) {
    std::string masked = text;
    std::ranges::replace_if(
        masked, [](unsigned char letter) { return std::isdigit(letter); }, '0');
    const bool isClock = masked.find("00:00") != masked.npos ||
                         masked.find(Languages::Translate("Time_Days", TimeLeft::Parts(0))) != masked.npos;
    return isClock ? masked : text;
}

void AddLooks(const Object& object, const std::string& path, Looks& looks) {
    if (!object.IsActive()) return;
    if (const auto* text = object.Find<Text>()) looks[path + " reads"] = WithoutTime(text->GetText());
    if (const auto* image = object.Find<Image>()) {
        const Sprite* picture = image->replacement ? image->replacement : image->sprite;
        looks[path + " shows"] = picture ? picture->name : "";
    }
    if (const auto* button = object.Find<Button>())
        looks[path + " answers"] = button->IsInteractable() ? "yes" : "no";
    std::map<std::string, int> twins;
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        const std::string& name = object.Child(i).name;
        const int twin = twins[name]++;
        AddLooks(object.Child(i), path + '/' + name + (twin > 0 ? std::to_string(twin) : ""), looks);
    }
}

Looks LooksOf(const Object& page) {
    Looks looks;
    AddLooks(page, page.name, looks);
    return looks;
}

std::string LookOf(const Looks& looks, const std::string& node) {
    const auto found = looks.find(node);
    return found == looks.end() ? "nothing" : found->second;
}

/// Returns the page above all others in the menu. Those below it are shown anew when it closes.
const Object* FindFrontPage() {
    if (!UIManager::IsLaunch() || !MenuView::Find() || GameManager::Instance().IsInLevel()) return nullptr;
    const Object* front = nullptr;
    const Object& layers = UIManager::Instance().GetObject();
    for (std::size_t layer = 0; layer < layers.ChildCount(); ++layer) {
        for (std::size_t i = 0; i < layers.Child(layer).ChildCount(); ++i) {
            const Object& page = layers.Child(layer).Child(i);
            const std::optional<UIName> name = FindEnum<UIName>(page.name);
            const bool isBanner =
                !name || *name == UIName::DailyMissionTips || *name == UIName::FightValueTips;
            if (page.IsActive() && !isBanner) front = &page;
        }
    }
    return front;
}

}  // namespace

Watcher::Watcher() {
    for (const char* key : {UIEvent::GOLD_CHANGE, UIEvent::GEM_CHANGE, UIEvent::POWER_CHANGE})
        EventCenter::AddListener(key, this, &Watcher::NoteGains);
}

// ---- Rewards

void Watcher::LookAtRewards() {
    if (!PlayerData::FindInstance() || !UIManager::IsLaunch()) return;
    if (std::string now = Preferences::GetText("PLAYER_DATA"); now != save) {
        save = std::move(now);
        NoteGains();
    }
    Holdings now = ShownRewards();
    if (now == shown) return;
    shown = std::move(now);
    for (const auto& [kind, amount] : shown) {
        if (!HasGained(kind, amount))
            LogError("a window shows " + std::to_string(amount) + " " + kind + " that the player hasn't got");
    }
}

void Watcher::NoteGains() {
    constexpr std::size_t remembered = 100;
    const Holdings before = std::exchange(owned, Owned());
    for (const auto& [kind, held] : owned) {
        const auto known = before.find(kind);
        const std::int64_t gain = held - (known == before.end() ? 0 : known->second);
        if (gain <= 0) continue;
        std::deque<std::int64_t>& latest = gains[kind];
        latest.push_back(gain);
        if (latest.size() > remembered) latest.pop_front();
    }
}

/// Tells whether some of the latest gains add up to the amount: a window adds up what comes while it is open.
bool Watcher::HasGained(const std::string& kind, std::int64_t amount) const {
    const auto latest = gains.find(kind);
    if (latest == gains.end()) return false;
    std::int64_t sum = 0;
    const auto completes = [&](std::int64_t gain) { return (sum += gain) == amount; };
    if (std::ranges::any_of(latest->second | std::views::reverse, completes)) return true;
    // Others may have come between them, as the gems of a new level.
    std::vector<bool> reached(static_cast<std::size_t>(amount) + 1);
    reached[0] = true;
    for (const std::int64_t gain : latest->second) {
        const auto step = static_cast<std::size_t>(gain);
        for (std::size_t total = reached.size(); total-- > step;)
            if (reached[total - step]) reached[total] = true;
    }
    return reached.back();
}

// ---- Pages

Task<> Watcher::LookAtPage() {
    constexpr float longestLag = 1.1f;  // some features look at the clock once a second
    const Ref<const Object> page = FindFrontPage();
    if (!page) co_return;
    const Looks earlier = LooksOf(*page);
    co_await RealSeconds(longestLag);
    co_await EndOfFrame();
    if (!page || page.Get() != FindFrontPage()) co_return;
    const Looks before = LooksOf(*page);
    RedDotSystem::Instance().UpdateAll();
    ShowPagesAnew();
    const Looks now = LooksOf(*page);
    Looks nodes = before;
    nodes.insert(now.begin(), now.end());
    std::string stale;
    for (const auto& [node, unused] : nodes) {
        const std::string was = LookOf(before, node), is = LookOf(now, node);
        if (was != is && was == LookOf(earlier, node)) stale += "\n    " + node + ' ' + was + ", not " + is;
    }
    if (!stale.empty()) LogError("an open page shows what is no longer so:" + stale);
}
