#include <gtest/gtest.h>

#include "engine/world/content.h"
#include "engine/world/test_world.h"

#define KEEPER_IN(space)               \
    namespace space {                  \
    struct Warden : Component {        \
        Ref<Warden> friendly;          \
        Signal<> called;               \
        void call() {}                 \
        FIELDS(friendly, called, call) \
    };                                 \
    }
KEEPER_IN(zoo)
KEEPER_IN(zoo::lions)
KEEPER_IN(farm::hens)

namespace {
struct OneFile : TextSource {
    OneFile(std::string folder, const std::string& text)
        : TextSource({{"Pen.scene", text}}), folder(folder) {}
    std::string folderOf(const std::string&) override { return folder; }
    std::string folder;
};

TEST(ClassNames, ABareNameMeansTheNearestClass) {
    const std::string scene = "objects: [Pen: {Warden: {friendly: Pen, called: Warden.call()}}]";
    for (auto [folder, wanted] : {std::pair{"games/zoo/lions", zoo::lions::Warden().classInfo().fullName},
                                  {"games/zoo/seals", zoo::Warden().classInfo().fullName},
                                  {"shell/farm/hens", farm::hens::Warden().classInfo().fullName}}) {
        auto source = addContentSource(std::make_shared<OneFile>(folder, scene));
        loadScene("Pen");
        runFrame(0, false);
        EXPECT_EQ(findObject("Pen")->components().at(0)->classInfo().fullName, wanted);
        endWorld();
    }
    auto source = addContentSource(std::make_shared<OneFile>("games/farm/cows", scene));
    auto problems = checkContent("Pen.scene");
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find("Warden could be"), std::string::npos);
}
}  // namespace
