#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// What stands for "$ink" in a template; by name, without the "$".
using TemplateNames = std::map<std::string, std::string, std::less<>>;

/// Reads one template file into a sleeping tree. Every fault goes to the log with file and line, and what it
/// concerns is left out or keeps its default.
class TemplateReader {
public:
    /// `file` names it in the log. The tree is made below `shelf`; none when the text is no template at all.
    TemplateReader(std::string file, std::string_view text, const TemplateNames& names, Object& shelf);

    Object* Root() const { return root; }
    /// The templates that it includes, as they are written.
    const std::vector<std::string>& Includes() const { return includes; }

private:
    struct Reading;

    std::vector<std::string> includes;
    Object* root = nullptr;
};
