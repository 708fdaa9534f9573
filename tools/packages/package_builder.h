#pragma once
// Turns the folders of games and screens into content packages, as the content server serves them.
//
// A folder with a scenes.tsv is a game or a screen. Its rows say which scenes it has and which package each
// belongs to: key, display name, kind, package, game music (1 or 0). A package holds
//   Assets/Scenes/<kind>/<key>.scene      the scenes
//   games/<family>/<game>/levels.data     every other file that isn't code
//   pictures/<game>/..., sounds/<game>/...
//   pictures/emoji/star.webp              those of the collections that its files and code name
//   pictures.json, sounds.json            what the content index knows about them
// and, but for the scenes, the same of its family's folder and of every other folder that these name or
// include. What is on board stays out.
#include <string>
#include <vector>

struct PackageBuild {
    std::string root;     // the project's folder
    std::string content;  // made pictures and sounds, with their indexes
    std::string output;   // one folder for each package
    std::string stamps;   // what each package was made of, to leave it alone next time
};

// Answers the names of the packages that changed. Mistakes throw "file:line: what is wrong".
std::vector<std::string> buildPackages(const PackageBuild& build);

// Keeps a copy of the templates and data that the app has on board: those of content/, host/ and the kit.
void copyFilesOnBoard(const std::string& root, const std::string& target);

// The one table of all scenes, in the form in which the app reads it.
std::string joinedSceneTable(const std::string& root);
