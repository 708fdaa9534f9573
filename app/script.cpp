/*
 * Turns short written actions into timed input and plays them back. The add methods read a text,
 * or draw from a seeded generator, and put what they make into `events` by its time; spells away
 * from the window go into `focus`. play is then called with a growing time, hands what is due to
 * the global input and removes it, until both maps are empty and done says so. Events of equal
 * time go out in the order they were added, since a multimap keeps it.
 */
#include "app/script.h"

#include <charconv>
#include <stdexcept>

#include "engine/base/names.h"
#include "engine/device/app.h"
#include "engine/device/window.h"
#include "engine/world/pch.h"

namespace {
constexpr double tapTime = 0.1, legTime = 0.3;
constexpr double padPause = 0.4;
constexpr Key playKeys[] = {Key::left, Key::right, Key::up, Key::down, Key::space, Key::enter};

[[noreturn]] void fail(std::string_view text) {
    throw std::runtime_error("can't read \"" + std::string(text) + "\"");
}

// Leaves out empty pieces except the last: "a  b " gives "a", "b" and "". So there is always at
// least one piece, and callers may use the first without a check.
std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        size_t end = text.find(separator);
        if (end != 0) parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

double readNumber(std::string_view text) {
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character it can't use and sees no error in "12x", so the end
    // is compared too. An empty text is an error by itself.
    if (error != std::errc() || end != text.data() + text.size()) fail(text);
    return number;
}

Vec2 readPoint(std::string_view text) {
    auto numbers = split(text, ',');
    if (numbers.size() != 2) fail(text);
    return {readNumber(numbers[0]), readNumber(numbers[1])};
}

// Calls it for each "what@when".
template <class Call>
void eachAction(std::string_view text, Call call) {
    for (std::string_view action : split(text, ' ')) {
        if (action.empty()) continue;
        auto parts = split(action, '@');
        if (parts.size() != 2) fail(action);
        // Actions are carried out as they are read, so when a later one throws, the earlier ones
        // of the same text are already in the script.
        call(parts[0], parts[1]);
    }
}
}  // namespace

// A lone "4" lasts the usual time; "4-6" brings its own end and `usual` is ignored.
Script::Span Script::readSpan(std::string_view text, double usual) {
    auto times = split(text, '-');
    double from = readNumber(times[0]);
    return {from, times.size() > 1 ? readNumber(times[1]) : from + usual};
}

// Cuts the finger and its colon off the caller's text: "2:960,540" returns 2 and leaves "960,540".
// Without a colon it is finger 1 and the text stays whole.
int Script::readFinger(std::string_view& text) {
    const size_t colon = text.find(':');
    if (colon == text.npos) return 1;
    const double finger = readNumber(text.substr(0, colon));
    text.remove_prefix(colon + 1);
    return int(finger);
}

void Script::addTaps(std::string_view text) {
    eachAction(text, [&](std::string_view what, std::string_view when) {
        // A statement of its own, because the order in which arguments are evaluated is open and
        // readPoint would fail on a text that still has its finger.
        const int finger = readFinger(what);
        tap(readPoint(what), readSpan(when, tapTime), finger);
    });
}

void Script::addDrags(std::string_view text) {
    eachAction(text, [&](std::string_view what, std::string_view when) {
        const int finger = readFinger(what);
        std::vector<Vec2> points;
        for (std::string_view point : split(what, '-')) points.push_back(readPoint(point));
        // Three points make two legs, so 0.6 seconds unless the text gives an end.
        drag(points, readSpan(when, legTime * double(points.size() - 1)), finger);
    });
}

void Script::addAway(std::string_view text) {
    for (std::string_view span : split(text, ' ')) {
        if (span.empty()) continue;
        const auto [from, to] = readSpan(span, 1);
        focus.emplace(from, false);
        focus.emplace(to, true);
    }
}

void Script::addKeys(std::string_view text) {
    eachAction(text, [&](std::string_view what, std::string_view when) {
        Key named = keyNamed(what);
        if (named == Key::none) fail(what);
        key(named, readSpan(when, tapTime));
    });
}

void Script::addPad(std::string_view text) {
    eachAction(text, [&](std::string_view what, std::string_view when) {
        const Span span = readSpan(when, tapTime);
        const auto parts = split(what, ':');
        if (const bool right = parts[0] == "rightStick"; right || parts[0] == "leftStick") {
            if (parts.size() != 2) fail(what);
            // The stick jumps to its point when the span starts and back to the centre when it
            // ends, with no steps between.
            events.emplace(span.from, PadStick{right, readPoint(parts[1])});
            events.emplace(span.to, PadStick{right, {0, 0}});
            return;
        }
        if (parts.size() != 1) fail(what);
        const auto& names = enumNames<PadButton>;
        // The search stops at `count`, so a name from there on is refused, and the index found is
        // the button's value.
        const auto named = std::find(names.begin(), names.begin() + int(PadButton::count), what);
        if (named == names.begin() + int(PadButton::count)) fail(what);
        events.emplace(span.from, PadPressed{PadButton(named - names.begin())});
        events.emplace(span.to, PadReleased{PadButton(named - names.begin())});
    });
}

void Script::tap(Vec2 point, Span span, int finger) {
    events.emplace(span.from, FingerDown{finger, point});
    events.emplace(span.to, FingerUp{finger, point});
}

void Script::drag(const std::vector<Vec2>& points, Span span, int finger) {
    events.emplace(span.from, FingerDown{finger, points[0]});
    constexpr int steps = 20;
    int legs = int(points.size()) - 1;
    for (int i = 1; i <= legs * steps; i++) {
        // With 20 steps to a leg, i = 20 is still leg 0 with a share of 20/20, exactly points[1];
        // i = 21 starts leg 1 at 1/20. Plain i / steps would reach past the last point at the end.
        int leg = (i - 1) / steps;
        Vec2 point = mix(points[leg], points[leg + 1], float(i - leg * steps) / steps);
        // The span is cut into one part more than there are moves, so the last move comes before
        // the finger lifts: with one leg, at 20/21 of the span.
        events.emplace(span.from + (span.to - span.from) * i / (legs * steps + 1),
                       FingerMoved{finger, point});
    }
    events.emplace(span.to, FingerUp{finger, points.back()});
}

void Script::key(Key key, Span span) {
    events.emplace(span.from, KeyPressed{key});
    events.emplace(span.to, KeyReleased{key});
}

void Script::addRandomPlay(double from, double to, uint64_t seed) {
    Random chance(seed);
    auto point = [&] { return Vec2(randomFloat(0, 1, chance), randomFloat(0, 1, chance)) * screenSize(); };
    for (double at = from; at < to;) {
        double length = randomFloat(0.05f, 0.4f, chance);
        int kind = randomInt(0, 10, chance);
        if (kind < 6) tap(point(), {at, at + length});
        else if (kind < 8) drag({point(), point()}, {at, at + length});
        else key(pick(playKeys, chance), {at, at + length * 3});
        at += length + randomFloat(0.02f, 0.5f, chance);
    }
}

// "start" and "back" belong to the app.
void Script::addRandomPad(double from, double to, uint64_t seed) {
    Random chance(seed);
    const auto pause = [&] { return randomFloat(tapTime / 2, padPause, chance); };
    for (double at = from; at < to; at += pause()) {
        const auto button = PadButton(randomInt(0, int(PadButton::start), chance));
        events.emplace(at, PadPressed{button});
        events.emplace(at, PadStick{false, {randomFloat(-1, 1, chance), randomFloat(-1, 1, chance)}});
        // `at` moves on twice a round, once while the button is held and once before the next. The
        // release is written even when it falls after `to`, so nothing stays pressed.
        at += pause();
        events.emplace(at, PadReleased{button});
        events.emplace(at, PadStick{false, Vec2(0)});
    }
}

void Script::play(double time) {
    // The small margin lets an event at 2.0 go out when summed frame times come to just under 2.0.
    while (!events.empty() && events.begin()->first <= time + 1e-6) {
        input.feed(std::move(events.begin()->second));
        events.erase(events.begin());
    }
    // As when a desktop tells it.
    for (; !focus.empty() && focus.begin()->first <= time + 1e-6; focus.erase(focus.begin())) {
        // The two ways mirror each other: coming back ends the pause before the focus returns, and
        // leaving takes the focus before the pause begins.
        const bool here = focus.begin()->second;
        if (here) setAppPaused(false);
        setAppFocused(here);
        if (!here) setAppPaused(true);
    }
}
