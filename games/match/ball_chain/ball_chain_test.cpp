#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/match/ball_chain/menu.h"

namespace match::ball_chain {
namespace {
constexpr float tick = 1 / 60.0f;
constexpr std::string_view letters = "RBYG*";

ZoomerBallType typeOf(char letter) { return ZoomerBallType(letters.find(letter)); }

// On a straight path, with all balls sent. A dot is an empty place.
Chain chainOf(std::string_view balls) {
    Chain chain(ZoomerMapConfig::of({.way = {{0, 0}, {40, 0}}}), 0);
    chain.counter = chain.ballsOfLevel;
    for (size_t i = 0; i < balls.size(); i++) {
        if (balls[i] == '.') continue;
        if (i == 0 || balls[i - 1] == '.') chain.ballSegmentList.emplace_back();
        chain.ballSegmentList.back().push_back(chain.newBall(typeOf(balls[i]), float(i)));
    }
    return chain;
}

std::string textOf(const Chain& chain) {
    std::string text;
    for (const Chain::Piece& piece : chain.ballSegmentList) {
        if (!text.empty()) text += ' ';
        for (const ZoomerBall& ball : piece) text += letters[size_t(ball.ballType)];
    }
    return text;
}

Chain::News hit(Chain& chain, char shot, float progress) {
    std::vector<ZoomerShootBall> shots{{1, typeOf(shot), chain.mapConfig.GetPosition(progress)}};
    return chain.step(0, shots);
}

void run(Chain& chain, float seconds) {
    std::vector<ZoomerShootBall> none;
    for (float time = 0; time < seconds; time += tick) chain.step(tick, none);
}

// Where a careful player aims: at the foremost pair of the colour that is in sight, else at a single ball.
Vec2 bestDirection(const Chain& chain, Vec2 launcher, ZoomerBallType type) {
    std::vector<std::pair<Vec2, float>> targets;
    for (const Chain::Piece& piece : chain.ballSegmentList)
        for (size_t i = 0; i < piece.size(); i++) {
            const bool fits = type == ZoomerBallType::Bomb || piece[i].ballType == type;
            const bool pair = i + 1 < piece.size() && piece[i + 1].ballType == type;
            const float flight = glm::distance(chain.mapConfig.GetPosition(piece[i].progress), launcher) / 10;
            const float lead = &piece == &chain.ballSegmentList.front() ? flight * 2 : 0;
            if (fits)
                targets.push_back({chain.mapConfig.GetPosition(piece[i].progress + lead + 0.3f),
                                   piece[i].progress + (pair ? 1000 : 0)});
        }
    std::ranges::sort(targets, std::greater(), &std::pair<Vec2, float>::second);
    for (auto [place, worth] : targets) {
        const Vec2 direction = normalized(place - launcher);
        const float far = glm::distance(place, launcher) - 1.5f * ballSize;
        bool hidden = false;
        for (const Chain::Piece& piece : chain.ballSegmentList)
            for (const ZoomerBall& ball : piece) {
                const Vec2 seen = chain.mapConfig.GetPosition(ball.progress) - launcher;
                const float along = glm::dot(seen, direction);
                hidden |= along > 0 && along < far && glm::distance(seen, direction * along) < 0.3f;
            }
        if (!hidden) return direction;
    }
    return normalized(chain.mapConfig.pathPointList.back() - launcher);
}

TEST(BallChain, AShotGoesInAheadAndTakesItsRun) {
    const struct {
        const char* before;
        char shot;
        float at;
        const char *atOnce, *sound, *later;
    } cases[] = {
        {"RBG", 'Y', 1, "RBYG", "BallEnter", "RBYG"},
        {"GRB", 'R', 1, "GRRB", "BallEnter", "GRRB"},
        {"GRRB", 'R', 2, "G B", "Eliminate", "GB"},
        {"YGGRRGB", 'R', 4, "YGG GB", "Eliminate", "YB"},      // the front rolls back and matches again
        {"GG.......RRGB", 'R', 9, "GG GB", "Eliminate", "B"},  // also towards the piece behind
        {"RBGYRB", '*', 1, "RB", "Bomb", "RB"},
        {"YRBGYRB", '*', 3, "Y B", "Bomb", "YB"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.before);
        Chain chain = chainOf(one.before);
        EXPECT_EQ(hit(chain, one.shot, one.at).sounds, std::vector<std::string>{one.sound});
        EXPECT_EQ(textOf(chain), one.atOnce);
        run(chain, 2);
        EXPECT_EQ(textOf(chain), one.later);
    }
}

TEST(BallChain, OnlyTheRearPieceAdvancesUnlessTheFrontIsPulled) {
    Chain apart = chainOf("R..........B"), pulled = chainOf("B..........RRB");
    run(apart, 0.2f);
    EXPECT_EQ(apart.ballSegmentList[1][0].progress, 11);

    hit(pulled, 'R', 11);
    std::vector<ZoomerShootBall> none;
    pulled.step(0.1f, none);
    EXPECT_FLOAT_EQ(pulled.ballSegmentList[1][0].progress, 14 - 1.5f);

    // A ball shot into the gap stops the pull where they touch.
    hit(pulled, 'G', pulled.ballSegmentList[0][0].progress);
    run(pulled, 1);
    ASSERT_EQ(textOf(pulled), "BGB");
    const Chain::Piece& piece = pulled.ballSegmentList[0];
    EXPECT_NEAR(piece[2].progress, piece[1].progress + 1, 1e-4f);
    EXPECT_FALSE(piece[2].FallbackTarget);
}

TEST(BallChain, ARollBackMayEmptyThePath) {
    Chain chain = chainOf("RB...GY");
    chain.StartBack();
    run(chain, 2.9f);
    EXPECT_EQ(textOf(chain), "");
    EXPECT_EQ(chain.counter, 46);
    run(chain, 4);
    EXPECT_EQ(textOf(chain).size(), 4u);
    EXPECT_EQ(chain.gameState, ZoomerGameState::Game);
}

class BallChainGame : public GameTest {
protected:
    ~BallChainGame() override { ZoomerGameData::LevelIndex = 0; }
    Chain& chain() { return ZoomerGameManager::Instance->chain; }
    std::vector<ZoomerShootBall>& shots() { return ZoomerShootBallManager::Instance->shootBallList; }

    void shootTowards(Vec2 direction) {
        const Vec3 point = findOne<ZoomerShooter>()->object().position() + deep(direction * 0.8f);
        holdAt(pointOnScreen(point), tick, tick);
    }
};

TEST_F(BallChainGame, EveryPathIsClearAndCanBeWonWithAShotASecond) {
    const auto courses = loadData<std::vector<Course>>("ball_chain/levels.data");
    ASSERT_EQ(courses->size(), 30u);
    for (int level = 0; level < 30; level++) {
        SCOPED_TRACE(level + 1);
        const ZoomerMapConfig path = ZoomerMapConfig::of((*courses)[level]);
        const std::vector<Vec2>& points = path.pathPointList;
        const Vec2 launcher = onField((*courses)[level].launcher);
        float toItself = 9, toLauncher = 9;
        Vec2 reach{0};
        for (size_t i = 0; i < points.size(); i++) {
            if (i > 0) ASSERT_NEAR(glm::distance(points[i - 1], points[i]), ballSize, 1e-4f);
            for (size_t other = i + 3; other < points.size(); other++)
                toItself = std::min(toItself, glm::distance(points[i], points[other]));
            toLauncher = std::min(toLauncher, glm::distance(points[i], launcher));
            reach = glm::max(reach, glm::abs(points[i]));
        }
        EXPECT_GT(toItself, 0.5f);
        EXPECT_GT(toLauncher, 0.85f);
        EXPECT_TRUE(reach.x < 2.75f && reach.y < 3.85f) << reach.x << " " << reach.y;

        auto wins = [&] {
            Chain chain(path, level);
            std::vector<ZoomerShootBall> flying;
            for (int frame = 1; chain.gameState == ZoomerGameState::Game; frame++) {
                if (frame % 30 == 0) {
                    const auto type = ZoomerBallType(randomInt(0, 5));
                    flying.push_back({0, type, launcher, bestDirection(chain, launcher, type)});
                }
                for (ZoomerShootBall& shot : flying) shot.Move(2 * tick);
                std::erase_if(flying, [](const ZoomerShootBall& shot) { return shot.IsOutOfBounds(); });
                chain.step(2 * tick, flying);
            }
            return chain.gameState == ZoomerGameState::Succ;
        };
        EXPECT_TRUE(wins() || wins() || wins()) << points.size() << " points";
    }
}

TEST_F(BallChainGame, TheHostsWorldIsPlayedInTheChosenTheme) {
    open("ZoomerMain", 1, true);
    EXPECT_EQ(findOne<ZoomerSelectLevel>()->levelTag->text, "第二级");
    findOne<Dropdown>()->setSilently(2);
    tapButton("开始");
    tapButton("BtnHome");
    tapButton("开始");
    tapButton("13");
    runSeconds(0.1);
    ASSERT_EQ(sceneName(), "ZoomerGame");
    EXPECT_EQ(chain().ballsOfLevel, 170);
    EXPECT_EQ(findOne<ZoomerGameSceneConfig>()->zhuti->picture, findPicture("ball_chain/sea"));
}

TEST_F(BallChainGame, AFingerWinsTheFirstAndTheLastLevel) {
    for (auto [world, level] : {std::pair("简单", "1"), {"困难", "30"}}) {
        open("ZoomerMain", 3, true);
        tapButton("开始");
        tapButton(world);
        tapButton(level);
        runSeconds(1);
        Ref<ZoomerShooter> shooter = findOne<ZoomerShooter>();
        while (shell()->running()) {
            shootTowards(bestDirection(chain(), flat(shooter->object().position()), shooter->curBallType));
            runSeconds(0.6, 2 * tick);
        }
        EXPECT_EQ(chain().gameState, ZoomerGameState::Succ) << level;
        EXPECT_TRUE(shell()->wonSign->shown());
        EXPECT_FALSE(ZoomerGameManager::Instance->backButton->shown());
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
        tapButton("BtnHome");
        EXPECT_EQ(sceneName(), "ZoomerMain");
    }
}

TEST_F(BallChainGame, TheLauncherReloadsAndMissesLeaveTheField) {
    open("ZoomerGame");
    shootTowards({0, -1});
    shootTowards({0, -1});
    ASSERT_EQ(shots().size(), 1u);
    EXPECT_NEAR(shots()[0].direction.y, -1, 1e-3f);
    runSeconds(0.55);
    EXPECT_TRUE(shots().empty());

    tapButton("BtnSetting");
    const float front = chain().ballSegmentList.back().back().progress;
    runSeconds(1);
    EXPECT_EQ(chain().ballSegmentList.back().back().progress, front);
    tapButton("继续");
    EXPECT_TRUE(shots().empty());
}

TEST_F(BallChainGame, ALostLevelGoesOnAfterARollBack) {
    open("ZoomerGame");
    runSeconds(70, 2 * tick);
    ASSERT_EQ(chain().gameState, ZoomerGameState::Fail);
    EXPECT_EQ(chain().counter, 50);
    EXPECT_TRUE(shell()->lostSign->shown());

    tapButton("BtnBack");
    EXPECT_TRUE(shots().empty());
    runSeconds(3);
    EXPECT_TRUE(shell()->running());
    EXPECT_NEAR(chain().ballSegmentList.back().back().progress, chain().mapConfig.EndPoint() - 48, 1);
    runSeconds(26, 2 * tick);
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_LT(chain().counter, 5);
}

}  // namespace
}  // namespace match::ball_chain
