#pragma once
// Typed data files: word lists, level tables, sets of pictures. Read once, shared, never changed.
//
//     struct Level { std::string name; int seconds = 60; RECORD(name, seconds) };
//     Data<std::vector<Level>> levels;       // a component's field; "levels: levels.data" in the scene
//     auto words = loadData<std::vector<std::string>>("words.data");   // or from code
#include <memory>
#include <typeindex>

#include "engine/world/fields.h"

template <class T>
using Data = std::shared_ptr<const T>;

namespace content {
using ReadData = std::shared_ptr<const void> (*)(const Node& root, ContentReader& reader);
std::shared_ptr<const void> load(const std::string& file, std::type_index type, ReadData read);
// A name without a folder means the file beside the one that it is written in.
std::string fileNamed(const Node& name, const ContentReader& reader);

template <class T>
std::shared_ptr<const void> readAs(const Node& root, ContentReader& reader) {
    auto data = std::make_shared<T>();
    FieldType<T>::read(*data, root, reader);
    return data;
}
}  // namespace content

// Throws ContentError when the file is missing or wrong.
template <class T>
Data<T> loadData(const std::string& file) {
    return std::static_pointer_cast<const T>(content::load(file, typeid(T), &content::readAs<T>));
}

template <class T>
struct FieldType<Data<T>> {
    static void read(Data<T>& field, const Node& node, ContentReader& reader) {
        field = loadData<T>(content::fileNamed(node, reader));
    }
    static void copy(Data<T>& to, const Data<T>& from, const CopyMap&) { to = from; }
};

// Everything that is wrong with a scene, template or data file, without opening it.
std::vector<std::string> checkContent(const std::string& file);
