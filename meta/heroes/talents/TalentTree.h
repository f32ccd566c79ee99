#pragma once

#include <string>
#include <vector>

#include "data/tables/TalentSheets.h"

/// Learning talents and forgetting them. What is refused changes nothing.
namespace TalentTree {
using Row = TabulonGenerated::Talent;

struct Line {
    int threshold = 0;  // levels that must have been learnt
    std::vector<const Row*> talents;
};

/// The lowest first.
std::vector<Line> Lines();
int LevelOf(const Row& talent);
int CapOf(const Row& talent);
bool IsOpen(const Row& talent);
/// With the values of its level; of the first while it isn't learnt.
std::string MatchDesc(const Row& talent);

// In gems
int StudyPrice();
int ResetPrice();

/// For a point or, without one, for gems.
bool Learn(const Row& talent);
/// Every level comes back as a point, also one that was bought with gems. The day's free reset costs no gems.
bool Reset();
}  // namespace TalentTree
