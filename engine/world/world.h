#pragma once
// Making, finding and ending objects; the frame and the scenes.
#include "engine/world/object.h"
#include "engine/world/time.h"

// ---- Making

Ref<Object> makeObject(std::string name, Ref<Object> parent = {});  // an empty one, shown at once

// A copy of the whole subtree. References inside it point to the new objects; its name is the template's name
// + "(Clone)". Name, parent and place stand before any created() runs.
Ref<Object> copy(const Ref<Object>& source, Ref<Object> parent = {});
Ref<Object> copy(const Ref<Object>& source, Vec3 position, Quat turn = Quat(1, 0, 0, 0),
                 Ref<Object> parent = {});

// The same from one of its components: gives that component of the copy.
template <class T, class... Where>
    requires std::is_base_of_v<Component, T>
Ref<T> copy(const Ref<T>& source, Where... where) {
    const auto& parts = source->object().components();
    size_t number = std::find(parts.begin(), parts.end(), source.get()) - parts.begin();
    return static_cast<T*>(copy(Ref<Object>(source->object()), where...)->components()[number]);
}

// ---- Ends

// After lateFrame(), before drawing. See also destroyAfter() in timers.h.
void destroy(Ref<Object> object);
void destroy(Ref<Component> component);
void destroyNow(Ref<Object> object);  // for the few that need it
// A root that stays when the scene changes.
void keepForever(Object& object);

// ---- Searches: hierarchy order, over all loaded scenes and the kept objects, without what is being
// destroyed

// "Name" is a shown object anywhere. "A/B" goes down from a shown A, to a B that may be hidden.
Ref<Object> findObject(std::string_view path);
Ref<Object> findTagged(std::string_view tag);
std::vector<Ref<Object>> findAllTagged(std::string_view tag);
std::vector<Ref<Object>> rootObjects();

uint32_t treeStamp();  // changes with what is shown, and with its order

void eachRoot(const std::function<bool(Object&)>& visit);  // stops when it answers true

template <class T>
Ref<T> findOne(bool hiddenToo = false) {
    Ref<T> found;
    eachRoot([&](Object& root) { return bool(found = root.getBelow<T>(hiddenToo)); });
    return found;
}
template <class T>
std::vector<Ref<T>> findAll(bool hiddenToo = false) {
    std::vector<Ref<T>> found;
    eachRoot([&](Object& root) {
        for (Ref<T>& one : root.getAllBelow<T>(hiddenToo)) found.push_back(one);
        return false;
    });
    return found;
}

// ---- Scenes

// Takes effect after this frame: the old scene ends completely before the new one begins. Of several requests
// in one frame the last one counts.
void loadScene(std::string_view name);
void reloadScene();
void addScene(std::string_view name);  // beside the open ones, at once
const std::string& sceneName();        // of the active one
bool sceneExists(std::string_view name);

// A template file, for copying: "ui/toast". Fails with a log line and an empty answer.
Ref<Object> loadTemplate(std::string_view path);

// Where content files come from: an open package, the app itself, a test.
class ContentSource {
public:
    virtual ~ContentSource() = default;
    // The bytes of "Pop.scene", "ui/toast.template" or "levels.data"; nothing when it has no such file.
    virtual std::optional<std::string> read(const std::string& file) = 0;
    // Where a file that it has lies in the project: "games/board/chess".
    virtual std::string folderOf(const std::string& file) { return {}; }
};
// The last one added is asked first.
std::shared_ptr<void> addContentSource(std::shared_ptr<ContentSource> source);
void forgetContent();  // files may have changed

void onSceneLoaded(Component& listener, std::function<void(const std::string& name)> call);

// ---- The frame

enum class Phase {
    input,           // what the devices told is taken in
    physics,         // simulation and its events, once per due step
    uiEvents,        //
    colliderEvents,  // pointer on colliders
    animation,       // with the tweens
    layout,
    draw,
    sceneLoaded,  // a scene stands, its first frame is still to come
    sceneLeft,    // the old one is gone, the new one not yet there
};

// Lets a part of the engine do its work in a phase. Kept in a static; smaller orders go first.
struct PhaseHook {
    PhaseHook(Phase phase, int order, void (*call)());
};

// One turn of the loop. `seconds` is the real time since the last one.
void runFrame(double seconds, bool draw = true);
// The device's news for all shown components.
void tellPaused(bool paused);  // also saves the settings
void tellFocused(bool focused);
void tellQuitting();
// Ends everything, all destroyed() hooks included.
void endWorld();

// Whose hook, handler or routine runs right now; the tweens that it starts are its scene's.
inline Ref<Component> actingComponent;

// Runs a hook or handler: what it throws is logged with the component's name and ends that call only.
template <class Call>
void guarded(const Component& component, const char* what, Call&& call);
void logThrown(const Component* component, const char* what);

template <class Call>
void guarded(const Component& component, const char* what, Call&& call) {
    Ref<Component> alive(const_cast<Component&>(component));  // the call may destroy it
    Ref<Component> before = actingComponent;
    actingComponent = alive;
    try {
        call();
    } catch (...) {
        logThrown(alive.get(), what);
    }
    actingComponent = before;
}
