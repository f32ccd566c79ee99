#pragma once

#include <stdexcept>
#include <tuple>

#include "engine/base/Describe.h"
#include "engine/base/FieldText.h"
#include "engine/scene/Object.h"

// A component lists what the tutorial may call on it in one line among its public members:
//
//     Button* GetGuideChest(int index);
//     OPERATIONS(MenuView, GetGuideChest, OnStartClick);
//
// Parameters are read from texts, as fields are. An operation may return an object or a component, which the
// tutorial then points at.

/// Calls the operation of that name, or reads the field of that name when it refers to a node. Returns the
/// node; null when there is none. Throws when the component has no such name, or the texts don't fit.
Object* CallOperation(Component& component, std::string_view name, Operation::Texts arguments = {});

namespace operation_detail {

template <class Answer>
Object* NodeOf(Answer&& answer) {
    using Plain = std::remove_cvref_t<Answer>;
    if constexpr (std::is_same_v<Plain, Object>) {
        return &answer;
    } else if constexpr (std::is_base_of_v<Component, Plain>) {
        return &answer.GetObject();
    } else if constexpr (std::is_pointer_v<Plain> || requires { answer.LifeId(); }) {
        return answer ? NodeOf(*answer) : nullptr;
    } else {
        return nullptr;
    }
}

template <class Value>
void ReadArgument(const std::string& text, Value& value) {
    if constexpr (std::is_same_v<Value, std::string_view>) {
        value = text;
    } else if (!FieldText<Value>::Read(text, value, {})) {
        throw std::invalid_argument("the argument \"" + text + "\" doesn't fit");
    }
}

template <class... Parameters, class Call>
Operation Make(Call call) {
    return {[call](Operation::Texts texts) -> Object* {
        if (texts.size() != sizeof...(Parameters))
            throw std::invalid_argument("it takes " + std::to_string(sizeof...(Parameters)) + " arguments");
        std::tuple<std::remove_cvref_t<Parameters>...> values;
        [[maybe_unused]] const std::string* text = texts.data();
        std::apply([&](auto&... value) { (ReadArgument(*text++, value), ...); }, values);
        if constexpr (std::is_void_v<decltype(std::apply(call, values))>) {
            std::apply(call, values);
            return nullptr;
        } else {
            return NodeOf(std::apply(call, values));
        }
    }};
}

}  // namespace operation_detail

template <class T, class Answer, class Owner, class... Parameters>
Operation OperationOf(T& self, Answer (Owner::*method)(Parameters...)) {
    return operation_detail::Make<Parameters...>(std::bind_front(method, &self));
}
template <class T, class Answer, class Owner, class... Parameters>
Operation OperationOf(T& self, Answer (Owner::*method)(Parameters...) const) {
    return operation_detail::Make<Parameters...>(std::bind_front(method, &self));
}

// A macro can't call itself, so each round leaves the next one to a further scan by the preprocessor. This is
// enough for 16 names.
#define OPERATIONS_SCAN(...) \
    OPERATIONS_SCAN4(OPERATIONS_SCAN4(OPERATIONS_SCAN4(OPERATIONS_SCAN4(__VA_ARGS__))))
#define OPERATIONS_SCAN4(...) OPERATIONS_SCAN1(OPERATIONS_SCAN1(OPERATIONS_SCAN1(__VA_ARGS__)))
#define OPERATIONS_SCAN1(...) __VA_ARGS__
#define OPERATIONS_LATER ()
#define OPERATIONS_NEXT() OPERATIONS_VISIT
#define OPERATIONS_VISIT(Type, Name, ...)                     \
    operationVisitor(#Name, OperationOf(*this, &Type::Name)); \
    __VA_OPT__(OPERATIONS_NEXT OPERATIONS_LATER(Type, __VA_ARGS__))

#define OPERATIONS(Type, ...)                                \
    template <class Visitor>                                 \
    void VisitOwnOperations(Visitor& operationVisitor) {     \
        OPERATIONS_SCAN(OPERATIONS_VISIT(Type, __VA_ARGS__)) \
    }                                                        \
    static_assert(true)
