#include "engine/base/NamedValue.h"

#include <vector>

#include "engine/base/Field.h"
#include "engine/base/Registration.h"

namespace {

/// Walks down to the one field or operation that the path names.
class PathWalk final : public FieldVisitor {
public:
    explicit PathWalk(std::string_view path) : steps(SplitList(path, '.')) {}

    /// Tells whether the path led to something.
    bool Follow() {
        const NamedRoot* root = steps.size() < 2 ? nullptr : FindNamedRoot(steps.front());
        if (!root) return false;
        depth = 1;
        root->visit(*this);
        return field || hasRun;
    }

    void Field(std::string_view name, void* found, const FieldType& foundType) override {
        if (depth + 1 != steps.size() || name != steps[depth]) return;
        if (textToWrite) isWritten = foundType.fromText(found, *textToWrite, {});
        text = foundType.toText(found);
        field = found;
    }
    void Call(std::string_view name, const Operation& operation) override {
        if (!mayRun || hasRun || depth + 1 != steps.size() || name != steps[depth]) return;
        hasRun = true;
        operation.run();
    }
    bool Enter(std::string_view name) override {
        if (depth + 1 >= steps.size() || name != steps[depth]) return false;
        ++depth;
        return true;
    }
    void Leave() override { --depth; }

    std::optional<std::string_view> textToWrite;
    bool mayRun = false;
    bool isWritten = false;
    bool hasRun = false;
    std::string text;

private:
    std::vector<std::string_view> steps;
    std::size_t depth = 0;
    void* field = nullptr;
};

}  // namespace

std::optional<std::string> ReadNamedValue(std::string_view path) {
    PathWalk walk(path);
    if (!walk.Follow()) return std::nullopt;
    return walk.text;
}

bool WriteNamedValue(std::string_view path, std::string_view text) {
    PathWalk walk(path);
    walk.textToWrite = text;
    return walk.Follow() && walk.isWritten;
}

bool RunNamedOperation(std::string_view path) {
    PathWalk walk(path);
    walk.mayRun = true;
    return walk.Follow() && walk.hasRun;
}
