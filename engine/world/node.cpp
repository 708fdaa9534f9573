/*
 * Turns the events of the YAML parser into a tree of Nodes. Every list or map that is still open
 * has a Level on a stack; when it closes, it moves into the one below, and the last becomes the
 * root. For "a: [1, 2]", "a" becomes the waiting key, the list collects two entries without names
 * and then lands in the map under "a". Whatever is wrong leaves as a ContentError.
 */
#include "engine/world/node.h"

#include <yaml-cpp/eventhandler.h>
#include <yaml-cpp/yaml.h>

#include <sstream>

namespace {
// Builds the tree while the parser reads. Keys and values of a map come one after the other.
class TreeBuilder : public YAML::EventHandler {
public:
    explicit TreeBuilder(const std::string& file) : file(file) {}
    Node root;

    void OnDocumentStart(const YAML::Mark&) override {}
    void OnDocumentEnd() override {}
    void OnNull(const YAML::Mark& mark, YAML::anchor_t) override {
        fail(mark, open.empty()         ? "the file is empty"
                   : open.back().hasKey ? "\"" + open.back().key + "\" has no value"
                                        : "an empty item");
    }
    void OnAlias(const YAML::Mark& mark, YAML::anchor_t) override { fail(mark, "aliases are not supported"); }
    void OnScalar(const YAML::Mark& mark, const std::string& tag, YAML::anchor_t,
                  const std::string& value) override {
        // In a map without a waiting key this text is the key itself. It gets its entry only once
        // the value is complete.
        if (!open.empty() && open.back().node.isMap() && !open.back().hasKey) {
            Level& level = open.back();
            if (level.node.find(value)) fail(mark, "\"" + value + "\" stands here twice");
            level.key = value;
            level.hasKey = true;
            return;
        }
        Node node;
        node.kind = Node::Kind::text;
        // The parser gives the tag "!" to quoted texts without a tag of their own and "?" to plain
        // ones.
        node.quoted = tag == "!";
        // The parser counts lines from 0, messages from 1.
        node.line = mark.line + 1;
        node.text = value;
        add(std::move(node));
    }
    void OnSequenceStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t,
                         YAML::EmitterStyle::value) override {
        begin(Node::Kind::list, mark);
    }
    void OnSequenceEnd() override { end(); }
    void OnMapStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t,
                    YAML::EmitterStyle::value) override {
        begin(Node::Kind::map, mark);
    }
    void OnMapEnd() override { end(); }

private:
    struct Level {
        Node node;
        std::string key{};
        bool hasKey = false;
    };

    [[noreturn]] void fail(const YAML::Mark& mark, const std::string& reason) {
        throw ContentError(file, mark.line + 1, reason);
    }
    void begin(Node::Kind kind, const YAML::Mark& mark) {
        // A list or map can't serve as a key.
        if (!open.empty() && open.back().node.isMap() && !open.back().hasKey)
            fail(mark, "a name is missing here");
        Node node;
        node.kind = kind;
        node.line = mark.line + 1;
        open.push_back({std::move(node)});
    }
    void end() {
        Node done = std::move(open.back().node);
        open.pop_back();
        add(std::move(done));
    }
    void add(Node node) {
        if (open.empty()) {
            root = std::move(node);
            return;
        }
        Level& level = open.back();
        // In a list the key was never set, so the entry's name is empty.
        level.node.entries.emplace_back(std::move(level.key), std::move(node));
        level.key.clear();
        // Makes the next text in a map a key again.
        level.hasKey = false;
    }

    const std::string& file;
    std::vector<Level> open;
};
}  // namespace

const Node* Node::find(std::string_view key) const {
    if (isMap())
        for (auto& [name, value] : entries)
            if (name == key) return &value;
    return nullptr;
}

ContentError::ContentError(const std::string& file, int line, const std::string& reason)
    : runtime_error(file + (line ? ":" + std::to_string(line) : "") + ": " + reason) {}

ContentFile readContent(const std::string& name, std::string_view bytes) {
    std::istringstream stream{std::string(bytes)};
    TreeBuilder builder(name);
    try {
        YAML::Parser parser(stream);
        if (!parser.HandleNextDocument(builder)) throw ContentError(name, 0, "the file is empty");
    } catch (const YAML::Exception& error) {
        // A ContentError from the builder is no YAML::Exception and passes by this with its own
        // line.
        throw ContentError(name, error.mark.line + 1, error.msg);
    }
    return {name, std::move(builder.root)};
}
