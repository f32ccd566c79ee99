#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/base/Log.h"
#include "engine/time/Tasks.h"

/// How long the game waits for an answer from outside, in real seconds.
namespace Patience {
constexpr float WithAService = 20.0f;
constexpr float WithThePlayer = 120.0f;  // the player watches, pays or signs in on a page that is not ours
}  // namespace Patience

/// Carries an answer from a port to the caller: passes on the first answer and drops all others. When none
/// comes in time, it answers `failure` itself. Copies belong to the same question.
template <class Value>
class AnswerOnce {
public:
    AnswerOnce() = default;
    AnswerOnce(std::function<void(Value)> answer, float seconds, Value failure = {})
        : question(std::make_shared<Question>(Question{std::move(answer), std::move(failure)})) {
        static_cast<void>(GiveUpAfter(*this, Time().realNow + seconds));
    }

    void operator()(Value value) const {
        if (IsAwaited()) std::exchange(question->answer, nullptr)(std::move(value));
    }
    void GiveUp() const {
        if (IsAwaited()) (*this)(question->failure);
    }
    bool IsAwaited() const { return question && question->answer; }
    /// For questions that can only be asked one at a time: the older one is answered with its failure.
    void Replace(AnswerOnce newer) { std::exchange(*this, std::move(newer)).GiveUp(); }

private:
    struct Question {
        std::function<void(Value)> answer;
        Value failure;
    };

    static Task<> GiveUpAfter(AnswerOnce asked, double end) {
        while (asked.IsAwaited() && Time().realNow < end)
            co_await NextFrame();
        if (asked.IsAwaited()) LogWarning("a service did not answer in time");
        asked.GiveUp();
    }

    std::shared_ptr<Question> question;
};
