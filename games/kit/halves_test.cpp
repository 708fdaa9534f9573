#include "games/kit/halves.h"

#include "engine/draw/model.h"
#include "games/kit/game_test.h"

namespace {
using HalvesTest = GameTest;

// By the solids between each triangle and the origin, which add up to nonsense while there is a hole.
float volumeOf(const MeshShape& shape) {
    float sum = 0;
    for (size_t i = 0; i + 2 < shape.triangles.size(); i += 3) {
        const auto corner = [&](size_t k) { return shape.corners[shape.triangles[i + k]]; };
        sum += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
    }
    return sum;
}

TEST(PartBeyond, AddsUpToTheWholeAndIsClosed) {
    MeshShape fruit = sphereShape(Vec3(2));
    fruit.add(boxShape({0.4f, 0.4f, 0.4f}, 0.05f), glm::translate(Mat4(1), Vec3(0.1f, 1.5f, 0)));
    for (Vec3 normal : {Vec3(1, 0, 0), Vec3(0.6f, 0.8f, 0), Vec3(0, 0, -1)}) {
        const Vec3 through(0.15f, 0.1f, 0);
        const MeshShape one = partBeyond(fruit, through, normal, Color::white);
        const MeshShape other = partBeyond(fruit, through, -normal, Color::white);
        EXPECT_GT(one.triangles.size(), 100u);
        EXPECT_NEAR(volumeOf(one) + volumeOf(other), volumeOf(fruit), 0.001f);
        // Moved, a shape with a hole would have another volume.
        MeshShape moved;
        moved.add(one, glm::translate(Mat4(1), Vec3(5, -3, 2)));
        EXPECT_NEAR(volumeOf(moved), volumeOf(one), 0.01f);
    }
}

TEST_F(HalvesTest, FlyApartAcrossTheBladesWayAndVanish) {
    openScene(R"(
  - Camera: {at: [0, 0, -10], Camera: {}}
  - Roll: {at: [2, 1], scale: 2, Sprite: {picture: emoji/sushi}, children: [{Leaf: {at: [0, 1], Sprite: {picture: emoji/herb}}}]}
  - Melon: {at: [-3, 0], Model: {mesh: [{sphere: 2}], material: {color: 3F9F4A}}}
)");
    for (const char* name : {"Roll", "Melon"}) {
        const Ref<Object> thing = findObject(name);
        auto [left, right] = cutInTwo(*thing, {.along = {0, 3}});
        EXPECT_LT(left->object().position().x, right->object().position().x);
        EXPECT_NEAR(boundsOf(left->object()).center().y, boundsOf(*thing).center().y, 0.01f);
        for (Ref<Half> half : {left, right}) half->fly({.speed = 3, .gravity = 0, .seconds = 1});
        const float apart = right->object().position().x - left->object().position().x;
        runSeconds(0.5);
        EXPECT_NEAR(right->object().position().x - left->object().position().x, apart + 3, 0.2f);
        runSeconds(0.6);
        EXPECT_FALSE(left || right);
    }
}
}  // namespace
