#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Signal.h"

/// What stands for "{NAME}" in a text.
using TextParameters = OrderedMap<std::string, std::string>;

/// The game's texts, by term, in every language that the tables in `content/terms` have a column for.
namespace Languages {

/// Reads all tables of the content folder `terms`.
void Load();
/// Adds the terms of a table whose first row is "key", then a language a column: key,zh-CN,en,ja. `address`
/// is for the log.
void AddTerms(std::string_view csv, const std::string& address);
void RemoveAll();

/// The codes of all languages, in the order of their columns.
const std::vector<std::string>& Codes();
/// "zh-CN" -> "Chinese (Simplified)".
std::string NameOf(std::string_view code);
/// The code of the language with that code or name; "Chinese" is enough for the latter. Empty when there is
/// none.
std::string Find(std::string_view codeOrName);
/// Of our languages the one that the device's owner reads best: English when there is none.
std::string OfDevice();

/// A code; English at first.
const std::string& Current();
/// By code or name. False, and no change, when there is no such language.
bool SetCurrent(std::string_view codeOrName);
/// From now on this language stays, whatever the save or the player chooses: for whoever checks texts.
bool KeepCurrent(std::string_view codeOrName);
/// Sent when the current language, a global parameter or the terms have changed: time to show all texts anew.
Signal<>& OnChange();

bool HasTerm(std::string_view term);
/// The text in the current language, in English where that is missing. An unknown term shows itself, and is
/// an error. "{NAME}" is filled from `parameters`, else from the global ones; what neither knows stays as it
/// is.
std::string Translate(std::string_view term, const TextParameters& parameters = {});
std::string TranslateTo(std::string_view code, std::string_view term);
/// A parameter that every text may use.
void SetGlobalParameter(const std::string& name, std::string value);

/// "{0}" becomes the first value, "{1}" the second.
std::string Format(std::string_view text, std::initializer_list<std::string> values);

}  // namespace Languages
