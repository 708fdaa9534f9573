#pragma once
#include "engine/world/project_files.h"

// Everything that is wrong with the project's scenes, templates, clips and data files, and every name of a
// picture, sound or file in its code that leads nowhere.
std::vector<std::string> checkProject(const ProjectFiles& files, const std::string& root);
