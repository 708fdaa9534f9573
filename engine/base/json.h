#pragma once
// JSON. A record is a struct with one line that names its stored fields, in the order they are written:
//
//     struct Product {
//         std::string id;
//         int price = 0;
//         std::vector<Picture> pictures;
//         std::optional<std::string> note;
//         RECORD(id, price, pictures, note)
//     };
//     product = fromJson<Product>(answer);   // or throws "pictures[2].address: expected a text"
//     std::string text = toJson(product);
//
// Missing fields and null keep the field's default, except that null empties an optional one. Unknown fields
// are skipped. Numbers beyond the field's range take its limit, and a text field takes a number as its text.
#include <cstdint>
#include <exception>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/files.h"

// Any value. Objects keep the order of their keys. Reading something that isn't there gives null.
class Json {
public:
    enum class Kind : uint8_t { null, truth, whole, number, text, list, object };

    Json() = default;
    Json(bool value) : is(Kind::truth), integer(value) {}
    Json(int value) : Json(int64_t(value)) {}
    Json(int64_t value) : is(Kind::whole), integer(value) {}
    Json(double value) : is(Kind::number), real(value) {}
    Json(std::string value) : is(Kind::text), string(std::move(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    static Json parse(std::string_view text);  // throws with line and column

    Kind kind() const { return is; }
    bool isNull() const { return is == Kind::null; }
    bool asBool(bool otherwise = false) const { return is == Kind::truth ? integer != 0 : otherwise; }
    int64_t asInt(int64_t otherwise = 0) const;  // a number's whole part
    double asFloat(double otherwise = 0) const;
    const std::string& asText() const { return string; }  // empty for other kinds
    int size() const { return static_cast<int>(children.size()); }
    const Json& operator[](int place) const;
    const Json& operator[](std::string_view key) const;
    const std::vector<Json>& items() const { return children; }     // of a list or object
    const std::vector<std::string>& keys() const { return names; }  // of an object, one for each item

    void add(Json item);                         // makes it a list
    void set(std::string_view key, Json value);  // makes it an object

private:
    friend class JsonBuilder;
    Kind is = Kind::null;
    union {
        int64_t integer = 0;
        double real;
    };
    std::string string;
    std::vector<Json> children;
    std::vector<std::string> names;
};

// A list of named values in the order in which they were added.
template <class Value>
class OrderedMap {
public:
    struct Entry {
        std::string key;
        Value value;
    };

    Value& operator[](std::string_view key) {
        Value* found = find(key);
        return found ? *found : addNew(key);
    }
    Value& addNew(std::string_view key) {  // for keys that are known to be new: quick in long maps
        return entries.emplace_back(Entry{std::string(key), Value()}).value;
    }
    Value* find(std::string_view key) {
        for (Entry& entry : entries)
            if (entry.key == key) return &entry.value;
        return nullptr;
    }
    const Value* find(std::string_view key) const { return const_cast<OrderedMap*>(this)->find(key); }
    int size() const { return static_cast<int>(entries.size()); }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    std::vector<Entry> entries;
};

// A field that some answers send as an object and others as a text.
template <class Record>
struct ObjectOrText {
    std::optional<Record> object;
    std::string text;
};

#define RECORD(...)                                      \
    using HasRecord = void;                              \
    template <class Visitor>                             \
    void eachField(Visitor& visitor) {                   \
        visitFields(visitor, #__VA_ARGS__, __VA_ARGS__); \
    }                                                    \
    template <class Visitor>                             \
    void eachField(Visitor& visitor) const {             \
        visitFields(visitor, #__VA_ARGS__, __VA_ARGS__); \
    }

// ---- How it is done. A type of your own joins by a readJson and an appendJson function beside it.

// Where a value stands in the text, for messages.
struct JsonPlace {
    const JsonPlace* above = nullptr;
    std::string_view name;
    int index = -1;
    [[noreturn]] void fail(std::string_view problem) const;
    void expect(bool good, std::string_view what) const;  // or fails with "expected ..."
};

struct JsonText {
    std::string text;
    void appendName(std::string_view name);  // with a comma before it, unless it is the first
};

std::string_view nextFieldName(std::string_view& names);  // takes it off the list

template <class Visitor, class... Fields>
void visitFields(Visitor& visitor, std::string_view names, Fields&... fields) {
    (visitor(nextFieldName(names), fields), ...);
}

template <class T>
concept JsonRecord = requires { typename T::HasRecord; };

void readJson(const Json& from, bool& to, const JsonPlace& place);
void readJson(const Json& from, int& to, const JsonPlace& place);
void readJson(const Json& from, int64_t& to, const JsonPlace& place);
void readJson(const Json& from, float& to, const JsonPlace& place);
void readJson(const Json& from, double& to, const JsonPlace& place);
void readJson(const Json& from, std::string& to, const JsonPlace& place);
void readJson(const Json& from, Json& to, const JsonPlace& place);

void appendJson(JsonText& out, bool value);
void appendJson(JsonText& out, int value);
void appendJson(JsonText& out, int64_t value);
void appendJson(JsonText& out, float value);
void appendJson(JsonText& out, double value);
void appendJson(JsonText& out, const std::string& value);
void appendJson(JsonText& out, const Json& value);

template <class Enum, std::enable_if_t<std::is_enum_v<Enum>, int> = 0>
void readJson(const Json& from, Enum& to, const JsonPlace& place) {
    int number = static_cast<int>(to);
    readJson(from, number, place);
    to = static_cast<Enum>(number);
}
template <class Enum, std::enable_if_t<std::is_enum_v<Enum>, int> = 0>
void appendJson(JsonText& out, const Enum& value) {
    appendJson(out, static_cast<int>(value));
}

struct RecordReader {
    const Json& from;
    const JsonPlace& place;
    template <class Field>
    void operator()(std::string_view name, Field& field) {
        readJson(from[name], field, JsonPlace{&place, name});
    }
};
struct RecordWriter {
    JsonText& out;
    template <class Field>
    void operator()(std::string_view name, const Field& field) {
        out.appendName(name);
        appendJson(out, field);
    }
};

template <JsonRecord Record>
void readJson(const Json& from, Record& to, const JsonPlace& place) {
    if (from.isNull()) return;
    place.expect(from.kind() == Json::Kind::object, "an object");
    RecordReader reader{from, place};
    to.eachField(reader);
}
template <JsonRecord Record>
void appendJson(JsonText& out, const Record& value) {
    out.text += '{';
    RecordWriter writer{out};
    value.eachField(writer);
    out.text += '}';
}

template <class Item>
void readJson(const Json& from, std::vector<Item>& to, const JsonPlace& place) {
    if (from.isNull()) return;
    place.expect(from.kind() == Json::Kind::list, "a list");
    to.clear();
    to.reserve(from.size());
    for (int i = 0; i < from.size(); i++) {
        Item item{};
        readJson(from[i], item, JsonPlace{&place, {}, i});
        to.push_back(std::move(item));
    }
}
template <class Item>
void appendJson(JsonText& out, const std::vector<Item>& value) {
    out.text += '[';
    for (const Item& item : value) {
        if (out.text.back() != '[') out.text += ',';
        appendJson(out, item);
    }
    out.text += ']';
}

template <class Value>
void readJson(const Json& from, OrderedMap<Value>& to, const JsonPlace& place) {
    if (from.isNull()) return;
    place.expect(from.kind() == Json::Kind::object, "an object");
    to = {};
    for (int i = 0; i < from.size(); i++)
        readJson(from[i], to.addNew(from.keys()[i]), JsonPlace{&place, from.keys()[i]});
}
template <class Value>
void appendJson(JsonText& out, const OrderedMap<Value>& value) {
    out.text += '{';
    for (const auto& entry : value) {
        out.appendName(entry.key);
        appendJson(out, entry.value);
    }
    out.text += '}';
}

template <class Value>
void readJson(const Json& from, std::optional<Value>& to, const JsonPlace& place) {
    to.reset();
    if (!from.isNull()) readJson(from, to.emplace(), place);
}
template <class Value>
void appendJson(JsonText& out, const std::optional<Value>& value) {
    if (value) appendJson(out, *value);
    else out.text += "null";
}

template <class Record>
void readJson(const Json& from, ObjectOrText<Record>& to, const JsonPlace& place) {
    if (from.kind() == Json::Kind::text) to = {std::nullopt, from.asText()};
    else readJson(from, to.object, place);
}
template <class Record>
void appendJson(JsonText& out, const ObjectOrText<Record>& value) {
    if (value.object) appendJson(out, *value.object);
    else appendJson(out, value.text);
}

// ---- Texts and files

template <class Value>
Value fromJson(std::string_view text) {
    Value value{};
    readJson(Json::parse(text), value, JsonPlace());
    return value;
}

template <class Value>
std::string toJson(const Value& value) {
    JsonText out;
    appendJson(out, value);
    return std::move(out.text);
}

// A file of the app's own. A missing one gives the defaults; so does a damaged one, which is logged and put
// aside.
template <class Value>
Value readSave(const std::string& path) {
    try {
        std::string text = readText(path);
        return text.empty() ? Value{} : fromJson<Value>(text);
    } catch (const std::exception& error) {
        keepDamagedFile(path, error.what());
        return Value{};
    }
}
