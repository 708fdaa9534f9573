/*
 * Plays the game through its page and checks runs, gauges, purse, rewards and rockets. The fixture
 * opens the page and feeds one finger; play() steers with it frame by frame, asking freeWay() for
 * a direction, which in turn casts ahead with freeLength(). Other tests put things right onto the
 * rocket or call the buttons' methods directly, and then let time run a little past the delays
 * concerned. The expected numbers lean on the game's prices, intervals and drain rates, so they
 * have to change together.
 */
#include "games/runners/rocket_run/rocket_run.h"

#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"
#include "games/runners/rocket_run/coins.h"
#include "games/runners/rocket_run/rewards.h"
#include "games/runners/rocket_run/shop.h"

namespace runners::rocket_run {
namespace {

constexpr double frame = 1.0 / 60;

class RocketRunTest : public GameTest {
protected:
    Ref<RR_GameManager> game() {
        // Looked up again once the Ref is empty, as it is after open() has replaced the page.
        if (!found) found = findOne<RR_GameManager>();
        return found;
    }
    Ref<RR_Player> player() { return game()->player; }
    Vec2 place() { return flat(player()->object().position()); }

    void start() {
        open("RocketRun", 3, true);
        tapButton("开始");
        runSeconds(0.1);
    }
    void pointAt(Vec2 worldPoint) {
        const Vec2 point = pointOnScreen(worldPoint);
        if (std::exchange(down, true)) input.feed(FingerMoved{1, point});
        else input.feed(FingerDown{1, point});
    }
    void letGo() {
        if (std::exchange(down, false)) input.feed(FingerUp{1, {960, 540}});
    }

    int groups() {
        return int(std::ranges::count_if(game()->field->object().children(),
                                         [](auto& one) { return one->name == "ObstaclesGroup"; }));
    }

    static bool harmful(Object& thing) {
        return thing.tag == "Finish" || thing.tag == "Respawn" || thing.tag == "SmallObstacle" ||
               nameHas(thing, "ObstacleOrWall") || nameHas(thing, "Bullet");
    }
    // How far it is free; no farther than `sight`.
    float freeLength(Vec2 way, float sight) {
        // A circle rather than a ray, so that gaps too narrow for a body 1.9 wide count as closed.
        // The first harmful hit is taken, which relies on hits coming from near to far.
        for (auto& hit : castCircle(place(), 0.95f, way, sight, {.skip = player()->object()}))
            if (harmful(hit.object())) return hit.distance;
        return sight;
    }
    // To the best thing that can be reached in a straight line, else where it is free, and away from ships.
    Vec2 freeWay(float sight) {
        Vec2 best(0, 1);
        float bestValue = 0;
        const float need = 1 - game()->fuelManager->currentFill;
        for (auto& thing : collidersInBox(place(), {15, 9})) {
            const Ref<RR_Item> item = thing->object().get<RR_Item>();
            if (!item || item->collected()) continue;
            const Vec2 way = flat(item->object().position()) - place();
            const float length = glm::length(way);
            // With half the fuel gone a fuel item is worth 4, any other 1; with a full gauge it is
            // worth 0 and gets skipped.
            const float worth = item->itemType == RR_ItemType::FUEL ? 8 * need : 1;
            // Near items win, and those 1 or more below count 0.4: 4 units up gives 0.2, 4 units
            // down 0.08.
            const float value = worth / (length + 1) * (way.y > -1 ? 1 : 0.4f);
            // A way shorter than 0.1 gives no usable direction for the division below, and the
            // costly cast is left for last.
            if (length < 0.1f || value <= bestValue || freeLength(way, length) < length) continue;
            bestValue = value;
            best = way / length;
        }
        if (bestValue > 0) return best;
        for (int i = 0; i < 16; i++) {
            const float angle = radians(float(i) * 22.5f);
            const Vec2 way(std::cos(angle), std::sin(angle));
            // Free length counts most, and up is worth 2 more than down: with a sight of 4.5 and
            // nothing in the way, up gives 5.5 and down 3.5.
            float value = way.y + freeLength(way, sight);
            for (auto& ship : findAll<RR_Enemy>()) {
                const Vec2 away = flat(ship->object().position()) - place();
                if (glm::length(away) < 5) value -= 2 * glm::dot(glm::normalize(away), way);
            }
            if (value > bestValue) bestValue = value, best = way;
        }
        return best;
    }
    struct Hand {
        // The rocket covers a share of the way to the finger, so reach sets its pace: 2.6 units at
        // speed 2 make about 5.2 units a second. trembles is how far, in units, the finger may
        // stray along each axis.
        float reach = 2.6f, sight = 4.5f, trembles = 0;
        int looksEvery = 6;  // frames
    };
    void play(Hand hand, double seconds) {
        Vec2 way(0, 1);
        for (int i = 0; i < int(seconds / frame) && player()->flying; i++) {
            if (i % hand.looksEvery == 0) way = freeWay(hand.sight);
            const Vec2 tremble(randomFloat(-1, 1), randomFloat(-1, 1));
            pointAt(place() + way * hand.reach + tremble * hand.trembles);
            runSeconds(frame);
        }
        letGo();
    }

private:
    Ref<RR_GameManager> found;
    bool down = false;
};

TEST_F(RocketRunTest, WhoFliesWellGetsFarAndKeepsTheScore) {
    start();
    play({}, 60);
    const int score = game()->currentScore;
    EXPECT_GT(score, 60);
    // A rocket that outlives the minute is brought down by taking all its fuel; the next advance()
    // finds the gauge empty.
    if (player()->flying) game()->fuelManager->ReduceFill(100);
    waitUntil([&] { return shell()->overPage->on(); });  // the offer to go on has run out
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(score));
    EXPECT_EQ(LocalPrefs::GetInt("RR_BestScore"), score);
    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_TRUE(player()->flying);
    EXPECT_EQ(game()->currentScore, 0);
    EXPECT_EQ(groups(), 5);  // none is left of the field before
}

TEST_F(RocketRunTest, WhoOnlyWatchesGetsNothing) {
    start();
    runSeconds(15);
    // Without a finger the rocket isn't steered, and its fuel lasts about 27.8 seconds, so after
    // 15 it is still in flight.
    EXPECT_TRUE(player()->flying);
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

// What is put before the rocket, with which boosts, and what comes of it.
TEST_F(RocketRunTest, ShieldPassesPowerSmashesAndBrassIsHarderThanBoth) {
    using Found = std::function<Ref<Object>(RR_Field&)>;
    // Functions instead of objects, because each case opens the page anew and so has its own field
    // to take from.
    const Found ship = [](RR_Field& field) { return field.enemyTemplate[0]; };
    const Found nut = [](RR_Field& field) { return field.coinTemplates[4]->find("RockObstacleOrWall"); };
    const Found bullet = [](RR_Field& field) {
        return field.enemyTemplate[0]->get<RR_Enemy>()->bulletTemplate;
    };
    const Found satellite = [](RR_Field& field) { return field.satelliteTemplate; };
    const Found planet = [](RR_Field& field) { return field.planetTemplate; };
    const Found help = [](RR_Field& field) { return field.shieldTemplate; };
    struct Case {
        const char* name;
        Found thing;
        bool power, shield, flies, stays;
        int score = 0, coins = 0;
        float fuel = 0;
    };
    // Power fails against the satellite because smash() is kept for the tags Finish and
    // SmallObstacle. The help item gives 2 points and a coin, and its object is still there after
    // it has been collected.
    const Case cases[] = {
        {"ship", ship, false, false, false, true},
        {"ship, shield", ship, false, true, true, true},
        {"ship, power", ship, true, false, true, false, 50},
        {"nut", nut, false, false, false, true},
        {"nut, power", nut, true, false, true, false, 10},
        {"satellite, power", satellite, true, false, false, true},
        {"planet, shield", planet, false, true, true, true},
        {"bullet", bullet, false, false, true, false, 0, 0, 0.1f},
        {"bullet, shield", bullet, false, true, true, true},
        {"help", help, false, false, true, true, 2, 1},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        start();
        if (one.power) game()->powerManager->ClickOn();
        if (one.shield) game()->shieldManager->ClickOn();
        // Counted after buying, so the price of a boost doesn't enter the comparison.
        const int coins = coinPurse().amount();
        const float fuel = game()->fuelManager->currentFill;
        RR_Field& field = *game()->field;
        Ref<Object> thing = copy(one.thing(field), deep(place()), Quat(1, 0, 0, 0), field.object());
        runSeconds(0.1);
        EXPECT_EQ(player()->flying, one.flies);
        EXPECT_EQ(bool(thing), one.stays);
        EXPECT_EQ(game()->currentScore, one.score);
        EXPECT_EQ(coinPurse().amount(), coins + one.coins);
        // The tolerance covers the usual drain, about 0.0036 in a tenth of a second.
        EXPECT_NEAR(fuel - game()->fuelManager->currentFill, one.fuel, 0.01);
    }
}

TEST_F(RocketRunTest, TheGaugesFillAndRunDown) {
    start();
    RR_FillManager& shield = *game()->shieldManager;
    // Four items of 0.25 fill the gauge, and it starts in the next advance(); until then a partial
    // fill must not shield.
    for (int i = 0; i < 4; i++) {
        EXPECT_FALSE(player()->shieldActive);
        shield.FillIndic();
        runSeconds(2 * frame);
    }
    EXPECT_TRUE(player()->shieldActive);
    // 27 seconds use about 0.97 of the gauge, and the 1.5 that follow go past 1.
    runSeconds(27);
    EXPECT_TRUE(player()->shieldActive);
    // The fuel drains at the same rate and would end the flight before the shield runs out.
    game()->fuelManager->ResetFill();
    runSeconds(1.5);
    EXPECT_FALSE(player()->shieldActive);

    RR_FillManager& power = *game()->powerManager;
    coinPurse().spend(coinPurse().amount() - 30);
    power.ClickOn();  // one has to be left
    EXPECT_FALSE(player()->powerActive);
    coinPurse().add(1);
    power.ClickOn();
    EXPECT_TRUE(player()->powerActive);
    EXPECT_EQ(coinPurse().amount(), 1);
}

TEST_F(RocketRunTest, TenCoinsBuyTheWayOnAndNothingOutlivesTheWayHome) {
    start();
    copy(game()->field->coinTemplates[0]->find("StarCoin"), deep(place()));
    runSeconds(0.1);
    ASSERT_EQ(game()->currentScore, 1);
    coinPurse().spend(coinPurse().amount() - 10);
    game()->fuelManager->ReduceFill(100);
    waitUntil([&] { return game()->menuPreGameover->on(); });
    // The second tap must neither pay nor start anything, as the countdown has ended with the
    // first.
    for (int tap = 0; tap < 2; tap++) tapOn(*game()->menuPreGameover->find("Continue"));
    EXPECT_TRUE(player()->flying);
    EXPECT_EQ(game()->currentScore, 1);
    EXPECT_EQ(coinPurse().amount(), 0);
    EXPECT_EQ(groups(), 5);
    // Longer than the offer of 3 seconds, so a countdown left running would show up as a finished
    // game.
    runSeconds(4);
    EXPECT_TRUE(player()->flying);

    coinPurse().add(9);
    game()->fuelManager->ReduceFill(100);
    // With 9 coins there is no offer: the game is over right after the explosion of 1 second.
    runSeconds(1.1);
    EXPECT_TRUE(shell()->overPage->on());

    tapButton("再玩一次");
    copy(game()->field->coinTemplates[0]->find("StarCoin"), deep(place()));
    runSeconds(0.1);
    coinPurse().add(60);
    game()->fuelManager->ReduceFill(100);
    runSeconds(1.5);
    game()->shieldManager->ClickOn();
    game()->ContinueClicked();
    EXPECT_TRUE(player()->shieldActive) << "bought during the offer";
    // Emptied so that the 1 below can only come from leaving.
    GameStatic::GameTrainScore = "";
    shell()->leave(true);
    EXPECT_EQ(GameStatic::GameTrainScore, "1");
    EXPECT_FALSE(player()->shieldActive);
    runSeconds(4);
    EXPECT_TRUE(shell()->startPage->on());
    EXPECT_FALSE(shell()->overPage->on());
}

TEST_F(RocketRunTest, TheWheelPaysWhatThePointerShows) {
    useVirtualClock(1'700'000'000'000);
    open("RocketRun", 3, true);
    RR_RewardsManager& rewards = *findOne<RR_RewardsManager>();
    for (int spin = 0; spin < 12; spin++) {
        const int before = coinPurse().amount();
        rewards.ButtonFreeSpinClicked();
        ASSERT_TRUE(rewards.freeSpin->on());
        rewards.TurnWheel();
        runSeconds(4.1);
        Ref<Object> top;
        // The number standing highest after the turn is the one that has to be paid.
        for (auto& number : rewards.circle->children())
            if (!top || number->position().y > top->position().y) top = number;
        rewards.ClaimReward();
        rewards.ClaimReward();
        EXPECT_EQ(coinPurse().amount(), before + std::stoi(top->get<Text>()->text)) << spin;
        runSeconds(1.1);
        EXPECT_FALSE(rewards.freeSpin->on());
        rewards.ButtonFreeSpinClicked();
        EXPECT_FALSE(rewards.freeSpin->on());  // not yet
        // Passes the wait of 30 seconds, so the next spin is free.
        moveVirtualClock(30);
    }
}

TEST_F(RocketRunTest, ThePresentAndItsDoubleComeOnceAVisit) {
    useVirtualClock(1'700'000'000'000);
    open("RocketRun", 3, true);
    RR_RewardsManager& rewards = *findOne<RR_RewardsManager>();
    EXPECT_EQ(rewards.giftRewardTimer->text, "免费礼品！");
    for (int i = 0; i < 2; i++) {
        rewards.ButtonFreeGiftClicked();
        rewards.GiftClicked();
        rewards.ButtonDoubleCoinsGiftClicked();
        runSeconds(1.1);
        moveVirtualClock(60);
    }
    // 800 at the start, 40 for the present and 40 for its double. The second pass adds nothing,
    // although the wait was over.
    EXPECT_EQ(coinPurse().amount(), 880);
    EXPECT_EQ(rewards.giftCoinText->text, "80");
    EXPECT_FALSE(rewards.giftButton->usable);
    open("RocketRun", 3, true);
    EXPECT_EQ(coinPurse().amount(), 800);
}

TEST_F(RocketRunTest, ARocketCostsEightyCoinsOnceAndIsFlownTheNextDay) {
    // No such rocket: the game has to fall back on the first.
    LocalPrefs::SetInt("RR_SelectedRocket", 99);
    open("RocketRun", 3, true);
    Ref<Object> cards = findOne<RR_ThemeManager>()->cards;
    auto press = [&](int card) { cards->child(card).get<Button>()->press(); };
    EXPECT_EQ(player()->spriteRenderer->picture, player()->playerSprites[0]);
    // 159 pays for one rocket at 80 and leaves 79, one too few for another.
    coinPurse().spend(coinPurse().amount() - 159);
    press(2);
    press(2);
    press(0);
    press(2);
    EXPECT_EQ(coinPurse().amount(), 79);
    press(3);  // too dear
    EXPECT_EQ(coinPurse().amount(), 79);
    open("RocketRun", 3, true);
    EXPECT_EQ(player()->spriteRenderer->picture, player()->playerSprites[2]);
    EXPECT_EQ(LocalPrefs::GetInt("Rocket2"), 1);
    // The default of -1 tells a stored 0 from a missing key.
    EXPECT_EQ(LocalPrefs::GetInt("Rocket3", -1), 0);
}

}  // namespace
}  // namespace runners::rocket_run
