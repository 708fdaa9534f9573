#pragma once
// For the tools that play one scene without the app around it.
#include <filesystem>

#include "engine/base/folders.h"
#include "engine/world/world.h"

// While it lives the clock is virtual, no server is needed, and nothing is seen that another run has stored.
class Stage {
public:
    Stage();
    ~Stage();

private:
    std::string data;
};

// From now on the app server takes requests and never answers: a screen that asks it just waits, where a
// refusal would be an error or not, by how fast the machine is.
void silenceServer();

// Fetches the scene's package and opens it from there. What the package lacks is logged as an error.
void loadFromPackage(const std::string& scene);

// A scene that stands outside the app's folders, like the samples of the engine.
class SingleFile : public ContentSource {
public:
    explicit SingleFile(std::filesystem::path path) : path(std::move(path)) {}
    std::optional<std::string> read(const std::string& file) override;

private:
    std::filesystem::path path;
};
