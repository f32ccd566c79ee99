/*
 * Plays a looping scene in which a trap or a hero strikes at enemies who walk in from the right.
 * PlayVideo finds the script and the figures by name and lines up the walkers. In each frame
 * OnFrame lets Strike time the wind-up, the shot and the landing, and then Walk moves and draws
 * the enemies. Both sides share the walkers: Land restarts `sinceBlow` and adds wounds, and the
 * movement and the reach depend on these. Enemies who fall or leave on the left enter again on the
 * right.
 */
#include "ui/cards/VideoPlayPanel.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/time/FrameTime.h"
#include "ui/pages/NodePath.h"

namespace Stage {

constexpr float WalkSpeed = 80.0f;
constexpr float Apart = 110.0f;  // between two enemies
constexpr float Wings = 60.0f;   // beyond the stage's edge, where nobody is seen
// Hurt and Burn count 2 wounds, so the second hit fells an enemy; Slow, Hold, Push, Fling and Pull
// count 1 and need three hits.
constexpr int MostWounds = 3;

// The parts of one strike, in seconds
constexpr float WindUp = 0.3f;
constexpr float Flight = 0.25f;
constexpr float BesideHero = 190.0f;  // where a trap stands that a hero helps

// How long an enemy shows a blow, in seconds
constexpr float Reeling = 0.5f;
constexpr float Suffering = 1.0f;

void PlaceAt(Object& node, float x) {
    node.Rect()->SetAnchoredPosition({x, node.Rect()->AnchoredPosition().y});
}

// Starts a clip only when it is not playing yet; called in every frame, it would otherwise stay on
// the clip's first moment. A figure without the clip goes on as before.
void KeepPlaying(Puppet& figure, std::string_view clip, PlayMode mode = PlayMode::Loop) {
    if (!figure.IsPlaying(clip) && figure.FindClip(clip)) figure.Play(clip, mode);
}

}  // namespace Stage

// ---- Choosing the figures

void VideoPlayPanel::PlayVideo(const std::string& videoName) {
    // Asking for the running scene again does not restart it. A name that failed is remembered
    // too, so repeating it logs no second error.
    if (videoName == lastVideo) return;
    lastVideo = videoName;
    NodePath::LinkNode(*this);
    // Stays null when both casts fail, and OnFrame then does nothing.
    script = nullptr;
    for (Component* const part : std::initializer_list<Component*>{shot.Get(), helper.Get(), sign.Get()})
        part->GetObject().SetActive(false);
    const bool isKnown = CastTrap(videoName) || CastSkill(videoName);
    actor->GetObject().SetActive(isKnown);
    enemies->SetActive(isKnown);
    if (!isKnown) return LogError("there is no preview \"" + videoName + "\"");

    sinceStrike = -1.0f;
    blowsLanded = 0;
    // Underfoot traps stand further in, so that enemies can walk over them. The others stand at
    // the left and have the path before them.
    actorX = script->reach == PreviewReach::Underfoot ? StageWidth() * 0.36f
             : helper->GetObject().IsActiveSelf()     ? Stage::BesideHero
                                                      : 88.0f;
    Stage::PlaceAt(actor->GetObject(), actorX);
    Stage::PlaceAt(sign->GetObject(), actorX);
    shot->keepsShape = !script->IsBeam();
    shot->GetObject().SetRotation(script->IsPointed() || script->IsBeam() ? -90.0f : 0.0f);
    for (std::size_t i = 0; i < enemies->ChildCount(); ++i) {
        Object& node = enemies->Child(i);
        // Walkers are made once for each child and reused by later scenes. The node's name is also
        // the name of its figure.
        if (i == walkers.size())
            walkers.push_back({node.Get<Puppet>("figure"), node.Get<Image>("effect"), node.name});
        walkers[i].effect->SetSprite(script->effect);
        // The first enemy starts 110 units inside the right edge, the second on it and the third
        // 110 beyond.
        Enter(walkers[i], StageWidth() - Stage::Apart * (1.0f - static_cast<float>(i)));
    }
}

bool VideoPlayPanel::CastTrap(const std::string& name) {
    const auto& traps = DataManager::Instance().GetRowDataList<TrapSheet>();
    const auto row = std::ranges::find(traps, name, &TrapSheet::path);
    // The script is assigned within the condition, and only if the trap sheet has the row.
    if (row == traps.end() || !(script = PreviewScript::Find(name))) return false;
    Tools::UpdateTrapSpine(*row, *actor);
    shot->sprite = script->shot.empty() ? nullptr : FindSprite(script->shot);
    return true;
}

bool VideoPlayPanel::CastSkill(const std::string& name) {
    const DataManager& tables = DataManager::Instance();
    for (const GameRole& hero : tables.GetRowDataList<GameRole>()) {
        for (const int id : hero.SkillList) {
            const auto* skill = tables.GetData<GameRoleSkills>(id);
            if (!skill || skill->path != name) continue;
            script = PreviewScript::Find(name);
            if (!script) return false;
            Tools::UpdateRoleSpine(hero.id, *actor);
            shot->sprite = script->shot.empty() ? nullptr : FindSprite(script->shot);
            if (!script->partner.empty()) CastPartner(hero.id, name);
            return true;
        }
    }
    return false;
}

void VideoPlayPanel::CastPartner(int heroId, const std::string& skill) {
    sign->SetSprite("icons/skill/" + skill);
    sign->GetObject().SetActive(true);
    const auto& traps = DataManager::Instance().GetRowDataList<TrapSheet>();
    const auto row = std::ranges::find(traps, script->partner, &TrapSheet::path);
    // A partner that is no trap, such as "Hero", ends here: the hero stays the actor, with the
    // sign above him. Otherwise the trap becomes the actor and the hero moves to `helper`.
    if (row == traps.end()) return;
    Tools::UpdateTrapSpine(*row, *actor);
    Tools::UpdateRoleSpine(heroId, *helper);
    helper->GetObject().SetActive(true);
}

void VideoPlayPanel::Enter(Walker& walker, float x) {
    walker.x = x;
    walker.wounds = 0;
    // As if the last blow were long past, so a newcomer shows no tint, effect or stagger.
    walker.sinceBlow = Stage::Suffering;
    walker.figure->SetFigure(walker.name);
    // Zero seconds: sets place, clip and colour at once without moving the walker.
    Walk(walker, 0.0f);
}

// ---- The scene

void VideoPlayPanel::OnFrame() {
    if (!script) return;
    // Comes before the walking, so that a blow shows in the frame in which it lands.
    Strike(Time().realDelta);
    for (Walker& walker : walkers) {
        Walk(walker, Time().realDelta);
        // A fallen enemy stays for one second, so that the death clip can be seen.
        const bool hasFallen = walker.wounds >= Stage::MostWounds && walker.sinceBlow >= Stage::Suffering;
        if (!hasFallen && walker.x > -Stage::Wings) continue;
        const float last = std::ranges::max_element(walkers, {}, &Walker::x)->x;
        // Enters beyond the edge and at least 110 units behind the last one. On a stage of 500
        // with the last at 540, that is 650 and not 560.
        Enter(walker, std::max(StageWidth() + Stage::Wings, last + Stage::Apart));
    }
}

void VideoPlayPanel::Walk(Walker& walker, float seconds) {
    walker.sinceBlow += seconds;
    const float speed = SpeedOf(walker);
    walker.x += speed * seconds;

    Puppet& figure = *walker.figure;
    const bool suffers = walker.sinceBlow < Stage::Suffering, isBlocked = script->blow == PreviewBlow::Block;
    if (walker.wounds >= Stage::MostWounds) {
        Stage::KeepPlaying(figure, "death", PlayMode::Once);
    } else {
        // The speed chooses the clip, so legs and movement agree. Only behind a barricade does
        // standing still mean fighting or queueing; elsewhere it means being stunned.
        Stage::KeepPlaying(figure, speed != 0.0f       ? "run"
                                   : !isBlocked        ? "stun"
                                   : IsInReach(walker) ? "attack"
                                                       : "await");
    }
    constexpr Color chilled{0.62f, 0.75f, 1.0f}, scorched{1.0f, 0.66f, 0.5f};
    figure.color = !suffers                            ? Color{}
                   : script->blow == PreviewBlow::Slow ? chilled
                   : script->blow == PreviewBlow::Burn ? scorched
                                                       : Color{};

    const float reeled = Clamp01(walker.sinceBlow / Stage::Reeling);
    // A parabola over half a second, with its top of 90 units at the middle.
    const float height = script->blow == PreviewBlow::Fling ? 360.0f * reeled * (1.0f - reeled) : 0.0f;
    figure.GetObject().Parent()->Rect()->SetAnchoredPosition({walker.x, height});
    // The effect is fully visible for about 0.47 seconds and gone after 0.7. Meanwhile it grows
    // from half to full size in an eighth of a second.
    walker.effect->color.a = Clamp01(3.0f * (1.0f - walker.sinceBlow / 0.7f));
    const float grown = 0.5f + 0.5f * Clamp01(walker.sinceBlow * 8.0f);
    walker.effect->GetObject().SetLocalScale({grown, grown});
}

float VideoPlayPanel::SpeedOf(const Walker& walker) const {
    if (walker.wounds >= Stage::MostWounds) return 0.0f;
    const bool reels = walker.sinceBlow < Stage::Reeling, suffers = walker.sinceBlow < Stage::Suffering;
    switch (script->blow) {
        case PreviewBlow::Slow:
            return -Stage::WalkSpeed * (suffers ? 0.35f : 1.0f);
        case PreviewBlow::Hold:
            return suffers ? 0.0f : -Stage::WalkSpeed;
        case PreviewBlow::Push:
        case PreviewBlow::Fling:
            // For half a second the enemy moves right, 150 units in all, and then walks on.
            return reels ? 300.0f : -Stage::WalkSpeed;
        case PreviewBlow::Pull:
            // Draws the enemy towards a point 100 units before the actor, more slowly the closer
            // it gets, and then holds it until the second is over.
            return reels ? (actorX + 100.0f - walker.x) * 7.0f : suffers ? 0.0f : -Stage::WalkSpeed;
        case PreviewBlow::Block: {
            // Each enemy further left adds 85 units, so they queue at 100, 185 and 270 units from
            // the barricade.
            const auto before =
                std::ranges::count_if(walkers, [&](const Walker& other) { return other.x < walker.x; });
            return walker.x <= actorX + 100.0f + 85.0f * static_cast<float>(before) ? 0.0f
                                                                                    : -Stage::WalkSpeed;
        }
        case PreviewBlow::Hurt:
        case PreviewBlow::Burn:
        case PreviewBlow::Send:
        case PreviewBlow::Frog:
            break;
    }
    return -Stage::WalkSpeed;
}

void VideoPlayPanel::Strike(float seconds) {
    // A negative time means that the actor waits; a round starts only when an enemy is in reach.
    if (sinceStrike < 0.0f) {
        const Walker* first = FindFirstInReach();
        if (!first) return;
        sinceStrike = 0.0f;
        // Aims where the enemy will be on landing: in 0.55 seconds it walks 44 units, so one at
        // 300 is met at 256.
        shotGoal = first->x - Stage::WalkSpeed * (Stage::WindUp + Stage::Flight);
        if (script->blow != PreviewBlow::Block) {
            actor->Play("attack", PlayMode::Once);
            actor->Queue("await");
        }
    }
    const float landing = Stage::WindUp + (shot->sprite ? Stage::Flight : 0.0f);
    // Comparing before and after the step makes the blow land once in a round, even when a long
    // frame skips the exact moment. `round` must be longer than `landing`, or the round would end
    // first.
    const bool hadLanded = sinceStrike >= landing;
    sinceStrike += seconds;
    shot->GetObject().SetActive(shot->sprite && sinceStrike >= Stage::WindUp && sinceStrike < landing);
    PlaceShot();
    if (!hadLanded && sinceStrike >= landing) Land();
    if (sinceStrike >= script->round) sinceStrike = -1.0f;
}

void VideoPlayPanel::PlaceShot() {
    const float from = actorX + 40.0f;
    if (!script->IsBeam())
        return Stage::PlaceAt(shot->GetObject(),
                              Lerp(from, shotGoal, Clamp01((sinceStrike - Stage::WindUp) / Stage::Flight)));
    // A beam does not fly but spans the gap: from 128 to 328 it is centred on 228 and 200 long.
    Stage::PlaceAt(shot->GetObject(), (from + shotGoal) * 0.5f);
    shot->GetObject().Rect()->SetSize({26.0f, shotGoal - from});  // it lies on its side
}

void VideoPlayPanel::Land() {
    // Looks again, because the enemies have moved since the wind-up; `shotGoal` only guides the
    // picture. With nobody in reach, the blow hits no one.
    const Walker* first = FindFirstInReach();
    for (Walker& walker : walkers) {
        if (script->meetsAll ? !IsInReach(walker) : &walker != first) continue;
        ++blowsLanded;
        walker.sinceBlow = 0.0f;
        (script->blow == PreviewBlow::Block ? actor : walker.figure)->Flash();
        if (script->blow == PreviewBlow::Send) {
            walker.x += StageWidth() * 0.5f;
        } else if (script->blow == PreviewBlow::Frog) {
            walker.figure->SetFigure("Frog");
        } else if (script->blow != PreviewBlow::Block) {
            walker.wounds += script->blow == PreviewBlow::Hurt || script->blow == PreviewBlow::Burn ? 2 : 1;
        }
    }
}

bool VideoPlayPanel::IsInReach(const Walker& walker) const {
    // The fallen cannot be hit, nor can an enemy turned into a frog, whose figure no longer
    // matches its name. Enter gives the figure back.
    if (walker.wounds >= Stage::MostWounds || walker.figure->Figure() != walker.name) return false;
    const float ahead = walker.x - actorX;
    // A barricade also counts those who are already past it, and ignores the script's reach.
    if (script->blow == PreviewBlow::Block) return ahead <= 100.0f;
    if (script->reach == PreviewReach::Underfoot) return std::abs(ahead) < 50.0f;
    // Far ends 40 units before the right edge, so nobody is struck before being well in view.
    return ahead > 0.0f &&
           (script->reach == PreviewReach::Near ? ahead < 170.0f : walker.x < StageWidth() - 40.0f);
}

VideoPlayPanel::Walker* VideoPlayPanel::FindFirstInReach() {
    Walker* first = nullptr;
    for (Walker& walker : walkers) {
        // The smallest x is the enemy furthest along the path. The pointer leads into `walkers`
        // and holds only until that list grows.
        if (IsInReach(walker) && (!first || walker.x < first->x)) first = &walker;
    }
    return first;
}
