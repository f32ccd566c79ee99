#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// The values that stand for names such as "$ink" in templates. The keys have no "$".
using TemplateNames = std::map<std::string, std::string, std::less<>>;

/// Reads one template file into a tree that doesn't run. Every fault goes to the log with file and line, and
/// what it concerns is left out or keeps its default.
class TemplateReader {
public:
    /// `file` names the text in the log. The tree is made below `shelf`; there is none when the text is no
    /// template at all, or includes one that isn't there or can't be read.
    TemplateReader(std::string file, std::string_view text, const TemplateNames& names, Object& shelf);

    Object* Root() const { return root; }
    /// Returns the names of the templates that it includes, as they are written in the file.
    const std::vector<std::string>& Includes() const { return includes; }

private:
    struct Reading;

    std::vector<std::string> includes;
    Object* root = nullptr;
};
