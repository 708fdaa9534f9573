#pragma once
// A content file (scene, template, data) after reading: texts, lists and maps, each with its line.
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Node {
public:
    enum class Kind : unsigned char { none, text, list, map };
    struct Entry;

    Kind kind = Kind::none;
    bool quoted = false;  // a quoted text is never a number, a name or a parameter
    short scope = 0;      // the file use that this value was written for; its names are looked up there
    int line = 0;
    std::string text;
    std::vector<Entry> entries;  // of a map in written order; of a list with empty names

    bool isText() const { return kind == Kind::text; }
    bool isList() const { return kind == Kind::list; }
    bool isMap() const { return kind == Kind::map; }
    const Node* find(std::string_view key) const;
    size_t size() const;
    const Node& operator[](size_t index) const;
};

struct Node::Entry {
    Entry() = default;
    Entry(std::string key, Node value) : first(std::move(key)), second(std::move(value)) {}
    std::string first;
    Node second;
};
inline size_t Node::size() const { return entries.size(); }
inline const Node& Node::operator[](size_t index) const { return entries.at(index).second; }

// What is wrong with a content file: "games/x/Y.scene:12: unknown component Sprit".
struct ContentError : std::runtime_error {
    ContentError(const std::string& file, int line, const std::string& reason);
    using runtime_error::runtime_error;
};

struct ContentFile {
    std::string name;  // for messages
    Node root;
    std::string folder;  // in the project, where its source knows that
};

// Reads YAML. Refuses duplicate keys and empty values.
ContentFile readContent(const std::string& name, std::string_view bytes);
