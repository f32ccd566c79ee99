#pragma once

#include <string>
#include <vector>

#include "data/tables/TalentSheets.h"

/// Learning talents and forgetting them. What is refused changes nothing.
namespace TalentTree {
using Row = TabulonGenerated::Talent;

struct Line {
    int threshold = 0;  // levels that must be learnt before the line opens
    std::vector<const Row*> talents;
};

/// The lines of talents, beginning with the lowest.
std::vector<Line> Lines();
int LevelOf(const Row& talent);
int CapOf(const Row& talent);
bool IsOpen(const Row& talent);
/// The description with the values of the talent's level, or of the first level while it isn't learnt.
std::string MatchDesc(const Row& talent);

// Prices in gems
int StudyPrice();
int ResetPrice();

/// Learns a level for a point or, when there is none, for gems.
bool Learn(const Row& talent);
/// Forgets all talents. Every level comes back as a point, even one that was bought with gems. One reset a
/// day is free.
bool Reset();
}  // namespace TalentTree
