#include "engine/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string TypeName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    if (!readable) return type.name();
    const std::string name = readable.get();
    const std::size_t space = name.substr(0, name.find('<')).rfind("::");
    return space == name.npos ? name : name.substr(space + 2);
}
