/*
 * Adds whole throws, with fractions dropped, to the trap's ignore count.
 */
#include "battle/traps/types/chakram/Equipment_Chakram.h"

#include "engine/base/Numbers.h"

void Equipment_Chakram::AddThrows(float count) {
    Outer().SetIgnoreCount(Outer().IgnoreCount() + Truncate(count));
}
