#include "engine/puppet/PuppetClip.h"

float PuppetClip::Track::At(float seconds) const {
    if (seconds <= keys.front().seconds) return keys.front().value;
    if (seconds >= keys.back().seconds) return keys.back().value;
    const Key* key = keys.data();
    while (seconds >= key[1].seconds)
        ++key;
    const float span = key[1].seconds - key[0].seconds;
    const float t = (seconds - key[0].seconds) / span;
    const float u = 1.0f - t;
    return u * u * ((1.0f + 2.0f * t) * key[0].value + t * span * key[0].slope) +
           t * t * ((3.0f - 2.0f * t) * key[1].value - u * span * key[1].slope);
}
