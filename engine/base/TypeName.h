#pragma once

#include <string>
#include <typeinfo>

/// Returns the bare name of a type, without its namespace: "TimerSvc", "int".
std::string TypeName(const std::type_info& type);
