#include "engine/world/scene_builder.h"

#include <algorithm>

#include "engine/world/content.h"
#include "engine/world/rectangle.h"
#include "engine/world/signal.h"
#include "engine/world/world_parts.h"

namespace {
constexpr int deepestUse = 16;

bool isComponentKey(const std::string& key) { return !key.empty() && key[0] >= 'A' && key[0] <= 'Z'; }

bool isNone(const Node& node) { return node.isText() && !node.quoted && node.text == "none"; }

// Values written as $name stand for what the user of the template gives.
bool isParameter(const Node& node) {
    return node.isText() && !node.quoted && node.text.size() > 1 && node.text[0] == '$';
}

Node fill(const Node& from, const Node& given, const Node* defaults, int scope, const ContentReader& reader) {
    if (isParameter(from)) {
        std::string_view name = std::string_view(from.text).substr(1);
        if (const Node* value = given.find(name)) return *value;
        const Node* value = defaults ? defaults->find(name) : nullptr;
        if (value && isParameter(*value)) {  // it is like another one unless given
            std::string_view other = std::string_view(value->text).substr(1);
            if (const Node* same = given.find(other)) return *same;
            value = defaults->find(other);
        }
        if (value) {
            Node filled = *value;
            filled.scope = short(scope);
            return filled;
        }
        reader.fail(from, "no parameter " + std::string(name) + " is declared under params");
    }
    if (from.isText() && !from.quoted && from.text.find('$') != std::string::npos)
        reader.fail(from, "a parameter is the whole of a value, not a part as in " + from.text);
    Node to;
    to.kind = from.kind;
    to.quoted = from.quoted;
    to.scope = short(scope);
    to.line = from.line;
    to.text = from.text;
    to.entries.reserve(from.entries.size());
    for (auto& [key, value] : from.entries) {
        Node filled = fill(value, given, defaults, scope, reader);
        if (isParameter(value) && isNone(filled)) continue;  // as if the field were not written
        to.entries.emplace_back(key, std::move(filled));
    }
    return to;
}

// Names of objects in the content are few and short, so the list of what an object may say is fixed here.
constexpr std::string_view objectKeys[] = {"at",  "turn", "scale",  "rect",     "tag",    "layer",
                                           "off", "use",  "params", "template", "change", "children"};
bool isObjectKey(std::string_view key) {
    return std::find(std::begin(objectKeys), std::end(objectKeys), key) != std::end(objectKeys);
}

struct Anchor {
    std::string_view name;
    Vec2 min, max;
};
constexpr Anchor anchors[] = {
    {"center", {.5f, .5f}, {.5f, .5f}},  {"left", {0, .5f}, {0, .5f}},
    {"right", {1, .5f}, {1, .5f}},       {"top", {.5f, 1}, {.5f, 1}},
    {"bottom", {.5f, 0}, {.5f, 0}},      {"top-left", {0, 1}, {0, 1}},
    {"top-right", {1, 1}, {1, 1}},       {"bottom-left", {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}},    {"fill", {0, 0}, {1, 1}},
    {"fill-top", {0, 1}, {1, 1}},        {"fill-bottom", {0, 0}, {1, 0}},
    {"fill-left", {0, 0}, {0, 1}},       {"fill-right", {1, 0}, {1, 1}},
    {"fill-across", {0, .5f}, {1, .5f}}, {"fill-upright", {.5f, 0}, {.5f, 1}},
};
}  // namespace

SceneBuilder::~SceneBuilder() {
    if (finished) return;
    for (Object* object : roots) WorldParts::erase(object);
    for (Object* object : templates) WorldParts::erase(object);
}

int SceneBuilder::addScope(const ContentFile& file, int above) {
    int depth = 0;
    for (int at = above; at >= 0; at = scopes[at].above)
        if (++depth > deepestUse)
            throw ContentError(file.name, 0, "the templates use each other in a circle");
    scopes.push_back({file.name, file.folder, above});
    return int(scopes.size()) - 1;
}

std::vector<Object*> SceneBuilder::build(const std::string& name) {
    auto file = openContent(name);
    addScope(*file, -1);
    if (!file->root.isMap()) fail(file->root, "expected a group of fields");
    if (name.ends_with(".template")) {
        size_t slash = name.rfind('/') + 1;
        expanded.push_back(
            std::make_unique<Node>(fill(file->root, Node{}, file->root.find("params"), 0, *this)));
        addObject(name.substr(slash, name.size() - slash - 9), *expanded.back(), -1);
    } else {
        const Node* objects = file->root.find("objects");
        if (!objects || file->root.size() != 1) fail(file->root, "a scene is a list named objects");
        addChildren(*objects, -1);
    }
    for (const Place& place : places) readComponents(place);
    for (Object* root : roots) WorldParts::fieldsWritten(*root);
    for (Object* root : templates) WorldParts::fieldsWritten(*root);
    for (const Place& place : places)
        for (Component* component : place.object->components())
            for (std::string_view path : component->classInfo().expects)
                if (!place.object->find(path))
                    fail(*place.settings, std::string(component->classInfo().name) + " expects " +
                                              std::string(path) + " below " + place.object->name);
    finished = true;
    worldParts().templates.insert(worldParts().templates.end(), templates.begin(), templates.end());
    return roots;
}

// ---- Templates

const Node& SceneBuilder::expand(const Node& settings) {
    const Node* use = settings.find("use");
    if (!use) return settings;
    std::string file = content::fileNamed(*use, *this) + ".template";
    std::shared_ptr<const ContentFile> used;
    try {
        used = openContent(file);
    } catch (const ContentError& error) {
        if (std::string_view(error.what()).find("not found") == std::string_view::npos) throw;
        fail(*use, "there is no template " + use->text);
    }
    int scope = addScope(*used, use->scope);
    const Node* params = used->root.find("params");
    auto made = std::make_unique<Node>(fill(used->root, settings, params, scope, *this));
    std::erase_if(made->entries, [](auto& entry) { return entry.first == "params"; });
    Node over = settings;
    std::erase_if(over.entries, [&](auto& entry) {
        if (entry.first == "use" || (params && params->find(entry.first) && !isObjectKey(entry.first)))
            return true;
        if (!isObjectKey(entry.first) && !isComponentKey(entry.first))
            fail(entry.second, use->text + " takes no parameter " + entry.first);
        return false;
    });
    merge(*made, over);
    expanded.push_back(std::move(made));
    return expand(*expanded.back());
}

static void addChange(Node& to, std::string path, const Node& change) {
    Node* changes = const_cast<Node*>(to.find("change"));
    if (!changes) {
        Node fresh;
        fresh.kind = Node::Kind::map;
        fresh.line = change.line;
        fresh.scope = change.scope;
        changes = &to.entries.emplace_back("change", std::move(fresh)).second;
    }
    changes->entries.emplace_back(std::move(path), change);
}

// What the user of a template says goes over what the template says.
void SceneBuilder::merge(Node& base, const Node& over) {
    for (auto& [key, value] : over.entries) {
        if (key == "change") {
            for (auto& [path, change] : value.entries) {
                Node* at = &base;
                // Below a template that is still to be filled in: it takes the change along.
                bool later = false;
                for (std::string_view rest = path; !rest.empty() && !later;) {
                    std::string_view name = rest.substr(0, rest.find('/'));
                    Node* children = const_cast<Node*>(at->find("children"));
                    Node* found = nullptr;
                    for (size_t i = 0; children && i < children->size() && !found; i++)
                        found = const_cast<Node*>(children->entries[i].second.find(name));
                    if (found) {
                        at = found;
                        rest.remove_prefix(std::min(rest.size(), name.size() + 1));
                    } else if (at->find("use")) {
                        addChange(*at, std::string(rest), change);
                        later = true;
                    } else {
                        fail(change, "there is no " + path + " to change");
                    }
                }
                if (later) continue;
                merge(*at, change);
            }
            continue;
        }
        Node* old = const_cast<Node*>(base.find(key));
        if (!old) base.entries.emplace_back(key, value);
        else if (key == "children")
            old->entries.insert(old->entries.end(), value.entries.begin(), value.entries.end());
        else if ((isComponentKey(key) || key == "rect") && old->isMap() && value.isMap()) merge(*old, value);
        else *old = value;
    }
}

// ---- Objects

void SceneBuilder::addChildren(const Node& list, int above) {
    if (!list.isList()) fail(list, "expected a list of objects, each as \"- Name: {...}\"");
    for (auto& [none, item] : list.entries) {
        if (!item.isMap() || item.size() != 1) fail(item, "expected one object, as \"- Name: {...}\"");
        addObject(item.entries[0].first, item[0], above);
    }
}

void SceneBuilder::addObject(const std::string& name, const Node& written, int above) {
    if (!written.isMap()) fail(written, name + " needs its settings in { }");
    int scopesBefore = int(scopes.size()), number = int(places.size());
    const Node& settings = expand(written);
    const Node* isTemplate = settings.find("template");
    bool aside = isTemplate && readBool(*isTemplate);
    Object* object = WorldParts::makeHidden(name, above >= 0 && !aside ? places[above].object : nullptr);
    if (aside) templates.push_back(object);
    else if (above < 0) roots.push_back(object);

    places.push_back({object, above, 0, &settings});
    byName.emplace(object->name, number);

    if (settings.find("rect") || (above >= 0 && places[above].object->rectangle()))
        WorldParts::addHidden(*object, fields::Registered<Rectangle>::info);
    for (auto& [key, value] : settings.entries) {
        if (!isComponentKey(key)) {
            if (!isObjectKey(key)) fail(value, "an object has no " + key);
            continue;
        }
        const ClassInfo* info = &classNamed(key, value);
        if (!info->make) fail(value, key + " is only a base of other components");
        if (info->onRectangle && !object->rectangle())
            WorldParts::addHidden(*object, fields::Registered<Rectangle>::info);
        for (size_t i = 0, count = value.isList() ? value.size() : 1; i < count; i++)
            WorldParts::addHidden(*object, *info);
    }
    placeObject(*object, settings);
    if (const Node* children = settings.find("children")) addChildren(*children, number);
    places[number].end = int(places.size());
    for (int scope = scopesBefore; scope < int(scopes.size()); scope++)
        if (scopes[scope].end == 1 << 30)
            scopes[scope].first = number, scopes[scope].end = int(places.size());
}

void SceneBuilder::placeObject(Object& object, const Node& settings) {
    if (const Node* tag = settings.find("tag")) object.tag = readText(*tag);
    if (const Node* layer = settings.find("layer")) object.layer = readInt(*layer);
    if (const Node* off = settings.find("off")) WorldParts::setOn(object, !readBool(*off));
    if (const Node* turn = settings.find("turn")) {
        Vec3 angles(0);
        if (turn->isList()) readNumbers(*turn, &angles.x, 3, 3);
        else angles.z = float(readNumber(*turn));
        object.setLocalAngles(angles);
    }
    if (const Node* scale = settings.find("scale")) {
        Vec3 size(1);
        if (scale->isList()) readNumbers(*scale, &size.x, 2, 3);
        else size = Vec3(float(readNumber(*scale)));
        object.setLocalScale(size);
    }
    if (const Node* rect = settings.find("rect")) placeRectangle(*object.rectangle(), *rect);
    if (const Node* at = settings.find("at")) {
        Vec3 place(0);
        readNumbers(*at, &place.x, 2, 3);
        if (Rectangle* rectangle = object.rectangle()) {
            object.setLocalPosition({0, 0, place.z});
            rectangle->setAnchoredPosition(flat(place));
        } else {
            object.setLocalPosition(place);
        }
    }
}

// rect: [width, height], or {anchor, size, pivot, edges}; edges are [left, bottom, right, top] inward.
void SceneBuilder::placeRectangle(Rectangle& rectangle, const Node& node) {
    Vec2 size(100), pivot(0.5f);
    Anchor anchor = anchors[0];
    Vec4 edges(0);
    const Node* anchorNode = node.isText() ? &node : node.find("anchor");
    if (node.isList()) readNumbers(node, &size.x, 2, 2);
    if (node.isMap())
        for (auto& [key, value] : node.entries)
            if (key != "anchor" && key != "size" && key != "pivot" && key != "edges")
                failUnknownKey(node, {"anchor", "size", "pivot", "edges"});
    if (anchorNode) {
        auto found = std::find_if(std::begin(anchors), std::end(anchors),
                                  [&](auto& a) { return a.name == anchorNode->text; });
        if (anchorNode->isList()) {
            Vec4 corners;
            readNumbers(*anchorNode, &corners.x, 4, 4);
            anchor = {"", {corners.x, corners.y}, {corners.z, corners.w}};
        } else if (found == std::end(anchors)) {
            fail(*anchorNode, "unknown anchor " + anchorNode->text);
        } else {
            anchor = *found;
        }
        pivot = (anchor.min + anchor.max) * 0.5f;
    }
    if (const Node* given = node.find("size")) readNumbers(*given, &size.x, 2, 2);
    if (const Node* given = node.find("pivot")) readNumbers(*given, &pivot.x, 2, 2);
    if (const Node* given = node.find("edges")) readNumbers(*given, &edges.x, 4, 4);

    Vec2 delta = size, place(0);
    for (int axis = 0; axis < 2; axis++) {
        if (anchor.min[axis] == anchor.max[axis]) continue;
        delta[axis] = -edges[axis] - edges[axis + 2];
        place[axis] = edges[axis] + delta[axis] * pivot[axis];
    }
    rectangle.setAnchors(anchor.min, anchor.max);
    rectangle.setPivot(pivot);
    rectangle.setSizeDelta(delta);
    rectangle.setAnchoredPosition(place);
}

// ---- Fields

void SceneBuilder::readComponents(const Place& place) {
    const std::vector<Component*>& parts = place.object->components();
    size_t next = 0;
    for (auto& [key, value] : place.settings->entries) {
        if (!isComponentKey(key)) continue;
        for (size_t i = 0, count = value.isList() ? value.size() : 1; i < count; i++) {
            while (parts[next]->classInfo().name != key) next++;
            readComponent(*parts[next++], value.isList() ? value[i] : value);
        }
    }
}

void SceneBuilder::readComponent(Component& component, const Node& settings) {
    const ClassInfo& info = component.classInfo();
    if (!settings.isMap()) fail(settings, std::string(info.name) + " needs its fields in { }");
    current = &component;
    for (auto& [key, value] : settings.entries) {
        if (key == "off") {
            WorldParts::setOn(component, !readBool(value));
            continue;
        }
        const Field* field = info.field(key);
        if (!field) {
            std::vector<std::string_view> names{"off"};
            for (const Field& known : info.fields) names.push_back(known.name);
            failUnknownKey(settings, names);
        }
        if (!isNone(value)) field->kind->read(field->in(component), value, *this);
    }
    current = nullptr;
}

Object* SceneBuilder::findIn(std::string_view path, const Scope& scope) const {
    int last = std::min(scope.end, int(places.size()));
    if (path == ".") return scope.first < last ? places[scope.first].object : nullptr;
    std::string_view first = path.substr(0, path.find('/'));
    std::vector<int> candidates;
    auto [begin, end] = byName.equal_range(first);
    for (auto at = begin; at != end; ++at)
        if (at->second >= scope.first && at->second < last) candidates.push_back(at->second);
    std::sort(candidates.begin(), candidates.end());
    for (int at : candidates) {
        std::string_view rest = path.substr(std::min(path.size(), first.size() + 1));
        while (at >= 0 && !rest.empty()) {
            std::string_view name = rest.substr(0, rest.find('/'));
            int found = -1;
            for (int child = at + 1; child < places[at].end && found < 0; child = places[child].end)
                if (places[child].object->name == name) found = child;
            at = found;
            rest.remove_prefix(std::min(rest.size(), name.size() + 1));
        }
        if (at >= 0) return places[at].object;
    }
    return nullptr;
}

Object* SceneBuilder::findObject(std::string_view path, int scope) const {
    for (; scope >= 0; scope = scopes[scope].above)
        if (Object* found = findIn(path, scopes[scope])) return found;
    return nullptr;
}

Target* SceneBuilder::findTarget(const Node& node, std::string_view className) {
    const std::string& path = readText(node);
    Object* object = path == "self" && current ? &current->object() : findObject(path, node.scope);
    if (!object) fail(node, "there is no object " + path);
    if (className == typeName<Object>()) return object;
    for (Component* component : object->components())
        if (component->classInfo().isA(className)) return component;
    fail(node, path + " has no " + std::string(bareName(className)));
}

// ---- Wired events: "Manager.StarTapGame.StartGame(1)", or "StarTapGame.StartGame(1)" for its first bearer

void FieldType<WiredCall>::read(WiredCall& call, const Node& node, ContentReader& reader) {
    std::string text = reader.readText(node);
    std::string argument;
    if (size_t bracket = text.find('('); bracket != text.npos && text.back() == ')') {
        argument = text.substr(bracket + 1, text.size() - bracket - 2);
        text.resize(bracket);
        call.ownValue = argument.empty();
    } else {
        call.ownValue = true;
    }
    size_t dot = text.rfind('.');
    if (dot == text.npos || dot == 0)
        reader.fail(node, "expected Object.Class.operation(value), not " + text);
    std::string operation = text.substr(dot + 1), className = text.substr(0, dot), path;
    if (size_t before = className.rfind('.'); before != className.npos) {
        path = className.substr(0, before);
        className.erase(0, before + 1);
    }
    const ClassInfo* info = &reader.classNamed(className, node);
    call.operation = info->operation(operation);
    if (!call.operation) reader.fail(node, className + " has no operation " + operation);
    Node where = node;
    where.text = path;
    call.target = static_cast<Component*>(path.empty() ? reader.findBearer(node, info->fullName)
                                                       : reader.findTarget(where, info->fullName));
    if (argument.empty()) return;
    Node value = node;
    value.quoted = argument[0] == '"' || argument[0] == '\'';
    value.text = value.quoted ? argument.substr(1, argument.size() - 2) : argument;
    if (!call.operation->takesValue) reader.fail(node, operation + " takes no value");
    if (call.operation->targetClass.empty()) call.value = reader.readValue(value);
    else call.value = Ref<Target>(reader.findTarget(value, call.operation->targetClass));
}

Target* SceneBuilder::findBearer(const Node& node, std::string_view className) {
    for (int scope = node.scope; scope >= 0; scope = scopes[scope].above)
        for (int at = scopes[scope].first; at < std::min(scopes[scope].end, int(places.size())); at++)
            for (Component* component : places[at].object->components())
                if (component->classInfo().isA(className)) return component;
    fail(node, "no object has a " + std::string(bareName(className)));
}

void FieldType<WiredCall>::copy(WiredCall& to, const WiredCall& from, const CopyMap& map) {
    to = from;
    to.target = Ref<Component>::ofTarget(map.find(from.target.anyTarget()));
    if (auto* target = std::get_if<Ref<Target>>(&to.value))
        *target = Ref<Target>::ofTarget(map.find(target->anyTarget()));
}

template class Signal<>;

void makeAll(const std::vector<WiredCall>& calls, const Value& brought) {
    for (const WiredCall& call : std::vector(calls)) call.make(brought);
}

void WiredCall::make(const Value& brought) const {
    if (!target) return;
    guarded(*target, operation->name.data(), [&] { operation->call(*target, ownValue ? brought : value); });
}
