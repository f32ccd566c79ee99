#pragma once

#include <string>
#include <vector>

#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"

/// Shows puppets side by side. They walk, and take turns in playing their best clip. A tap on a puppet plays
/// all its clips one after the other.
class GalleryPuppets final : public Component {
public:
    void ShowHeroes();
    void ShowFigures();
    void ShowTraps();
    void ShowTreasure();
    void ShowThings();

private:
    struct Shown {
        std::string figure;
        std::string skin;
        std::string idle;
        std::string action;
    };

    /// All puppets are drawn at the same `scale`, so that large ones look large.
    void Show(const std::vector<Shown>& list, int columns, float scale);
    void Add(const Shown& shown, Vec2 upperLeft, Vec2 cell, float scale);
    /// Plays the next clip of a puppet that was tapped.
    void Tap(Puppet& puppet, const std::string& idle);
    Routine TakeTurns();

    struct Actor {
        Ref<Puppet> puppet;
        std::string idle;
        std::string action;
    };
    std::vector<Actor> actors;
};
