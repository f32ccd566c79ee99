/*
 * Finds the value that a buff row names by comparing strings, and adds the row's amount to it.
 * Both AddBuff methods go through ApplyBuff, which calls Add; Add walks the fields of values with
 * an Adder and reports whether one matched.
 */
#include "data/formulas/ModeBuff.h"

#include "data/tables/ChallengeSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace {

struct Adder {
    std::string_view wanted;
    float amount;
    bool found = false;

    void operator()(std::string_view name, int& value) {
        if (name != wanted) return;
        // Each amount is rounded by itself before it is added, so two buffs of 0.4 leave a whole
        // value unchanged, and 2.5 adds 2.
        value += RoundHalfEven(amount);
        found = true;
    }
    void operator()(std::string_view name, float& value) {
        if (name != wanted) return;
        value += amount;
        found = true;
    }
};

template <class Row>
void ApplyBuff(const Row& row, std::vector<const Row*>& drawn) {
    if (!ModeBuff::Add(row.func, row.arg1))
        LogError("buff " + std::to_string(row.id) + " raises \"" + row.func + "\", which doesn't exist");
    // Keeps the row's address, so the row must stay in place until Reset. A row with an unknown
    // name is listed too.
    drawn.push_back(&row);
}

}  // namespace

void ModeBuff::AddBuff(const ModeBuffSheet& row) {
    ApplyBuff(row, goldModeBuffs);
}

void ModeBuff::AddBuff(const ChallengeBuff& row) {
    ApplyBuff(row, challengeModeBuffs);
}

void ModeBuff::Reset() {
    values = {};
    goldModeBuffs.clear();
    challengeModeBuffs.clear();
}

bool ModeBuff::Add(std::string_view name, float amount) {
    Adder adder{name, amount};
    Describe(adder, values);
    return adder.found;
}
