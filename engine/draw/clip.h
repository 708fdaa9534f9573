#pragma once
// Movements from a file: any field of a component, and the place, turn, scale and switch of any object in the
// subtree that plays it. In "hop.clip":
//
//     move:
//       Body/at: {0: [0, 0], 0.2: [0, 1.5], 0.4: [0, 0]}
//       Body/turn: {0: 0, 0.4: -360}
//       Body/Sprite.color: {0: FFFFFF, 0.4: FF8A1F}
//       Body/Sprite.picture: {0: cat/stand, 0.1: cat/jump}
//       Shadow/on: {0: false, 0.4: true}
//     calls: {0.4: land, 0.5: Gun.fire(2)}    # operations of the player's own object, or of one below it
//     loop: true
//     steps: true                             # jumps from value to value
//     smooth: true                            # or slows down at each of them, as a limb does
#include <memory>

#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/content.h"
#include "engine/world/world.h"

struct ClipTrack {
    std::string object,
        field;  // path from the player's object; "at", "turn", "scale", "on" or "Component.field"
    struct Key {
        float time;
        float values[4] = {0, 0, 0, 0};
        int count = 1;  // so many were given
        std::string text{};
    };
    std::vector<Key> keys;
};

struct ClipMoves {
    std::vector<ClipTrack> tracks;
};

struct ClipCalls {
    struct Call {
        float time;
        std::string object, operation;
        Value value;
    };
    std::vector<Call> calls;
};

struct AnimationClip {
    ClipMoves move;
    ClipCalls calls;
    std::optional<float> seconds;  // the last key's time if left out
    bool loop = false, steps = false, smooth = false;
    RECORD(move, calls, seconds, loop, steps, smooth)

    float length() const;
};

template <>
struct FieldType<ClipMoves> {
    static void read(ClipMoves& field, const Node& node, ContentReader& reader);
};
template <>
struct FieldType<ClipCalls> {
    static void read(ClipCalls& field, const Node& node, ContentReader& reader);
};

// A clip by name: "hop" or "cat/hop" is the file hop.clip.
struct NamedClip {
    std::string name;
    Data<AnimationClip> data;

    NamedClip() = default;
    NamedClip(std::string name)
        : name(name), data(name.empty() ? nullptr : loadData<AnimationClip>(name + ".clip")) {}
};
template <>
struct FieldType<NamedClip> {
    static void read(NamedClip& field, const Node& node, ContentReader& reader) {
        field = NamedClip(reader.readText(node));
    }
    static void copy(NamedClip& to, const NamedClip& from, const CopyMap&) { to = from; }
};

// A clip on the objects that it moves. They are looked up once; what is missing is left out.
class ClipRun {
public:
    ClipRun() = default;
    ClipRun(Data<AnimationClip> clip, Object& root);

    // How things are at this time; a weight below 1 mixes that with how they are now.
    void apply(float time, float weight = 1) const;
    // The calls that lie after `from`, up to `to`. They may end the caller.
    void call(float from, float to) const;

    float length() const { return clip ? clip->length() : 0; }
    bool loops() const { return clip && clip->loop; }
    explicit operator bool() const { return clip != nullptr; }
    const AnimationClip* source() const { return clip.get(); }

private:
    struct Target {
        const ClipTrack* track;
        Ref<Object> object;
        Ref<Component> component;
        const Field* field = nullptr;
        std::vector<Picture> pictures;  // of its keys
    };
    Data<AnimationClip> clip;
    Ref<Object> root;
    std::vector<Target> targets;
};
