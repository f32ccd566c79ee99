#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Registration.h"

/// The field in which a designer names the file to open or to save. A path that doesn't begin with "/" starts
/// in the folder where the program was started. Both operations throw std::runtime_error when they fail.
/// `kind` says what the file holds, in editors of several records.
class FileField final : public Component {
public:
    /// Makes the file the known one when `handle` returns true.
    void OpenProject(const std::function<bool(const std::string& path, const std::string& text)>& handle,
                     std::string_view kind = {});
    /// Returns the path, or an empty text when there is already a file that isn't the known one of this kind,
    /// or that holds something else by now: it is only replaced by the second attempt.
    std::string SaveProject(const std::string& data, std::string_view kind = {});
    void SetKnown(const std::string& path, const std::string& text, std::string_view kind = {});
    /// From now on, what is edited isn't what any file holds.
    void ForgetKnown() { known = {}; }

private:
    struct File {
        std::string path, text, kind;
        bool operator==(const File&) const = default;
    };
    std::string Path() const;

    File known;    // was opened or saved here last
    File doubted;  // the designer was asked whether it may be replaced

    FIELDS(FileField);
};
REGISTER_COMPONENT(FileField);
