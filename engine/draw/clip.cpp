#include "engine/draw/clip.h"

#include "engine/base/text.h"

// ---- Reading

namespace {
// "Body/Arm/turn" and "Body/Arm/Sprite.color": the object, then what moves.
std::pair<std::string, std::string> splitPath(const std::string& path) {
    size_t slash = path.rfind('/');
    return slash == path.npos ? std::pair<std::string, std::string>{"", path}
                              : std::pair{path.substr(0, slash), path.substr(slash + 1)};
}

float timeOf(const std::string& key, const Node& at, ContentReader& reader) {
    std::optional<float> time = parseFloat(key);
    if (!time || *time < 0) reader.fail(at, "expected a time in seconds, not \"" + key + "\"");
    return *time;
}

void readKey(ClipTrack::Key& key, const Node& node, bool isColor, ContentReader& reader) {
    if (node.isList()) {
        key.count = int(node.size());
        return reader.readNumbers(node, key.values, 1, 4);
    }
    key.text = reader.readText(node);
    float plain = key.text == "true" ? 1 : parseFloat(key.text).value_or(0);
    std::fill(key.values, key.values + 4, plain);
    if (!isColor) return;
    std::optional<Color> color = parseColor(key.text);
    if (!color) reader.fail(node, "expected a colour");
    key.values[0] = color->r, key.values[1] = color->g, key.values[2] = color->b, key.values[3] = color->a;
}

template <class Item>
void sortByTime(std::vector<Item>& items) {
    std::stable_sort(items.begin(), items.end(),
                     [](const Item& a, const Item& b) { return a.time < b.time; });
}
}  // namespace

void FieldType<ClipMoves>::read(ClipMoves& field, const Node& node, ContentReader& reader) {
    if (!node.isMap()) reader.fail(node, "expected what moves, with its values by time");
    for (const Node::Entry& entry : node.entries) {
        ClipTrack track;
        std::tie(track.object, track.field) = splitPath(entry.first);
        size_t dot = track.field.find('.');
        bool isColor = false;
        if (dot != std::string::npos) {
            auto classes = classesNamed(track.field.substr(0, dot), reader.folderOf(node));
            const Field* found =
                classes.size() == 1 ? classes[0]->field(track.field.substr(dot + 1)) : nullptr;
            if (!found) reader.fail(entry.second, "there is nothing like " + track.field);
            track.field.replace(0, dot, classes[0]->fullName);
            isColor = found->kind == &fields::kindOf<Color>;
        } else if (track.field != "at" && track.field != "turn" && track.field != "scale" &&
                   track.field != "on") {
            reader.fail(entry.second, "expected at, turn, scale, on or Component.field, not " + track.field);
        }
        for (const Node::Entry& key : entry.second.entries) {
            ClipTrack::Key& made =
                track.keys.emplace_back(ClipTrack::Key{timeOf(key.first, key.second, reader)});
            readKey(made, key.second, isColor, reader);
        }
        if (track.keys.empty()) reader.fail(entry.second, "expected values by time, such as {0: 1, 0.5: 2}");
        sortByTime(track.keys);
        field.tracks.push_back(std::move(track));
    }
}

void FieldType<ClipCalls>::read(ClipCalls& field, const Node& node, ContentReader& reader) {
    for (const Node::Entry& entry : node.entries) {
        ClipCalls::Call call{timeOf(entry.first, entry.second, reader), "", "", {}};
        std::string text = reader.readText(entry.second);
        if (size_t open = text.find('('); open != text.npos && text.ends_with(')')) {
            std::string value = text.substr(open + 1, text.size() - open - 2);
            if (std::optional<float> number = parseFloat(value)) call.value = *number;
            else if (!value.empty()) call.value = value;
            text.resize(open);
        }
        size_t dot = text.rfind('.');
        if (dot != text.npos) call.object = text.substr(0, dot);
        call.operation = text.substr(dot == text.npos ? 0 : dot + 1);
        field.calls.push_back(std::move(call));
    }
    sortByTime(field.calls);
}

float AnimationClip::length() const {
    if (seconds) return *seconds;
    float last = calls.calls.empty() ? 0 : calls.calls.back().time;
    for (const ClipTrack& track : move.tracks) last = std::max(last, track.keys.back().time);
    return last;
}

// ---- Playing

ClipRun::ClipRun(Data<AnimationClip> from, Object& on) : clip(std::move(from)), root(on) {
    if (!clip || on.doomed()) return;  // what ends has no children any more
    for (const ClipTrack& track : clip->move.tracks) {
        Target target{&track, track.object.empty() ? root : on.find(track.object), {}, nullptr, {}};
        if (!target.object) {
            logWarning("{} has no {} for its animation", on.path(), track.object);
            continue;
        }
        if (size_t dot = track.field.find('.'); dot != std::string::npos) {
            std::string_view wanted = std::string_view(track.field).substr(0, dot);
            for (Component* part : target.object->components())
                if (!target.component && part->classInfo().isA(wanted)) target.component = part;
            if (!target.component) {
                logWarning("{} has no {} for its animation", target.object->path(), wanted);
                continue;
            }
            target.field = target.component->classInfo().field(std::string_view(track.field).substr(dot + 1));
            if (target.field && target.field->kind == &fields::kindOf<Picture>)
                for (const ClipTrack::Key& key : track.keys) target.pictures.push_back(findPicture(key.text));
        }
        targets.push_back(std::move(target));
    }
}

void ClipRun::apply(float time, float weight) const {
    for (const Target& target : targets) {
        if (!target.object) continue;
        const auto& keys = target.track->keys;
        size_t next = 0;
        while (next < keys.size() && keys[next].time <= time) next++;
        const ClipTrack::Key &a = keys[next ? next - 1 : 0], &b = keys[std::min(next, keys.size() - 1)];
        float part =
            clip->steps || a.time >= b.time ? 0 : std::clamp((time - a.time) / (b.time - a.time), 0.0f, 1.0f);
        if (clip->smooth) part = glm::smoothstep(0.0f, 1.0f, part);
        float values[4];
        for (int i = 0; i < 4; i++) values[i] = a.values[i] + (b.values[i] - a.values[i]) * part;

        Object& object = *target.object;
        if (target.component) {
            if (!target.field) continue;
            void* place = target.field->in(*target.component);
            const FieldKind& kind = *target.field->kind;
            if (!target.pictures.empty()) {
                if (weight >= 0.5f) *static_cast<Picture*>(place) = target.pictures[size_t(&a - keys.data())];
            } else if (&kind == &fields::kindOf<std::string>) {
                if (weight >= 0.5f) *static_cast<std::string*>(place) = a.text;
            } else {
                for (int i = 0; i < kind.channels; i++)
                    kind.set(place, i, weight >= 1 ? values[i] : mix(kind.get(place, i), values[i], weight));
                target.component->fieldsWritten();
            }
        } else if (target.track->field == "on") {
            if (weight >= 0.5f) object.setOn(a.values[0] >= 0.5f);
        } else if (target.track->field == "at") {
            Vec3 goal(values[0], values[1], a.count > 2 ? values[2] : object.localPosition().z);
            object.setLocalPosition(weight >= 1 ? goal : mix(object.localPosition(), goal, weight));
        } else if (target.track->field == "turn") {
            Vec3 goal = a.count > 1 ? Vec3(values[0], values[1], values[2]) : Vec3(0, 0, values[0]);
            if (weight >= 1) object.setLocalAngles(goal);
            else object.setLocalTurn(glm::slerp(object.localTurn(), turnFromAngles(goal), weight));
        } else {
            Vec3 goal(values[0], values[1], a.count == 2 ? 1 : values[2]);
            object.setLocalScale(weight >= 1 ? goal : mix(object.localScale(), goal, weight));
        }
    }
}

void ClipRun::call(float from, float to) const {
    Data<AnimationClip> kept = clip;
    Ref<Object> on = root;
    for (const ClipCalls::Call& call : kept->calls.calls) {
        if (call.time <= from || call.time > to) continue;
        if (!on || !on->shown()) return;
        Ref<Object> object = call.object.empty() ? on : on->find(call.object);
        if (!object || !object->call(call.operation, call.value))
            logWarning("Nobody on {} answers to {} of its animation", on->path(), call.operation);
    }
}
