#pragma once
// Scenes, templates and data straight from the source folders: what was just written is there at the next
// start, without a package.
#include "engine/world/world.h"

class ProjectFiles : public ContentSource {
public:
    explicit ProjectFiles(const std::string& root);

    // By the end of the path: "StarTap.scene", "ui/toast.template", "star_tap/levels.data". Throws when
    // several files end like that.
    std::optional<std::string> read(const std::string& file) override;
    std::string folderOf(const std::string& file) override;

    std::vector<std::string> files() const;  // paths from the root, sorted

private:
    std::optional<std::string> pathOf(const std::string& file) const;

    std::string root;
    std::multimap<std::string, std::string> paths;  // by file name
};
