#pragma once

#include <string>
#include <vector>

#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"

/// Puppets side by side. They walk, and in turns show what they do best; a tap goes through everything they
/// can.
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

    /// `scale` is that of the drawing, so that large ones look large.
    void Show(const std::vector<Shown>& list, int columns, float scale);
    void Add(const Shown& shown, Vec2 upperLeft, Vec2 cell, float scale);
    /// The next clip of a puppet that was tapped.
    void Tap(Puppet& puppet, const std::string& idle);
    Routine TakeTurns();

    struct Actor {
        Ref<Puppet> puppet;
        std::string idle;
        std::string action;
    };
    std::vector<Actor> actors;
};
