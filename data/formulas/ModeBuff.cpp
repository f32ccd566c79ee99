#include "data/formulas/ModeBuff.h"

#include "engine/base/Numbers.h"

namespace {

struct Adder {
    std::string_view wanted;
    float amount;
    bool found = false;

    void operator()(std::string_view name, int& value) {
        if (name != wanted) return;
        value += RoundHalfEven(amount);
        found = true;
    }
    void operator()(std::string_view name, float& value) {
        if (name != wanted) return;
        value += amount;
        found = true;
    }
};

}  // namespace

bool ModeBuff::Add(std::string_view name, float amount) {
    Adder adder{name, amount};
    Describe(adder, values);
    return adder.found;
}
