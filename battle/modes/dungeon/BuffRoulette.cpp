#include "battle/modes/dungeon/BuffRoulette.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/ModeSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace {

int GetCurModeWeight(const ModeBuffSheet& buff, GameMode mode) {
    if (mode == GameMode::Gold) return buff.weightGold;
    return mode == GameMode::Card ? buff.weightCard : 0;
}

}  // namespace

int BuffRoulette::BucketOf(const ModeBuffSheet& buff) {
    return buff.type == 0 ? std::clamp(buff.quality, 1, 4) - 1 : std::clamp(buff.quality, 1, 3) + 3;
}

std::vector<const ModeBuffSheet*> BuffRoulette::DrawBuffs(GameMode mode) {
    const std::vector<ModeBuffSheet>& rows = DataManager::Instance().GetRowDataList<ModeBuffSheet>();
    std::array<int, 7> free = buffNums;
    std::vector<const ModeBuffSheet*> drawn;
    while (drawn.size() < Markers) {
        const ModeBuffSheet* buff = RandomUtility::ByWeight(rows, [&](const ModeBuffSheet& row) {
            const bool isOut =
                free[static_cast<std::size_t>(BucketOf(row))] == 0 || std::ranges::count(drawn, &row) > 0;
            return isOut ? 0 : GetCurModeWeight(row, mode);
        });
        if (!buff) break;
        --free[static_cast<std::size_t>(BucketOf(*buff))];
        drawn.push_back(buff);
        Log("ID: " + std::to_string(buff->id) + "  [" + std::to_string(buff->quality) + "]  " + buff->desc);
    }
    return drawn;
}

void BuffRoulette::InitData(GameMode mode) {
    *this = {};
    selectBuffs = DrawBuffs(mode);
    int cell = GameRandom().Range(0, 14);
    ringMax = {7, 10, 60 + cell};
    for (int marker = 0; marker < Markers; ++marker) {
        cell += GameRandom().Range(2, 5);
        selectPos.push_back(cell % Cells);
        nowPos[static_cast<std::size_t>(marker)] = marker;
    }
    FillRing();
}

void BuffRoulette::FillRing() {
    std::array<int, 7> free = buffNums;
    const auto fill = [&](int& cell, int bucket) {
        cell = bucket;
        --free[static_cast<std::size_t>(bucket)];
    };
    buckets.fill(-1);
    for (std::size_t i = 0; i < selectBuffs.size(); ++i)
        fill(buckets[static_cast<std::size_t>(selectPos[i])], BucketOf(*selectBuffs[i]));
    for (int& cell : buckets) {
        if (cell >= 0) continue;
        std::vector<int> open;
        for (std::size_t bucket = 0; bucket < free.size(); ++bucket) {
            if (free[bucket] > 0) open.push_back(static_cast<int>(bucket));
        }
        fill(cell, RandomUtility::AnyOf(open));
    }
}

BuffRoulette::Move BuffRoulette::Run(float seconds) {
    constexpr std::array<float, LastStep + 1> delayTimes = {0.05f, 0.02f, 0.01f, 0.3f};
    timer += seconds;
    if (IsOver() || timer < delayTimes[ringStep]) return Move::None;
    timer -= delayTimes[ringStep];
    for (int marker = 0; marker <= ringOverCount; ++marker) {
        int& cell = nowPos[static_cast<std::size_t>(marker)];
        cell = (cell + 1) % Cells;
    }
    if (IsSlow()) {
        if (std::erase(selectPos, nowPos[static_cast<std::size_t>(ringOverCount)]) == 0) return Move::Slow;
        --ringOverCount;
        return Move::Stop;
    }
    if (++ringCount >= ringMax[ringStep]) {
        ringCount = 0;
        ++ringStep;
        timer = 0.0f;  // time left over from the fast moves must not hurry the slow ones
    }
    return Move::Fast;
}
