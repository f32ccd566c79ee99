#pragma once

#include <functional>

/// The videos that the game offers as payment, for a player who watches them.
namespace Videos {

/// Nobody watches any otherwise.
inline bool areWatched = false;

/// Lets videos end as soon as they begin. Must come before the game's start, which loads them.
void Shorten();
/// Watches a video to its end and then takes what it pays for. Returns false when the player watches none.
bool Watch(const std::function<void()>& take);
/// Takes everything that can be had now for nothing but videos.
void TakeOffers();

}  // namespace Videos
