// Content files and the change of scenes.
#include <algorithm>
#include <map>

#include "engine/base/log.h"
#include "engine/base/settings.h"
#include "engine/world/content.h"
#include "engine/world/left_out.h"
#include "engine/world/scene_builder.h"
#include "engine/world/scene_load.h"
#include "engine/world/world_parts.h"

void advanceLoads();

namespace {
struct Sources {
    std::vector<std::weak_ptr<ContentSource>> all;
    std::map<std::string, std::shared_ptr<const ContentFile>> files;
    std::map<std::pair<std::string, std::type_index>, std::shared_ptr<const void>> data;
    std::map<std::string, Ref<Object>> templates;
};
Sources& sources() {
    static Sources& all = *new Sources;
    return all;
}

std::optional<ContentFile> readSource(const std::string& file) {
    auto& all = sources().all;
    for (size_t i = all.size(); i-- > 0;)
        if (auto source = all[i].lock())
            if (auto bytes = source->read(file)) {
                ContentFile content = readContent(file, *bytes);
                content.folder = source->folderOf(file);
                return content;
            }
    return {};
}

struct Request {
    std::string scene;
    bool wanted = false;
};
Request next;

struct SceneListener {
    Ref<Component> owner;
    std::function<void(const std::string&)> call;
};
std::vector<SceneListener> listeners;

void leaveScenes(size_t from) {
    WorldParts& world = worldParts();
    // destroyed() hooks may leave new things behind, which end in the same way; but not for ever.
    constexpr int mostRounds = 4;
    for (int round = 0; round < mostRounds; round++) {
        std::vector<Ref<Object>> roots;
        for (size_t scene = from; scene < world.scenes.size(); scene++)
            roots.insert(roots.end(), world.scenes[scene].roots.begin(), world.scenes[scene].roots.end());
        for (auto& root : roots) WorldParts::markDoomed(*root);  // they no longer hear each other
        world.end(roots);
        world.destroyDoomed();
    }
    for (size_t scene = from; scene < world.scenes.size(); scene++)
        while (!world.scenes[scene].roots.empty()) WorldParts::erase(world.scenes[scene].roots.back());
    endSceneTweens(int(from), int(world.scenes.size()) - 1);
    world.scenes.resize(from);
}

void tellLoaded(const std::string& name) {
    std::erase_if(listeners, [](auto& listener) { return !listener.owner; });
    for (const SceneListener& listener : std::vector(listeners))
        if (listener.owner) guarded(*listener.owner, "a scene listener", [&] { listener.call(name); });
}

void openScene(const std::string& name) {
    WorldParts& world = worldParts();
    std::vector<Object*> oldTemplates = std::move(world.templates);
    world.templates.clear();
    std::vector<Object*> roots;
    try {
        roots = SceneBuilder().build(name + ".scene");
    } catch (const std::exception& error) {
        logError("{}", error.what());
        world.templates = std::move(oldTemplates);
        return;  // the app stays where it is
    }
    leaveScenes(1);
    for (Object* old : oldTemplates) WorldParts::erase(old);
    runPhase(Phase::sceneLeft);
    startSceneClock();
    world.scenes.push_back({name, {}});
    world.active = 1;
    world.reveal(roots, nullptr, 1);
    runPhase(Phase::sceneLoaded);
    tellLoaded(name);
}
}  // namespace

std::shared_ptr<void> addContentSource(std::shared_ptr<ContentSource> source) {
    sources().all.push_back(source);
    forgetContent();
    return source;
}

void forgetContent() {
    std::erase_if(sources().all, [](auto& source) { return source.expired(); });
    sources().files.clear();
    sources().data.clear();
}

std::string content::fileNamed(const Node& name, const ContentReader& reader) {
    const std::string& text = reader.readText(name);
    std::string folder = reader.folderOf(name);
    return folder.empty() || text.find('/') != text.npos ? text : folder + "/" + text;
}

std::shared_ptr<const ContentFile> openContent(const std::string& file) {
    auto& files = sources().files;
    if (auto known = files.find(file); known != files.end()) return known->second;
    auto content = readSource(file);
    if (!content) throw ContentError(file, 0, "not found");
    auto made = std::make_shared<ContentFile>(std::move(*content));
    if (!file.ends_with(".scene")) files[file] = made;  // scenes are large and opened once
    return made;
}

std::shared_ptr<const void> content::load(const std::string& file, std::type_index type, ReadData read) {
    auto& known = sources().data[{file, type}];
    if (known) return known;
    struct DataReader : ContentReader {
        std::shared_ptr<const ContentFile> file;
        std::string fileOf(const Node&) const override { return file->name; }
        std::string folderOf(const Node&) const override { return file->folder; }
        Target* findTarget(const Node& at, std::string_view) override {
            fail(at, "data files can't name objects");
        }
        Target* findBearer(const Node& at, std::string_view) override {
            fail(at, "data files can't name objects");
        }
    } reader;
    reader.file = openContent(file);
    return known = read(reader.file->root, reader);
}

// Shows all that a file makes, its templates too, and takes it away again.
static void buildAside(const std::string& file, const std::function<void(Object&)>& look) {
    std::vector<Object*>& templates = worldParts().templates;
    const size_t before = templates.size();
    const std::vector<Object*> roots = SceneBuilder().build(file);
    for (Object* root : roots) look(*root);
    for (size_t i = before; i < templates.size(); i++) look(*templates[i]);
    for (Object* root : roots) WorldParts::erase(root);
    for (; templates.size() > before; templates.pop_back()) WorldParts::erase(templates.back());
}

std::vector<std::string> checkContent(const std::string& file) {
    std::vector<std::string> problems;
    ContentReader::checking = true;
    try {
        if (!file.ends_with(".scene") && !file.ends_with(".template"))
            openContent(file);  // its fields are checked with the scenes that name it
        else buildAside(file, [](Object&) {});
    } catch (const std::exception& error) {
        problems.emplace_back(error.what());
    }
    ContentReader::checking = false;
    return problems;
}

void inspectScene(const std::string& file, const std::function<void(const Component&)>& look) {
    const std::function<void(Object&)> lookAt = [&](Object& object) {
        for (const Component* part : object.components()) look(*part);
        for (Object* child : object.childList()) lookAt(*child);
    };
    ContentReader::checking = true;
    try {
        buildAside(file, lookAt);
    } catch (const std::exception&) {  // checkContent() tells why
    }
    ContentReader::checking = false;
}

bool sceneExists(std::string_view name) { return readSource(std::string(name) + ".scene").has_value(); }

void loadScene(std::string_view name) { next = {std::string(name), true}; }
void reloadScene() { loadScene(sceneName()); }

const std::string& sceneName() {
    WorldParts& world = worldParts();
    return world.scenes[size_t(world.active) < world.scenes.size() ? world.active : 0].name;
}

void changeScenes() {
    advanceLoads();
    if (!next.wanted) return;
    next.wanted = false;
    openScene(std::string(next.scene));
}

namespace {
std::vector<std::shared_ptr<SceneLoad>> loads;
}

std::shared_ptr<SceneLoad> loadSceneGently(std::string_view name, bool added) {
    auto load = std::make_shared<SceneLoad>();
    load->name = name;
    load->added = added;
    loads.push_back(load);
    return load;
}

void advanceLoads() {
    for (auto& load : loads) {
        if (load->part < 0.9f) {
            load->part += 0.3f;
        } else if (load->allowed) {
            load->added ? addScene(load->name) : loadScene(load->name);
            load->part = 1;
        }
    }
    std::erase_if(loads, [](auto& load) { return load->over(); });
}

void addScene(std::string_view wanted) {
    const std::string name(wanted);  // it may be an open scene's own, which moves
    WorldParts& world = worldParts();
    try {
        std::vector<Object*> roots = SceneBuilder().build(name + ".scene");
        if (world.scenes.size() == 1) world.scenes.push_back({});
        world.scenes.push_back({name, {}});
        world.reveal(roots, nullptr, int(world.scenes.size()) - 1);
        tellLoaded(name);
    } catch (const std::exception& error) {
        logError("{}", error.what());
    }
}

void onSceneLoaded(Component& listener, std::function<void(const std::string&)> call) {
    listeners.push_back({&listener, std::move(call)});
}

Ref<Object> loadTemplate(std::string_view path) {
    auto& known = sources().templates[std::string(path)];
    if (known) return known;
    try {
        std::vector<Object*> own = std::move(worldParts().templates);
        worldParts().templates.clear();
        known = SceneBuilder().build(std::string(path) + ".template").at(0);
        worldParts().templates = std::move(own);  // what this template names as its own stays with it
    } catch (const std::exception& error) {
        logError("{}", error.what());
    }
    return known;
}

void endWorld() {
    next.wanted = false;
    leaveScenes(0);
    worldParts().scenes = {{"", {}}};
    worldParts().active = 0;
    endRoutines();
    settings().saveNow();
}
