#pragma once

class Object;

// Elements that appear by themselves, under fingers that mean what they still see there.

/// Lets presses on the element, and on everything below it, come to nothing for half a second of real time;
/// on what is `Irrevocable`, for longer.
void GuardNewcomer(Object& element);
/// Returns whether a press on the element comes to nothing for now.
bool IsGuarded(const Object& element);
/// The same, for a press that is there. Fingers that go on tapping haven't seen the newcomer yet: the guard
/// lasts until they pause, but a second and a half at most.
bool RefusesPress(const Object& element);

/// While one of these lives, the code answers a touch, and what it opens was asked for. Whoever gives touches
/// a meaning makes one.
class AnswerToTouch {
public:
    AnswerToTouch() { ++depth; }
    ~AnswerToTouch() { --depth; }
    AnswerToTouch(const AnswerToTouch&) = delete;
    AnswerToTouch& operator=(const AnswerToTouch&) = delete;

    static bool IsUnderWay() { return depth > 0; }

private:
    static inline int depth = 0;
};
