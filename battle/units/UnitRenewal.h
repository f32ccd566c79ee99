#pragma once

class Object;

/// Restores the object of a unit that was in the pool to what its template says: its nodes go back to their
/// places, and the unit, its steering and its states are made anew. Their fields are copied from the
/// template, so they must not refer to nodes; a kind finds those in `OnCreate`.
void RenewUnit(Object& sleeper, const Object& prototype);
