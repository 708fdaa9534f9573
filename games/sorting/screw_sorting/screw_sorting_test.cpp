#include "games/sorting/screw_sorting/screw_sorting.h"
#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "engine/ui/parts/level_grid.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/sorting/screw_sorting/boxes.h"
#include "games/sorting/screw_sorting/level_maker.h"

namespace sorting::screw_sorting {
namespace {
constexpr float settleTime = 5.5f;  // a box fills, leaves, and the next one takes what waits

class ScrewLevels : public GameTest {
protected:
    Data<std::vector<Toy>> toys = loadData<std::vector<Toy>>("screw_sorting/toys.data");
};

class ScrewSort : public GameTest {
protected:
    ~ScrewSort() override { CSKGameManager::CurLevelIndex.reset(); }

    void play(int index) {
        CSKGameManager::CurLevelIndex = index;
        open("ScrewSort");
        game()->StartGame();
        runSeconds(0.7);
        root = findObject("Root");
        screws = findOne<CSKColorAssigner>()->screws;
    }
    Ref<CSKGameManager> game() { return findOne<CSKGameManager>(); }

    // Turns the toy until the screw looks at the child.
    void tap(CSKScrew& screw) {
        Object& head = screw.object().child(0);
        for (int pass = 0; pass < 3; pass++) {
            const Vec3 toViewer = normalized(mainCamera()->object().position() - head.position());
            root->setTurn(Quat(screw.object().up(), toViewer) * root->turn());
        }
        tapOn(head);
    }

    void clear() {
        const std::vector<Color> colors = findOne<CSKColorAssigner>()->colors;
        const Puzzle puzzle(screwsAbove(*root), int(colors.size()));
        while (true) {
            Position position;
            for (size_t i = 0; i < screws.size(); i++)
                if (screws[i] && !screws[i]->isMoving) position.inToy |= only(int(i));
            for (size_t i = 0; i < colors.size(); i++)
                if (openBoxOf(colors[i])) position.open |= 1u << i;
            std::optional<int> next = puzzle.nextTap(position);
            if (!next) return;
            Ref<CSKScrew> screw = screws[*next];
            tap(*screw);
            ASSERT_TRUE(screw->isMoving) << "screw " << *next;
            runSeconds(0.6);
            while (root &&
                   std::ranges::any_of(findAll<CSKScrewBox>(), [](auto& box) { return box->holesFilled; }))
                runSeconds(0.2);
        }
    }

    std::vector<Ref<CSKScrew>> withoutBox() {
        const std::vector<Screws> above = screwsAbove(*root);
        std::vector<Ref<CSKScrew>> found;
        for (size_t i = 0; i < screws.size(); i++)
            if (!above[i] && !openBoxOf(screws[i]->color)) found.push_back(screws[i]);
        return found;
    }

    Ref<Object> root;
    std::vector<Ref<CSKScrew>> screws;
};
}  // namespace

TEST_F(ScrewLevels, DISABLED_Write) {
    writeFile("games/sorting/screw_sorting/levels.data", levelsFile(*toys));
}

TEST_F(ScrewLevels, EachIsClearedWhicheverBoxesCome) {
    const auto levels = loadData<std::vector<Level>>("screw_sorting/levels.data");
    ASSERT_EQ(levels->size(), 60u);
    for (const Level& level : *levels) {
        SCOPED_TRACE(&level - levels->data());
        EXPECT_EQ(level.screws.size() % boxHoles, 0u);
        Ref<Object> root = buildModel(toys->at(size_t(level.toy)), level);
        std::set<CSKPart*> held;
        for (auto& detector : root->getAllBelow<CSKPartDetector>()) held.insert(detector->sense().get());
        EXPECT_FALSE(held.contains(nullptr));
        EXPECT_EQ(held.size(), root->getAllBelow<CSKPart>().size());
        EXPECT_TRUE(Puzzle(screwsAbove(*root), level.colors).alwaysWon());
        destroyNow(root);
    }
}

TEST(ScrewPuzzle, SixScrewsInTheWayAreOneTooMany) {
    for (auto [inTheWay, won] : {std::pair{0b011111, true}, std::pair{0b111111, false}}) {
        std::vector<Screws> above(12);
        std::fill_n(above.begin(), 6, Screws(inTheWay) << 6);
        EXPECT_EQ(Puzzle(above, 4).alwaysWon(), won);
    }
}

TEST_F(ScrewSort, AWinOpensTheNextLevelAndAReplayTakesNothingAway) {
    for (auto [index, stored] : {std::pair{2, 3}, std::pair{0, 3}}) {
        play(index);
        clear();
        EXPECT_TRUE(game()->isWin);
        EXPECT_EQ(LocalPrefs::GetInt("ScrewSortLevel"), stored);
        runSeconds(3);
        EXPECT_TRUE(findAll<CSKPart>().empty());
        tapButton("下一关");
        runSeconds(0.1);
        EXPECT_EQ(game()->levelText->text, formatText("第{0}关", index + 2));
        EXPECT_FALSE(game()->MainPanel->on());
    }
    game()->Win();
    game()->BtnRestart(true);  // before the page
    runSeconds(0.1);
    EXPECT_EQ(game()->levelText->text, "第2关");
}

TEST_F(ScrewSort, AfterTheLastLevelComesTheFirst) {
    play(59);
    clear();
    runSeconds(1.5);
    EXPECT_EQ(game()->levelText->text, "第1关");
    EXPECT_FALSE(game()->winPanel->shown());
}

TEST_F(ScrewSort, TheSixthScrewWithoutABoxLosesAndStays) {
    play(30);
    const auto strays = withoutBox();
    for (int i = 0; i < 6; i++) tap(*strays.at(i));
    EXPECT_FALSE(strays[5]->isMoving);
    game()->Win();
    runSeconds(1.5);
    EXPECT_TRUE(game()->retryPanel->shown());
    EXPECT_FALSE(game()->winPanel->shown());
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(game()->levelText->text, "第31关");
    EXPECT_FALSE(game()->isRetry);
}

TEST_F(ScrewSort, AScrewStillFlyingToThePanelGoesOnIntoItsNewBox) {
    play(1);  // three colours, three screws each
    for (int i = 0; i < 3; i++) tap(*screws[i]);
    runSeconds(2.2);
    tap(*screws[6]);
    ASSERT_NE(screws[6]->color, Color::black);
    runSeconds(settleTime);
    Ref<CSKScrewBox> box = screws[6]->object().getAbove<CSKScrewBox>();
    ASSERT_TRUE(box);
    EXPECT_EQ(box->screwCollectedCount, 1);
    EXPECT_LT(glm::length(screws[6]->object().localPosition()), 0.01f);
    EXPECT_LT(screws[6]->object().up().z, -0.99f);
}

TEST_F(ScrewSort, APlateShieldsItsScrewUntilItFalls) {
    play(4);
    const std::vector<Screws> above = screwsAbove(*root);
    const size_t covered = std::ranges::find_if(above, [](Screws over) { return over != 0; }) - above.begin();
    Ref<CSKPart> plate;
    for (size_t i = 0; i < screws.size(); i++) {
        if (!(above.at(covered) & only(int(i)))) continue;
        tap(*screws[covered]);
        EXPECT_FALSE(screws[covered]->isMoving);
        plate = screws[i]->object().getBelow<CSKPartDetector>()->part;
        tap(*screws[i]);
        runSeconds(0.6);
    }
    tap(*screws[covered]);
    EXPECT_TRUE(screws[covered]->isMoving);
    runSeconds(2);
    EXPECT_LT(plate->object().position().y, -10);
    runSeconds(2);
    EXPECT_FALSE(plate);
}

TEST_F(ScrewSort, FingersTurnAndZoomButNotThroughTheSettings) {
    play(0);
    const Quat first = root->turn();
    dragOver(*root, {placeOnScreen(*root) + Vec2(0, 1), placeOnScreen(*root) + Vec2(100, 1)});
    EXPECT_GT(angleBetween(first, root->turn()), 20);

    input.feed(FingerDown{1, {1700, 100}}, FingerDown{2, {1800, 100}});
    for (auto [x, scale] : {std::pair{1810.0f, 1.1f}, {1900, 1.28f}, {1710, 1}}) {
        runSeconds(0.05);
        input.feed(FingerMoved{2, {x, 100}});
        runSeconds(0.05);
        EXPECT_NEAR(root->localScale().x, scale, 0.001);
    }
    input.feed(FingerUp{1, {1700, 100}}, FingerUp{2, {1710, 100}});

    tapButton("BtnSetting");
    const Mat4 pose = root->matrix();
    input.feed(FingerDown{1, {1700, 100}}, FingerDown{2, {1800, 100}});
    for (float x : {1650, 1600}) {
        runSeconds(0.05);
        input.feed(FingerMoved{1, {x, 100}});
    }
    runSeconds(0.05);
    input.feed(FingerUp{1, {1600, 100}}, FingerUp{2, {1800, 100}});
    runSeconds(0.05);
    EXPECT_EQ(root->matrix(), pose);

    Ref<CSKScrew> still = *std::ranges::find_if(screws, [](auto& screw) { return !screw->isMoving; });
    root->move(Vec3(4, 0, 0) - still->object().position());  // beside the page's buttons
    tapOn(still->object().child(0));
    EXPECT_FALSE(still->isMoving);
}

TEST_F(ScrewSort, OnTheNextDayTheChildGoesOn) {
    LocalPrefs::SetInt("ScrewSortLevel", 3);
    open("ScrewSort");
    tapButton("开始");
    EXPECT_EQ(game()->levelText->text, "第4关");

    open("ScrewSort");
    tapButton("选关");
    Ref<Object> tiles = findOne<LevelGrid>()->tiles;
    tapOn(tiles->child(4));
    EXPECT_FALSE(game()->_isGaming);
    tapOn(tiles->child(2));
    EXPECT_EQ(game()->levelText->text, "第3关");
}

}  // namespace sorting::screw_sorting
