// Reading single values.
#include <charconv>
#include <cmath>

#include "engine/base/curves.h"
#include "engine/world/fields.h"

namespace {
std::optional<double> toNumber(const Node& node) {
    const std::string& text = node.text;
    if (!node.isText() || node.quoted || text.empty()) return {};
    const char* begin = text.data() + (text[0] == '+');
    double number = 0;
    auto [end, error] = std::from_chars(begin, text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

std::string shown(const Node& node) {
    return node.isText() ? "\"" + node.text + "\"" : node.isList() ? "a list" : "a group of fields";
}
}  // namespace

void ContentReader::fail(const Node& at, const std::string& reason) const {
    throw ContentError(fileOf(at), at.line, reason);
}

void ContentReader::failUnknownKey(const Node& node, const std::vector<std::string_view>& known) const {
    for (auto& [key, value] : node.entries) {
        if (std::find(known.begin(), known.end(), key) != known.end()) continue;
        std::string names;
        for (std::string_view name : known) names += (names.empty() ? "" : ", ") + std::string(name);
        fail(value, "unknown field " + key + "; there are: " + names);
    }
    fail(node, "unknown field");
}

bool ContentReader::readBool(const Node& node) const {
    if (!node.quoted && node.text == "true") return true;
    if (!node.quoted && node.text == "false") return false;
    fail(node, "expected true or false, not " + shown(node));
}

double ContentReader::readNumber(const Node& node) const {
    if (auto number = toNumber(node)) return *number;
    fail(node, "expected a number, not " + shown(node));
}

int ContentReader::readInt(const Node& node) const {
    double number = readNumber(node);
    if (number != std::floor(number) || std::abs(number) > 2147483647.0)
        fail(node, "expected a whole number, not " + node.text);
    return int(number);
}

const std::string& ContentReader::readText(const Node& node) const {
    if (!node.isText()) fail(node, "expected a text, not " + shown(node));
    return node.text;
}

void ContentReader::readNumbers(const Node& node, float* numbers, int least, int most) const {
    if (!node.isList() || int(node.size()) < least || int(node.size()) > most)
        fail(node, "expected " + std::to_string(least) + (most > least ? " to " + std::to_string(most) : "") +
                       " numbers in [ ], not " + shown(node));
    for (size_t i = 0; i < node.size(); i++) numbers[i] = float(readNumber(node[i]));
}

int ContentReader::readName(const Node& node, const std::string_view* names, int count) const {
    std::string all;
    for (int i = 0; i < count; i++) {
        if (names[i].empty()) continue;
        if (names[i] == node.text) return i;
        all += (all.empty() ? "" : ", ") + std::string(names[i]);
    }
    fail(node, "expected one of " + all + ", not " + shown(node));
}

Value ContentReader::readValue(const Node& node) {
    if (auto number = toNumber(node)) {
        if (*number == std::floor(*number) && node.text.find('.') == node.text.npos) return int(*number);
        return float(*number);
    }
    if (!node.quoted && (node.text == "true" || node.text == "false")) return node.text == "true";
    return readText(node);
}

void FieldType<Color>::read(Color& field, const Node& node, ContentReader& reader) {
    if (node.isList()) {
        field.a = 1;
        reader.readNumbers(node, &field.r, 3, 4);
        return;
    }
    auto color = parseColor(node.text);
    if (!color || !node.isText()) reader.fail(node, "expected a colour such as 8FD8FF, not " + shown(node));
    field = *color;
}

void FieldType<KeyCurve>::read(KeyCurve& curve, const Node& node, ContentReader& reader) {
    curve.keys.clear();
    if (!node.isList()) reader.fail(node, "expected keys [time, value, slope in, slope out]");
    for (auto& [name, key] : node.entries) {
        float numbers[4] = {};
        reader.readNumbers(key, numbers, 2, 4);
        curve.keys.push_back({numbers[0], numbers[1], numbers[2], key.size() == 3 ? numbers[2] : numbers[3]});
    }
}

void FieldType<Gradient>::read(Gradient& gradient, const Node& node, ContentReader& reader) {
    gradient.keys.clear();
    if (!node.isList()) reader.fail(node, "expected keys [place, colour]");
    for (auto& [name, key] : node.entries) {
        if (!key.isList() || key.size() != 2) reader.fail(key, "expected [place, colour]");
        Gradient::Key made;
        made.place = float(reader.readNumber(key[0]));
        FieldType<Color>::read(made.color, key[1], reader);
        gradient.keys.push_back(made);
    }
}
