/*
 * Finds one field by its path and reads or writes it as text. Follow picks the root by the first
 * step, and the root then shows its fields to PathWalk, which enters only the groups that the path
 * names.
 */
#include "engine/base/NamedValue.h"

#include <vector>

#include "engine/base/Field.h"
#include "engine/base/Registration.h"

namespace {

/// Walks down to the one field that the path names.
class PathWalk final : public FieldVisitor {
public:
    explicit PathWalk(std::string_view path) : steps(SplitList(path, '.')) {}

    void Follow() {
        const NamedRoot* root = steps.size() < 2 ? nullptr : FindNamedRoot(steps.front());
        if (root) root->visit(*this);
    }

    void Field(std::string_view name, void* found, const FieldType& foundType) override {
        // Only the last step may name a field. For "GameManager.heart" there are two steps and
        // depth is 1, so "heart" matches right below the root.
        if (depth + 1 != steps.size() || name != steps[depth]) return;
        if (textToWrite) isWritten = foundType.fromText(found, *textToWrite, {});
        // Read after the write, so it shows what the field holds now.
        text = foundType.toText(found);
    }
    bool Enter(std::string_view name) override {
        if (depth + 1 >= steps.size() || name != steps[depth]) return false;
        ++depth;
        return true;
    }
    void Leave() override { --depth; }

    std::optional<std::string_view> textToWrite;
    bool isWritten = false;
    std::optional<std::string> text;  // empty when the path leads nowhere

private:
    // Step 0 is the root, so depth starts at 1. It stays right only if Leave follows just those
    // Enter calls that returned true.
    std::vector<std::string_view> steps;
    std::size_t depth = 1;
};

}  // namespace

std::optional<std::string> ReadNamedValue(std::string_view path) {
    PathWalk walk(path);
    walk.Follow();
    return walk.text;
}

bool WriteNamedValue(std::string_view path, std::string_view text) {
    PathWalk walk(path);
    walk.textToWrite = text;
    walk.Follow();
    return walk.isWritten;
}
