#include "tools/editors/FileControllerUtls.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace fs = std::filesystem;

void FileControllerUtls::ReadData(const std::string& path,
                                  const std::function<void(const std::string&, const std::string&)>& handle) {
    std::error_code fault;
    std::ifstream file(path, std::ios::binary);
    if (!file || !fs::is_regular_file(path, fault)) throw std::runtime_error(path + " can't be read");
    handle(path, std::string(std::istreambuf_iterator<char>(file), {}));
}

void FileControllerUtls::SaveData(const std::string& path, const std::string& data,
                                  const std::function<void(const std::string&)>& handle) {
    std::error_code fault;
    const bool isLocked = fs::exists(path, fault) && !std::ofstream(path, std::ios::app);
    const std::string unfinished = path + ".new";
    std::ofstream file(unfinished, std::ios::binary);
    file << data;
    file.close();
    if (file && !isLocked) fs::rename(unfinished, path, fault);
    if (!file || isLocked || fault) {
        fs::remove(unfinished, fault);
        throw std::runtime_error(path + " can't be written");
    }
    handle(path);
}
