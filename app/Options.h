#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// What the command line asks for.
struct Options {
    int width = 0;  // 0: a window that fits the screen
    int height = 0;
    bool wantsHelp = false;   // lists the options and ends
    bool isHeadless = false;  // no window and no pictures
    bool isFast = false;      // runs as fast as the processor can, with a fixed frame time
    bool hasLog = false;      // prints everything; otherwise only warnings and errors
    int frames = 0;           // the game ends after this many; 0: when the player quits
    std::string scene = "Start";
    std::string save;        // folder; empty: the player's own save
    std::string script;      // file with commands; empty: a person plays
    std::string language;    // code; empty: the one that the player has chosen
    std::uint64_t seed = 0;  // 0: a different seed each time
    double clock = 0.0;      // UTC seconds; 0: the real time

    /// Gives nullopt when an option is wrong. The message has been printed by then.
    static std::optional<Options> Read(int count, const char* const* words);

    /// Prints the list of all options.
    static void Explain();
};
