#include "games/reaction/dungeon_explorer/dungeon_explorer.h"

#include "engine/physics/collider.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/game_test.h"
#include "games/reaction/dungeon_explorer/test_explorer.h"

namespace reaction::dungeon_explorer {
namespace {

class DungeonExplorerTest : public GameTest {
protected:
    static DungeonExplorerGameManager& game() { return *findOne<DungeonExplorerGameManager>(); }
    static Ref<DungeonExplorerPlayerMovement> explorer() {
        return findOne<DungeonExplorerPlayerMovement>(true);
    }
    static Ref<DungeonExplorerPlayerHealth> health() { return findOne<DungeonExplorerPlayerHealth>(true); }
    static int stars() { return game().stars->starsCollected; }

    void play(const std::string& scene, int level = 0) {
        LocalPrefs::SetInt(scene + "CurrentLevel", level);
        open(scene, 3, true);
        tapButton("开始");
        waitForPlay();
    }

    static void put(Vec2 place) { explorer()->object().setPosition(place); }
    // Everything but the ground is gone, and the explorer stands at the left of a long floor.
    void onPlainGround() {
        play("DungeonExplorer");
        game().lay({{"....................", "....................", "....................",
                     "....................", "s..................."}});
        runSeconds(0.2);
    }
    static void touchStars(int count) {
        for (auto& collider : findAll<CircleCollider>())
            if (count > 0 && nameHas(collider->object(), "Star")) {
                put(collider->object().position());
                runSeconds(0.1);
                count--;
            }
    }
};

TEST_F(DungeonExplorerTest, NoLevelHasATrap) {
    for (int level = 0; level < 5; level++) {
        play("DungeonExplorer", level);
        const Ways ways(game().cave());
        const Cell start = game().cave().find('s').at(0);
        const std::vector<Cell> reached = ways.reachable(start);
        for (Cell star : game().cave().find('*')) EXPECT_TRUE(holds(reached, ways.footing(star))) << level;
        for (Cell cell : reached)
            EXPECT_TRUE(holds(ways.reachable(cell), start)) << level << ": " << cell.x << " " << cell.y;
        EXPECT_EQ(game().cave().find('*').size(), 5u);
        EXPECT_GE(game().cave().find('l').size(), 1u);
        for (auto& enemy : findAll<DungeonExplorerEnemyPatrol>()) {
            const Vec2 way = enemy->rightPoint - enemy->leftPoint;
            EXPECT_TRUE(way.x == 0 || way.y == 0) << level;
        }
    }
}

TEST_F(DungeonExplorerTest, EachLevelIsWonAlsoByLateOrTremblingThumbs) {
    for (int level = 0; level < 5; level++)
        for (const HandKind& kind : severalHands) {
            play("DungeonExplorer", level);
            Thumbs(kind).play(240);
            EXPECT_EQ(stars(), 5) << level << " " << kind.name;
        }
}

TEST_F(DungeonExplorerTest, AJumpStillWorksShortlyAfterALedge) {
    for (auto [late, jumps] : {std::pair(0.1, true), {0.2, false}}) {
        onPlainGround();
        const Vec2 start = explorer()->object().position();
        put(start + Vec2(0, 2.5f));  // as if the ground ended there
        explorer()->isGrounded = true;
        runFrame(0, false);
        explorer()->isGrounded = false;
        runSeconds(late);
        input.feed(KeyPressed{Key::space});
        runSeconds(0.04);
        EXPECT_EQ(explorer()->get<Body>()->velocity.y > 5, jumps) << late;
        input.feed(KeyReleased{Key::space});
        runSeconds(0.1);
        EXPECT_LT(explorer()->get<Body>()->velocity.y, 5);
    }
}

TEST_F(DungeonExplorerTest, AThumbOnAPageOverTheGameDoesNotSteer) {
    onPlainGround();
    const auto place = [] { return explorer()->object().position().x; };
    const float start = place();
    Ref<Object> page = makeObject("Page");
    page->add<TakesInput>();
    runSeconds(0.05);
    input.feed(FingerDown{0, areaOnScreen(*explorer()->rightButton).center()});
    runSeconds(0.5);
    EXPECT_NEAR(place(), start, 0.01);
    destroy(*page);
    runSeconds(0.5);
    EXPECT_GT(place(), start + 0.5f);
}

TEST_F(DungeonExplorerTest, ThreeHitsLeadBackToTheLantern) {
    play("DungeonExplorer", 1);
    const Vec2 start = explorer()->object().position();
    auto hit = [&] {
        const Vec2 away = explorer()->object().position();
        put(findOne<DungeonExplorerEnemyPatrol>()->object().position());
        runSeconds(0.06);
        put(away);
        runSeconds(0.1);
    };
    for (int i = 0; i < 3; i++) {
        EXPECT_FALSE(health()->isDead);
        hit();
    }
    EXPECT_TRUE(health()->isDead);
    runSeconds(1.1);
    EXPECT_FALSE(health()->isDead);
    EXPECT_EQ(health()->currentHealth, 3);
    EXPECT_NEAR(explorer()->object().position().x, start.x, 0.1);

    const Vec2 lantern = findObject("Checkpoint")->position() + Vec3(0, 0.56f, 0);
    put(lantern);
    runSeconds(0.1);
    put(start);
    for (int i = 0; i < 3; i++) hit();
    runSeconds(1.1);
    EXPECT_NEAR(explorer()->object().position().x, lantern.x, 0.1);

    // Not in another level.
    game().NextLevel();
    runSeconds(0.3);
    EXPECT_LT(explorer()->object().position().x, lantern.x - 5);
}

TEST_F(DungeonExplorerTest, AWinOpensTheNextLevelInAllSets) {
    LocalPrefs::SetInt("WondrousExpeditionUnlockLevel", 3);
    LocalPrefs::SetInt("WondrousExpeditionCurrentLevel", 1);
    open("DungeonExplorer", 3, true);
    tapButton("选择关卡");
    runSeconds(0.6);
    EXPECT_EQ(openTiles(), 1);
    tapButton("1");
    waitForPlay();
    touchStars(4);
    EXPECT_TRUE(shell()->running());
    touchStars(1);
    EXPECT_FALSE(shell()->running());
    runSeconds(1.2);
    EXPECT_TRUE(shell()->wonSign->on());
    EXPECT_EQ(LocalPrefs::GetInt("DungeonExplorerUnlockLevel"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("CatAdventureUnlockLevel"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("WondrousExpeditionUnlockLevel"), 3);
    EXPECT_EQ(LocalPrefs::GetInt("DungeonExplorerCurrentLevel"), 1);
    goOn("BtnOnceMore");
    EXPECT_EQ(textAt("Score"), "第1关");
    EXPECT_EQ(LocalPrefs::GetInt("DungeonExplorerCurrentLevel"), 1);  // also if the course ends in the replay
    touchStars(5);
    runSeconds(1.2);
    EXPECT_EQ(LocalPrefs::GetInt("DungeonExplorerUnlockLevel"), 1);
    goOn("下一关");
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(textAt("Score"), "第2关");
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    // After the fifth the first again.
    play("DungeonExplorer", 4);
    touchStars(5);
    runSeconds(1.2);
    goOn("下一关");
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(LocalPrefs::GetInt("DungeonExplorerCurrentLevel", -1), 0);
    open("DungeonExplorer", 3, true);
    EXPECT_FALSE(shell()->running());
}

TEST_F(DungeonExplorerTest, TheExplorerAndTheGroundAreForOneEyeEach) {
    for (const char* scene : {"CatAdventure", "WondrousExpedition"}) {
        play(scene, 2);
        Thumbs({"exact"}).play(8);
        EXPECT_TRUE(eyesApart({"Star", "Checkpoint"})) << scene;  // which stand still while the view travels
    }
}

}  // namespace
}  // namespace reaction::dungeon_explorer
