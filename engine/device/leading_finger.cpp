#include "engine/device/leading_finger.h"

#include "engine/device/window.h"
#include "engine/world/pch.h"

namespace {
constexpr float restsAfter = 1, restsAfterDrag = 10;  // seconds: who drags may stop to think or to aim
constexpr float sways = 40, goesFar = 100;       // pixels: while it stands still, and when it plays again
constexpr float sameHand = 0.1f, inTurn = 0.4f;  // seconds: between the fingers of one hand, or of two
constexpr float edge = 60;                       // pixels: there a hand holds the tablet

bool atEdge(Vec2 place) { return place.x < edge || place.x > screenSize().x - edge || place.y < edge; }

LeadingFinger leading;
PhaseHook choosing(Phase::input, 1, [] { leading.choose(input, frameTimeReal()); });

const Finger* find(const std::vector<Finger>& fingers, int id) {
    const auto found = std::ranges::find(fingers, id, &Finger::id);
    return found == fingers.end() ? nullptr : &*found;
}
}  // namespace

bool rests(int finger) { return leading.rests(finger); }
bool makesWay(int finger, Vec2 forOneThere) { return leading.makesWay(finger, forOneThere); }
bool pointerActs() { return input.pointer.held && leading.acts(); }

std::vector<Finger> playingFingers(const Input& from) {
    std::vector<Finger> playing = from.fingers;
    std::erase_if(playing, [](const Finger& one) { return one.phase >= Finger::ended || rests(one.id); });
    return playing;
}

const LeadingFinger::Track* LeadingFinger::find(int id) const {
    const auto found = std::ranges::find(tracks, id, &Track::id);
    return found == tracks.end() ? nullptr : &*found;
}

bool LeadingFinger::rests(int finger) const {
    const Track* track = find(finger);
    return track && track->rests;
}

bool LeadingFinger::makesWay(int finger, Vec2 forOneThere) const {
    const Track* track = find(finger);
    return track && track->makesWay(forOneThere);
}

// A hand that takes hold of the tablet while the other one plays is no new touch.
bool LeadingFinger::Track::makesWay(Vec2 forOneThere) const {
    return rests || (lies() && (atEdge(place) || !atEdge(forOneThere)));
}

bool LeadingFinger::Track::lies() const { return still >= (dragged ? restsAfterDrag : restsAfter); }

bool LeadingFinger::acts() const {
    const Track* track = find(lead);
    return !track || !track->lies();
}

void LeadingFinger::choose(Input& input, float seconds) {
    auto& pointer = input.pointer;
    if (input.fingers.empty() && lead == none && next == none) {  // the mouse has it
        position = pointer.position;
        return;
    }
    const int newest = follow(input.fingers, seconds);
    static_cast<Press&>(pointer) = press(input.fingers, newest);
    const Finger* finger = ::find(input.fingers, lead);
    pointer.position = position = finger ? finger->position : position;
    pointer.movement = finger && !pointer.down ? finger->movement : Vec2(0);
    if (pointer.up) lead = none;
}

// Answers which finger is new in this frame: it has come down, or plays again.
int LeadingFinger::follow(const std::vector<Finger>& fingers, float seconds) {
    std::vector<const Finger*> newcomers;
    for (const Finger& finger : fingers)
        if (finger.phase == Finger::began) newcomers.push_back(&finger);
    std::erase_if(tracks, [&](const Track& track) { return !::find(fingers, track.id); });
    for (Track& track : tracks) {
        track.here += seconds;
        track.still += seconds;
        const Finger& finger = *::find(fingers, track.id);
        const float way = glm::distance(track.place, finger.position);
        if (way <= (track.rests ? goesFar : sways) || finger.phase >= Finger::ended) continue;
        if (!track.rests) track.place = finger.position, track.still = 0, track.dragged = true;
        else if (lead == none || makesWay(lead, finger.position)) newcomers.push_back(&finger);
        else track.place = finger.position;  // it only takes another hold while the other hand plays
    }
    for (const Finger* one : newcomers) {
        std::erase_if(tracks, [&](const Track& track) { return track.id == one->id; });
        for (Track& track : tracks) track.rests = track.makesWay(one->position);
        tracks.push_back({.id = one->id, .place = one->position});
    }
    return newcomers.empty() ? none : newcomers[0]->id;
}

// What the pointer does in this frame. It goes down and up at most once in each, like every finger.
Press LeadingFinger::press(const std::vector<Finger>& fingers, int newest) {
    if (lead == none) {
        lead = next != none && ::find(fingers, next) ? next : newest;
        next = newest != lead ? newest : none;
        const Finger* finger = ::find(fingers, lead);
        if (!finger) return lead = none, Press{};
        lifted = finger->phase >= Finger::ended;
        return {.down = true, .held = true, .typed = true};
    }
    const Finger* finger = ::find(fingers, lead);
    if (std::exchange(lifted, false)) {
        if (newest != none) next = newest;
        return {.up = true};
    }
    if (!finger || finger->phase >= Finger::ended) {
        next = newest != none ? newest : afterIt(fingers);
        return {.up = true};
    }
    if (!rests(lead)) return {.held = true};
    next = newest;
    lead = none;
    return {};
}

// The other hand's finger, which came down while this one was still there. Two that zoom are no two taps.
int LeadingFinger::afterIt(const std::vector<Finger>& fingers) const {
    const Track* former = find(lead);
    for (const Finger& finger : fingers) {
        const Track* track = find(finger.id);
        const bool isTap = track && finger.phase < Finger::ended && track->here < inTurn && !track->dragged;
        if (former && isTap && former->here - track->here > sameHand) return finger.id;
    }
    return none;
}
