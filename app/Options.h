#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// What the command line asks for.
struct Options {
    int width = 0;  // 0: a window that fits the screen
    int height = 0;
    bool isHeadless = false;  // no window and no pictures
    bool isFast = false;      // as quickly as the processor can, with a fixed frame time
    bool hasLog = false;      // else only warnings and errors are printed
    int frames = 0;           // ends after that many; 0: when the player quits
    std::string scene = "Start";
    std::string save;        // folder; empty: the player's own
    std::string script;      // file to play from; empty: a person plays
    std::string language;    // code; empty: the player's choice
    std::uint64_t seed = 0;  // 0: another one each time
    double clock = 0.0;      // UTC seconds; 0: the real one

    /// None when the program has nothing more to do: help was asked for, or an option is wrong, which it has
    /// told.
    static std::optional<Options> Read(int count, const char* const* words);
};
