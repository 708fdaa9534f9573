// What the system reports becomes input events.
#include <SDL.h>

#include "engine/device/app.h"
#include "engine/device/device.h"
#include "engine/device/input.h"
#include "engine/device/lock_screen.h"
#include "engine/device/window.h"
#include "engine/world/pch.h"

namespace {
std::vector<SDL_GameController*> pads;  // all of them play as one
std::vector<SDL_FingerID> fingers;      // the place is the number that games see

int fingerNumber(SDL_FingerID id) {
    auto at = std::find(fingers.begin(), fingers.end(), id);
    if (at == fingers.end()) at = std::find(fingers.begin(), fingers.end(), SDL_FingerID(-1));
    if (at == fingers.end()) at = fingers.insert(at, id);
    *at = id;
    return int(at - fingers.begin());
}

Vec2 fingerPlace(const SDL_TouchFingerEvent& event) { return Vec2(event.x, 1 - event.y) * screenSize(); }

// -1 for those that no game knows.
int mouseButton(int button) {
    return button == SDL_BUTTON_LEFT     ? 0
           : button == SDL_BUTTON_RIGHT  ? 1
           : button == SDL_BUTTON_MIDDLE ? 2
                                         : -1;
}

Key keyOf(const SDL_KeyboardEvent& event) {
    int code = event.keysym.scancode;
    return code == SDL_SCANCODE_AC_BACK ? Key::escape : code < 256 ? Key(code) : Key::none;
}

PadButton padButton(int button) {
    switch (button) {
        case SDL_CONTROLLER_BUTTON_A:
            return PadButton::south;
        case SDL_CONTROLLER_BUTTON_B:
            return PadButton::east;
        case SDL_CONTROLLER_BUTTON_X:
            return PadButton::west;
        case SDL_CONTROLLER_BUTTON_Y:
            return PadButton::north;
        case SDL_CONTROLLER_BUTTON_LEFTSHOULDER:
            return PadButton::leftShoulder;
        case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER:
            return PadButton::rightShoulder;
        case SDL_CONTROLLER_BUTTON_DPAD_UP:
            return PadButton::up;
        case SDL_CONTROLLER_BUTTON_DPAD_DOWN:
            return PadButton::down;
        case SDL_CONTROLLER_BUTTON_DPAD_LEFT:
            return PadButton::left;
        case SDL_CONTROLLER_BUTTON_DPAD_RIGHT:
            return PadButton::right;
        case SDL_CONTROLLER_BUTTON_START:
            return PadButton::start;
        case SDL_CONTROLLER_BUTTON_BACK:
            return PadButton::back;
        default:
            return PadButton::count;
    }
}

Vec2 stickOf(SDL_GameController* pad, bool right) {
    auto read = [&](SDL_GameControllerAxis axis) {
        return std::max(SDL_GameControllerGetAxis(pad, axis) / 32767.f, -1.f);
    };
    return right ? Vec2(read(SDL_CONTROLLER_AXIS_RIGHTX), -read(SDL_CONTROLLER_AXIS_RIGHTY))
                 : Vec2(read(SDL_CONTROLLER_AXIS_LEFTX), -read(SDL_CONTROLLER_AXIS_LEFTY));
}

// The one that is pushed furthest, or the noise of another gamepad would let it go.
Vec2 stick(bool right) {
    Vec2 furthest{0};
    for (SDL_GameController* pad : pads)
        if (Vec2 one = stickOf(pad, right); glm::length(one) > glm::length(furthest)) furthest = one;
    return furthest;
}

bool inputMethod = true;                     // on, as SDL starts
constexpr auto letterTyped = SDL_USEREVENT;  // a text that it didn't see

bool hasKeyboard = true;  // until another window takes it

void report(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            quitApp();
            break;
        case SDL_APP_WILLENTERBACKGROUND:
            setAppPaused(true);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            setAppPaused(false);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) hasKeyboard = false;
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) hasKeyboard = true;
            break;

        case SDL_MOUSEMOTION:
            input.feed(MouseMoved{screenPoint({event.motion.x, event.motion.y})});
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            int button = mouseButton(event.button.button);
            if (button < 0) break;
            input.feed(MouseMoved{screenPoint({event.button.x, event.button.y})});
            if (event.type == SDL_MOUSEBUTTONDOWN) input.feed(MousePressed{button});
            else input.feed(MouseReleased{button});
            break;
        }
        case SDL_MOUSEWHEEL:
            input.feed(WheelTurned{event.wheel.preciseY});
            break;

        case SDL_FINGERDOWN:
            input.feed(FingerDown{fingerNumber(event.tfinger.fingerId), fingerPlace(event.tfinger)});
            break;
        case SDL_FINGERMOTION:
            input.feed(FingerMoved{fingerNumber(event.tfinger.fingerId), fingerPlace(event.tfinger)});
            break;
        case SDL_FINGERUP: {
            int number = fingerNumber(event.tfinger.fingerId);
            input.feed(FingerUp{number, fingerPlace(event.tfinger)});
            fingers[number] = -1;
            break;
        }

        case SDL_KEYDOWN:
            input.feed(KeyPressed{keyOf(event.key), event.key.repeat != 0});
            if (event.key.keysym.sym == SDLK_v && (event.key.keysym.mod & KMOD_CTRL))
                input.feed(TextTyped{clipboardText()});
            break;
        case SDL_KEYUP:
            input.feed(KeyReleased{keyOf(event.key)});
            break;
        case SDL_TEXTINPUT:
        case letterTyped:
            input.feed(TextTyped{event.text.text});
            break;

        case SDL_CONTROLLERDEVICEADDED:
            if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which)) pads.push_back(pad);
            input.feed(PadPlugged{!pads.empty()});
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(event.cdevice.which)) {
                std::erase(pads, pad);
                SDL_GameControllerClose(pad);
            }
            input.feed(PadPlugged{!pads.empty()});
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP: {
            PadButton button = padButton(event.cbutton.button);
            if (button == PadButton::count) break;
            if (event.type == SDL_CONTROLLERBUTTONDOWN) input.feed(PadPressed{button});
            else input.feed(PadReleased{button});
            break;
        }
        case SDL_CONTROLLERAXISMOTION:
            if (event.caxis.axis <= SDL_CONTROLLER_AXIS_RIGHTY) {
                bool right = event.caxis.axis >= SDL_CONTROLLER_AXIS_RIGHTX;
                input.feed(PadStick{right, stick(right)});
            }
            break;
    }
}

// Shift, Backspace and their kind never write, and are often still down when the next key comes.
bool mayWrite(SDL_Scancode key) {
    return key < SDL_SCANCODE_RETURN || (key > SDL_SCANCODE_TAB && key < SDL_SCANCODE_CAPSLOCK) ||
           (key > SDL_SCANCODE_NUMLOCKCLEAR && key < SDL_SCANCODE_LCTRL);
}

// SDL tells what a key writes only while text input is on, but then first asks the input method about the
// key. Games and passwords want the letter without that. SDL reports the key between the two, so for them
// text input is on from this report to the letter, or to the release of a key that wrote none. Only what
// several keys compose, such as ^ and space, still passes the input method.
int SDLCALL hearLetter(void*, SDL_Event* event) {
    if (inputMethod) return 1;
    switch (event->type) {
        case SDL_KEYDOWN:
            SDL_EventState(SDL_TEXTINPUT, mayWrite(event->key.keysym.scancode) ? SDL_ENABLE : SDL_DISABLE);
            break;
        case SDL_TEXTINPUT:
            event->type = letterTyped;  // the next line drops waiting texts
            [[fallthrough]];
        case SDL_KEYUP:
            SDL_EventState(SDL_TEXTINPUT, SDL_DISABLE);
    }
    return 1;
}

// Before SDL starts: later it would lose the events that wait, such as a gamepad's arrival.
const bool heard = (SDL_SetEventFilter(hearLetter, nullptr), true);
}  // namespace

void readDevices() {
    if (!windowOpen()) return;
    if (const bool now = somebodyWrites(); now != inputMethod) {
        inputMethod = now;
        now ? SDL_StartTextInput() : SDL_StopTextInput();
    }
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        report(event);
        // Who presses it sees the window, though a lock screen that broke down never said so.
        if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN) noteScreenUnlocked();
    }

    // On a desktop another window in front is the background: a course must not run on unseen.
    static bool wasSeen = true;
    const bool seen = hasKeyboard && !screenLocked();
    if (std::exchange(wasSeen, seen) == seen) return;
    if (seen) setAppPaused(false), setAppFocused(true);
    else setAppFocused(false), setAppPaused(true);
}

// A desktop's gamepad shakes in place of the device.
void vibrate() {
    for (SDL_GameController* pad : pads) SDL_GameControllerRumble(pad, 0x8000, 0x8000, 200);
}

Key keyNamed(std::string_view name) { return Key(SDL_GetScancodeFromName(std::string(name).c_str())); }
