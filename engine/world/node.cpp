#include "engine/world/node.h"

#include <yaml-cpp/eventhandler.h>
#include <yaml-cpp/yaml.h>

#include <sstream>

namespace {
constexpr std::string_view packedMark =
    "\x01"
    "content1";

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
        if (!open.empty() && open.back().node.isMap() && !open.back().hasKey) {
            Level& level = open.back();
            if (level.node.find(value)) fail(mark, "\"" + value + "\" stands here twice");
            level.key = value;
            level.hasKey = true;
            return;
        }
        Node node;
        node.kind = Node::Kind::text;
        node.quoted = tag == "!";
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
        level.node.entries.emplace_back(std::move(level.key), std::move(node));
        level.key.clear();
        level.hasKey = false;
    }

    const std::string& file;
    std::vector<Level> open;
};

void putNumber(std::string& out, uint32_t number) {
    for (; number >= 128; number >>= 7) out += char(number | 128);
    out += char(number);
}
void putText(std::string& out, const std::string& text) {
    putNumber(out, uint32_t(text.size()));
    out += text;
}
void pack(std::string& out, const Node& node) {
    out += char(int(node.kind) | (node.quoted ? 8 : 0));
    putNumber(out, uint32_t(node.line));
    if (node.isText()) return putText(out, node.text);
    putNumber(out, uint32_t(node.size()));
    for (auto& [key, value] : node.entries) {
        if (node.isMap()) putText(out, key);
        pack(out, value);
    }
}

struct Unpacker {
    std::string_view left;
    const std::string& file;

    char letter() {
        if (left.empty()) throw ContentError(file, 0, "the file is cut off");
        char c = left.front();
        left.remove_prefix(1);
        return c;
    }
    uint32_t number() {
        uint32_t value = 0;
        for (int shift = 0; shift < 32; shift += 7) {
            char c = letter();
            value |= uint32_t(c & 127) << shift;
            if (!(c & 128)) return value;
        }
        throw ContentError(file, 0, "the file is damaged");
    }
    std::string text() {
        uint32_t size = number();
        if (size > left.size()) throw ContentError(file, 0, "the file is cut off");
        std::string value(left.substr(0, size));
        left.remove_prefix(size);
        return value;
    }
    void node(Node& to, int depth = 0) {
        int head = letter();
        to.kind = Node::Kind(head & 3);
        to.quoted = head & 8;
        to.line = int(number());
        if (to.isText()) {
            to.text = text();
            return;
        }
        uint32_t count = number();
        if (count > left.size() || depth > 200) throw ContentError(file, 0, "the file is damaged");
        to.entries.resize(count);
        for (auto& [key, value] : to.entries) {
            if (to.isMap()) key = text();
            node(value, depth + 1);
        }
    }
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
    if (bytes.starts_with(packedMark)) {
        ContentFile file{name, {}};
        Unpacker unpacker{bytes.substr(packedMark.size()), name};
        unpacker.node(file.root);
        return file;
    }
    std::istringstream stream{std::string(bytes)};
    TreeBuilder builder(name);
    try {
        YAML::Parser parser(stream);
        if (!parser.HandleNextDocument(builder)) throw ContentError(name, 0, "the file is empty");
    } catch (const YAML::Exception& error) {
        throw ContentError(name, error.mark.line + 1, error.msg);
    }
    return {name, std::move(builder.root)};
}

std::string packContent(const ContentFile& file) {
    std::string out(packedMark);
    pack(out, file.root);
    return out;
}
