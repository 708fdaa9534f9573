#pragma once
// The inside of the world, for engine/world alone.
#include <memory>

#include "engine/world/timers.h"
#include "engine/world/tween.h"
#include "engine/world/world.h"

struct Scene {
    std::string name;
    std::vector<Object*> roots;
};

// Components that want one kind of call, by their class's order number, then by when they were shown.
class HookList {
public:
    explicit HookList(int number) : number(number) {}
    void add(Component& component);
    void remove(Component& component, int order);

    // Those that are there when it begins; whoever leaves meanwhile is left out.
    template <class Call>
    void each(Call call) {
        for (size_t g = 0; g < groups.size(); g++) {
            Group& group = *groups[g];
            closeGaps(group);
            for (size_t i = 0, count = group.members.size(); i < count; i++)
                if (Component* member = group.members[i]) call(*member);
        }
    }

private:
    struct Group {
        int order;
        std::vector<Component*> members{};
        int gaps = 0;
    };
    Group& group(int order);
    void closeGaps(Group& group);

    int number;  // which of a component's places
    std::vector<std::unique_ptr<Group>> groups;
};

struct WorldParts {
    std::vector<Scene> scenes{{"", {}}};  // the first holds what is kept forever
    int active = 0;                       // scene that new roots belong to
    std::vector<Ref<Component>> waiting;  // for started()
    std::vector<Ref<Object>> doomedObjects;
    std::vector<Ref<Component>> doomedComponents;
    std::vector<Object*> templates;  // of the open scenes
    uint32_t treeStamp = 1;
    HookList frames{0}, steps{1}, lates{2};

    // Shown state of a subtree after a switch, a new parent or a new object; runs the hooks that follow from
    // it.
    void update(Object& object);
    void show(std::vector<Ref<Object>> objects);
    void hide(const std::vector<Ref<Object>>& objects);
    void enable(Component& component);
    void disable(Component& component);
    void join(Component& component);    // its frame, step and late hooks run from now on
    void forget(Component& component);  // and no longer
    void runStarted();
    void destroyDoomed();
    void end(const std::vector<Ref<Object>>& roots);  // all hooks first, then the memory
    void end(Component& component);

    std::vector<Object*>& siblings(Object& object);
    void attach(Object& object, Object* parent, int scene);
    void detach(Object& object);

    // Pieces that a scene or template is put together from: nothing runs until reveal().
    static Object* makeHidden(std::string name, Object* parent);  // without a parent: a template
    static void erase(Object* object);                            // the memory alone, no hooks
    static Component& addHidden(Object& object, const ClassInfo& info);
    static void setOn(Object& object, bool on) { object.switchedOn = on; }
    static void setOn(Component& component, bool on) { component.switchedOn = on; }
    static void fieldsWritten(Object& root);
    static void copyPose(Object& to, const Object& from);
    // Puts them into the world; `place` runs before any created().
    void reveal(const std::vector<Object*>& roots, Object* parent, int scene,
                const std::function<void()>& place = {});
    void keep(Object& root);
    static int sceneOf(Object& object) { return object.root().scene; }
    void doom(Component& component);
    static bool isDoomed(const Component& component) { return component.doomed(); }
    static bool markDoomed(Object& object);  // false when it was named before
    static void passDoomOn(Object& object);
    static Strand*& routinesOf(Object& object) { return object.routines; }
    static Strand*& routinesOf(Component& component) { return component.routines; }
};

WorldParts& worldParts();

// A copy that is off and has run nothing yet.
Ref<Object> copyHiddenAside(const Ref<Object>& source);

void copyFields(Component& to, const Component& from, const CopyMap& map);  // both of one class
void noteNewcomer(Object& top);  // newcomers.cpp: it and all below it have just been shown
void changeScenes();             // those that were asked for in this frame
void startSceneClock();
void runPhase(Phase phase);

// routine.cpp, timers.cpp, tween.cpp
void stopRoutinesOf(Object& object);
void stopRoutinesOf(Component& component);
void dropRoutinesOf(Object& object);  // the same before its memory goes
void dropRoutinesOf(Component& component);
void runRoutines();
void runStepRoutines();
void runEndOfFrameRoutines();
void runTimers();
Timer afterOn(Object& object, float seconds, std::function<void(Object&)> call);  // ends with the object
void runTweens(Tween::Beat beat);
void endSceneTweens(int first, int last);  // those that these scenes started
void endFiniteTweensBelow(const Object& top);
void endRoutines();
