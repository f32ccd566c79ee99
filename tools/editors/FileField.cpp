#include "tools/editors/FileField.h"

#include <filesystem>
#include <stdexcept>

#include "engine/system/Languages.h"
#include "engine/ui/TextField.h"
#include "tools/editors/FileControllerUtls.h"
#include "ui/pages/GUIManager.h"

void FileField::OpenProject(const std::function<bool(const std::string&, const std::string&)>& handle,
                            std::string_view kind) {
    FileControllerUtls::ReadData(Path(), [&](const std::string& path, const std::string& text) {
        if (handle(path, text)) SetKnown(path, kind);
    });
}

std::string FileField::SaveProject(const std::string& data, std::string_view kind) {
    const std::string path = Path();
    std::error_code fault;
    const bool isKnown = path == known && kind == knownKind;
    if (!isKnown && path != doubted && std::filesystem::is_regular_file(path, fault)) {
        doubted = path;
        GUIManager::Instance().ShowTipViewByI2("Editor_FileExists");
        return {};
    }
    FileControllerUtls::SaveData(path, data, [&](const std::string& saved) { SetKnown(saved, kind); });
    TextParameters names;
    names["file"] = path;
    GUIManager::Instance().ShowTipView(Languages::Translate("Editor_Saved", names));
    return path;
}

void FileField::SetKnown(const std::string& path, std::string_view kind) {
    known = path;
    knownKind = kind;
    doubted.clear();
    GetObject().Find<TextField>()->SetText(path);
}

/// Gives the path in the field. Maps and waves are found by names that end in ".txt".
std::string FileField::Path() const {
    std::filesystem::path path = GetObject().Find<TextField>()->GetText();
    if (path.filename().string().find_first_not_of(". ") == std::string::npos)
        throw std::runtime_error("没有文件名");
    if (!path.has_extension()) path += ".txt";
    return path.string();
}
