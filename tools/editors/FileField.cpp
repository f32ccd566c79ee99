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
        if (handle(path, text)) SetKnown(path, text, kind);
    });
}

std::string FileField::SaveProject(const std::string& data, std::string_view kind) {
    const std::string path = Path();
    File present{path, {}, std::string(kind)};
    std::error_code fault;
    const bool isThere = std::filesystem::is_regular_file(path, fault);
    if (isThere)
        FileControllerUtls::ReadData(path,
                                     [&](const auto&, const std::string& text) { present.text = text; });
    if (isThere && present != known && present != doubted) {
        doubted = std::move(present);
        GUIManager::Instance().ShowTipViewByI2("Editor_FileExists");
        return {};
    }
    FileControllerUtls::SaveData(path, data, [&](const std::string& saved) { SetKnown(saved, data, kind); });
    TextParameters names;
    names["file"] = path;
    GUIManager::Instance().ShowTipView(Languages::Translate("Editor_Saved", names));
    return path;
}

void FileField::SetKnown(const std::string& path, const std::string& text, std::string_view kind) {
    known = {path, text, std::string(kind)};
    doubted = {};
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
