#include <algorithm>
#include <map>
#include <optional>

#include "engine/assets/Assets.h"
#include "engine/base/FieldText.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/puppet/PuppetData.h"

// Makes PuppetData from the texts in content/puppets and the rigs of the drawings. In the texts, positive
// angles turn forward, which is clockwise, as the figures look to the right; the engine turns anticlockwise.

namespace {

enum class ChannelWord { X, Y, Turn, Wide, Tall, Squash, Show, Frame, Pose };

}  // namespace

template <>
inline constexpr auto EnumNames<ChannelWord> =
    std::to_array<EnumName<ChannelWord>>({{ChannelWord::X, "x"},
                                          {ChannelWord::Y, "y"},
                                          {ChannelWord::Turn, "turn"},
                                          {ChannelWord::Wide, "wide"},
                                          {ChannelWord::Tall, "tall"},
                                          {ChannelWord::Squash, "squash"},
                                          {ChannelWord::Show, "show"},
                                          {ChannelWord::Frame, "frame"},
                                          {ChannelWord::Pose, "pose"}});

namespace {

// ---- What the texts say

struct KeyText {
    float seconds = 0.0f;
    float value = 0.0f;  // for a pose: the share of the way from `rest` to it
    std::string pose;
};

struct TrackText {
    std::string bone;
    ChannelWord channel = ChannelWord::X;
    std::vector<KeyText> keys;
};

struct ClipText {
    std::string name;
    std::string as;  // the name of a clip that this one copies
    float seconds = 0.0f;
    bool isRound = false;  // it ends as it begins
    std::vector<PuppetClip::Event> events;
    std::vector<TrackText> tracks;
};

struct SkinText {
    std::string name, like;
    std::string from, to;  // replaced in the names of its pictures
    Color tint;
};
struct BoneText {
    std::string name, parent;
    Vec2 at;
};
struct PictureText {
    std::string bone, sprite;
    int frames = 1;
};

/// The text of a puppet, or of a kind that several puppets share.
struct PuppetText {
    std::string where;  // file and line, for errors
    std::string rig;
    std::vector<std::string> kinds;
    std::optional<float> size;
    std::string skinPrefix;
    std::vector<SkinText> skins;
    std::vector<std::pair<std::string, std::string>> otherNames;
    std::vector<BoneText> bones;
    std::vector<PictureText> pictures;
    std::vector<ClipText> clips;
};

struct Library {
    std::map<std::string, PuppetText, std::less<>> puppets;
    std::map<std::string, PuppetText, std::less<>> kinds;
    std::map<std::string, std::unique_ptr<PuppetData>, std::less<>> built;
    bool isRead = false;
};
Library& TheLibrary() {
    static Library library;
    return library;
}

// ---- Reading the texts

/// Reads a line word by word. A missing or malformed word throws, with a sentence for the log.
class Words {
public:
    explicit Words(std::string_view line) : rest(line.substr(0, line.find(" # "))) {}

    std::string_view Find() {
        const std::size_t begin = rest.find_first_not_of(" \t\r");
        if (begin == rest.npos) return {};
        rest.remove_prefix(begin);
        const std::string_view word = rest.substr(0, rest.find_first_of(" \t\r"));
        rest.remove_prefix(word.size());
        return word;
    }
    std::string_view Next() {
        const std::string_view word = Find();
        if (word.empty()) throw std::runtime_error("the line ends too early");
        return word;
    }
    template <class T>
    T Value() {
        return ValueOf<T>(Next());
    }
    template <class T>
    static T ValueOf(std::string_view word) {
        T value{};
        if (!FieldText<T>::Read(word, value, {}))
            throw std::runtime_error("'" + std::string(word) + "' is no value");
        return value;
    }

private:
    std::string_view rest;
};

class TextReader {
public:
    explicit TextReader(std::string_view where) : where(where) {}

    void Read(std::string_view text) {
        for (int line = 1; !text.empty(); ++line) {
            const std::string_view content = text.substr(0, text.find('\n'));
            text.remove_prefix(std::min(text.size(), content.size() + 1));
            place = where + ":" + std::to_string(line);
            try {
                ReadLine(content);
            } catch (const std::exception& problem) {
                LogError(place + ": " + problem.what());
            }
        }
    }

private:
    void ReadLine(std::string_view line) {
        Words words(line);
        const std::string word(words.Find());
        if (word.empty() || word.front() == '#') return;
        if (word == "puppet" || word == "kind") return BeginPuppet(word == "puppet", words);
        if (!puppet) throw std::runtime_error("'" + word + "' stands outside of a puppet");
        if (word == "size") {
            puppet->size = words.Value<float>();
        } else if (word == "skins") {
            puppet->skinPrefix = words.Next();
        } else if (word == "skin") {
            ReadSkin(words);
        } else if (word == "name") {
            const std::string_view name = words.Next();
            puppet->otherNames.emplace_back(name, words.Next());
        } else if (word == "bone") {
            const std::string_view name = words.Next(), parent = words.Next();
            const float x = words.Value<float>();
            puppet->bones.push_back({std::string(name), std::string(parent), {x, words.Value<float>()}});
        } else if (word == "picture") {
            PictureText& picture = puppet->pictures.emplace_back();
            picture.bone = words.Next();
            picture.sprite = words.Next();
            const std::string_view frames = words.Find();
            if (!frames.empty()) picture.frames = Words::ValueOf<int>(frames);
        } else if (word == "clip") {
            ReadClip(words);
        } else if (word == "event") {
            ReadEvent(words);
        } else {
            ReadTrack(word, words);
        }
    }

    void BeginPuppet(bool isPuppet, Words& words) {
        const std::string name(words.Next());
        auto& list = isPuppet ? TheLibrary().puppets : TheLibrary().kinds;
        if (list.contains(name)) throw std::runtime_error("'" + name + "' is there twice");
        puppet = &list[name];
        puppet->where = place;
        if (isPuppet) puppet->rig = words.Next();
        for (std::string_view kind = words.Find(); !kind.empty(); kind = words.Find())
            puppet->kinds.emplace_back(kind);
    }

    void ReadSkin(Words& words) {
        SkinText& skin = puppet->skins.emplace_back();
        skin.name = words.Next();
        skin.like = words.Next();
        for (std::string_view word = words.Find(); !word.empty(); word = words.Find()) {
            const std::size_t equal = word.find('=');
            if (equal == word.npos) {
                skin.tint = Words::ValueOf<Color>(word);
            } else {
                skin.from = word.substr(0, equal);
                skin.to = word.substr(equal + 1);
            }
        }
    }

    void ReadClip(Words& words) {
        ClipText& clip = puppet->clips.emplace_back();
        clip.name = words.Next();
        const std::string_view length = words.Next();
        if (length == "as") {
            clip.as = words.Next();
            return;
        }
        clip.seconds = Words::ValueOf<float>(length);
        if (clip.seconds <= 0.0f) throw std::runtime_error("a clip must last longer than that");
        const std::string_view round = words.Find();
        if (!round.empty() && round != "loop")
            throw std::runtime_error("'" + std::string(round) + "' is not known here");
        clip.isRound = !round.empty();
    }

    ClipText& Clip() {
        if (puppet->clips.empty()) throw std::runtime_error("this stands outside of a clip");
        return puppet->clips.back();
    }

    void ReadEvent(Words& words) {
        const std::string name(words.Next());
        for (std::string_view time = words.Next(); !time.empty(); time = words.Find()) {
            Clip().events.push_back({name, Words::ValueOf<float>(time)});
        }
    }

    void ReadTrack(const std::string& bone, Words& words) {
        const std::string_view channel = words.Next();
        const auto known = FindEnum<ChannelWord>(channel);
        if (!known) throw std::runtime_error("'" + std::string(channel) + "' is nothing that a bone can do");
        TrackText track{bone, *known, {}};
        for (std::string_view key = words.Next(); !key.empty(); key = words.Find()) {
            const std::size_t colon = key.find(':');
            if (colon == key.npos) throw std::runtime_error("'" + std::string(key) + "' is not time:value");
            KeyText& read = track.keys.emplace_back();
            read.seconds = Words::ValueOf<float>(key.substr(0, colon));
            if (track.keys.size() > 1 && read.seconds <= track.keys[track.keys.size() - 2].seconds) {
                throw std::runtime_error("'" + std::string(key) + "' comes too late in its line");
            }
            const std::string_view value = key.substr(colon + 1);
            if (track.channel == ChannelWord::Pose) {
                const std::size_t star = value.find('*');
                read.pose = value.substr(0, star);
                read.value = star == value.npos ? 1.0f : Words::ValueOf<float>(value.substr(star + 1));
            } else {
                read.value = Words::ValueOf<float>(value);
            }
        }
        Clip().tracks.push_back(std::move(track));
    }

    std::string where;
    std::string place;
    PuppetText* puppet = nullptr;
};

// ---- Putting a puppet together

/// Makes a smooth curve that never goes beyond its keys: it is level at each peak. Otherwise the artists
/// would have to work against it.
void FindSlopes(std::vector<PuppetClip::Key>& keys, bool isRound) {
    const std::size_t count = keys.size();
    const auto gradient = [&](std::size_t i) {
        return (keys[i + 1].value - keys[i].value) / (keys[i + 1].seconds - keys[i].seconds);
    };
    const auto between = [](float before, float after) {
        return before * after <= 0.0f ? 0.0f : 2.0f * before * after / (before + after);
    };
    for (std::size_t i = 1; i + 1 < count; ++i)
        keys[i].slope = between(gradient(i - 1), gradient(i));
    if (isRound && count > 2)
        keys.front().slope = keys.back().slope = between(gradient(count - 2), gradient(0));
    if (isRound && count == 2) keys.front().slope = keys.back().slope = gradient(0);
}

/// Adds the last key to a round that lacks it: it ends as it began.
void CloseRound(std::vector<PuppetClip::Key>& keys, float seconds) {
    if (keys.back().seconds < seconds) keys.push_back({seconds, keys.front().value, 0.0f});
}

class Builder {
public:
    explicit Builder(std::string name) : data(std::make_unique<PuppetData>()) {
        data->name = std::move(name);
    }

    std::unique_ptr<PuppetData> Build(const PuppetText& text) {
        if (text.rig != "none") ReadRig(text.rig);
        std::vector<const PuppetText*> texts;  // later ones replace what earlier ones say
        for (const std::string& kind : text.kinds) {
            const auto found = TheLibrary().kinds.find(kind);
            if (found != TheLibrary().kinds.end()) {
                texts.push_back(&found->second);
            } else {
                LogError(text.where + ": there is no kind '" + kind + "'");
            }
        }
        texts.push_back(&text);
        for (const PuppetText* part : texts)
            TakeParts(*part);
        for (const PuppetText* part : texts)
            TakeLooks(*part);
        for (const PuppetText* part : texts) {
            for (const ClipText& clip : part->clips)
                clips[clip.name] = &clip;
        }
        for (const auto& [clipName, clip] : clips)
            AddClip(clipName, *clip);
        return std::move(data);
    }

private:
    struct Pose {
        float x = 0.0f, y = 0.0f, turn = 0.0f, wide = 1.0f, tall = 1.0f;
    };

    static Pose ReadPose(const Json& json) {
        return {json.value("x", 0.0f), json.value("y", 0.0f), json.value("turn", 0.0f),
                json.value("scaleX", 1.0f), json.value("scaleY", 1.0f)};
    }

    void ReadRig(const std::string& rig) {
        const Json json = Json::parse(LoadText("rigs/" + rig + ".json"));
        std::vector<Vec2> places;  // from the origin
        for (const Json& entry : json.at("bones")) {
            PuppetBone bone;
            bone.name = entry.at("name");
            const Vec2 at = entry.contains("at") ? Vec2{entry["at"].at(0), entry["at"].at(1)} : Vec2{};
            if (entry.contains("parent")) bone.parent = data->FindBone(entry["parent"].get<std::string>());
            bone.at = bone.parent < 0 ? at : at - places[static_cast<std::size_t>(bone.parent)];
            places.push_back(at);
            data->bones.push_back(std::move(bone));
        }
        for (const Json& entry : json.at("slots")) {
            const int bone = data->FindBone(entry.at("bone").get<std::string>());
            if (bone < 0) throw std::runtime_error("a slot has no bone");
            data->slots.push_back({entry.at("name"), bone, 1});
            if (entry.contains("show")) data->bones[static_cast<std::size_t>(bone)].rest.show = entry["show"];
        }
        for (const auto& [skinName, pictures] : json.at("skins").items()) {
            PuppetSkin& skin = data->skins.emplace_back();
            skin.name = skinName;
            for (const PuppetSlot& slot : data->slots)
                skin.pictures.push_back(pictures.value(slot.name, std::string()));
        }
        if (json.contains("poses")) ReadPoses(json["poses"]);
        if (json.contains("clips")) ReadRigClips(json["clips"]);
    }

    void ReadPoses(const Json& json) {
        for (const auto& [poseName, pose] : json.items())
            poses[poseName] = ReadPose(pose);
        const int arm = data->FindBone("arm");
        if (arm < 0 || !poses.contains("rest")) return;
        const Pose& rest = poses["rest"];
        data->bones[static_cast<std::size_t>(arm)].rest = {
            {rest.x, rest.y}, rest.turn, {rest.wide, rest.tall}};
    }

    void ReadRigClips(const Json& json) {
        constexpr std::pair<const char*, ChannelWord> Values[] = {
            {"x", ChannelWord::X},         {"y", ChannelWord::Y},         {"turn", ChannelWord::Turn},
            {"scaleX", ChannelWord::Wide}, {"scaleY", ChannelWord::Tall}, {"show", ChannelWord::Show}};
        for (const auto& [clipName, entry] : json.items()) {
            ClipText& clip = *rigClips.emplace_back(std::make_unique<ClipText>());
            clip.name = clipName;
            clip.seconds = entry.at("length");
            clip.isRound = entry.value("loop", false);
            if (entry.contains("events")) {
                for (const auto& [event, time] : entry["events"].items())
                    clip.events.push_back({event, time});
            }
            for (const auto& [bone, keys] : entry.at("keys").items()) {
                for (const auto& [valueName, channel] : Values) {
                    TrackText track{bone, channel, {}};
                    const float sign = channel == ChannelWord::Turn ? -1.0f : 1.0f;
                    for (const Json& key : keys) {
                        if (key.at(1).contains(valueName))
                            track.keys.push_back({key.at(0), sign * key[1][valueName].get<float>(), {}});
                    }
                    if (!track.keys.empty()) clip.tracks.push_back(std::move(track));
                }
            }
            clips[clip.name] = &clip;
        }
    }

    void TakeParts(const PuppetText& text) {
        if (text.size) data->size = *text.size;
        for (const BoneText& bone : text.bones)
            AddBone(bone, text);
        for (const PictureText& picture : text.pictures)
            AddPicture(picture, text);
        for (const auto& [other, bone] : text.otherNames) {
            const int found = data->FindBone(bone);
            if (found >= 0) data->otherNames.emplace_back(other, found);
        }
    }

    void TakeLooks(const PuppetText& text) {
        if (!text.skinPrefix.empty()) {
            for (PuppetSkin& skin : data->skins)
                skin.name = text.skinPrefix + skin.name;
        }
        for (const SkinText& skin : text.skins)
            AddSkin(skin, text);
    }

    void AddBone(const BoneText& text, const PuppetText& puppet) {
        PuppetBone bone{text.name, data->FindBone(text.parent), text.at, {}};
        if (bone.parent < 0 && text.parent != "none")
            LogError(puppet.where + ": there is no bone '" + text.parent + "'");
        data->bones.push_back(std::move(bone));
    }

    void AddPicture(const PictureText& text, const PuppetText& puppet) {
        const int bone = data->FindBone(text.bone);
        if (bone < 0) return LogError(puppet.where + ": there is no bone '" + text.bone + "'");
        if (data->skins.empty()) data->skins.push_back({"default", {}, {}});
        data->slots.push_back({text.bone, bone, text.frames});
        for (PuppetSkin& skin : data->skins)
            skin.pictures.push_back(text.sprite);
    }

    void AddSkin(const SkinText& text, const PuppetText& puppet) {
        const int like = data->FindSkin(text.like);
        if (like < 0) return LogError(puppet.where + ": there is no skin '" + text.like + "'");
        PuppetSkin skin = data->skins[static_cast<std::size_t>(like)];
        skin.name = text.name;
        skin.tint = text.tint;
        for (std::string& picture : skin.pictures) {
            const std::size_t found = text.from.empty() ? picture.npos : picture.find(text.from);
            if (found != picture.npos) picture.replace(found, text.from.size(), text.to);
        }
        data->skins.push_back(std::move(skin));
    }

    void AddClip(const std::string& clipName, const ClipText& text) {
        const ClipText* source = &text;
        for (int steps = 0; source && !source->as.empty() && steps < 8; ++steps) {
            const auto found = clips.find(source->as);
            source = found == clips.end() ? nullptr : found->second;
        }
        if (!source || source->seconds <= 0.0f) return;  // it copies a clip that this puppet doesn't have
        auto clip = std::make_unique<PuppetClip>();
        clip->name = clipName;
        clip->seconds = source->seconds;
        clip->events = source->events;
        std::ranges::stable_sort(clip->events, {}, &PuppetClip::Event::seconds);
        for (const TrackText& track : source->tracks)
            AddTrack(*clip, track, source->isRound);
        data->clips.push_back(std::move(clip));
    }

    void AddTrack(PuppetClip& clip, const TrackText& text, bool isRound) {
        const int bone = data->FindBone(text.bone);
        if (bone < 0) return;  // figures without an item, a cape or wings share these clips
        const auto add = [&](PuppetChannel channel, auto valueOf) {
            PuppetClip::Track& track = clip.tracks.emplace_back(PuppetClip::Track{bone, channel, {}});
            for (const KeyText& key : text.keys)
                track.keys.push_back({key.seconds, valueOf(key), 0.0f});
            if (isRound) CloseRound(track.keys, clip.seconds);
            FindSlopes(track.keys, isRound);
        };
        if (text.channel == ChannelWord::Pose) {
            const auto part = [this](float Pose::*member) {
                return [this, member](const KeyText& key) {
                    return Lerp(PoseOf("rest").*member, PoseOf(key.pose).*member, key.value);
                };
            };
            add(PuppetChannel::X, part(&Pose::x));
            add(PuppetChannel::Y, part(&Pose::y));
            add(PuppetChannel::Turn, part(&Pose::turn));
            add(PuppetChannel::Wide, part(&Pose::wide));
            add(PuppetChannel::Tall, part(&Pose::tall));
            return;
        }
        const float sign = text.channel == ChannelWord::Turn ? -1.0f : 1.0f;
        add(static_cast<PuppetChannel>(text.channel),
            [sign](const KeyText& key) { return sign * key.value; });
    }

    const Pose& PoseOf(const std::string& pose) const {
        static constexpr Pose Drawing, Gone{0.0f, 0.0f, 0.0f, 0.0f, 0.0f};
        const auto found = poses.find(pose);
        return found != poses.end() ? found->second : pose == "gone" ? Gone : Drawing;
    }

    std::unique_ptr<PuppetData> data;
    std::map<std::string, Pose, std::less<>> poses;
    std::map<std::string, const ClipText*> clips;
    std::vector<std::unique_ptr<ClipText>> rigClips;
};

}  // namespace

void AddPuppets(std::string_view text, std::string_view where) {
    TextReader(where).Read(text);
}

static void ReadAllTexts() {
    if (TheLibrary().isRead) return;
    TheLibrary().isRead = true;
    for (const std::string& address : ListAssets("puppets")) {
        if (address.ends_with(".txt")) AddPuppets(LoadText(address), address);
    }
}

const PuppetData* FindPuppet(std::string_view name) {
    Library& library = TheLibrary();
    const auto built = library.built.find(name);
    if (built != library.built.end()) return built->second.get();
    ReadAllTexts();
    const auto text = library.puppets.find(name);
    std::unique_ptr<PuppetData>& data = library.built[std::string(name)];
    if (text == library.puppets.end()) {
        LogError("there is no puppet '" + std::string(name) + "'");
        return nullptr;
    }
    try {
        data = Builder(std::string(name)).Build(text->second);
    } catch (const std::exception& problem) {
        LogError(text->second.where + ": " + problem.what());
    }
    return data.get();
}
