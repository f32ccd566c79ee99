#include "tools/editors/FileControllerUtls.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/base/Log.h"

void FileControllerUtls::ReadData(const std::string& path,
                                  const std::function<void(const std::string&, const std::string&)>& handle) {
    std::ifstream file(path, std::ios::binary);
    if (!file || !std::filesystem::is_regular_file(path)) return LogError(path + " can't be read");
    handle(path, std::string(std::istreambuf_iterator<char>(file), {}));
}

void FileControllerUtls::SaveData(const std::string& path, const std::string& data,
                                  const std::function<void(const std::string&)>& handle) {
    std::ofstream file(path, std::ios::binary);
    file << data;
    file.close();
    if (!file) return LogError(path + " can't be written");
    handle(path);
}
