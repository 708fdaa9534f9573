#include "app/check.h"

#include <gmock/gmock.h>

#include "engine/base/files.h"
#include "engine/base/folders.h"

namespace jump::frog {
struct Leaper : Component {
    Ref<Object> pond, mother, moon;
    FIELDS(pond, mother, moon)
};
}  // namespace jump::frog

TEST(SceneCheck, FindsMistakesInWhatOnlyCodeNames) {
    const std::string root = newFolder("check");
    const std::string game = root + "/games/jump/frog/";
    for (const char* part : {"/host", "/shell"}) createFolder(root + part);
    writeFile(game + "hop.clip", "move: {Body/at: {0: [0, 0], 1: [0, 1]}}");
    writeFile(game + "sit.clip", "move: {Body/at: {0: [0, 0]}}\nlop: true");
    writeFile(game + "frog.h", "#include \"engine/draw/animator.h\"");
    writeFile(game + "frog.cpp",
              R"(player->play("hop"), player->play("frog/hop"), show("emoji/frog", "fx/win");
        player->play("hopp");
        show("emoji/forg");
        loadData<Level>("level.data");
        show("emoji/keycap-" + digit, "Body/Leg", "image/png");  // and no "emoji/toad")");
    {
        auto files = std::make_shared<ProjectFiles>(root);
        auto source = addContentSource(files);
        using testing::HasSubstr;
        EXPECT_THAT(
            checkProject(*files, root),
            testing::ElementsAre(HasSubstr("sit.clip:2"), HasSubstr("frog.cpp:2: nothing is called \"hopp\""),
                                 HasSubstr("frog.cpp:3"), HasSubstr("frog.cpp:4")));
    }
    deleteFile(root);
}

TEST(SceneCheck, FindsObjectsThatTheCodeNeedsAndNoSceneNames) {
    const std::string root = newFolder("refs");
    const std::string game = root + "/games/jump/frog/";
    for (const char* part : {"/host", "/shell"}) createFolder(root + part);
    writeFile(game + "frog.cpp",
              "void Leaper::frame() { pond->move(way), moon->move(way); if (mother) *mother; }");
    writeFile(game + "Frog.scene", "objects:\n  - Frog: {Leaper: {}}");
    writeFile(game + "FrogAtNight.scene", "objects:\n  - Frog: {Leaper: {moon: Frog}}");
    {
        auto files = std::make_shared<ProjectFiles>(root);
        auto source = addContentSource(files);
        EXPECT_THAT(checkProject(*files, root),
                    testing::ElementsAre(testing::HasSubstr("Frog needs its field pond")));
    }
    deleteFile(root);
}

TEST(SceneCheck, AsksEveryGameHowItIsPlayed) {
    const std::string root = newFolder("covers");
    for (const char* part : {"/host", "/shell"}) createFolder(root + part);
    for (std::string scene : {"frog/Frog", "frog/FrogRed", "toad/Toad"})
        writeFile(root + "/games/jump/" + scene + ".scene", "objects: []");
    writeFile(root + "/games/jump/frog/scenes.tsv", "key\tname\nFrog\t蛙\nFrogRed\t蛙\n");
    writeFile(root + "/games/jump/frog/covers.data", "- hint: 跳\n- scenes: [FrogRed, Forg]\n  seed: 2");
    writeFile(root + "/games/jump/toad/scenes.tsv", "key\tname\nToad\t蟾\n");
    {
        auto files = std::make_shared<ProjectFiles>(root);
        auto source = addContentSource(files);
        using testing::EndsWith;
        EXPECT_THAT(checkProject(*files, root),
                    testing::UnorderedElementsAre(EndsWith("no scene \"Forg\""), EndsWith("play FrogRed"),
                                                  EndsWith("play Toad")));
    }
    deleteFile(root);
}
