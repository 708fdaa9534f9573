#include "games/kit/figure.h"

#include "engine/draw/model.h"
#include "games/kit/game_test.h"

class FigureTest : public GameTest {
protected:
    static Ref<Figure> make() { return copy(loadTemplate("models/figure"))->get<Figure>(); }
    static Ref<Model> head(const Ref<Figure>& figure) {
        return figure->object().find("Hips/Head")->get<Model>();
    }
};

TEST_F(FigureTest, ACrowdSharesItsMeshesButNotItsColours) {
    constexpr size_t mostTriangles = 2200;  // sixty of them still draw without a graphics card
    Ref<Figure> one = make(), other = make();
    one->crowd = other->crowd = true;
    one->setColor(Color::hex(0xFF0000));
    for (const std::string& animal : Figure::animals()) {
        one->setAnimal(animal);
        other->setAnimal(animal);
        EXPECT_EQ(head(one)->mesh, head(other)->mesh);
        EXPECT_EQ(head(one)->material->color, Color::hex(0xFF0000));
        EXPECT_NE(head(other)->material->color, Color::hex(0xFF0000));
        size_t triangles = 0;
        for (Ref<Model>& part : one->object().getAllBelow<Model>())
            triangles += part->mesh.shape().triangles.size() / 3;
        EXPECT_LT(triangles, mostTriangles) << animal;
    }
}

TEST_F(FigureTest, APoseGoesOnWhenItIsAskedForAgainAndLeavesNothingBehind) {
    Ref<Figure> figure = make();
    Ref<Object> hips = figure->object().find("Hips");
    auto hold = [&](Figure::Pose pose) {
        for (int i = 0; i < 40; i++) {
            figure->setPose(pose);
            runFrame(0.02, false);
        }
    };
    hold(Figure::Pose::fall);
    EXPECT_LT(hips->up().y, 0.3f);
    hold(Figure::Pose::sit);
    EXPECT_LT(hips->position().y, 0.15f);
    figure->object().setOn(false);  // as in a pool
    figure->setPose(Figure::Pose::idle);
    figure->object().setOn(true);
    EXPECT_GT(hips->position().y, 0.3f);
    EXPECT_GT(hips->find("LegL")->up().y, 0.99f);
}
