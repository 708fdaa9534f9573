#pragma once
// The kinds of fields. Included by fields.h; a type with rules of its own specialises FieldType beside
// itself.
#include <algorithm>
#include <concepts>
#include <optional>

#include "engine/base/curves.h"

// Reads values while a scene or template is put together. Every complaint names file and line.
class ContentReader {
public:
    virtual ~ContentReader() = default;
    [[noreturn]] void fail(const Node& at, const std::string& reason) const;
    // What play gets along without, a picture or a sound, is only an error while checkContent() runs.
    inline static bool checking = false;
    virtual std::string fileOf(const Node& at) const = 0;
    // The component class that a bare name means in the file of `at`. Fails when there is none.
    const ClassInfo& classNamed(std::string_view name, const Node& at) const;
    virtual std::string folderOf(const Node& at) const { return {}; }  // of that file, in the project

    // The object, or its component of this class, that a path names as seen from the file it was written in.
    virtual Target* findTarget(const Node& path, std::string_view className) = 0;
    virtual Target* findBearer(const Node& at, std::string_view className) = 0;  // the first such component

    template <class Record>
        requires requires { typename Record::HasRecord; }
    [[noreturn]] void failUnknownKey(const Node& node, Record& record) const {
        std::vector<std::string_view> names;
        auto note = [&](std::string_view name, auto&) { names.push_back(name); };
        record.eachField(note);
        failUnknownKey(node, names);
    }
    [[noreturn]] void failUnknownKey(const Node& node, const std::vector<std::string_view>& known) const;

    bool readBool(const Node& node) const;
    int readInt(const Node& node) const;
    double readNumber(const Node& node) const;
    const std::string& readText(const Node& node) const;
    void readNumbers(const Node& node, float* numbers, int least, int most) const;
    int readName(const Node& node, const std::string_view* names, int count) const;
    Value readValue(const Node& node);
};

// The general case: numbers, texts, enums by name, and records that list their members.
template <class T>
struct FieldType {
    static void read(T& field, const Node& node, ContentReader& reader) {
        if constexpr (std::same_as<T, bool>) field = reader.readBool(node);
        else if constexpr (std::integral<T>) field = static_cast<T>(reader.readInt(node));
        else if constexpr (std::floating_point<T>) field = static_cast<T>(reader.readNumber(node));
        else if constexpr (std::is_enum_v<T>)
            field = static_cast<T>(reader.readName(node, enumNames<T>.data(), int(enumNames<T>.size())));
        else readRecord(field, node, reader);
    }
    static void copy(T& to, const T& from, const CopyMap& map) {
        if constexpr (requires { typename T::HasRecord; }) copyRecord(to, from, map);
        else to = from;
    }

private:
    static void readRecord(T& field, const Node& node, ContentReader& reader) {
        if (!node.isMap())
            reader.fail(node, "expected " + std::string(typeName<T>()) + " as a list of its fields");
        size_t known = 0;
        auto visit = [&](std::string_view name, auto& member) {
            if (const Node* value = node.find(name)) {
                FieldType<std::remove_reference_t<decltype(member)>>::read(member, *value, reader);
                known++;
            }
        };
        field.eachField(visit);
        if (known < node.size()) reader.failUnknownKey(node, field);
    }
    static void copyRecord(T& to, const T& from, const CopyMap& map) {
        std::vector<const void*> members;
        auto note = [&](std::string_view, const auto& member) { members.push_back(&member); };
        from.eachField(note);
        size_t next = 0;
        auto copyOne = [&](std::string_view, auto& member) {
            using Member = std::remove_reference_t<decltype(member)>;
            FieldType<Member>::copy(member, *static_cast<const Member*>(members[next++]), map);
        };
        to.eachField(copyOne);
    }
};

template <>
struct FieldType<std::string> {
    static void read(std::string& field, const Node& node, ContentReader& reader) {
        field = reader.readText(node);
    }
    static void copy(std::string& to, const std::string& from, const CopyMap&) { to = from; }
};

template <class T>
    requires(std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Vec4>)
struct FieldType<T> {
    static void read(T& field, const Node& node, ContentReader& reader) {
        reader.readNumbers(node, &field.x, std::min(2, T::length()), T::length());
    }
    static void copy(T& to, const T& from, const CopyMap&) { to = from; }
};

template <>
struct FieldType<Color> {
    static void read(Color& field, const Node& node, ContentReader& reader);
    static void copy(Color& to, const Color& from, const CopyMap&) { to = from; }
};

template <>
struct FieldType<KeyCurve> {
    static void read(KeyCurve& field, const Node& node, ContentReader& reader);
    static void copy(KeyCurve& to, const KeyCurve& from, const CopyMap&) { to = from; }
};
template <>
struct FieldType<Gradient> {
    static void read(Gradient& field, const Node& node, ContentReader& reader);
    static void copy(Gradient& to, const Gradient& from, const CopyMap&) { to = from; }
};

template <class T>
struct FieldType<Ref<T>> {
    static void read(Ref<T>& field, const Node& node, ContentReader& reader) {
        field = Ref<T>::ofTarget(reader.findTarget(node, fullTypeName<T>()));
    }
    static void copy(Ref<T>& to, const Ref<T>& from, const CopyMap& map) {
        to = Ref<T>::ofTarget(map.find(from.anyTarget()));
    }
};

template <class T>
struct FieldType<std::vector<T>> {
    // A single value stands for a list of one.
    static void read(std::vector<T>& field, const Node& node, ContentReader& reader) {
        field.clear();
        if (!node.isList()) {
            T item{};
            FieldType<T>::read(item, node, reader);
            field.push_back(std::move(item));
            return;
        }
        field.reserve(node.size());
        for (auto& entry : node.entries) {
            T item{};
            FieldType<T>::read(item, entry.second, reader);
            field.push_back(std::move(item));
        }
    }
    static void copy(std::vector<T>& to, const std::vector<T>& from, const CopyMap& map) {
        to.clear();
        to.reserve(from.size());
        for (const auto& item : from) {
            T mine{};
            FieldType<T>::copy(mine, item, map);
            to.push_back(std::move(mine));
        }
    }
};

template <class T>
struct FieldType<std::optional<T>> {
    static void read(std::optional<T>& field, const Node& node, ContentReader& reader) {
        FieldType<T>::read(field.emplace(), node, reader);
    }
    static void copy(std::optional<T>& to, const std::optional<T>& from, const CopyMap& map) {
        to.reset();
        if (from) FieldType<T>::copy(to.emplace(), *from, map);
    }
};

namespace fields {
void registerClass(const ClassInfo& info);

// How many numbers a type holds, for animations.
template <class T>
constexpr int channels() {
    if constexpr (std::is_arithmetic_v<T>) return 1;
    else if constexpr (std::same_as<T, Vec2>) return 2;
    else if constexpr (std::same_as<T, Vec3>) return 3;
    else if constexpr (std::same_as<T, Vec4> || std::same_as<T, Color>) return 4;
    else return 0;
}

template <class T>
float getChannel([[maybe_unused]] const void* field, [[maybe_unused]] int channel) {
    if constexpr (std::is_arithmetic_v<T>) return static_cast<float>(*static_cast<const T*>(field));
    else if constexpr (channels<T>() > 0) return static_cast<const float*>(field)[channel];
    else return 0;
}

template <class T>
void setChannel([[maybe_unused]] void* field, [[maybe_unused]] int channel, [[maybe_unused]] float value) {
    if constexpr (std::same_as<T, bool>) *static_cast<bool*>(field) = value >= 0.5f;
    else if constexpr (std::is_arithmetic_v<T>) *static_cast<T*>(field) = static_cast<T>(value);
    else if constexpr (channels<T>() > 0) static_cast<float*>(field)[channel] = value;
}

template <class T>
inline constexpr FieldKind kindOf{[](void* field, const Node& node, ContentReader& reader) {
                                      FieldType<T>::read(*static_cast<T*>(field), node, reader);
                                  },
                                  [](void* to, const void* from, const CopyMap& map) {
                                      FieldType<T>::copy(*static_cast<T*>(to), *static_cast<const T*>(from),
                                                         map);
                                  },
                                  channels<T>(), &getChannel<T>, &setChannel<T>};

double numberIn(const Value& value);  // also from a text that holds one
std::string textIn(const Value& value);
Target* targetIn(const Value& value);

template <class T>
struct ValueAs {
    static T from(const Value& value) {
        if constexpr (std::same_as<T, bool>) return numberIn(value) != 0;
        else if constexpr (std::same_as<T, Value>) return value;
        else if constexpr (std::same_as<T, std::string>) return textIn(value);
        else return static_cast<T>(numberIn(value));
    }
};
template <class T>
struct ValueAs<Ref<T>> {
    static Ref<T> from(const Value& value) { return Ref<T>::ofTarget(targetIn(value)); }
};

template <class... Parameters>
struct TargetClass {
    static constexpr std::string_view name{};
};
template <class T>
struct TargetClass<Ref<T>> {
    static constexpr std::string_view name = fullTypeName<T>();
};

template <auto operation, class Owner, class Result, class... Parameters>
constexpr Operation makeOperation(std::string_view name, Result (Owner::*)(Parameters...)) {
    static_assert(sizeof...(Parameters) <= 1, "an operation named in scene files takes one value at most");
    return {name, sizeof...(Parameters) == 1, TargetClass<std::remove_cvref_t<Parameters>...>::name,
            [](Component& component, [[maybe_unused]] const Value& value) {
                (static_cast<Owner&>(component).*
                 operation)(ValueAs<std::remove_cvref_t<Parameters>>::from(value)...);
            }};
}

// What need not be compiled for each class.
struct AnyList {
    ClassInfo& info;
    void addBase(std::string_view name);
    void addField(const Field& field);
    void addOperation(const Operation& operation);
};

template <class T>
struct List : AnyList {
    template <auto member>
    void add(std::string_view name) {
        if constexpr (std::is_member_function_pointer_v<decltype(member)>)
            addOperation(makeOperation<member>(name, member));
        else addMember(name, member);
    }

    template <class Owner, class Type>
    void addMember(std::string_view name, Type Owner::*member) {
        alignas(T) static char place[sizeof(T)];  // never an object: only its addresses are compared
        auto* owner = static_cast<Owner*>(reinterpret_cast<T*>(place));
        addField({name, reinterpret_cast<char*>(&(owner->*member)) - place, &kindOf<Type>});
    }
};

template <class T>
HookSet hooksOf();  // component.h

template <class T>
ClassInfo makeInfo() {
    ClassInfo info;
    info.name = typeName<T>();
    info.fullName = fullTypeName<T>();
    info.hooks = hooksOf<T>();
    if constexpr (requires { T::startOrder; }) info.startOrder = T::startOrder;
    if constexpr (requires { T::onRectangle; }) info.onRectangle = T::onRectangle;
    if constexpr (requires { T::role; }) info.role = T::role;
    if constexpr (requires { T::expects; }) info.expects.assign(std::begin(T::expects), std::end(T::expects));
    if constexpr (!std::is_abstract_v<T>) info.make = []() -> Component* { return new T; };
    List<T> list{{info}};
    T::template listFields<T>(list);
    return info;
}

template <class T>
const ClassInfo Registered<T>::info = [] {
    ClassInfo made = makeInfo<T>();
    registerClass(Registered<T>::info);
    return made;
}();
}  // namespace fields
