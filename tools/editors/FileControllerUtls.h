#pragma once

#include <functional>
#include <string>

/// Reads and writes files that a designer names by their paths. A failure is logged as an error, and `handle`
/// isn't called.
namespace FileControllerUtls {

void ReadData(const std::string& path,
              const std::function<void(const std::string& path, const std::string& text)>& handle);
/// Replaces the file when there is one already.
void SaveData(const std::string& path, const std::string& data,
              const std::function<void(const std::string& path)>& handle);

}  // namespace FileControllerUtls
