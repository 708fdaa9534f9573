#pragma once
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/world/project_files.h"

// The templates and data that the app has on board. Games and screens are not among them: they come in
// packages.
inline std::shared_ptr<void> addOwnFiles() {
    return addContentSource(std::make_shared<ProjectFiles>(contentFolder() + "/files"));
}

// A developer may begin with any scene; that one is then read from the checkout.
inline std::shared_ptr<void> addFilesFor(const std::string& firstScene) {
    auto files = addOwnFiles();
    if (installed() || sceneExists(firstScene)) return files;
    return addContentSource(std::make_shared<ProjectFiles>(sourceFolder()));
}
