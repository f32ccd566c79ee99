#pragma once

#include <memory>
#include <string>

class PreferencesFile;

/// What the map editor keeps for its next start and for the demo. It lies in a file of its own beside the
/// save, which belongs to the game alone while that is open.
class KeptMap {
public:
    static constexpr auto BackupKey = "MapEditorBackup";  // the map, as it was after the last edit
    static constexpr auto PathKey = "MapLoadPath";        // of the file that was opened or saved last
    static constexpr auto FileTextKey = "MapLoadText";    // what it held then

    KeptMap();
    ~KeptMap();

    /// Takes over what earlier versions have kept in the save. Returns false when nothing will be kept, as in
    /// a second editor.
    bool Open();
    std::string Get(const std::string& key) const;
    /// Failing, as on a full disk, it only tells the designer so: it must never keep a map from being saved.
    void Set(const std::string& key, const std::string& text);
    /// Returns the map; it may be open in an editor.
    static std::string ReadMap();

private:
    std::unique_ptr<PreferencesFile> file;
    bool isFailing = false;  // since the designer was told so
};
