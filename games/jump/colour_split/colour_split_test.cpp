/*
 * Plays the real scene with simulated taps and checks levels, sections, moving pieces, the saved
 * form and the shop. playOn() is the player: it reads from each section when the gulls should be
 * out and taps that much earlier, sooner or later by a given error. winLevel() builds on it, and
 * start() opens the scene at a chosen level. Level and points outlast a scene, so the tests have
 * to set them or put them back.
 */
#include "games/jump/colour_split/colour_split.h"

#include "engine/device/window.h"
#include "games/jump/colour_split/pieces.h"
#include "games/jump/colour_split/shop.h"
#include "games/kit/game_test.h"
#include "games/kit/holds.h"
#include "games/kit/test_play.h"

namespace jump::colour_split {

class ColourSplitTest : public GameTest {
protected:
    // Without this, the next test would begin at the level and with the points that this one
    // reached.
    ~ColourSplitTest() override { currentLevel() = 1, carriedScore() = 0; }

    Ref<CS_GameController> game() { return CS_GameController::Instance; }
    std::string score() { return shell()->score->text; }
    float gullHeight() { return game()->player->object().position().y; }

    void start(int level = 1, int carried = 0) {
        GameStatic::GameTrainScore = "0";
        open("ColozSplit");
        if (level == 1 && carried == 0) return;
        // Set while the scene is open, which is then opened again because begin() is what reads
        // them. With the defaults neither is touched: start() alone goes on from whatever is
        // stored.
        currentLevel() = level, carriedScore() = carried;
        open("ColozSplit");
    }

    // Taps so long before each height at which the gulls had better be out.
    static constexpr float goodTime = 1.0f;
    // Plays until done() holds, the game ends or the time is up. A positive late taps after the
    // best moment, a negative one before it.
    void playOn(double until, const std::function<bool()>& done, float late = 0) {
        std::vector<std::pair<Ref<Object>, float>> tapped;
        for (const double end = sceneTime() + until; sceneTime() < end && shell()->running() && !done();) {
            runFrame(1.0 / 60, false);
            for (auto& section : game()->obstacleBG->children())
                for (float height : section->get<CS_SectionItem>()->out) {
                    const float left = section->position().y + height - gullHeight();
                    // Sections sink 2.3 units a second, so a tap one second ahead falls 2.3 units
                    // before the height, and one that is 0.2 late at 1.84.
                    const float due = 2.3f * (goodTime - late);
                    // Each height gets one tap, within a unit after it falls due; one that is
                    // already closer is left out, since a tap then would come too late.
                    if (left > due || left < due - 1 || holds(tapped, std::pair(section, height))) continue;
                    tapped.emplace_back(section, height);
                    tapAt({960, 300});
                }
        }
    }
    bool winLevel(float late = 0) {
        // Nothing stops the play early here: it runs until the game ends by itself or 90 seconds
        // are over.
        playOn(
            90, [] { return false; }, late);
        runSeconds(1);
        return shell()->wonSign->on();
    }
};

TEST_F(ColourSplitTest, LevelsGoOnWithTheScoreAndPayIt) {
    start();
    EXPECT_EQ(textAt("Game/Play/Page/Time"), "第 1 关");
    ASSERT_TRUE(winLevel());
    // Six sections and the finish.
    EXPECT_EQ(game()->placed(), 7);
    const int first = std::stoi(score());
    EXPECT_GE(first, 12);
    EXPECT_EQ(GameStatic::GameTrainScore, score());
    EXPECT_EQ(LocalPrefs::GetInt("Coin"), first);
    EXPECT_EQ(LocalPrefs::GetInt("ColozSplitHistory"), first);

    open("ColozSplit");
    EXPECT_EQ(textAt("Game/Play/Page/Time"), "第 2 关");
    EXPECT_EQ(score(), std::to_string(first));
    waitUntil([&] { return !shell()->running(); });  // nobody taps
    runSeconds(1);
    EXPECT_TRUE(shell()->lostSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(first));
    // The lost level began with the points of the first and added none, and a lost game pays its
    // score too.
    EXPECT_EQ(LocalPrefs::GetInt("Coin"), 2 * first);
    EXPECT_EQ(currentLevel(), 1);
    EXPECT_EQ(carriedScore(), 0);
}

// In every colour that the gulls may have when it comes, and by a hand that is early or late.
TEST_F(ColourSplitTest, EachSectionCanBePassed) {
    start();
    // Names, not objects, are kept, because every start() below opens the scene anew.
    std::vector<std::string> names;
    for (auto& section : game()->sections->children()) names.push_back(section->name);
    for (const std::string& name : names)
        for (int color = 0; color < 4; color++)
            for (float late : {-0.2f, 0.2f}) {
                start();
                for (auto& section : game()->obstacleBG->children()) destroy(*section);
                runFrame(0, false);
                Ref<Object> section = copy(game()->sections->find(name), game()->obstacleBG);
                section->setPosition(Vec2(0, gullHeight() + 9));
                // placeNext() measures from firstSection and lateFrame() spares it, so the copy
                // has to take that role.
                game()->firstSection = section;
                for (auto& gull : {game()->player, game()->player2}) gull->SetColor(color);
                // From 9 above the gulls to 6.5 below them is 15.5 units, about 6.7 seconds at 2.3
                // a second; 8 leave some room.
                playOn(
                    8, [&] { return section->position().y < gullHeight() - 6.5f; }, late);
                EXPECT_TRUE(shell()->running()) << name << ", colour " << color << ", late " << late;
            }
}

TEST_F(ColourSplitTest, WholeLevelsCanBeWon) {
    for (int level : {1, 2, 9, 20, 40})
        for (int seed = 0; seed < 3; seed++) {
            // Seeded before start(), since begin() already draws when it shuffles the colours.
            seedRandom(seed);
            // The 5 points also make start() write the level, which the win before has raised.
            start(level, 5);
            // Seeds 0, 1 and 2 tap 0.2 seconds early, on time and 0.2 late.
            EXPECT_TRUE(winLevel(float(seed - 1) * 0.2f)) << level << ", seed " << seed;
            EXPECT_EQ(game()->placed(), level / 20 + 7);
        }
}

TEST_F(ColourSplitTest, MovingPiecesVisitTheirPointsFromTheLastOne) {
    openScene("  - Nothing: {}\n");
    auto& piece = makeObject("Piece")->add<CS_MovingObject>();
    // It stands on the first waypoint already, so it jumps to 3 at once and waits there half a
    // second. At speed 2 it is at 1 after about 1.5 seconds, at 0 after 2, and then at 3 again.
    piece.waypoints = {{{0, 0}, 0}, {{1, 0}, 0}, {{3, 0}, 0.5f}};
    piece.moveSpeed = 2;
    runSeconds(0.1);
    EXPECT_NEAR(piece.object().position().x, 3, 0.01);
    runSeconds(1.5);
    EXPECT_NEAR(piece.object().position().x, 1, 0.2);
    runSeconds(0.6);
    EXPECT_NEAR(piece.object().position().x, 3, 0.2);
}

// ---- What is stored

TEST_F(ColourSplitTest, SavedGameHasItsForm) {
    Save();
    EXPECT_EQ(LocalPrefs::GetString("CS_CharacterID"),
              "AwEBAQEBAQEBAQICAgICAgICAgIC|1234567891011121314151617181920");
    EXPECT_EQ(LocalPrefs::GetString("CS_CharacterUnlocked"), "AhQAAAABAAA=");
    const std::string saved = LocalPrefs::GetString("CS_Huebolt");
    EXPECT_TRUE(saved.starts_with(
        R"({"coins":0,"charInfos":[{"id":"1","isUnlocked":true,"price":20,"isSelected":false},)"));
    EXPECT_TRUE(saved.ends_with(R"({"Id":"500","Value":500,"IsLocked":true}]})"));
    // The last of these is sound JSON but has one character instead of 20.
    for (const char* damaged : {"", "{", "[]", R"({"charInfos":[{}]})"}) {
        LocalPrefs::SetString("CS_Huebolt", damaged);
        EXPECT_EQ(Save().characters().size(), 20) << damaged;
        EXPECT_EQ(LocalPrefs::GetString("CS_Huebolt"), saved) << damaged;
    }
}

TEST_F(ColourSplitTest, GullsAreBoughtAndWorn) {
    // The fourth gull costs 2 * (20 + 5 * 3) = 70, one coin more than there is.
    LocalPrefs::SetInt("Coin", 69);
    open("ColozSplit", 3, true);
    tapButton("换海鸥");
    auto slot = [&](int i) { return Ref<Object>(findObject("Game/Shop/List/View/Rows")->child(i)); };
    auto price = [&](int i) { return slot(i)->find("Face/LockPanel/Price")->get<Text>()->text; };
    EXPECT_EQ(price(1), "50");
    EXPECT_EQ(price(19), "230");
    tapOn(*slot(3));
    EXPECT_EQ(LocalPrefs::GetInt("Coin"), 69);
    EXPECT_TRUE(slot(3)->find("Face/LockPanel")->on());

    LocalPrefs::SetInt("Coin", 100);
    tapOn(*slot(3));
    EXPECT_EQ(LocalPrefs::GetInt("Coin"), 30);
    EXPECT_FALSE(slot(3)->find("Face/LockPanel")->on());
    EXPECT_TRUE(isShown("Game/Shop"));
    // The first tap bought it and left the shop open; a tap on a gull that is already open wears
    // it and closes the shop.
    tapOn(*slot(3));
    EXPECT_FALSE(isShown("Game/Shop"));

    open("ColozSplit");
    EXPECT_EQ(findObject("Gull/Look/Face")->get<Sprite>()->picture.name(), "colour_split/gull-4");
}

TEST_F(ColourSplitTest, HeadsetPlaysByGamepadAndGoesOnByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("ColozSplitVR", 3, true);
    runSeconds(0.5);
    tapPad(PadButton::south);
    runSeconds(0.3);
    EXPECT_GT(game()->player->away(), 0.5f);
    waitUntil([&] { return !shell()->running(); });
    // Nobody presses anything between the end of one game and the start of the next.
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), "0");
}

}  // namespace jump::colour_split
