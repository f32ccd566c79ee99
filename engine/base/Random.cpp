#include "engine/base/Random.h"

#include <bit>
#include <random>

void Random::Seed(std::uint64_t seed) {
    for (std::uint64_t& word : state) {  // neighbouring seeds must not give similar sequences
        seed += 0x9E3779B97F4A7C15u;
        std::uint64_t mixed = seed;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9u;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
        word = mixed ^ (mixed >> 31);
    }
}

std::uint64_t Random::Next() {
    const std::uint64_t result = std::rotl(state[1] * 5, 7) * 9;
    const std::uint64_t shifted = state[1] << 17;
    state[2] ^= state[0];
    state[3] ^= state[1];
    state[1] ^= state[2];
    state[0] ^= state[3];
    state[2] ^= shifted;
    state[3] = std::rotl(state[3], 45);
    return result;
}

float Random::Value() {
    return static_cast<float>(Next() >> 40) * 0x1p-24f;
}

int Random::Range(int low, int high) {
    if (high <= low) return low;
    const std::uint64_t width = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low);
    return static_cast<int>(low + static_cast<std::int64_t>(((Next() >> 32) * width) >> 32));
}

float Random::Range(float low, float high) {
    return low + (high - low) * Value();
}

Random& GameRandom() {
    static Random random(std::random_device{}());
    return random;
}
