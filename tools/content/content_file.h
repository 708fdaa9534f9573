#pragma once

#include <yaml-cpp/yaml.h>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// A mistake in a content file, told as "file:line: what is wrong".
class ContentError : public std::runtime_error {
public:
    ContentError(const std::string& file, const YAML::Node& at, const std::string& what);
};

// One mapping of a content file. Every field is asked for by name; `finish` refuses what nobody asked for.
class Fields {
public:
    Fields(const std::string& file, const YAML::Node& node);

    bool has(const std::string& key) const;
    std::string text(const std::string& key, const std::string& otherwise = "");
    float number(const std::string& key, float otherwise);
    glm::vec2 pair(const std::string& key, glm::vec2 otherwise);  // [x, y], or one number for both
    glm::vec4 sides(const std::string& key,
                    glm::vec4 otherwise);                // [left, bottom, right, top], or one number
    std::vector<float> numbers(const std::string& key);  // one number counts as a list of one
    std::vector<glm::vec2> points(const std::string& key);
    std::vector<glm::vec4> colours(const std::string& key);  // RRGGBB or RRGGBBAA, one or a list
    std::vector<std::string> texts(const std::string& key);
    Fields mapping(const std::string& key);
    std::vector<Fields> list(const std::string& key);
    std::vector<std::pair<std::string, Fields>> entries();  // each field is a mapping of its own
    void finish() const;

    ContentError error(const std::string& what) const { return {file, node, what}; }
    ContentError error(const std::string& key, const std::string& what) const;

private:
    YAML::Node take(const std::string& key);
    float numberAt(const YAML::Node& value, const std::string& key) const;

    std::string file;
    YAML::Node node;
    std::set<std::string> asked;
};

Fields readContentFile(const std::string& path);
