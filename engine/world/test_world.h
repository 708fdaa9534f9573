#pragma once
// For tests: content files from texts, and frames on a virtual clock.
#include <map>

#include "engine/world/pch.h"

class TextSource : public ContentSource {
public:
    explicit TextSource(std::map<std::string, std::string> files) : files(std::move(files)) {}
    std::optional<std::string> read(const std::string& file) override {
        auto found = files.find(file);
        return found == files.end() ? std::nullopt : std::optional(found->second);
    }
    std::map<std::string, std::string> files;
};

inline void runSeconds(double seconds, double frame = 1.0 / 60) {
    for (double left = seconds; left > 1e-9; left -= frame) runFrame(frame, false);
}

// Opens a scene of which only the list of objects is given.
inline void openScene(const std::string& objects, std::map<std::string, std::string> files = {}) {
    static std::shared_ptr<void> source;
    files["Test.scene"] = "objects:\n" + objects;
    source = addContentSource(std::make_shared<TextSource>(std::move(files)));
    loadScene("Test");
    runFrame(0, false);
}
