#pragma once

#include <functional>
#include <string>

/// Reads and writes files that a designer names by their paths. Both throw std::runtime_error when that
/// fails, and don't call `handle`.
namespace FileControllerUtls {

void ReadData(const std::string& path,
              const std::function<void(const std::string& path, const std::string& text)>& handle);
/// Replaces the file when there is one already, but only once the new one is whole.
void SaveData(const std::string& path, const std::string& data,
              const std::function<void(const std::string& path)>& handle);

}  // namespace FileControllerUtls
