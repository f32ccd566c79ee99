#include "engine/time/Tasks.h"

#include <algorithm>
#include <string>

#include "engine/base/Log.h"
#include "engine/base/Recycled.h"

namespace {

/// Everything that waits for the same phase, in the order in which it began to wait.
class WaitList {
public:
    std::vector<Wait*> waits;

    void Resume() {
        const std::size_t count = waits.size();  // those that wait again are due the next time
        for (std::size_t i = 0; i < count; ++i) {
            if (waits[i] && waits[i]->Ask()) waits[i]->Resume();
        }
        std::size_t kept = 0;
        for (Wait* wait : waits) {
            if (!wait) continue;
            wait->MoveTo(waits, kept);
            waits[kept++] = wait;
        }
        waits.resize(kept);
    }
};

struct Scheduler {
    WaitList routines;
    WaitList tasks;
    WaitList endOfFrame;
    WaitList fixedStep;
};

Scheduler& Waiting() {
    static Scheduler* scheduler = new Scheduler;
    return *scheduler;
}

}  // namespace

void* Sequence::operator new(std::size_t size) {
    return Recycled::operator new(size);
}
void Sequence::operator delete(void* memory, std::size_t size) {
    Recycled::operator delete(memory, size);
}

Sequence::~Sequence() {
    if (!owner) return;
    (previous ? previous->next : owner->firstRoutine) = next;
    if (next) next->previous = previous;
}

void Sequence::BelongTo(Object& object) {
    owner = &object;
    next = object.firstRoutine;
    if (next) next->previous = this;
    object.firstRoutine = this;
}

bool Sequence::IsOver() const {
    return isDoomed || (owner && !owner->IsActive());
}

void Sequence::Resume() {
    handle.resume();
}

void Sequence::End() {
    if (wait) {
        handle.destroy();
    } else {
        isDoomed = true;
    }
}

void ReportException(std::exception_ptr exception, const std::source_location& place) {
    try {
        std::rethrow_exception(exception);
    } catch (const TaskCancelled&) {
    } catch (const std::exception& problem) {
        LogError(std::string(place.function_name()) + " ended: " + problem.what());
    } catch (...) {
        LogError(std::string(place.function_name()) + " ended by an unknown exception");
    }
}

Wait::~Wait() {
    if (list) (*list)[place] = nullptr;
}

void Wait::Begin(Sequence& waiting, std::vector<Wait*>& waits) {
    if (waiting.IsOver()) {
        waiting.handle.destroy();
        return;
    }
    sequence = &waiting;
    sequence->wait = this;
    MoveTo(waits, waits.size());
    waits.push_back(this);
}

bool Wait::Ask() {
    Sequence& waiting = *sequence;
    waiting.wait = nullptr;  // the condition may end its own sequence, but must not free it yet
    const bool isOver = IsOver();
    waiting.wait = this;
    if (!waiting.isDoomed) return isOver;
    waiting.End();
    return false;
}

void Wait::Resume() {
    (*list)[place] = nullptr;
    list = nullptr;
    sequence->wait = nullptr;
    sequence->Resume();
}

void BeginWait(Wait& wait, Sequence& sequence, WaitPhase phase) {
    Scheduler& waiting = Waiting();
    switch (phase) {
        case WaitPhase::Frame:
            return wait.Begin(sequence, (sequence.IsRoutine() ? waiting.routines : waiting.tasks).waits);
        case WaitPhase::EndOfFrame:
            return wait.Begin(sequence, waiting.endOfFrame.waits);
        case WaitPhase::FixedStep:
            return wait.Begin(sequence, waiting.fixedStep.waits);
    }
}

void ResumeWaiting(WaitPhase phase) {
    switch (phase) {
        case WaitPhase::Frame:
            Waiting().routines.Resume();
            Waiting().tasks.Resume();
            return;
        case WaitPhase::EndOfFrame:
            return Waiting().endOfFrame.Resume();
        case WaitPhase::FixedStep:
            return Waiting().fixedStep.Resume();
    }
}

void EndRoutinesOf(Object& owner) {
    // Ending a routine may end or begin others, so this looks at the first one again and again.
    while (Sequence* routine = owner.firstRoutine) {
        if (!routine->wait) {
            // This routine is running, and deactivates its own object. It leaves the object's list now, and
            // ends when it next waits.
            routine->isDoomed = true;
            owner.firstRoutine = routine->next;
            if (routine->next) routine->next->previous = nullptr;
            routine->owner = nullptr;
            continue;
        }
        routine->End();
    }
}

void EndAllSequences() {
    for (WaitList* list :
         {&Waiting().routines, &Waiting().tasks, &Waiting().endOfFrame, &Waiting().fixedStep}) {
        for (std::size_t i = 0; i < list->waits.size(); ++i) {
            if (list->waits[i]) list->waits[i]->EndSequence();
        }
    }
}

TaskStateBase::~TaskStateBase() {
    if (exception && !isAwaited) ReportException(exception, place);
}

void TaskStateBase::Finish() {
    isDone = true;
    std::vector<Wait*> resumed = std::exchange(waiters, {});
    for (std::size_t i = 0; i < resumed.size(); ++i) {
        if (resumed[i]) resumed[i]->MoveTo(resumed, i);
    }
    for (std::size_t i = 0; i < resumed.size(); ++i) {
        if (resumed[i]) resumed[i]->Resume();
    }
}
