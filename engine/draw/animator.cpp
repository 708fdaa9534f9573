#include "engine/draw/animator.h"

#include "engine/base/text.h"

FIELDS_HERE(ClipPlayer)
FIELDS_HERE(Animator)

namespace {
std::vector<Ref<Animated>>& animatedOnes() {
    static std::vector<Ref<Animated>> all;
    return all;
}

void advanceAll() {
    auto& all = animatedOnes();
    std::erase_if(all, [](const Ref<Animated>& one) { return !one; });
    for (size_t i = 0, count = all.size(); i < count && i < all.size(); i++)
        if (Ref<Animated> one = all[i]; one && one->active())
            guarded(*one, "advance", [&] { one->advance(frameTime()); });
}
PhaseHook animation(Phase::animation, 0, advanceAll);

// Where in its clip a run stands that has gone on for so long.
float clipTime(const ClipRun& run, float time) {
    float length = run.length();
    if (length <= 0) return 0;
    if (!run.loops()) return std::clamp(time, 0.0f, length);
    float part = std::fmod(time, length);
    return part < 0 ? part + length : part;
}

// Calls of all rounds that lie in this span.
void callBetween(const ClipRun& run, float from, float to) {
    float length = run.length();
    if (to <= from) return;
    if (!run.loops() || length <= 0) return run.call(from, to);
    float round = std::floor(std::max(from, 0.0f) / length) * length;
    for (; round <= to; round += length) run.call(from - round, std::min(to - round, length));
}

}  // namespace

void Animated::enabled() { animatedOnes().push_back(this); }
void Animated::disabled() {
    std::erase_if(animatedOnes(), [&](const Ref<Animated>& one) { return one == this; });
}

// ---- Clips by name

void ClipPlayer::enabled() {
    Animated::enabled();
    if (playing && clip.data) play("");
}

void ClipPlayer::fadeTo(std::string wanted, float seconds) {
    if (seconds > 0) old = run, oldTime = now;
    else old = {};
    fade = seconds;
    faded = 0;
    name = wanted.empty() ? clip.name : std::move(wanted);
    run = ClipRun(name == clip.name ? clip.data : NamedClip(name).data, object());
    now = speed < 0 ? run.length() : 0;
    moving = bool(run);
    if (moving && seconds <= 0) run.apply(now);
}

void ClipPlayer::stop() {
    moving = false;
    waiting.clear();
}

bool ClipPlayer::isPlaying(std::string_view wanted) const {
    return moving && (wanted.empty() || wanted == name);
}

void ClipPlayer::setTime(float seconds) {
    now = seconds;
    if (run) run.apply(clipTime(run, now));
}

void ClipPlayer::advance(float seconds) {
    if (!moving) return;
    float before = now;
    now += seconds * speed;
    if (old && faded < fade) {
        faded += seconds;
        oldTime += seconds * speed;
        old.apply(clipTime(old, oldTime));
    } else old = {};
    run.apply(clipTime(run, now), old ? std::clamp(faded / fade, 0.0f, 1.0f) : 1);
    Ref<ClipPlayer> alive = this;
    ClipRun playing = run;
    callBetween(playing, before == 0 ? -1 : before, now);
    if (!alive || playing.source() != run.source() || !moving) return;
    bool through = speed < 0 ? now <= 0 : now >= run.length();
    if (!through || (run.loops() && waiting.empty())) return;
    moving = false;
    if (waiting.empty()) return;
    std::string next = waiting.front();
    waiting.erase(waiting.begin());
    play(next);
}

// ---- States

void FieldType<Conditions>::read(Conditions& field, const Node& node, ContentReader& reader) {
    for (const std::string& piece : split(reader.readText(node), ",")) {
        std::string text = trimmed(piece);
        size_t sign = text.find_first_of("<>=");
        if (sign != text.npos) {
            std::optional<float> limit = parseFloat(text.substr(sign + 1));
            if (!limit) reader.fail(node, "expected a number after " + text.substr(0, sign + 1));
            field.all.push_back({trimmed(text.substr(0, sign)), text[sign], *limit});
        } else if (text.starts_with("!")) field.all.push_back({trimmed(text.substr(1)), '!'});
        else if (!text.empty()) field.all.push_back({text});
    }
}

void FieldType<States>::read(States& field, const Node& node, ContentReader& reader) {
    if (!node.isMap()) reader.fail(node, "expected states by name");
    for (const Node::Entry& entry : node.entries) {
        State& state = field.all.emplace_back();
        FieldType<State>::read(state, entry.second, reader);
        state.name = entry.first;
    }
    for (const State& state : field.all)
        for (const StateLink& link : state.next)
            if (std::ranges::count(field.all, link.to, &State::name) == 0)
                reader.fail(node, state.name + " leads to " + link.to + ", which is no state");
}

void Animator::enabled() {
    Animated::enabled();
    if (fresh) state = nullptr;
    fresh = false;
}

// A hidden figure starts anew when it is shown again; a switched-off animator goes on where it was.
void Animator::disabled() {
    Animated::disabled();
    if (!object().shown()) fresh = true;
}

void Animator::readParameters() {
    if (readFrom == machine.get()) return;
    readFrom = machine.get();
    parameters.clear();
    state = nullptr;
    run = old = {};
    if (!machine) return;
    auto note = [&](const std::vector<StateLink>& links) {
        for (const StateLink& link : links)
            for (const Conditions::One& one : link.when.all)
                if (!find(one.name, false)) parameters.push_back({one.name});
    };
    note(machine->any);
    for (const State& state : machine->states.all) note(state.next);
}

Animator::Parameter* Animator::find(std::string_view name, bool log) {
    for (Parameter& one : parameters)
        if (one.name == name) return &one;
    if (log) logWarning("The animator of {} knows no {}", object().name, name);
    return nullptr;
}

void Animator::set(std::string_view name, float value) {
    readParameters();
    if (Parameter* one = find(name)) one->value = value;
}
float Animator::value(std::string_view name) const {
    for (const Parameter& one : parameters)
        if (one.name == name) return one.value;
    return 0;
}
void Animator::trigger(std::string name) {
    readParameters();
    if (Parameter* one = find(name)) one->value = 1, one->isTrigger = true;
}
void Animator::clear(std::string name) {
    readParameters();
    if (Parameter* one = find(name)) one->value = 0;
}

const std::string& Animator::stateName() const {
    static const std::string none;
    return state ? state->name : none;
}

float Animator::progress() const { return run.length() > 0 ? now / run.length() : state ? 1 : 0; }

void Animator::play(std::string_view wanted, float from) {
    readParameters();
    if (machine)
        for (const State& one : machine->states.all)
            if (one.name == wanted) return change(one, from, 0);
    logWarning("The animator of {} has no state {}", object().name, wanted);
}

void Animator::change(const State& to, float from, float blend) {
    old = blend > 0 ? run : ClipRun();
    oldTime = now;
    fade = blend;
    faded = 0;
    state = &to;
    run = ClipRun(to.clip.data, object());
    now = from * run.length();
    if (run && blend <= 0) run.apply(clipTime(run, now), weight);
}

bool Animator::holds(const Conditions& when) const {
    for (const Conditions::One& one : when.all) {
        float value = this->value(one.name);
        bool good = one.sign == '>'   ? value > one.limit
                    : one.sign == '<' ? value < one.limit
                    : one.sign == '=' ? value == one.limit
                                      : (value != 0) == (one.sign == '+');
        if (!good) return false;
    }
    return true;
}

bool Animator::follow(const std::vector<StateLink>& links) {
    for (const StateLink& link : links) {
        if ((link.done || link.when.all.empty()) && progress() < 1) continue;
        if (!holds(link.when)) continue;
        for (const Conditions::One& one : link.when.all)
            if (Parameter* used = find(one.name, false); used && used->isTrigger) used->value = 0;
        for (const State& to : machine->states.all)
            if (to.name == link.to) return change(to, 0, link.blend), true;
        logWarning("The animator of {} has no state {}", object().name, link.to);
    }
    return false;
}

void Animator::advance(float seconds) {
    readParameters();
    if (!machine || machine->states.all.empty()) return;
    if (!state) change(machine->states.all[0], 0, 0);
    float before = now;
    float step = seconds * speed * state->speed;
    now += step;
    if (old && faded < fade) {
        faded += seconds;
        oldTime += seconds * speed;
        old.apply(clipTime(old, oldTime), weight);
    } else old = {};
    run.apply(clipTime(run, now), weight * (old ? std::clamp(faded / fade, 0.0f, 1.0f) : 1));
    Ref<Animator> alive = this;
    ClipRun playing = run;
    if (playing && step > 0) callBetween(playing, before == 0 ? -1 : before, now);
    if (!alive || playing.source() != run.source() || speed == 0) return;
    if (!follow(machine->any)) follow(state->next);
}
