#include "battle/BattleContext.h"

#include <cassert>

BattleContext* BattleContext::current = nullptr;

BattleContext::BattleContext() : previous(current) {
    current = this;
}

BattleContext::~BattleContext() {
    current = previous;
}

BattleContext& BattleContext::Current() {
    assert(current);
    return *current;
}
