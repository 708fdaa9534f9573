/*
 * Plays the climber in its real scenes, in the plain, headset and theme versions. Most tests clear
 * the sky first and hang single pieces at known places, so that the results can be worked out from
 * speeds and times. The long climbs use a small autopilot instead: it reckons which tiles a bounce
 * can reach and holds the arrow buttons with a finger.
 */
#include "games/theme/climber/climber.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme::climber {

using enum Scribblehop_ObjectType;

class ClimberTest : public GameTest {
protected:
    Ref<Scribblehop_GameManager> game() { return Scribblehop_GameManager::Instance; }
    Tower& tower() { return *game()->tower; }
    Object& player() { return game()->Player->object(); }
    Vec2& velocity() { return player().get<Body>()->velocity; }

    // An empty sky, in which a test hangs what it needs.
    void clearSky() {
        // Goes straight to the pools and past the manager, so no new tiles grow and no points are
        // given.
        for (auto type : {Tile, Item, Coin, Enemy}) tower().pool(type).giveAllBack();
        tower().Advance.itemProbabillity = tower().Advance.coinProbabillity = 0;
    }
    template <class Kind, class... Arguments>
    Ref<Kind> hang(Scribblehop_ObjectType type, Vec2 place, Arguments... arguments) {
        // The place has to be set before setUp, which stores it as the middle of the piece's
        // patrol.
        auto prepare = [&](Object& made) {
            made.setPosition(place);
            made.get<Kind>()->setUp(arguments...);
        };
        return tower().pool(type).take(prepare)->template get<Kind>();
    }
    void put(Vec2 place, float speed) {
        player().setPosition(place);
        velocity() = {0, speed};
    }

    // With a finger on the arrows, to the highest sound tile that each bounce reaches.
    void climbTo(float height) {
        Ref<Object> goal;
        int held = 0;
        // Gives up after 12000 frames, which is 200 seconds of play.
        for (int i = 0; i < 60 * 200 && player().on() && player().position().y < height; i++) {
            // Enemies are cleared away in each frame, as the autopilot cannot dodge them.
            tower().pool(Enemy).giveAllBack();
            const Vec3 at = player().position();
            // A speed above 9 means a fresh bounce, which starts at 10 or 15. Otherwise the goal
            // is kept until it gets out of reach, so the player doesn't waver between two tiles.
            if (velocity().y > 9 || game()->Player->carried() || !goal || !inReach(*goal, 0))
                goal = bestTile(0.7f);
            // Tiles that can be reached with some margin come first; a bare reach will do if there
            // are none.
            if (!goal) goal = bestTile(0);
            const float off = goal ? goal->position().x - at.x : 0;
            // Within 0.3 of the goal the arrow is let go, or the player would swing from side to
            // side above it.
            const int way = std::abs(off) < 0.3f ? 0 : off < 0 ? -1 : 1;
            // The same finger serves both arrows, so it has to leave the old one before it presses
            // the new one.
            if (way != held && held) input.feed(FingerUp{1, arrow(held)});
            if (way != held && way) input.feed(FingerDown{1, arrow(way)});
            held = way;
            runFrame(1.0 / 60, false);
        }
        // A finger left down would go on steering after the climb.
        if (held) input.feed(FingerUp{1, arrow(held)});
    }
    void fall() {
        // With no tile left to land on, the player drops out of sight; ten seconds are allowed for
        // it.
        tower().pool(Tile).giveAllBack();
        for (int i = 0; i < 100 && player().on(); i++) runSeconds(0.1);
    }

private:
    Vec2 arrow(int way) {
        Ref<Object> button = findObject(way < 0 ? "Left" : "Right");
        // The button's area is only right once its page has been laid out.
        layOutNow(button->root());
        return areaOnScreen(*button).center();
    }
    // Solves the throw for the moment when the player sinks past the tile's height, since only a
    // sinking player lands. At speed 10 a tile 3 higher leaves a square of 100 - 58.9 = 41.1 and
    // is met after (10 + 6.4) / 9.81 = 1.67 seconds. The spare asks for that much more height and
    // twice as much width.
    bool inReach(Object& tile, float spare) {
        constexpr float gravity = 9.81f;
        const Vec3 way = tile.position() - player().position();
        const float square = velocity().y * velocity().y - 2 * gravity * (way.y + spare);
        // The bounce peaks too low: speed 10 carries 5.1 up, so with a spare of 0.7 only 4.4
        // counts.
        if (square < 0) return false;
        const float time = (velocity().y + std::sqrt(square)) / gravity;
        // The time is negative for a tile above a player who already sinks. A landing may be up to
        // 1.2 off the tile's middle, so that much of the way need not be covered.
        return time > 0 && std::abs(way.x) - 1.2f + 2 * spare < game()->Player->MoveSpeed * time;
    }
    Ref<Object> bestTile(float spare) {
        Ref<Object> best;
        for (auto& one : tower().pool(Tile).inUse()) {
            auto tile = one->get<Scribblehop_Tile>();
            // Broken tiles give no bounce and falling ones no longer answer, so neither can be a
            // goal.
            if (tile->tileType == TileKind::broken || tile->falling() || !inReach(*one, spare)) continue;
            if (!best || one->position().y > best->position().y) best = one;
        }
        return best;
    }
};

TEST_F(ClimberTest, CanBeClimbedFarAtEveryLevelAndEndsWithAFall) {
    for (auto [level, enemyStep] : {std::pair(0, 0.01f), {1, 0.02f}, {2, 0.04f}}) {
        open("Scribblehop", level, true);
        EXPECT_EQ(LocalPrefs::GetInt("ScribblehopDiff"), level);
        tapButton("开始");
        // The first column must hold no broken tiles.
        for (auto& tile : findAll<Scribblehop_Tile>()) EXPECT_NE(tile->tileType, TileKind::broken);

        const float chance = tower().Advance.enemyProbabillity;
        // Two tiles given back in the same moment: the points count twice, the step in the chance
        // of enemies once. The list is asked anew for the second, as the first tile has left it.
        game()->AddInActiveObjectToPool(*tower().pool(Tile).inUse()[0], Tile);
        game()->AddInActiveObjectToPool(*tower().pool(Tile).inUse()[0], Tile);
        EXPECT_EQ(game()->Score, 2 * (level + 1));
        EXPECT_FLOAT_EQ(tower().Advance.enemyProbabillity, chance + enemyStep) << "once for both";

        climbTo(200);
        ASSERT_TRUE(shell()->running()) << level << " fell at " << player().position().y;
        // Takes more than a hundred tiles at any level, since each gives level + 1 points.
        EXPECT_GT(game()->Score, 100 * (level + 1));
        EXPECT_GT(game()->Coin, 0);
        EXPECT_EQ(tower().pool(Tile).size(), 30);

        fall();
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(game()->Score));
        EXPECT_EQ(LocalPrefs::GetInt("Scribblehophistory"), game()->Score);
    }
}

TEST_F(ClimberTest, EachKindOfTileAnswersALandingInItsWay) {
    struct Case {
        TileKind kind;
        float bounce;
        bool falls;
    };
    using enum TileKind;
    for (Case one : {Case{normal, 10, false},
                     {broken, 0, true},
                     {oneTime, 10, true},
                     {spring, 15, false},
                     {horizontal, 10, false},
                     {vertical, 10, false}}) {
        open("Scribblehop", 0);
        clearSky();
        auto tile = hang<Scribblehop_Tile>(Tile, {0, 2}, one.kind, tower().Advance.of(one.kind));
        // At speed 8 the player rises to about 3.3, through the tile at 2, and comes down on it
        // afterwards.
        put({0, 0}, 8);
        runSeconds(0.7);
        EXPECT_FALSE(tile->falling()) << "from below";
        // After 0.7 seconds the speed has dropped to 8 - 6.9 = 1.1; a bounce from below would show
        // as a much higher one.
        EXPECT_LT(velocity().y, 2);

        float fastest = 0;
        // Skips the rest of the rise, which peaks at 0.82 seconds, so that only the bounce counts
        // as fastest.
        runSeconds(0.15);
        for (int i = 0; i < 36; i++) {
            runFrame(0.02, false);
            fastest = std::max(fastest, velocity().y);
            if (tile->falling()) break;
        }
        EXPECT_NEAR(fastest, one.bounce, 0.3) << int(one.kind);
        EXPECT_EQ(tile->falling(), one.falls) << int(one.kind);
        // Only the horizontal kind leaves its column; the vertical one moves too, but x stays 0.
        EXPECT_EQ(tile->object().position().x != 0, one.kind == horizontal);
    }
}

TEST_F(ClimberTest, OnlyARisingShotBeatsAnEnemy) {
    open("Scribblehop", 0);
    clearSky();
    runSeconds(0.3);
    put({0, -1}, 0);
    auto enemy = hang<Scribblehop_Enemy>(Enemy, {0.3, 5}, 0);
    tapButton("Fire");
    // A second tap right after the first fires nothing, so one shot is under way.
    tapOn(*findObject("Fire"));
    EXPECT_EQ(tower().pool(Bullet).inUse().size(), 1u);
    // Moves the player aside, so that only the shot can meet the enemy.
    player().setPosition(Vec2(8, 0));
    runSeconds(0.6);
    EXPECT_FALSE(enemy->object().on());
    EXPECT_TRUE(tower().pool(Bullet).inUse().empty());
    EXPECT_EQ(game()->Score, 10);

    tower().shoot({0, 0, 0});
    // By now the shot has passed its peak; the enemy is hung in its way only then and must survive
    // it.
    runSeconds(1.3);
    enemy = hang<Scribblehop_Enemy>(Enemy, {0.3, 5}, 0);
    runSeconds(1);
    EXPECT_TRUE(enemy->object().on());

    put(Vec2(enemy->object().position()), 0);
    runSeconds(0.1);
    EXPECT_FALSE(player().on());
    // Still the 10 points of the one enemy that was shot.
    EXPECT_EQ(GameStatic::GameTrainScore, "10");
}

TEST_F(ClimberTest, APowerUpCarriesPastEnemiesAndStaysInSight) {
    open("Scribblehop", 0);
    clearSky();
    // Two at the same place, of which just one may carry the player.
    for (int twice = 0; twice < 2; twice++) hang<Scribblehop_PowerUp>(Item, {0, 1}, 1);
    hang<Scribblehop_Enemy>(Enemy, {0.3, 6}, 0);
    put({0, 0.5}, 0);
    runSeconds(2.5);
    EXPECT_TRUE(game()->Player->carried());
    // A ride from 0.5 at speed 12 for 2.5 seconds ends at 0.5 + 30, past the enemy at 6.
    EXPECT_NEAR(player().position().y, 30.5, 1);
    // A point 2 above the player must still lie under the upper edge of the view, so the camera
    // keeps up.
    EXPECT_LT(mainCamera()->toPart(player().position() + Vec3(0, 2, 0)).y, 1);
    runSeconds(0.4);
    EXPECT_TRUE(shell()->running());
    EXPECT_TRUE(game()->Player->sinking());
}

TEST_F(ClimberTest, EmptyPoolsAndNoTileForAPowerUpSkipThePiece) {
    open("Scribblehop", 0);
    Scribblehop_GameSetting& setting = tower().Advance;
    clearSky();
    // Leaves only the moving kinds, on which no power-up finds a place.
    setting.normalTile.weight = setting.brokenTile.weight = 0;
    setting.oneTimeOnly.weight = setting.springTile.weight = 0;
    // Has to follow clearSky, which sets two of these to 0. At 1, every new tile tries for all
    // three pieces.
    setting.itemProbabillity = setting.coinProbabillity = setting.enemyProbabillity = 1;
    for (int i = 0; i < 40; i++) tower().grow();
    EXPECT_TRUE(tower().pool(Item).inUse().empty());
    // Each pool holds 30, so the last ten of the forty attempts go without a piece.
    for (auto type : {Tile, Coin, Enemy}) EXPECT_EQ(tower().pool(type).inUse().size(), 30u);
}

TEST_F(ClimberTest, SteeringWrapsAtTheEdgesAndEndsBehindTheSettings) {
    open("Scribblehop", 0);
    clearSky();
    input.feed(KeyPressed{Key::left});
    runSeconds(2);
    // Two seconds at speed 7 lead 14 to the left; the wrap at the edge adds one full width of the
    // view.
    EXPECT_NEAR(player().position().x, 2 * mainCamera()->halfSize().x - 14, 0.4);
    EXPECT_TRUE(game()->Player->PlayerSR->flipX);

    shell()->openSettings();
    runSeconds(0.1);
    const float x = player().position().x;
    // The key comes up while the settings are open. Steering must have ended with their opening,
    // or the player would move on after them.
    input.feed(KeyReleased{Key::left});
    tapButton("继续");
    runSeconds(0.5);
    EXPECT_EQ(player().position().x, x);
}

TEST_F(ClimberTest, HeadsetPlaysByGamepadAndBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("ScribblehopVR", 1, true);
    clearSky();
    input.feed(PadPlugged{true}, PadPressed{PadButton::right}, PadPressed{PadButton::south});
    runSeconds(0.7);
    // 0.7 seconds at speed 7; the fire button, held as long, gives three shots.
    EXPECT_NEAR(player().position().x, 4.9, 0.3);
    EXPECT_EQ(tower().pool(Bullet).inUse().size(), 3u);
    input.feed(PadReleased{PadButton::right}, PadReleased{PadButton::south});

    game()->EndGame();
    // The next run begins by itself between 3.8 and 4.2 seconds after the end.
    runSeconds(3.8);
    EXPECT_TRUE(shell()->overPage->on());
    runSeconds(0.4);
    EXPECT_TRUE(shell()->running());
}

TEST_F(ClimberTest, EveryThemeDressesIt) {
    ServedSkins served;
    for (int theme = 14; theme >= 0; theme--) {
        GameStatic::ThemeName = ThemeSkin(theme);
        open("ThemeScribblehop", 2, true);
        runSeconds(0.5);
        shell()->play();
        ASSERT_TRUE(shell()->running()) << theme;
        std::set<std::string> poses;
        for (const char* way : {"LeftArrow", "RightArrow", "DownArrow"}) {
            player().call(way);
            poses.insert(game()->Player->PlayerSR->picture.name());
            // Each direction has a picture of its own here, so nothing is mirrored.
            EXPECT_FALSE(game()->Player->PlayerSR->flipX);
        }
        EXPECT_EQ(poses.size(), 3u);
    }
    game()->AddInActiveObjectToPool(*tower().pool(Tile).inUse()[0], Tile);
    // One point for the tile, although the scene was opened at level 2.
    EXPECT_EQ(game()->Score, 1);
    climbTo(30);
    fall();
    EXPECT_TRUE(findOne<ThemeCanvasCtr>()->OverType->child(2).shown());
    for (const char* key : {"ThemeScribblehopHistory", "TScribblehophistory"})
        EXPECT_EQ(LocalPrefs::GetInt(key), game()->Score) << key;
}

}  // namespace theme::climber
