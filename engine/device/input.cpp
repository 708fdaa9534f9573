#include "engine/device/input.h"

#include "engine/device/window.h"
#include "engine/world/pch.h"

Input input;

namespace {
constexpr float keyAxisSpeed = 3;      // a held key needs a third of a second to the full value
constexpr float stickDeadZone = 0.2f;  // worn sticks never rest at exactly 0
constexpr float longestTap = 0.2f;     // seconds
constexpr float drags = 40;            // pixels
// Seconds without such a way, after which a hand only lies there. Who came down to drag may be aiming.
constexpr float rests = 2, aims = 8;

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
};
const std::map<std::string, Binding, std::less<>> bindings{
    {"Jump", {{Key::space}, {PadButton::south}}},
    {"Submit", {{Key::enter, Key::padEnter, Key::space}, {PadButton::south}}},
};

Vec2 steady(Vec2 stick) { return glm::length(stick) < stickDeadZone ? Vec2(0) : stick; }

Vec2 stronger(Vec2 a, Vec2 b) {
    return {std::abs(a.x) > std::abs(b.x) ? a.x : b.x, std::abs(a.y) > std::abs(b.y) ? a.y : b.y};
}

// The arrows and A, D, W, S: -1, 0 or 1 on each axis.
Vec2 keysHeld(const Input& input) {
    auto held = [&](Key arrow, Key letter) { return float(input.key(arrow).held || input.key(letter).held); };
    return {held(Key::right, Key::d) - held(Key::left, Key::a),
            held(Key::up, Key::w) - held(Key::down, Key::s)};
}

bool isThere(const Finger& finger) { return finger.phase < Finger::ended; }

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
    for (int button : {0, 1, 2}) join(any, mouse(button));
    return any;
}

Press Input::button(std::string_view name) const {
    auto found = bindings.find(name);
    if (found == bindings.end()) return {};
    Press all;
    for (Key one : found->second.keys) join(all, key(one));
    for (PadButton one : found->second.padButtons) join(all, pad.button(one));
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

std::vector<Finger> Input::held() const {
    std::vector<Finger> there;
    std::ranges::copy_if(fingers, std::back_inserter(there), isThere);
    if (fingers.empty() && pointer.held) there.push_back({mouseId, pointer.position, pointer.movement});
    return there;
}

// ---- What the game sees

void Input::showGame() {
    if (!all) all = std::make_unique<Input>(), all->takeStateOf(*this);
    if (covered) {
        takeStateOf(Input());
        pad.connected = all->pad.connected;
        pointer.position = ofGame.position;
    } else {
        pointer = ofGame;
        fingers = fingersFor(ofGame);
    }
}

void Input::showAll() {
    if (all) takeStateOf(*all);
    all.reset();
}

bool Input::Leader::sees(const Touch& touch) const {
    if (touch.owner == PressOwner::nobody) return touch.here > longestTap;
    return !inGame || touch.owner == PressOwner::game;
}

std::vector<Finger> Input::fingersFor(const Leader& leader) const {
    std::vector<Finger> seen;
    for (const Touch& touch : touches)
        if (touch.id != mouseId && leader.sees(touch)) seen.push_back(touch);
    return seen;
}

void Input::choose(Leader& leader) const {
    const Touch *former = nullptr, *newcomer = nullptr, *latest = nullptr;
    for (const Touch& touch : touches) {
        if (!leader.sees(touch)) continue;
        if (touch.id == leader.id) former = &touch;
        if (touch.phase == Finger::began) newcomer = &touch;
        if (isThere(touch)) latest = &touch;
    }
    if (leader.inGame && leader.position == Vec2(0)) leader.position = screenSize() / 2.0f;  // not seen yet
    const Vec2 before = leader.position;
    static_cast<Press&>(leader) = {};
    leader.movement = {0, 0};
    const Touch* now = former ? former : latest;
    if (newcomer && !(former && isThere(*former) && former->sinceDrag < former->mayRest)) {
        now = newcomer;
        ::press(leader);
    } else if (now) {
        leader.held = isThere(*now);
        leader.up = now->phase == Finger::ended;
        if (former) leader.movement = now->movement;
    }
    leader.id = leader.held ? now->id : none;
    if (now) leader.position = now->position;
    else if (mouseMoved && !find(mouseId))
        leader.position = mousePlace, leader.movement = mousePlace - before;
}

Vec2 Input::rawStick() const { return stronger(keysHeld(*this), pad.leftStick); }
Vec2 Input::stick() const { return stronger(keyAxes, pad.leftStick); }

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
    showAll();
    for (Press& key : keys) age(key);
    for (Press& button : buttons) age(button);
    for (Press& button : pad.buttons) age(button);
    wheel = 0;
    typed.clear();
    mouseMoved = false;
    std::erase_if(touches, std::not_fn(isThere));
    for (Touch& touch : touches) {
        if (touch.phase != Finger::resting) touch.sinceChange = 0;
        touch.phase = Finger::resting;
        touch.movement = {0, 0};
        touch.sinceChange += seconds;
        touch.here += seconds;
        touch.sinceDrag += seconds;
    }

    size_t taken = 0;
    while (taken < waiting.size() && !mustWait(waiting[taken])) take(waiting[taken++]);
    waiting.erase(waiting.begin(), waiting.begin() + taken);

    choose(ofAll);
    if (covered) ofGame = {{{}, ofGame.position}, ofGame.inGame};
    else choose(ofGame);
    pointer = ofAll;
    fingers = fingersFor(ofAll);
    moveKeyAxes(seconds);
    showGame();
}

bool Input::mustWait(const InputEvent& event) const {
    const auto began = [](const Touch& touch) { return touch.phase == Finger::began; };
    const auto isNew = [&](const Touch& touch) { return began(touch) || !isThere(touch); };
    const auto justChanged = [&](int id) { return find(id) && isNew(*find(id)); };
    // The pointer goes down or up at most once in a frame, and whoever leads it is seen to do so.
    const auto mayComeDown = [&] { return std::ranges::none_of(touches, isNew); };
    const auto mayLift = [&] { return std::ranges::none_of(touches, began); };
    return std::visit(
        Cases{
            // What was pressed or released here must not seem to have happened where the pointer went next.
            [&](const MouseMoved&) {
                return justChanged(mouseId) || changed(buttons[1]) || changed(buttons[2]);
            },
            [&](const MousePressed& e) {
                return e.button == 0 ? !mayComeDown() : changed(buttons[e.button]);
            },
            [&](const MouseReleased& e) { return e.button == 0 ? !mayLift() : changed(buttons[e.button]); },
            [&](const FingerDown&) { return !mayComeDown(); },
            [&](const FingerMoved& e) { return justChanged(e.id); },
            [&](const FingerUp&) { return !mayLift(); },
            [&](const KeyPressed& e) { return changed(key(e.key)); },
            [&](const KeyReleased& e) { return changed(key(e.key)); },
            [&](const PadPressed& e) { return changed(pad.button(e.button)); },
            [&](const PadReleased& e) { return changed(pad.button(e.button)); },
            [](const auto&) { return false; },
        },
        event);
}

const Input::Touch* Input::find(int id) const {
    const auto found = std::ranges::find(touches, id, &Touch::id);
    return found == touches.end() ? nullptr : &*found;
}

void Input::comeDown(int id, Vec2 place) {
    if ((!manyFingers && std::ranges::any_of(touches, isThere)) || find(id)) return;
    touches.push_back({{id, place}, ownerOfPress(place), place});
}

void Input::move(int id, Vec2 to) {
    const auto touch = std::ranges::find(touches, id, &Touch::id);
    if (touch == touches.end()) {  // a finger that stayed while the window was without its focus lies there
        if (id != mouseId && manyFingers)
            touches.push_back({{id, to, {0, 0}, Finger::moved}, ownerOfPress(to), to});
        return;
    }
    touch->movement += to - touch->position;
    touch->position = to;
    touch->phase = Finger::moved;
    if (glm::distance(touch->from, to) <= drags) return;
    touch->from = to;
    touch->sinceDrag = 0;
    if (touch->mayRest == 0) touch->mayRest = touch->here < rests ? aims : rests;
}

void Input::lift(int id, Vec2 at, bool cancelled) {
    const auto touch = std::ranges::find(touches, id, &Touch::id);
    if (touch == touches.end() || !isThere(*touch)) return;  // it was taken away before
    move(id, at);
    touch->phase = cancelled ? Finger::cancelled : Finger::ended;
}

void Input::take(const InputEvent& event) {
    std::visit(Cases{
                   [&](const MouseMoved& e) {
                       mousePlace = e.position;
                       mouseMoved = true;
                       move(mouseId, e.position);
                   },
                   [&](const MousePressed& e) {
                       if (e.button == 0) comeDown(mouseId, mousePlace);
                       else ::press(buttons[e.button]);
                   },
                   [&](const MouseReleased& e) {
                       if (e.button == 0) lift(mouseId, mousePlace, e.cancelled);
                       else release(buttons[e.button]);
                   },
                   [&](const WheelTurned& e) { wheel += e.steps; },
                   [&](const FingerDown& e) { comeDown(e.id, e.position); },
                   [&](const FingerMoved& e) { move(e.id, e.position); },
                   [&](const FingerUp& e) { lift(e.id, e.position, e.cancelled); },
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
                   [&](const PadStick& e) { (e.right ? pad.rightStick : pad.leftStick) = steady(e.value); },
               },
               event);
}

void Input::releaseAll() {
    std::erase_if(waiting, [](const InputEvent& event) {  // or they would come down afterwards, and stay
        return std::holds_alternative<KeyPressed>(event) || std::holds_alternative<MousePressed>(event) ||
               std::holds_alternative<FingerDown>(event);
    });
    for (size_t key = 0; key < std::size(keys); key++)
        if (real().keys[key].held) feed(KeyReleased{Key(key)});
    for (int button : {1, 2})
        if (real().buttons[button].held) feed(MouseReleased{button});
    for (const Touch& touch : touches)
        if (touch.id == mouseId) feed(MouseReleased{0, true});
        else feed(FingerUp{touch.id, touch.position, true});
}
