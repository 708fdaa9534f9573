// package_tool ROOT CONTENT PACKAGES VERSION: makes the content packages, the scene table and the files on
// board.
#include <cstdio>
#include <exception>

#include "engine/base/files.h"
#include "tools/packages/package_builder.h"

// Brings the scene table up to date, then the packages, then the files on board. The table is
// written only when its text differs, so an unchanged one keeps its file time. The version loses
// its dots for the folder names: 1.2.3 becomes 123. A mistake on the way ends with code 1, wrong
// arguments with 2.
int main(int count, char** words) {
    if (count != 5) return std::fprintf(stderr, "usage: package_tool ROOT CONTENT PACKAGES VERSION\n"), 2;
    std::string root = words[1], content = words[2], packages = words[3], version = words[4];
    std::erase(version, '.');
    try {
        std::string table = content + "/DataAssets/NativeSceneConfig.json", scenes = joinedSceneTable(root);
        if (readText(table) != scenes) writeFile(table, scenes);
        std::string output = packages + "/VistaCoachPlus/Parcelia/Android/" + version;
        for (const std::string& name :
             buildPackages({root, content, output, packages + "/stamps/" + version}))
            std::printf("Packed %s\n", name.c_str());
        copyFilesOnBoard(root, content + "/files");
    } catch (const std::exception& mistake) {
        return std::fprintf(stderr, "%s\n", mistake.what()), 1;
    }
}
