/*
 * Looks at the scene about every 0.05 seconds during play and tallies how often things for both
 * eyes change together with a neighbour for one eye. The hook calls look(), which compares
 * shownThings() with the tracks of the look before and makes events of the differences. judge()
 * leaves out what has another cause, such as a turned page or a touch, and adds the rest to the
 * tallies, from which eyeCompanions() writes its lines. The state lies in the one watch, which
 * starts afresh when the scene changes.
 */
#include "games/kit/eye_watch.h"

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/drawn.h"
#include "engine/draw/particles.h"
#include "engine/ui/canvas.h"
#include "games/kit/eye_views.h"
#include "games/kit/game_shell.h"
#include "games/kit/hint_hand.h"

namespace {
// A fault is what happens so often, and then nearly always together with a thing for one eye.
constexpr int fewestTimes = 3;
constexpr float mostlyTogether = 0.8f;

constexpr double betweenLooks = 0.05;  // seconds
constexpr float faintest = 0.1f;       // opacity that still shows
constexpr float tintStep = 0.15f;      // between two looks: it flashes
constexpr float stillWithin = 1;       // pixels between two looks
constexpr float sameWay = 0.1f;        // of the way
constexpr float besides = 0.3f;        // of a thing's size: how far from it something is still its neighbour
constexpr float thickest = 3, longest = 6;  // times the thing; what is larger is ground or backdrop
constexpr size_t fewestOfAPage = 8;         // things
constexpr double longestAnswer = 1;         // seconds after a touch: both eyes know where the finger is
constexpr double longestBlink = 0.6;        // seconds

// blinks has to stay last: verbs is indexed with What and holds no word for it, so eyeCompanions()
// words it separately.
enum What { moves, appears, flashes, blinks };
constexpr const char* verbs[] = {"moves", "appears", "flashes"};

struct Track {
    SeenThing thing;
    Color tint;
    bool changing = false;  // its tint
    double oneEyeUntil = -1e9;
    int64_t seen = 0;
};

struct Event {
    SeenThing thing;
    What what;
    Vec2 way{0};
};

// The events of one kind of thing; with names the latest neighbour for one eye.
struct Tally {
    int together = 0, all = 0;
    std::string with;
};

struct Watch {
    std::map<const Component*, Track> tracks;
    std::map<std::pair<std::string, What>, Tally> tallies;
    std::string scene;
    double next = 0;
    double touched = -1e9;
    int64_t looks = 0;
    size_t gone = 0;  // things since the last look

    void look();
    void judge(const std::vector<Event>& events);
    std::string givenAwayBy(const Event& event, const std::vector<Event>& events) const;
};
Watch watch;
bool watching = false;

bool onScreen(const Bounds2D& place) {
    return place.max.x > 0 && place.max.y > 0 && place.min.x < screenSize().x && place.min.y < screenSize().y;
}

float difference(Color a, Color b) {
    return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b), std::abs(a.a - b.a)});
}

bool isThin(const Bounds2D& companion, const Bounds2D& thing) {
    const Vec2 size = thing.size(), own = companion.size();
    return std::min(own.x, own.y) <= thickest * std::max(size.x, size.y);
}

// Around a thing of 20 by 20 the zone reaches 6 pixels further on each side. A companion longer
// than 120, or more than 60 across its shorter side, is left out.
bool areNeighbours(const Bounds2D& companion, const Bounds2D& thing) {
    const Vec2 size = thing.size(), own = companion.size();
    const Bounds2D around{thing.min - size * besides, thing.max + size * besides};
    return isThin(companion, thing) && std::max(own.x, own.y) <= longest * std::max(size.x, size.y) &&
           companion.overlaps(around);
}

// Asks for the two points 30% of the way from corner to middle: 3 and 17 on a thing from 0 to 20,
// so its rim may stick out. Length is no bar here, unlike for neighbours.
bool covers(const Bounds2D& companion, const Bounds2D& thing) {
    return isThin(companion, thing) && companion.contains(mix(thing.min, thing.center(), besides)) &&
           companion.contains(mix(thing.max, thing.center(), besides));
}

// Sparks are gone at once, and the hand that explains may point at anything.
bool counts(const SeenThing& thing) {
    return !dynamic_cast<Particles*>(thing.part.get()) && !thing.part->object().getAbove<HintHand>();
}

// Without the mark of a copy, a copy and its template fall into one tally.
std::string kindOf(const std::string& path) { return replaced(path, "(Clone)", ""); }
std::string kindOf(const Object& object) { return kindOf(object.path()); }

void Watch::look() {
    looks++;
    std::vector<Event> events;
    for (const SeenThing& thing : shownThings()) {
        const Color tint = tintOf(*thing.part);
        // What is skipped here keeps its old seen and is dropped below, so a thing that fades out
        // and returns counts as new.
        if (tint.a < faintest || !onScreen(thing.place) || !counts(thing)) continue;
        auto [at, isNew] = tracks.try_emplace(thing.part.get(), Track{thing, tint});
        Track& track = at->second;
        // The key is a bare address, which a new component may take over; the reference tells the
        // two apart.
        if (!isNew && track.thing.part != thing.part) track = {thing, tint}, isNew = true;
        track.seen = looks;
        if (isNew) {
            events.push_back({thing, appears});
            continue;
        }
        const Vec2 way = thing.place.center() - track.thing.place.center();
        // Farther than its own diagonal in one look, so more than 50 pixels for a thing of 30 by
        // 40, counts as appearing elsewhere.
        const bool jumps = glm::length(way) > glm::length(thing.place.size());
        // What stands still while the view travels tells nothing either.
        const bool standsStill = thing.inWorld != Vec3(0) && same(thing.inWorld, track.thing.inWorld);
        if (jumps) events.push_back({thing, appears});
        else if (glm::length(way) > stillWithin && !standsStill) events.push_back({thing, moves, way});
        const bool changes = difference(tint, track.tint) > tintStep;
        // Only the start of a change counts, so a fade over several looks is one flash.
        if (changes && !track.changing) events.push_back({thing, flashes});
        if (isOneEye(thing.eye)) {
            // Asked before oneEyeUntil is renewed, or the time would be 0 at each look. It has
            // blinked if it was for both eyes at the last look and for one eye less than 0.6
            // seconds ago.
            if (track.thing.eye == Eye::both && gameTime() - track.oneEyeUntil < longestBlink)
                events.push_back({thing, blinks});
            track.oneEyeUntil = gameTime();
        }
        track.thing = thing, track.tint = tint, track.changing = changes;
    }
    const size_t before = tracks.size();
    std::erase_if(tracks, [&](const auto& one) { return one.second.seen < looks; });
    gone = before - tracks.size();
    judge(events);
}

// A move goes only with a move alike; the other events go with each other in any mix. For a way of
// 20 pixels the two may differ by 2.5.
bool together(const Event& one, const Event& other) {
    if (one.what != moves || other.what != moves) return one.what != moves && other.what != moves;
    return glm::length(one.way - other.way) <= sameWay * glm::length(one.way) + 0.5f;
}

void Watch::judge(const std::vector<Event>& events) {
    // A whole page that comes or goes, or a view that travels, tells nothing of a single thing.
    const size_t many = std::max<size_t>(fewestOfAPage, tracks.size() / 3);
    const bool pageTurns = gone + size_t(std::ranges::count(events, appears, &Event::what)) > many;
    const auto isOfMany = [&](const Event& event) {
        if (event.what != moves) return pageTurns;
        return size_t(std::ranges::count_if(events, [&](const Event& other) {
                   return other.thing.eye == Eye::both && together(event, other);
               })) > many;
    };
    const bool fingerShows = gameTime() - touched < longestAnswer;
    for (const Event& event : events) {
        const bool byItself = event.what == blinks;
        if (!byItself) {
            if (event.thing.eye != Eye::both || isOfMany(event)) continue;
            if (fingerShows && event.thing.place.contains(input.real().pointer.position)) continue;
        }
        const std::string thing = byItself ? "itself" : givenAwayBy(event, events);
        Tally& tally = tallies[{kindOf(event.thing.part->object()), event.what}];
        // Counted without a neighbour too, as eyeCompanions() needs the share. A blink names
        // itself and so always counts as together.
        tally.all++;
        if (!thing.empty()) tally.together++, tally.with = thing;
    }
}

// The neighbour for one eye with which it happens, or which it covers. Where each eye has something, both
// know the place anyway.
std::string Watch::givenAwayBy(const Event& event, const std::vector<Event>& events) const {
    // One entry for each eye is enough, as just the number of eyes and one name matter. The event
    // itself may get in as well, but as a thing for both eyes it is erased below.
    std::map<Eye, const SeenThing*> found;
    for (const Event& other : events)
        if (together(event, other) && areNeighbours(event.thing.place, other.thing.place))
            found.emplace(other.thing.eye, &other.thing);
    for (const auto& [part, track] : tracks)
        if (event.what != moves && covers(event.thing.place, track.thing.place))
            found.emplace(track.thing.eye, &track.thing);
    std::erase_if(found, [](const auto& one) { return !isOneEye(one.first); });
    return found.size() == 1 ? kindOf(found.begin()->second->part->object()) : "";
}

PhaseHook looking(Phase::layout, 1000, [] {
    if (!watching || !eyesKeptApart()) return;
    if (watch.scene != sceneName()) watch = {.scene = sceneName()};
    // Noted before the wait for the next look, as a short touch may fall between two looks.
    if (input.real().pointer.held) watch.touched = gameTime();
    Ref<GameShell> shell = findOne<GameShell>();
    // After a pause everything is then new, and not taken for moved. The tallies stay.
    if (shell && !shell->running()) return watch.tracks.clear();
    if (gameTime() < watch.next) return;
    watch.next = gameTime() + betweenLooks;
    watch.look();
});
}  // namespace

void watchEyes() { watching = true; }

std::vector<SeenThing> shownThings() {
    std::vector<SeenThing> all;
    for (auto& graphic : findAll<Graphic>()) {
        const Object& object = graphic->object();
        if (!graphic->on() || graphic->color.a <= 0 || dynamic_cast<TouchArea*>(graphic.get())) continue;
        if (!canvasOf(object)) continue;
        Bounds2D area = object.rectangle()->area();
        Vec2 a = screenPoint(object, area.min), b = screenPoint(object, area.max);
        all.push_back({graphic, eyeOf(*graphic), {glm::min(a, b), glm::max(a, b)}});
    }
    Ref<Camera> camera = mainCamera();
    for (Drawn* thing : shownNow().things) {
        if (thing->tint().a <= 0) continue;
        Bounds box = thing->bounds();
        // Without a camera or bounds the place stays empty at 0,0: the watch passes over it as off
        // the screen, while eyeFaults() can still switch the thing off.
        Vec2 a{0}, b{0};
        if (camera && !box.empty()) a = flat(camera->toScreen(box.min)), b = flat(camera->toScreen(box.max));
        all.push_back({thing, eyeOf(*thing), {glm::min(a, b), glm::max(a, b)}, box.center()});
    }
    return all;
}

// Compares whole names along the path: Board fits Field/Board(Clone)/Cell, but not
// Field/BoardEdge.
bool isNamed(const std::string& path, const std::vector<std::string>& names) {
    return std::ranges::any_of(split(kindOf(path), "/"), [&](const std::string& part) {
        return std::ranges::find(names, part) != names.end();
    });
}

std::string eyeCompanions(const std::vector<std::string>& forBoth) {
    std::string faults;
    for (const auto& [kind, tally] : watch.tallies) {
        // 5 of 6 times is a fault; 3 of 4 is too small a share, and 2 of 2 too few.
        if (tally.together < fewestTimes || float(tally.together) < mostlyTogether * float(tally.all))
            continue;
        if (isNamed(kind.first, forBoth)) continue;
        if (kind.second == blinks) faults += kind.first + " is for one eye and at times shows both\n";
        else
            faults += formatText("{} {} with {}, which one eye alone gets\n", kind.first, verbs[kind.second],
                                 tally.with);
    }
    return faults;
}
