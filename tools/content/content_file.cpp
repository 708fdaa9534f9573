/*
 * Reads YAML content files strictly and reports mistakes with file and line. readContentFile wraps
 * the top mapping in a Fields, whose getters check and convert one value each and give a default
 * or an empty result where a key may be missing. Every getter goes through take, which notes the
 * key as asked for. Calling finish after the last getter then turns any key that nobody asked for
 * into an error, so misspelt names don't pass unnoticed.
 */
#include "tools/content/content_file.h"

namespace {

// The parser counts lines from 0, editors from 1.
std::string place(const std::string& file, int line) { return file + ":" + std::to_string(line + 1) + ": "; }

}  // namespace

ContentError::ContentError(const std::string& file, const YAML::Node& at, const std::string& what)
    : std::runtime_error(place(file, at.Mark().line) + what) {}

Fields::Fields(const std::string& file, const YAML::Node& node) : file(file), node(node) {
    if (!node.IsMap()) throw error("expected \"name: value\" fields");
    std::set<std::string> keys;
    // A lookup by key would find only one of two equal keys, and the other would be lost without a
    // word.
    for (const auto& field : node)
        if (!keys.insert(field.first.Scalar()).second)
            throw ContentError(file, field.first, "\"" + field.first.Scalar() + "\" stands here twice");
}

ContentError Fields::error(const std::string& key, const std::string& what) const {
    // Points at the field itself, or at the whole mapping if the field is missing.
    return {file, node[key] ? node[key] : node, key + ": " + what};
}

// Doesn't count as asking: a key that is only tested here still fails in finish.
bool Fields::has(const std::string& key) const { return static_cast<bool>(node[key]); }

YAML::Node Fields::take(const std::string& key) {
    // Noted even if the key is missing, which does no harm, since finish goes through the keys
    // that exist.
    asked.insert(key);
    // The const lookup leaves the mapping alone, while the other kind can add an entry for a
    // missing key.
    const YAML::Node value = std::as_const(node)[key];
    // A key with nothing after its colon is a mistake, not a wish for the default.
    if (value && value.IsNull()) throw error(key, "is empty");
    return value;
}

float Fields::numberAt(const YAML::Node& value, const std::string& key) const {
    float number;
    // Decoding by hand instead of with as<float>() lets the error name the key and the line of the
    // very value, even inside a list.
    if (!value.IsScalar() || !YAML::convert<float>::decode(value, number))
        throw ContentError(file, value, key + ": expected a number");
    return number;
}

std::string Fields::text(const std::string& key, const std::string& otherwise) {
    const auto value = take(key);
    if (!value) return otherwise;
    if (!value.IsScalar()) throw error(key, "expected a text");
    return value.Scalar();
}

float Fields::number(const std::string& key, float otherwise) {
    const auto value = take(key);
    return value ? numberAt(value, key) : otherwise;
}

// Takes a single number as a list of one. A missing key and an empty list both give no numbers,
// which pair and sides answer with their defaults.
std::vector<float> Fields::numbers(const std::string& key) {
    const auto value = take(key);
    std::vector<float> numbers;
    if (value && value.IsSequence())
        for (const auto& part : value) numbers.push_back(numberAt(part, key));
    else if (value) numbers.push_back(numberAt(value, key));
    return numbers;
}

glm::vec2 Fields::pair(const std::string& key, glm::vec2 otherwise) {
    const auto n = numbers(key);
    if (n.empty()) return otherwise;
    if (n.size() > 2) throw error(key, "expected one or two numbers");
    // One number serves for both: 3 gives (3, 3), and [3, 5] gives (3, 5).
    return {n[0], n.back()};
}

glm::vec4 Fields::sides(const std::string& key, glm::vec4 otherwise) {
    const auto n = numbers(key);
    if (n.empty()) return otherwise;
    if (n.size() == 1) return glm::vec4(n[0]);
    if (n.size() != 4) throw error(key, "expected one number, or [left, bottom, right, top]");
    return {n[0], n[1], n[2], n[3]};
}

std::vector<glm::vec2> Fields::points(const std::string& key) {
    std::vector<glm::vec2> points;
    for (const auto& point : take(key)) {
        if (!point.IsSequence() || point.size() != 2)
            throw ContentError(file, point, key + ": expected points like [x, y]");
        points.emplace_back(numberAt(point[0], key), numberAt(point[1], key));
    }
    return points;
}

std::vector<std::string> Fields::texts(const std::string& key) {
    const auto value = take(key);
    if (!value) return {};
    if (value.IsScalar()) return {value.Scalar()};
    std::vector<std::string> texts;
    for (const auto& part : value) {
        if (!part.IsScalar()) throw ContentError(file, part, key + ": expected a text");
        texts.push_back(part.Scalar());
    }
    return texts;
}

std::vector<glm::vec4> Fields::colours(const std::string& key) {
    std::vector<glm::vec4> colours;
    for (const auto& digits : texts(key)) {
        // The check comes before the conversion, so stoul meets neither signs nor more than 32
        // bits.
        if ((digits.size() != 6 && digits.size() != 8) ||
            digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos)
            throw error(key, "\"" + digits + "\" is no colour like FFAB2E or FFAB2E80");
        // Six digits are opaque: FFAB2E becomes FFAB2EFF, that is 255, 171, 46 and 255, each
        // divided by 255 below.
        const auto value = std::stoul(digits.size() == 6 ? digits + "FF" : digits, nullptr, 16);
        colours.push_back(glm::vec4(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255) / 255.f);
    }
    return colours;
}

// The inner Fields keeps its own record of asked keys, so it needs its own finish.
Fields Fields::mapping(const std::string& key) {
    const auto value = take(key);
    if (!value) throw error("\"" + key + "\" is missing");
    return {file, value};
}

// A missing key gives an empty list, but each part that is there must be a mapping.
std::vector<Fields> Fields::list(const std::string& key) {
    const auto value = take(key);
    if (value && !value.IsSequence()) throw error(key, "expected a list");
    std::vector<Fields> list;
    for (const auto& part : value) list.emplace_back(file, part);
    return list;
}

// For mappings whose keys are free names. All of them count as asked for, so finish accepts them,
// and each value must be a mapping itself.
std::vector<std::pair<std::string, Fields>> Fields::entries() {
    std::vector<std::pair<std::string, Fields>> entries;
    for (const auto& field : node) {
        asked.insert(field.first.Scalar());
        entries.emplace_back(field.first.Scalar(), Fields(file, field.second));
    }
    return entries;
}

void Fields::finish() const {
    for (const auto& field : node)
        if (!asked.count(field.first.Scalar()))
            throw ContentError(file, field.first, "nothing is called \"" + field.first.Scalar() + "\" here");
}

// Only reading and parsing errors are reworded here; a ContentError from the Fields constructor
// already names its place and passes through. An empty file fails there, as it holds no mapping.
Fields readContentFile(const std::string& path) {
    try {
        return {path, YAML::LoadFile(path)};
    } catch (const YAML::BadFile&) {
        throw std::runtime_error(path + ": cannot be read");
    } catch (const YAML::ParserException& mistake) {
        throw std::runtime_error(place(path, mistake.mark.line) + mistake.msg);
    }
}
