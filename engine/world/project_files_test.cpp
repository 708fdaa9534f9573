/*
 * Writes three small games to a new folder and checks that names used inside a content file are
 * resolved next to that file.
 */
#include "engine/world/project_files.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/draw/model.h"
#include "engine/world/content.h"

TEST(ProjectFiles, ABareNameMeansTheFileBesideTheNamingOne) {
    std::string root = newFolder("project_files");
    // Both pairs and snap have a card and a face, so the bare names alone would be ambiguous. Lent
    // goes from pairs to snap's deck, whose card and face must then be snap's.
    for (auto [file, text] : {
             std::pair{"pairs/Pairs.scene", "objects: [Mine: {use: card}, Lent: {use: snap/deck}]"},
             {"pairs/card.template", "{tag: pairs, Model: {material: face}}"},
             {"pairs/face.material", "color: FF0000"},
             {"snap/deck.template", "use: card"},
             {"snap/card.template", "{tag: snap, Model: {material: face}}"},
             {"snap/face.material", "color: 0000FF"},
             {"bare/Bare.scene", "objects: [Mine: {use: deck}]"},
         })
        writeFile(root + "/games/cards/" + file, text);
    auto source = addContentSource(std::make_shared<ProjectFiles>(root));
    loadScene("Pairs");
    runFrame(0, false);
    EXPECT_EQ(findObject("Mine")->tag, "pairs");
    EXPECT_EQ(findObject("Mine")->get<Model>()->material->color, Color::red);
    EXPECT_EQ(findObject("Lent")->tag, "snap");
    EXPECT_EQ(findObject("Lent")->get<Model>()->material->color, Color::blue);
    // The only deck lies in snap, so the bare scene must report one problem instead of borrowing
    // it.
    EXPECT_EQ(checkContent("Bare.scene").size(), 1u) << "never another game's";
    endWorld();
    deleteFile(root);
}
