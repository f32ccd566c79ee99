#pragma once

#include <functional>
#include <string>

/// Whole files of a designer, by their paths. A failure is an error in the log, and `handle` isn't told.
namespace FileControllerUtls {

void ReadData(const std::string& path,
              const std::function<void(const std::string& path, const std::string& text)>& handle);
/// Replaces the file that is there.
void SaveData(const std::string& path, const std::string& data,
              const std::function<void(const std::string& path)>& handle);

}  // namespace FileControllerUtls
