/*
 * Looks up a component's operation by name and runs it. The component's type shows its fields and
 * operations to OperationSearch, which keeps the match in `found`; without one, CallOperation
 * throws.
 */
#include "engine/base/Operations.h"

#include "engine/base/Registration.h"
#include "engine/base/TypeName.h"

namespace {

class OperationSearch final : public FieldVisitor {
public:
    explicit OperationSearch(std::string_view wanted) : wanted(wanted) {}

    void Field(std::string_view name, void* field, const FieldType& type) override {
        if (name != wanted || !type.nodeOf) return;
        // Wraps a field that refers to a node as an operation. The node is looked up now, and
        // arguments are ignored.
        found.run = [node = type.nodeOf(field)](Operation::Texts) { return node; };
    }
    void Call(std::string_view name, const Operation& operation) override {
        // The search doesn't stop at a match, so a later one of the same name replaces it.
        if (name == wanted) found = operation;
    }

    Operation found;

private:
    std::string_view wanted;
};

}  // namespace

Object* CallOperation(Component& component, std::string_view name, Operation::Texts arguments) {
    OperationSearch search(name);
    if (const ComponentType* type = TypeOf(component)) type->visit(search, component);
    if (!search.found.run)
        throw std::invalid_argument(TypeName(typeid(component)) + " has no operation " + std::string(name));
    return search.found.run(arguments);
}
