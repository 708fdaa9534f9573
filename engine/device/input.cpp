#include "engine/device/input.h"

#include "engine/device/leading_finger.h"
#include "engine/world/pch.h"

Input input;

namespace {
constexpr float keyAxisSpeed = 3;      // a held key needs a third of a second to the full value
constexpr float stickDeadZone = 0.2f;  // worn sticks never rest at exactly 0

void press(Press& button) { button.down = button.held = button.typed = true; }

void release(Press& button) {
    if (!button.held) return;
    button.held = false;
    button.up = true;
}

void age(Press& button) { button.down = button.up = button.typed = false; }

bool changed(const Press& button) { return button.down || button.up; }

void join(Press& all, const Press& one) {
    all.down |= one.down;
    all.held |= one.held;
    all.up |= one.up;
    all.typed |= one.typed;
}

struct Binding {
    std::vector<Key> keys;
    std::vector<PadButton> padButtons;
    bool pointer = false;
};
const std::map<std::string, Binding, std::less<>> bindings{
    {"Jump", {{Key::space}, {PadButton::south}}},
    {"Submit", {{Key::enter, Key::padEnter, Key::space}, {PadButton::south}}},
    {"Cancel", {{Key::escape}, {PadButton::east}}},
    {"Fire1", {{Key::leftControl}, {PadButton::south}, true}},
};

Vec2 withoutNoise(Vec2 stick) { return glm::length(stick) < stickDeadZone ? Vec2(0) : stick; }

float stronger(float a, float b) { return std::abs(a) > std::abs(b) ? a : b; }

// The arrows and A, D, W, S: -1, 0 or 1 on each axis.
Vec2 keysHeld(const Input& input) {
    auto held = [&](Key arrow, Key letter) { return float(input.key(arrow).held || input.key(letter).held); };
    return {held(Key::right, Key::d) - held(Key::left, Key::a),
            held(Key::up, Key::w) - held(Key::down, Key::s)};
}

Finger* find(std::vector<Finger>& fingers, int id) {
    for (Finger& finger : fingers)
        if (finger.id == id && finger.phase != Finger::ended && finger.phase != Finger::cancelled)
            return &finger;
    return nullptr;
}

template <class... Calls>
struct Cases : Calls... {
    using Calls::operator()...;
};
template <class... Calls>
Cases(Calls...) -> Cases<Calls...>;

PhaseHook readInput(Phase::input, 0, [] { input.nextFrame(frameTimeReal()); });
}  // namespace

Press Input::anyKey() const {
    Press any;
    for (const Press& key : keys) join(any, key);
    for (const Press& button : buttons) join(any, button);
    return any;
}

Press Input::button(std::string_view name) const {
    auto found = bindings.find(name);
    if (found == bindings.end()) return {};
    Press all;
    for (Key one : found->second.keys) join(all, key(one));
    for (PadButton one : found->second.padButtons) join(all, pad.button(one));
    if (found->second.pointer) join(all, pointer);
    return all;
}

void Input::takeStateOf(const Input& other) {
    pointer = other.pointer;
    wheel = other.wheel;
    fingers = other.fingers;
    typed = other.typed;
    pad = other.pad;
    keyAxes = other.keyAxes;
    std::ranges::copy(other.buttons, buttons);
    std::ranges::copy(other.keys, keys);
}

void Input::withhold() {
    if (withheld) return;
    withheld = std::make_unique<Input>();
    withheld->takeStateOf(*this);
    takeStateOf(Input());
    pointer.position = lastOpenPlace;
    pad.connected = withheld->pad.connected;
    wasWithheld = true;
}

void Input::giveBack() {
    if (withheld) takeStateOf(*withheld);
    withheld.reset();
}

float Input::rawAxis(std::string_view name) const {
    if (name == "Horizontal") return stronger(keysHeld(*this).x, withoutNoise(pad.leftStick).x);
    if (name == "Vertical") return stronger(keysHeld(*this).y, withoutNoise(pad.leftStick).y);
    if (name == "Mouse X") return pointer.movement.x;
    if (name == "Mouse Y") return pointer.movement.y;
    if (name == "Mouse ScrollWheel") return wheel;
    Press press = button(name);
    return press.held;
}

float Input::axis(std::string_view name) const {
    if (name == "Horizontal") return stronger(keyAxes.x, withoutNoise(pad.leftStick).x);
    if (name == "Vertical") return stronger(keyAxes.y, withoutNoise(pad.leftStick).y);
    return rawAxis(name);
}

// Keys run up to 1 and back to 0, so that steering by keys is as soft as by a stick. The other direction
// starts from 0 at once.
void Input::moveKeyAxes(float seconds) {
    auto follow = [&](float& value, float goal) {
        if (value * goal < 0) value = 0;
        float step = keyAxisSpeed * seconds;
        value = goal > value ? std::min(value + step, goal) : std::max(value - step, goal);
    };
    follow(keyAxes.x, keysHeld(*this).x);
    follow(keyAxes.y, keysHeld(*this).y);
}

void Input::nextFrame(float seconds) {
    if (!std::exchange(wasWithheld, false)) lastOpenPlace = pointer.position;
    for (Press& key : keys) age(key);
    for (Press& button : buttons) age(button);
    for (Press& button : pad.buttons) age(button);
    wheel = 0;
    typed.clear();
    pointerMoved = false;
    std::erase_if(fingers, [](const Finger& finger) { return finger.phase >= Finger::ended; });
    for (Finger& finger : fingers) {
        if (finger.phase != Finger::resting) finger.sinceChange = 0;
        finger.phase = Finger::resting;
        finger.movement = {0, 0};
        finger.sinceChange += seconds;
    }
    Vec2 before = pointer.position;

    size_t taken = 0;
    while (taken < waiting.size() && !mustWait(waiting[taken])) take(waiting[taken++]);
    waiting.erase(waiting.begin(), waiting.begin() + taken);

    static_cast<Press&>(pointer) = buttons[0];
    // A finger that comes down elsewhere has not moved there.
    pointer.movement = pointer.down && firstFinger >= 0 ? Vec2(0) : pointer.position - before;
    moveKeyAxes(seconds);
}

bool Input::mustWait(const InputEvent& event) const {
    auto fingerChanged = [&](int id) {
        for (const Finger& finger : fingers)
            if (finger.id == id) return finger.phase == Finger::began || finger.phase >= Finger::ended;
        return false;
    };
    return std::visit(
        Cases{
            // What was pressed or released here must not seem to have happened where the pointer went next.
            [&](const MouseMoved&) {
                return changed(buttons[0]) || changed(buttons[1]) || changed(buttons[2]);
            },
            [&](const MousePressed& e) { return changed(buttons[e.button]); },
            [&](const MouseReleased& e) { return changed(buttons[e.button]); },
            [&](const FingerDown& e) {
                return fingerChanged(e.id) || (firstFinger < 0 && changed(buttons[0]));
            },
            [&](const FingerMoved& e) { return fingerChanged(e.id); },
            [&](const FingerUp& e) { return fingerChanged(e.id); },
            [&](const KeyPressed& e) { return changed(key(e.key)); },
            [&](const KeyReleased& e) { return changed(key(e.key)); },
            [&](const PadPressed& e) { return changed(pad.button(e.button)); },
            [&](const PadReleased& e) { return changed(pad.button(e.button)); },
            [](const auto&) { return false; },
        },
        event);
}

void Input::take(const InputEvent& event) {
    std::visit(Cases{
                   [&](const MouseMoved& e) { pointer.position = e.position; },
                   [&](const MousePressed& e) { press(buttons[e.button]); },
                   [&](const MouseReleased& e) { release(buttons[e.button]); },
                   [&](const WheelTurned& e) { wheel += e.steps; },
                   [&](const FingerDown& e) {
                       bool first = firstFinger < 0;
                       const bool another = std::ranges::any_of(fingers, [&](const Finger& one) {
                           return one.phase < Finger::ended && !makesWay(one.id, e.position);
                       });
                       if ((!manyFingers && another) || find(fingers, e.id)) return;
                       fingers.push_back({e.id, e.position});
                       if (!first) return;
                       firstFinger = e.id;
                       pointer.position = e.position;
                       press(buttons[0]);
                   },
                   [&](const FingerMoved& e) {
                       Finger* finger = find(fingers, e.id);
                       if (!finger) return;
                       finger->movement += e.position - finger->position;
                       finger->position = e.position;
                       finger->phase = Finger::moved;
                       if (e.id == firstFinger) pointer.position = e.position;
                   },
                   [&](const FingerUp& e) {
                       Finger* finger = find(fingers, e.id);
                       if (!finger) return;
                       finger->movement += e.position - finger->position;
                       finger->position = e.position;
                       finger->phase = e.cancelled ? Finger::cancelled : Finger::ended;
                       if (e.id != firstFinger) return;
                       firstFinger = -1;
                       pointer.position = e.position;
                       release(buttons[0]);
                   },
                   [&](const KeyPressed& e) {
                       Press& key = keys[size_t(e.key)];
                       if (key.held) key.typed = true;
                       else press(key);
                   },
                   [&](const KeyReleased& e) { release(keys[size_t(e.key)]); },
                   [&](const TextTyped& e) { typed += e.text; },
                   [&](const PadPlugged& e) {
                       pad.connected = e.in;
                       if (e.in) return;
                       pad.leftStick = pad.rightStick = {0, 0};
                       for (Press& button : pad.buttons) release(button);
                   },
                   [&](const PadPressed& e) { press(pad.buttons[size_t(e.button)]); },
                   [&](const PadReleased& e) { release(pad.buttons[size_t(e.button)]); },
                   [&](const PadStick& e) { (e.right ? pad.rightStick : pad.leftStick) = e.value; },
               },
               event);
}

void Input::releaseAll() {
    for (size_t key = 0; key < std::size(keys); key++)
        if (keys[key].held) feed(KeyReleased{Key(key)});
    for (int button = 0; button < 3; button++)
        if (buttons[button].held && !(button == 0 && firstFinger >= 0)) feed(MouseReleased{button});
    for (const Finger& finger : fingers)
        if (finger.phase < Finger::ended) feed(FingerUp{finger.id, finger.position, true});
}
