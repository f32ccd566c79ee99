#include "app/GallerySounds.h"

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Text.h"

void GallerySounds::OnCreate() {
    ReadEntries();
    ShowList();
}

void GallerySounds::ReadEntries() {
    try {
        for (const Json& sound : Json::parse(LoadText("sounds/sounds.json"))) {
            Entry& entry = entries.emplace_back();
            entry.name =
                std::to_string(sound.at("number").get<int>()) + "  " + sound.at("name").get<std::string>();
            entry.feel = sound.value("feel", std::string());
            entry.files = sound.at("files").get<std::vector<std::string>>();
        }
    } catch (const std::exception& problem) {
        LogError(std::string("sounds/sounds.json: ") + problem.what());
    }
}

void GallerySounds::ShowList() {
    ListView& list = *GetObject().FindInChildren<ListView>();
    list.fill = [this](Object& row, int index) { Fill(row, entries[static_cast<std::size_t>(index)]); };
    list.Show(static_cast<int>(entries.size()));
}

void GallerySounds::Fill(Object& row, const Entry& entry) {
    row.Get<Text>("name").SetText(entry.name);
    row.Get<Text>("feel").SetText(entry.feel);
    Button& button = row.Get<Button>();
    button.onClick.Forget(*this);
    button.onClick.Listen(*this, [this, &entry] { Play(entry); });
}

void GallerySounds::Play(const Entry& entry) {
    if (entry.files.empty()) return;
    source.SetClip(FindSoundClip("sounds/" + entry.files[plays++ % entry.files.size()]));
    source.Play();
}
