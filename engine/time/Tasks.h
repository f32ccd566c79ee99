#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/FrameTime.h"

// Sequences that wait, as coroutines. Both kinds run at once until they first have to wait.
//
//     Task<> Boot() { ... co_await NextFrame(); ... }                 outlives its caller
//     Routine Honey::LetGo(Ref<Unit> unit) { co_await GameSeconds(0.4f); ... }
//
// A routine is a member function of a component (or takes one as its first argument). It ends when that
// component's object is deactivated or destroyed, also when the routine does this itself.
// An exception ends its own sequence alone: it is thrown again where the task is awaited, or else goes to the
// log.

class Wait;

/// Logs an exception, with the name of the sequence that it ended.
void ReportException(std::exception_ptr exception, const std::source_location& place);

/// What the scheduler knows of a running sequence. It is the coroutine's promise, so it lives and dies with
/// the coroutine.
class Sequence : public Referable {
public:
    ~Sequence() override;
    std::coroutine_handle<> handle;
    std::source_location place;  // names the sequence in the log

    /// Makes this a routine of that object.
    void BelongTo(Object& object);
    /// Returns whether the sequence must end instead of waiting again: it was ended while it ran, or its
    /// object is no longer active.
    bool IsOver() const;
    bool IsRoutine() const { return owner != nullptr; }
    void Resume();
    /// Destroys the sequence now when it waits, otherwise as soon as it does.
    void End();

    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

private:
    friend class Wait;
    friend void EndRoutinesOf(Object& owner);

    Wait* wait = nullptr;  // null while it runs
    bool isDoomed = false;
    Object* owner = nullptr;
    Sequence* previous = nullptr;  // the list of all routines of the same object
    Sequence* next = nullptr;
};

/// What a suspended sequence waits for. The wait lies in the coroutine's memory, so it is destroyed with the
/// coroutine, and then removes itself from its list.
class Wait {
public:
    Wait() = default;
    Wait(const Wait&) = delete;
    virtual ~Wait();
    virtual bool IsOver() const = 0;

    /// Suspends the sequence in this wait. When the sequence must end instead, this destroys both.
    void Begin(Sequence& sequence, std::vector<Wait*>& list);
    /// Returns whether the wait is over. When asking has ended the sequence, this destroys both.
    bool Ask();
    /// Takes the wait off its list and lets its sequence go on.
    void Resume();
    void EndSequence() { sequence->End(); }
    void MoveTo(std::vector<Wait*>& newList, std::size_t newPlace) {
        list = &newList;
        place = newPlace;
    }

private:
    Sequence* sequence = nullptr;
    std::vector<Wait*>* list = nullptr;
    std::size_t place = 0;
};

enum class WaitPhase { Frame, EndOfFrame, FixedStep };

void BeginWait(Wait& wait, Sequence& sequence, WaitPhase phase);
/// Resumes all sequences that have waited long enough for this phase; for `Frame`, first the routines, then
/// the tasks.
void ResumeWaiting(WaitPhase phase);
void EndRoutinesOf(Object& owner);
/// Ends all sequences that wait for time or a condition, as at the end of the program or of a test.
void EndAllSequences();

template <class Promise>
concept SequencePromise = std::derived_from<Promise, Sequence>;

/// Base of what `co_await` takes. The sequence waits until `IsOver` returns true.
template <WaitPhase Phase = WaitPhase::Frame>
class PhaseWait : public Wait {
public:
    bool await_ready() const { return false; }
    template <SequencePromise Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        BeginWait(*this, handle.promise(), Phase);
    }
    void await_resume() const {}
};

class NextFrame final : public PhaseWait<> {
    bool IsOver() const override { return Time().frame > start; }
    std::int64_t start = Time().frame;
};

class EndOfFrame final : public PhaseWait<WaitPhase::EndOfFrame> {
    bool IsOver() const override { return true; }
};

class NextFixedStep final : public PhaseWait<WaitPhase::FixedStep> {
    bool IsOver() const override { return true; }
};

/// Waits in game time, which stands still while the game is paused.
class GameSeconds final : public PhaseWait<> {
public:
    explicit GameSeconds(float seconds) : end(Time().now + seconds) {}

private:
    bool IsOver() const override { return Time().now >= end && Time().frame > start; }
    double end;
    std::int64_t start = Time().frame;
};

class RealSeconds final : public PhaseWait<> {
public:
    explicit RealSeconds(float seconds) : end(Time().realNow + seconds) {}

private:
    bool IsOver() const override { return Time().realNow >= end && Time().frame > start; }
    double end;
    std::int64_t start = Time().frame;
};

/// Waits until a condition holds. It is checked at once, then once a frame.
template <std::predicate Condition>
class Until final : public PhaseWait<> {
public:
    explicit Until(Condition condition) : condition(std::move(condition)) {}
    bool await_ready() const { return condition(); }
    void await_resume() const {
        if (problem) std::rethrow_exception(problem);
    }

private:
    /// An exception in the condition is thrown in the sequence that waits for it.
    bool IsOver() const override {
        try {
            return condition();
        } catch (...) {
            problem = std::current_exception();
            return true;
        }
    }
    Condition condition;
    mutable std::exception_ptr problem;
};

// ---- Tasks

struct TaskStateBase {
    TaskStateBase() = default;
    TaskStateBase(const TaskStateBase&) = delete;
    /// Logs the exception that ended the task when nobody has awaited it, because nobody can any more.
    ~TaskStateBase();

    bool isDone = false;
    bool isAwaited = false;
    std::exception_ptr exception;
    std::source_location place;
    Sequence* sequence = nullptr;  // null once it has ended
    std::vector<Wait*> waiters;

    /// Lets all sequences go on that wait for this task.
    void Finish();
};

template <class T>
struct TaskState : TaskStateBase {
    std::optional<T> value;
};
template <>
struct TaskState<void> : TaskStateBase {};

/// Thrown where a cancelled task is awaited.
struct TaskCancelled : std::exception {
    const char* what() const noexcept override { return "the awaited task was cancelled"; }
};

template <class T>
struct TaskPromise;

template <class T>
class TaskWait final : public Wait {
public:
    explicit TaskWait(std::shared_ptr<TaskState<T>> state) : state(std::move(state)) {}
    bool IsOver() const override { return state->isDone; }
    bool await_ready() const {
        state->isAwaited = true;
        return state->isDone;
    }
    template <SequencePromise Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) {
        Begin(handle.promise(), state->waiters);
    }
    T await_resume() const {
        if (state->exception) std::rethrow_exception(state->exception);
        if constexpr (!std::is_void_v<T>) return *state->value;
    }

private:
    std::shared_ptr<TaskState<T>> state;
};

/// A sequence that outlives its caller. Copies stand for the same task. It runs on when all of them are gone.
template <class T = void>
class [[nodiscard("cast to void to let it run by itself")]] Task {
public:
    using promise_type = TaskPromise<T>;

    bool IsDone() const {
        return state->isDone;
    }
    /// Returns false when the task is done, and also when it was ended together with all others.
    bool IsRunning() const {
        return state->sequence != nullptr;
    }
    /// Ends the task where it waits. Another task that it waits for runs on.
    void Cancel() const {
        if (state->isDone) return;
        state->exception = std::make_exception_ptr(TaskCancelled{});
        state->isAwaited = true;
        std::exchange(state->sequence, nullptr)->End();
        state->Finish();
    }
    /// Returns the result of a finished task, or throws the exception that ended it.
    decltype(auto) Result() const {
        state->isAwaited = true;
        if (state->exception) std::rethrow_exception(state->exception);
        if constexpr (!std::is_void_v<T>) return (*state->value);
    }

    TaskWait<T> operator co_await() const {
        return TaskWait<T>(state);
    }

private:
    friend TaskPromise<T>;
    explicit Task(std::shared_ptr<TaskState<T>> state) : state(std::move(state)) {}
    std::shared_ptr<TaskState<T>> state;
};

template <class T>
struct TaskPromiseBase : Sequence {
    std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();

    ~TaskPromiseBase() {
        if (state->sequence == this) state->sequence = nullptr;
    }
    std::suspend_never initial_suspend(std::source_location where = std::source_location::current()) {
        place = where;
        state->sequence = this;
        return {};
    }
    /// The coroutine's memory is freed here; the result lives on in `state`.
    std::suspend_never final_suspend() noexcept {
        if (state->sequence) {
            state->sequence = nullptr;
            state->Finish();
        }
        return {};
    }
    void unhandled_exception() {
        if (!state->sequence) return;  // the task was cancelled
        state->exception = std::current_exception();
        state->place = place;
    }
};

template <class T>
struct TaskPromise final : TaskPromiseBase<T> {
    Task<T> get_return_object() {
        this->handle = std::coroutine_handle<TaskPromise>::from_promise(*this);
        return Task<T>(this->state);
    }
    template <class Value>
    void return_value(Value&& value) {
        this->state->value.emplace(std::forward<Value>(value));
    }
};
template <>
struct TaskPromise<void> final : TaskPromiseBase<void> {
    Task<void> get_return_object() {
        handle = std::coroutine_handle<TaskPromise>::from_promise(*this);
        return Task<void>(state);
    }
    void return_void() {}
};

/// Waits for the task, at most that long, and returns whether it ended in time. The task itself runs on.
template <class T>
Task<bool> EndsWithin(Task<T> task, float realSeconds) {
    const double end = Time().realNow + realSeconds;
    co_await Until([&] { return task.IsDone() || Time().realNow >= end; });
    co_return task.IsDone();
}

// ---- Routines

/// A sequence that belongs to an object.
class Routine {
public:
    struct promise_type final : Sequence {
        /// The routine is a member function of a component and belongs to that component's object. (g++ 12
        /// only finds this constructor when the component's type is a parameter as well.)
        template <class Owner, class... Arguments>
        explicit promise_type(Owner&& component, Arguments&&...) {
            BelongTo(static_cast<const Component&>(component).GetObject());
        }
        Routine get_return_object() {
            handle = std::coroutine_handle<promise_type>::from_promise(*this);
            return Routine(*this);
        }
        std::suspend_never initial_suspend(std::source_location where = std::source_location::current()) {
            place = where;
            return {};
        }
        std::suspend_never final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { ReportException(std::current_exception(), place); }
    };

    Routine() = default;
    bool IsRunning() const { return static_cast<bool>(sequence); }
    /// Ends the routine where it waits.
    void Stop() {
        if (sequence) sequence->End();
        sequence = nullptr;
    }

private:
    explicit Routine(Sequence& sequence) : sequence(sequence) {}
    Ref<Sequence> sequence;
};
