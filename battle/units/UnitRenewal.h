#pragma once

class Object;

/// Makes the sleeping object of a unit what its template says again: its nodes go back to their places, and
/// the unit, its steering and its states are made anew. Their fields come from the template, so they must not
/// refer to nodes; a kind finds those in `OnCreate`.
void RenewUnit(Object& sleeper, const Object& prototype);
