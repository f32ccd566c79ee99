#include "data/save/GameHistory.h"

#include <algorithm>
#include <random>

namespace {

/// Whoever comes back after more lines than this is asked once too often, and loses nothing.
constexpr std::size_t RememberedLines = 100;
constexpr int MostDeeds = 1'000'000'000;

/// The game's own random source won't do: with the same seed two devices would get the same id.
std::string NewId() {
    std::random_device device;
    const std::uint64_t high = device();
    return std::to_string(high << 32 | device());
}

}  // namespace

void GameHistory::BeginLine(int deeds) {
    if (!lines.empty() && lines.back().deeds == 0) lines.pop_back();  // nothing can refer to it
    lines.push_back({NewId(), deeds});
    if (lines.size() > RememberedLines) lines.erase(lines.begin());
}

void GameHistory::Count(std::int64_t today) {
    if (lines.empty()) BeginLine(0);
    int& deeds = lines.back().deeds;
    deeds = std::min(deeds + 1, MostDeeds);
    lastDay = today;
}

std::string GameHistory::NameOfLastDeed() const {
    const Line* const last = FindLastDeeds();
    return last ? last->id + ":" + std::to_string(last->deeds) : "";
}

bool GameHistory::HasMoreThan(const GameHistory& other) const {
    const Line* const last = FindLastDeeds();
    if (!last) return false;
    const auto same = std::ranges::find(other.lines, last->id, &Line::id);
    return same == other.lines.end() || same->deeds < last->deeds;
}

const GameHistory::Line* GameHistory::FindLastDeeds() const {
    const auto last =
        std::find_if(lines.rbegin(), lines.rend(), [](const Line& line) { return line.deeds > 0; });
    return last == lines.rend() ? nullptr : &*last;
}

void GameHistory::Repair() {
    std::erase_if(lines, [](const Line& line) { return line.id.empty(); });
    if (lines.size() > RememberedLines) lines.erase(lines.begin(), lines.end() - RememberedLines);
    for (Line& line : lines)
        line.deeds = std::clamp(line.deeds, 0, MostDeeds);
    deletions = std::max(deletions, 0);
}
