#pragma once
// How a component's fields and operations reach scene files, copies, animations and calls by name.
//
//     class StarTapStar : public Component {
//     public:
//         float fallSpeed = 1;
//         Ref<Text> label;
//         void pop(int points);
//         FIELDS(fallSpeed, label, pop)
//
// Whatever is listed may stand in a scene file and is carried over to copies; the rest starts afresh.
// A class derived from another component class writes FIELDS_OF(Base, ...) and keeps the fields of its base.
// Plain records inside fields list their members with RECORD(...) (engine/base/json.h).
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/each.h"
#include "engine/base/math.h"
#include "engine/base/names.h"
#include "engine/world/node.h"
#include "engine/world/ref.h"

class Component;
class ContentReader;

// What wired events and calls by name may pass.
using Value = std::variant<std::monostate, bool, int, float, std::string, Ref<Target>>;

// The new object or component for each old one that a copy was made of.
class CopyMap {
public:
    void add(const Target& from, Target& to) { pairs.emplace_back(&from, &to); }
    void close();
    Target* find(Target* from) const;  // the target itself when it lies outside the copy

private:
    std::vector<std::pair<const Target*, Target*>> pairs;
};

struct FieldKind {
    void (*read)(void* field, const Node& node, ContentReader& reader);
    void (*copy)(void* to, const void* from, const CopyMap& map);
    int channels;  // numbers in it that an animation may drive
    float (*get)(const void* field, int channel);
    void (*set)(void* field, int channel, float value);
};

struct Field {
    std::string_view name;
    ptrdiff_t offset;  // from the start of the component
    const FieldKind* kind;

    void* in(Component& owner) const { return reinterpret_cast<char*>(&owner) + offset; }
    const void* in(const Component& owner) const { return reinterpret_cast<const char*>(&owner) + offset; }
};

struct Operation {
    std::string_view name;
    bool takesValue;
    std::string_view targetClass;  // when the value is an object or component
    void (*call)(Component& component, const Value& value);
};

// The hooks that a class really has; the others cost nothing.
struct HookSet {
    bool frame, physicsStep, lateFrame;
    bool pointerEnter, pointerExit, pointerOver, pointerDown, pointerUp, pointerClick, dragBegin, drag,
        dragEnd;
    bool overlapEnter, overlapStay, overlapExit, contactEnter, contactStay, contactExit;
    bool seen, unseen;
};

// What a class may say of itself besides its fields, as static constexpr members of the same names.
struct ClassInfo {
    std::string_view name, fullName;  // without and with its namespaces
    int startOrder = 0;               // classes with a smaller number come first in every phase
    bool onRectangle = false;         // its object gets a Rectangle
    unsigned char role = 0;           // by which a part of the engine finds its own components quickly
    std::vector<std::string_view>
        expects;  // paths below its object that its code looks up; checked in scene files
    HookSet hooks{};
    Component* (*make)() = nullptr;  // none for an abstract class
    std::vector<std::string_view> bases;
    std::vector<Field> fields;
    std::vector<Operation> operations;

    const Field* field(std::string_view name) const;
    const Operation* operation(std::string_view name) const;
    bool isA(std::string_view fullClassName) const;
};

// What a bare name can mean in a file of this folder ("games/board/chess"): the class of the game itself,
// else of its family, else the global one, else those of all other games.
std::vector<const ClassInfo*> classesNamed(std::string_view name, std::string_view folder = {});

namespace fields {
// Registers itself before main().
template <class T>
struct Registered {
    static const ClassInfo info;
};
}  // namespace fields

#define FIELDS(...)                                                            \
    const ClassInfo& classInfo() const override {                              \
        return fields::Registered<std::remove_cvref_t<decltype(*this)>>::info; \
    }                                                                          \
    template <class Self, class List>                                          \
    static void listFields([[maybe_unused]] List& list) {                      \
        EACH(FIELDS_ITEM, __VA_ARGS__)                                         \
    }
#define FIELDS_OF(Base, ...)                                                   \
    const ClassInfo& classInfo() const override {                              \
        return fields::Registered<std::remove_cvref_t<decltype(*this)>>::info; \
    }                                                                          \
    template <class Self, class List>                                          \
    static void listFields([[maybe_unused]] List& list) {                      \
        list.addBase(fullTypeName<Base>());                                    \
        Base::template listFields<Self>(list);                                 \
        EACH(FIELDS_ITEM, __VA_ARGS__)                                         \
    }
#define FIELDS_ITEM(name) list.template add<&Self::name>(#name);

#include "engine/world/field_types.h"

// For the classes of headers that thousands of files include: after the class, and once in its source.
// Both stand outside of all namespaces.
#define FIELDS_IN_SOURCE(Class) extern template const ClassInfo fields::Registered<Class>::info;
#define FIELDS_HERE(Class) template const ClassInfo fields::Registered<Class>::info;
