#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/CallBack.h"
#include "engine/base/OrderedMap.h"

/// The values that replace "{NAME}" in a text, by name.
using TextParameters = OrderedMap<std::string, std::string>;

/// The game's texts, by term, in every language that has a column in the tables of `content/terms`.
namespace Languages {

/// Reads all tables of the content folder `terms`.
void Load();
/// Adds the terms of a table whose first row is "key", then a language for each column: key,zh-CN,en,ja.
/// `address` names the table in the log.
void AddTerms(std::string_view csv, const std::string& address);
void RemoveAll();

/// Returns the codes of all languages, in the order of their columns.
const std::vector<std::string>& Codes();
/// Returns a language's name: "zh-CN" -> "Chinese (Simplified)".
std::string NameOf(std::string_view code);
/// Returns the code of the language with that code or name, for which "Chinese" is enough. Empty when there
/// is none.
std::string Find(std::string_view codeOrName);
/// Returns the code of the language that the device's owner reads best among ours; English when they read
/// none of them.
std::string OfDevice();

/// Returns the code of the current language, which is English at first.
const std::string& Current();
/// Sets the current language, by code or name. Returns false, and changes nothing, when there is no such
/// language.
bool SetCurrent(std::string_view codeOrName);
/// Sets a language that stays, whatever the save or the player chooses. Programs that check texts need this.
bool KeepCurrent(std::string_view codeOrName);
/// Sent when the current language, a global parameter or the terms have changed: all texts must then be shown
/// anew.
CallBack<>& OnChange();

bool HasTerm(std::string_view term);
/// Returns the text in the current language, or in English where that is missing. An unknown term is returned
/// as it is, with an error in the log. "{NAME}" is replaced from `parameters`, else from the global ones. A
/// name that neither has stays as it is.
std::string Translate(std::string_view term, const TextParameters& parameters = {});
std::string TranslateTo(std::string_view code, std::string_view term);
/// Sets a parameter that every text may use.
void SetGlobalParameter(const std::string& name, std::string value);

/// Replaces "{0}" by the first value, "{1}" by the second.
std::string Format(std::string_view text, std::initializer_list<std::string> values);

}  // namespace Languages
