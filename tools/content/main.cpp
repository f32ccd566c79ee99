#include <fcntl.h>
#include <sys/file.h>

#include <exception>
#include <iostream>

#include "tools/content/ContentBuild.h"

// Usage: build_content SOURCE OUTPUT

namespace {

/// Waits while another build writes to the same output, because several presets may be built at once. The
/// system releases the lock when the program ends.
void WaitForOthers(const std::filesystem::path& output) {
    std::filesystem::create_directories(output);
    flock(open(output.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC), LOCK_EX);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: build_content SOURCE OUTPUT\n";
        return 2;
    }
    try {
        WaitForOthers(argv[2]);
        for (const std::string& fault : BuildContent(argv[1], argv[2]))
            std::cerr << "content/" << fault << '\n';
        return 0;
    } catch (const std::exception& problem) {
        std::cerr << "content: " << problem.what() << '\n';
        return 1;
    }
}
