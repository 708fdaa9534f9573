#include "engine/device/leading_finger.h"

#include "engine/device/window.h"
#include "engine/world/pch.h"

namespace {
constexpr float restsAfter = 1, pauses = 2;      // seconds: a finger that was on its way may pause for longer
constexpr float sways = 40;                      // pixels, while it stands still
constexpr float sameHand = 0.1f, inTurn = 0.4f;  // seconds: between the fingers of one hand, or of two
constexpr float edge = 60, longestHold = 2;  // pixels, seconds: there it is a thumb also while it is alone

bool atEdge(Vec2 place) { return place.x < edge || place.x > screenSize().x - edge || place.y < edge; }

LeadingFinger leading;
PhaseHook choosing(Phase::input, 1, [] { leading.choose(input, frameTimeReal()); });

const Finger* find(const std::vector<Finger>& fingers, int id) {
    const auto found = std::ranges::find(fingers, id, &Finger::id);
    return found == fingers.end() ? nullptr : &*found;
}
}  // namespace

bool rests(int finger) { return leading.rests(finger); }
bool pointerStands() { return input.pointer.held && leading.stands(); }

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

bool LeadingFinger::stands() const {
    const Track* track = find(lead);
    return track && track->still >= restsAfter;
}

void LeadingFinger::choose(Input& input, float seconds) {
    auto& pointer = input.pointer;
    if (input.fingers.empty() && lead == none && next == none) {  // the mouse has it
        position = pointer.position;
        return;
    }
    follow(input.fingers, seconds);
    static_cast<Press&>(pointer) = press(input.fingers);
    const Finger* finger = ::find(input.fingers, lead);
    pointer.position = position = finger ? finger->position : position;
    pointer.movement = finger && !pointer.down ? finger->movement : Vec2(0);
    if (pointer.up) lead = none;
}

void LeadingFinger::follow(const std::vector<Finger>& fingers, float seconds) {
    std::erase_if(tracks, [&](const Track& track) { return !::find(fingers, track.id); });
    for (Track& track : tracks) {
        track.here += seconds;
        track.still += seconds;
        const Vec2 now = ::find(fingers, track.id)->position;
        if (glm::distance(track.place, now) > sways) track.place = now, track.still = -pauses;
        track.rests |= track.still >= longestHold && atEdge(track.place);
    }
    for (const Finger& finger : fingers) {
        if (finger.phase != Finger::began) continue;
        std::erase_if(tracks, [&](const Track& track) { return track.id == finger.id; });
        for (Track& track : tracks) track.rests |= track.still >= restsAfter;
        tracks.push_back({.id = finger.id, .place = finger.position});
    }
}

// What the pointer does in this frame. It goes down and up at most once in each, like every finger.
Press LeadingFinger::press(const std::vector<Finger>& fingers) {
    const auto began = std::ranges::find(fingers, Finger::began, &Finger::phase);
    const int newest = began == fingers.end() ? none : began->id;
    if (lead == none) {
        lead = next != none && ::find(fingers, next) ? next : newest;
        next = none;
        const Finger* finger = ::find(fingers, lead);
        if (!finger) return lead = none, Press{};
        lifted = finger->phase >= Finger::ended;
        return {.down = true, .held = true, .typed = true};
    }
    const Finger* finger = ::find(fingers, lead);
    if (std::exchange(lifted, false) || !finger || finger->phase >= Finger::ended) {
        next = newest != none ? newest : afterIt(fingers);
        return {.up = true};
    }
    if (!rests(lead) && (newest == none || newest == lead || !stands())) return {.held = true};
    next = newest;
    lead = none;
    return {};
}

// The other hand's finger, which came down while this one was still there.
int LeadingFinger::afterIt(const std::vector<Finger>& fingers) const {
    const Track* former = find(lead);
    for (const Finger& finger : fingers) {
        const Track* track = find(finger.id);
        if (former && finger.phase < Finger::ended && track->here < inTurn &&
            former->here - track->here > sameHand)
            return finger.id;
    }
    return none;
}
