#pragma once
// The mouse and every finger on their way over the screen, each from its first frame to its last. After a
// touch the mouse counts again once it moves, and beside a finger that lies there once it is pressed.
//
// A Track has `Pointer pointer`, follow(position, down, up, cancelled) for each frame and leave() for its
// end.
#include <memory>
#include <vector>

#include "engine/device/input.h"
#include "engine/device/pointer.h"

template <class Track>
class PointerTracks {
public:
    // Whatever they hold is taken away, and who is still there is seen anew.
    void letGo() {
        for (auto& one : all) one.seen = false;
        dropUnseen();
    }
    void follow() {
        for (auto& one : all) one.seen = false;
        const auto& mouse = input.pointer;
        const bool leads = std::ranges::none_of(
            input.fingers, [&](const Finger& finger) { return finger.position == mouse.position; });
        mouseLives = leads && (mouseLives || mouse.movement != Vec2(0) || mouse.down);
        if (mouseLives) {
            One& one = of(Pointer::mouse, mouse.position);
            one.track->follow(mouse.position, mouse.down, !mouse.held, !mouse.up);
            one.track->isNew = false;
            one.seen = true;
        }
        for (const Finger& finger : std::vector(input.fingers)) {
            One& one = of(finger.id, finger.position);
            one.track->follow(finger.position, finger.phase == Finger::began, finger.phase >= Finger::ended,
                              finger.phase == Finger::cancelled);
            one.track->isNew = false;
            one.seen = finger.phase < Finger::ended;
        }
        dropUnseen();
    }

    Track* find(int id) const {
        for (auto& one : all)
            if (one.track->pointer.id == id) return one.track.get();
        return nullptr;
    }

private:
    struct One {
        std::unique_ptr<Track> track;
        bool seen = false;
    };

    void dropUnseen() {
        for (size_t i = all.size(); i-- > 0;) {
            if (all[i].seen) continue;
            std::unique_ptr<Track> gone = std::move(all[i].track);
            all.erase(all.begin() + long(i));
            gone->leave();
        }
    }

    One& of(int id, Vec2 position) {
        for (auto& one : all)
            if (one.track->pointer.id == id) return one;
        One& made = all.emplace_back(One{std::make_unique<Track>()});
        made.track->pointer.id = id;
        made.track->pointer.position = position;
        return made;
    }

    std::vector<One> all;
    bool mouseLives = true;
};
