#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Signal.h"

/// What stands for "{NAME}" in a text.
using TextParameters = OrderedMap<std::string, std::string>;

/// The game's texts, by term, in every language that the tables in `content/terms` have a column for.
namespace Languages {

/// Adds the terms of a CSV text whose first row is "key", then a code a column: key,zh-CN,en,ja. `name` is
/// for the log.
void AddTerms(std::string_view csv, const std::string& name);
void RemoveAllTerms();

/// The codes of all languages, in the order of their columns.
const std::vector<std::string>& Codes();
const std::string& Current();
/// Everybody who listens to `OnChange` hears it. False, and no change, for a language without a column.
bool SetCurrent(std::string_view code);
Signal<>& OnChange();
/// Of our languages the one that the device's owner reads best: "en" when there is none.
std::string OfDevice();

bool HasTerm(std::string_view term);
/// The text in the current language, in English where that is missing; an unknown term shows itself.
std::string Translate(std::string_view term);
/// "{NAME}" is filled from `parameters`, else from the global ones; what neither knows stays as it is.
std::string Translate(std::string_view term, const TextParameters& parameters);
std::string TranslateTo(std::string_view code, std::string_view term);
/// Parameters that every text may use.
TextParameters& GlobalParameters();

/// "{0}" is the first value, "{1}" the second; "{{" is a brace.
std::string Format(std::string_view text, std::initializer_list<std::string> values);

}  // namespace Languages
