#pragma once
#include "engine/draw/clip.h"

// Moves with the tweens, before lateFrame().
class Animated : public Component {
public:
    virtual void advance(float seconds) = 0;
    void enabled() override;
    void disabled() override;
};

// Plays clips by name.
class ClipPlayer : public Animated {
public:
    NamedClip clip;  // played whenever it is shown, if `playing` is on
    bool playing = true;
    float speed = 1;  // 0 freezes, below 0 runs backwards

    void play(std::string name) {
        fadeTo(std::move(name), 0);
    }  // from the start; an empty name: its own clip
    void fadeTo(std::string name, float seconds);
    void queue(std::string name) { waiting.push_back(std::move(name)); }  // after the present one
    void stop();
    bool isPlaying(std::string_view name = {}) const;
    float time() const { return now; }
    void setTime(float seconds);
    float length() const { return run.length(); }

    void enabled() override;
    void advance(float seconds) override;

    FIELDS(clip, playing, speed, play, queue, stop, setTime)

private:
    ClipRun run, old;
    std::string name;
    float now = 0, oldTime = 0, fade = 0, faded = 0;
    bool moving = false;
    std::vector<std::string> waiting;
};
FIELDS_IN_SOURCE(ClipPlayer)

// "Speed > 0.1, Grounded, !Dead": all must hold.
struct Conditions {
    struct One {
        std::string name;
        char sign = '+';  // + on, ! off, or a comparison
        float limit = 0;
    };
    std::vector<One> all;
};
template <>
struct FieldType<Conditions> {
    static void read(Conditions& field, const Node& node, ContentReader& reader);
};

// What leads from one state to another. Without conditions: the end of its clip.
struct StateLink {
    std::string to;
    Conditions when;
    float blend = 0;    // seconds that the old movement takes to fade
    bool done = false;  // only when the clip is through
    RECORD(to, when, blend, done)
};
struct State {
    std::string name;
    NamedClip clip;
    float speed = 1;
    std::vector<StateLink> next;
    RECORD(clip, speed, next)
};
struct States {
    std::vector<State> all;
};
template <>
struct FieldType<States> {
    static void read(States& field, const Node& node, ContentReader& reader);
};

// A file such as "cat.states":
//
//     states:
//       Idle: {clip: cat/idle, next: [{to: Run, when: Speed > 0.1}]}
//       Run: {clip: cat/run, next: [{to: Idle, when: Speed < 0.1}]}
//       Jump: {clip: cat/jump, next: [{to: Idle}]}
//     any: [{to: Jump, when: Jump}]
struct StateMachine {
    States states;               // the first one is the start
    std::vector<StateLink> any;  // from all states
    RECORD(states, any)
};

// Walks through states by the values that it is told.
class Animator : public Animated {
public:
    Data<StateMachine> machine;
    float speed = 1;   // 0 freezes
    float weight = 1;  // of its movements over those of animators before it

    void set(std::string_view name, float value);  // a switch, a count or a measure
    float value(std::string_view name) const;
    void trigger(std::string name);  // holds until a state change uses it up
    void clear(std::string name);

    void enter(std::string state) { play(state); }
    void play(std::string_view state, float from = 0);  // from a point of its clip, 0..1
    bool is(std::string_view state) const { return stateName() == state; }
    const std::string& stateName() const;
    float progress() const;  // of its clip: 1 is the end, beyond it in the next rounds of a loop
    float length() const { return run.length(); }
    bool done() const { return progress() >= 0.99f; }

    void enabled() override;
    void disabled() override;
    void advance(float seconds) override;

    FIELDS(machine, speed, weight, trigger, clear, enter)

private:
    struct Parameter {
        std::string name;
        float value = 0;
        bool isTrigger = false;
    };
    Parameter* find(std::string_view name, bool log = true);
    void readParameters();
    bool holds(const Conditions& when) const;
    bool follow(const std::vector<StateLink>& links);
    void change(const State& to, float from, float blend);

    const StateMachine* readFrom = nullptr;
    std::vector<Parameter> parameters;
    const State* state = nullptr;
    ClipRun run, old;
    float now = 0, oldTime = 0, fade = 0, faded = 0;
    bool fresh = true;
};
FIELDS_IN_SOURCE(Animator)
