/*
 * Checks the package builder and the copying of files on board against a small project that each
 * test writes into a new folder of its own. The fixture lays down two games and their made
 * pictures; a test changes some files, builds, and reads a package back through its version file.
 * Builds within one test share output and stamps, so their order matters: the first one packs both
 * games, later ones only what has changed.
 */
#include "tools/packages/package_builder.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/net/package_list.h"

class PackageBuilderTest : public ::testing::Test {
protected:
    PackageBuilderTest() {
        // StarTapVR has a row but no scene file, and the tests expect it neither in the package
        // nor in the joined table. This table starts with a heading row while the chess one starts
        // with its scene at once; both forms must be read.
        write("games/reaction/star_tap/scenes.tsv",
              "key\tdisplay\tkind\tpackage\tmusic\n"
              "StarTap\t点星星\tAmblyopia\tStarTap\t1\n"
              "StarTapVR\t点星星VR\tAmblyopia\tStarTap\t0\n");
        write("games/reaction/star_tap/StarTap.scene", "objects: [Sprite: {picture: emoji/star}]");
        write("games/reaction/star_tap/levels.data", "1 2 3");
        // Both names have a picture, but only icon/anchor is expected in the package: shape/panel
        // must stay out, even with an entry in the index.
        write("games/reaction/star_tap/star_tap.cpp", R"(show("icon/anchor"); show("shape/panel");)");
        write("games/reaction/star_tap/pictures/rocket.yaml", "rocket: {}");
        write("games/board/chess/scenes.tsv", "Chess\t象棋\tFusedVision\tChess\t1\n");
        write("games/board/chess/Chess.scene", "objects: []");
        for (const char* picture : {"emoji/star.webp", "emoji/moon.webp", "icon/anchor.png",
                                    "shape/panel.png", "star_tap/rocket.png"})
            write(std::string("build/content/pictures/") + picture, picture);
        write("build/content/pictures.json", R"({"star_tap/rocket": {"size": [8, 8]}, "shape/panel": {}})");
    }
    ~PackageBuilderTest() override { deleteFile(root); }

    void write(const std::string& file, const std::string& text) { writeFile(root + "/" + file, text); }
    std::vector<std::string> build() {
        return buildPackages({root, root + "/build/content", root + "/out", root + "/stamps"});
    }
    // The version file holds the name of the current list, and each file lies under its hash, so
    // the way to a file is version, list, hash.
    std::vector<std::string> filesOf(const std::string& package) {
        std::string folder = root + "/out/" + package + "/";
        std::vector<std::string> paths;
        for (const PackageFile& file :
             fromJson<PackageList>(readText(folder + readText(folder + "version") + ".json")).files) {
            paths.push_back(file.path);
            EXPECT_EQ(int64_t(fileSize(folder + file.hash)), file.size);
        }
        return paths;
    }

    // Set before the constructor's body runs, which already writes below it.
    std::string root = newFolder("builder_test");
};

TEST_F(PackageBuilderTest, PacksWhatAGameNames) {
    EXPECT_EQ(build(), (std::vector<std::string>{"Chess", "StarTap"}));
    EXPECT_EQ(filesOf("StarTap"),
              (std::vector<std::string>{"Assets/Scenes/Amblyopia/StarTap.scene",
                                        "games/reaction/star_tap/levels.data", "pictures/emoji/star.webp",
                                        "pictures/icon/anchor.png", "pictures/star_tap/rocket.png",
                                        "pictures.json"}));
    EXPECT_EQ(
        joinedSceneTable(root),
        R"({"Configs":[{"ChinaSceneName":"象棋","SceneName":"Chess","PackageName":"Chess",)"
        R"("SceneFilePath":"Chess.scene","SubcontractingName":"","type":4,"IsPlayGameMusic":true,"IsScreen":false},)"
        R"({"ChinaSceneName":"点星星","SceneName":"StarTap","PackageName":"StarTap",)"
        R"("SceneFilePath":"StarTap.scene","SubcontractingName":"","type":0,"IsPlayGameMusic":true,"IsScreen":false}]})");
}

TEST_F(PackageBuilderTest, TakesAlongTheFoldersThatAGameStandsOnButNotWhatIsOnBoard) {
    write("games/board/chess/Chess.scene", "objects: [Board: {use: skeleton/board}, Hand: {use: kit/hand}]");
    write("games/board/timer.template", "Image: {picture: emoji/moon}");
    write("games/board/skeleton/board.template", "{}");
    // The name is put together at run time, so only its start, star_tap/, can be found in the
    // code. The rocket of that collection has to come along, but not the scene of the star_tap
    // game.
    write("games/board/skeleton/board.cpp", R"(findPicture("star_tap/" + name);)");
    write("games/board/gomoku/stone.template", "{}");
    write("games/kit/hand.template", "{}");
    build();
    EXPECT_THAT(
        filesOf("Chess"),
        testing::IsSupersetOf({"games/board/timer.template", "pictures/emoji/moon.webp",
                               "games/board/skeleton/board.template", "pictures/star_tap/rocket.png"}));
    for (const char* foreign : {"stone", "hand", "StarTap.scene"})
        EXPECT_THAT(filesOf("Chess"), testing::Each(testing::Not(testing::HasSubstr(foreign))));

    // A leftover in the target: the exact list below holds only if copying also clears what the
    // project doesn't have.
    write("board/games/kit/old.template", "{}");
    copyFilesOnBoard(root, root + "/board");
    EXPECT_EQ(listFiles(root + "/board/games/kit"), std::vector<std::string>{"hand.template"});
    EXPECT_FALSE(fileExists(root + "/board/games/board"));
}

TEST_F(PackageBuilderTest, RebuildsOnlyWhatChanged) {
    build();
    EXPECT_TRUE(build().empty());
    std::string before = readText(root + "/out/StarTap/version");
    write("games/reaction/star_tap/levels.data", "1 2 3 4");
    EXPECT_EQ(build(), std::vector<std::string>{"StarTap"});
    EXPECT_NE(readText(root + "/out/StarTap/version"), before);
}

TEST_F(PackageBuilderTest, TellsMistakes) {
    write("games/board/chess/Ches.scene", "objects: []");
    EXPECT_THROW(build(), std::runtime_error);
    // The first mistake must go, or the build might stop at it again and never reach the unknown
    // kind.
    deleteFile(root + "/games/board/chess/Ches.scene");
    write("games/board/chess/scenes.tsv", "Chess\t象棋\tFused\tChess\t1\n");
    try {
        build();
        FAIL();
    } catch (const std::runtime_error& mistake) {
        EXPECT_NE(std::string(mistake.what()).find("chess/scenes.tsv:1: unknown kind Fused"),
                  std::string::npos);
    }
}
