/*
 * Runs a round in which a ball climbs a zigzag tunnel of bar pairs. begin() makes the ball and the
 * first walls, then waits for a tap; from then on frame() turns and rolls the ball, and the camera
 * and scenery follow. Meanwhile RefreshMap() adds pairs on top and takes old ones away below.
 * Overlaps of bars and coins come back to the manager as crash(), collect() or RemoveGun(). The
 * deque walls and the Tunnel way describe the same pairs and must keep the same order.
 */
#include "games/runners/ball_evasion/ball_evasion.h"

#include "core/tools/input_tool.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"

namespace runners::ball_evasion {

namespace {
constexpr int pairsAtFirst = 40, mostPairs = 60;
constexpr float growsAfter = 5, growsEvery = 0.5f;  // seconds
constexpr float forgottenBelow = 400;               // the ball
constexpr int coinChance = 15, mostSpareCoins = 9;
constexpr float coinMargin = 5;     // to the bars and their ends
constexpr float mostSteps = 3;      // in one frame, so that no hitch throws the ball through a wall
constexpr float leavesBelow = 300;  // hide where the walls begin
constexpr float sceneryPart = 0.35f;
constexpr int pairsOfGrove = 6;
constexpr float heightOfGrove = pairsOfGrove * 160, blended = 0.15f;  // about, and the part of it that blends

constexpr float spin = 150;  // degrees a second: slow enough not to flicker
constexpr float rebound = 9, reboundTime = 0.7f;
constexpr int redOfTen = 4;  // of a ball's parts

BallEvasionGameManager& game() { return *findOne<BallEvasionGameManager>(); }
}  // namespace

// ---- What the ball meets

void BallEvasionGun::created() {
    get<BoxCollider>()->size.y = length;
    // A sprite's size is multiplied by its object's scale, so it is divided out here: a bar of
    // length 200 at scale 0.5 needs size 400.
    for (auto& part : {pole, leaves}) part->size.y = length / part->object().localScale().y;
    knot->setLocalPosition({0, length / 2, 0});
}

void BallEvasionGun::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "Player")) game().crash();
    // RemoveGun ignores this call until the first tap has started the ball.
    if (nameHas(overlap.other, "BallEvasionGun")) game().RemoveGun(number);
}

void BallEvasionCoin::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "Player")) game().collect(object());
}

void BallEvasionGameManager::collect(Object& coin) {
    // A finished round takes no more coins, even if the thrown back ball touches one.
    if (!running()) return;
    playOnce(_clips.at(0));
    players->shop().purse.add(1);
    sparks->object().setPosition(coin.position());
    sparks->play();
    // The coin goes back last, after its position has been used, and returns below the map; left
    // on its bar it would be destroyed with that wall.
    coins.giveBack(coin);
}

void BallEvasionGameManager::crash() {
    if (!running()) return;
    playOnce(_clips.at(1));
    leaves->object().setPosition(player->position());
    leaves->play();
    // The ball is thrown back against its way: rolling up right, it moves 9 units down left in 0.7
    // seconds and makes one whole turn.
    const Vec2 back = -(isLeftMove ? upRight : upLeft) * rebound;
    moveBy(*player, deep(back), reboundTime).ease(Ease::OutCubic);
    turnBy(*player, {0, 0, isLeftMove ? 360.0f : -360.0f}, reboundTime).ease(Ease::OutCubic);
    end(CurrentScore);
}

// ---- The tunnel

void BallEvasionGameManager::build() {
    if (map) destroy(map);
    map = makeObject("Map");
    walls.clear();
    // The pool puts its coins below the new map, so it is made after the map and before the first
    // pair, which may already take a coin.
    coins = Pool(_coinTemplate, map, {.pick = Pool::Pick::lastReturned, .backToParent = true});
    number = 0;
    std::vector<float> lengths;
    // The lengths are listed in the order of the templates, because the kind that Tunnel draws is
    // an index into both.
    for (auto& gun : _gunTemplates) lengths.push_back(gun->length);
    way = Tunnel(lengths);
    for (int i = 0; i < pairsAtFirst; i++) CreateSingleRoad();
    round.add(RefreshMap());
}

void BallEvasionGameManager::CreateSingleRoad() {
    const BarPair& pair = way.grow();
    // number counts bars, not pairs: pair i has the numbers 2i and 2i + 1. So number <= 2 means
    // the two lowest pairs.
    const bool first = number == 0, lowest = number <= 2;
    std::array<Ref<Object>, 2> bars;
    for (int side : {0, 1}) {
        const Bar& bar = side == 0 ? pair.right : pair.left;
        Ref<Object> made = bars[side] = copy(_gunTemplates.at(bar.kind)->object(), map);
        made->name = formatText("Gun_{0}_{1}", number / 2, side + 1);
        made->setPosition(bar.middle);
        if (side == 1) made->setLocalScale({-1, 1, 1});  // its leaves lie to the left
        BallEvasionGun& gun = *made->get<BallEvasionGun>();
        gun.number = number + side;

        // Six pairs share a grove, and the groves repeat: number 26 is pair 13, which gives 13 / 6
        // = 2, the third grove.
        if (!groves.empty())
            gun.leaves->picture = groves[number / 2 / pairsOfGrove % int(groves.size())].leaves;
        // The leaves behind one kind of bars fill all that lies outside.
        Object& leaves = gun.leaves->object();
        leaves.setOn(first || pair.leansRight == (side == 1));
        if (lowest) {
            // Growing by 300 adds 150 at both ends; moving the leaves down by 150 keeps their
            // upper end in place, so that they reach further down only.
            gun.leaves->size.y += leavesBelow / leaves.localScale().y;
            leaves.setLocalPosition({0, -leavesBelow / 2, 0});
        }
    }
    number += 2;
    Ref<Object> coin;
    if (randomInt(0, 100) < coinChance && coins.size() - int(coins.inUse().size()) <= mostSpareCoins)
        coin = CreateCoin(pair, bars);
    // The bars lean only now, because CreateCoin places the coin beside an upright bar. Turning
    // the bar carries the coin to its place in the leaning tunnel, and the coin is then set
    // straight again.
    for (auto& bar : bars) bar->setAngles({0, 0, pair.leansRight ? -45.0f : 45.0f});
    if (coin) coin->setAngles(Vec3(0));
    walls.push_back(bars);
}

// It is hung beside the upright bar, and leans with it.
Ref<Object> BallEvasionGameManager::CreateCoin(const BarPair& pair, const std::array<Ref<Object>, 2>& bars) {
    const int side = randomInt(0, 2);
    const Bar& bar = side == 0 ? pair.right : pair.left;
    // Along a bar of length 200 the coin lies from -95 to 95 about the middle; in a way 40 wide it
    // hangs 5 to 35 from the bar, towards the other one.
    const float along = randomFloat(coinMargin - bar.length / 2, bar.length / 2 - coinMargin);
    const float aside = randomFloat(coinMargin, pair.width - coinMargin);
    return coins.take([&](Object& coin) {
        coin.name = "Coin_" + bars[side]->name;
        coin.setParent(bars[side], false);
        coin.setPosition(bar.middle + Vec2(side == 0 ? -aside : aside, along));
    });
}

Routine BallEvasionGameManager::RefreshMap() {
    co_await seconds(growsAfter);
    // The wait stands in the loop's step, so the first pass comes after 5 seconds and the next
    // ones every half second. A pass either adds a pair or, with 60 standing, removes the lowest
    // one once it is more than 400 below the ball.
    for (;; co_await seconds(growsEvery)) {
        if (int(walls.size()) < mostPairs) CreateSingleRoad();
        else if (walls.front()[0]->position().y < player->position().y - forgottenBelow) RemoveGun(-1);
    }
}

void BallEvasionGameManager::RemoveGun(int gone) {
    if (!running() || waits) return;
    // It goes from the top down, so that erasing a pair doesn't shift those still to be looked at.
    for (int i = int(walls.size()) - 1; i >= 0; i--) {
        const int first = walls[i][0]->get<BallEvasionGun>()->number;
        // With -1 just index 0 gets through; otherwise either number of a pair finds it, so 7
        // removes the pair with bars 6 and 7.
        if (gone == -1 ? i > 0 : gone != first && gone != first + 1) continue;
        for (auto& bar : walls[i]) destroy(bar);
        walls.erase(walls.begin() + i);
        // Tunnel drops the same index, or its pairs would no longer match walls.
        way.remove(i);
    }
}

// ---- The ball

void BallEvasionGameManager::created() {
    pace = Pace(moveSpeed);
    // follow() subtracts this, so with the ball at the origin the camera stands where the scene
    // put it.
    cameraOffset = -cam->object().position();
    players->shop();  // stores what everybody owns
}

void BallEvasionGameManager::CreatePlayer() {
    if (player) destroy(player);
    player = copy(players->chosen().playerTemplate);
    if (!behindGlasses()) return;
    for (auto& part : player->getAllBelow<Sprite>())
        part->color = eyeColor(randomInt(0, 10) < redOfTen ? 0 : 1);
}

void BallEvasionGameManager::begin(int) {
    // The ball comes first, since follow() reads its position.
    CreatePlayer();
    build();
    isLeftMove = waits = true;
    pace.restart();
    CurrentScore = 0;
    showScore(0);
    follow();
}

void BallEvasionGameManager::frame() {
    if (!running()) return;
    const bool tapped = InputTool::TapDown();
    if (waits) {
        if (!tapped) return;
        // The first tap just sets the ball rolling; it doesn't turn it, so the way starts up
        // right.
        waits = false;
        playOnce(_clips.at(2));
        return;
    }
    if (tapped) turn();
    // Movement is counted in sixtieths of a second: a frame of 1/60 s is one step, and a hitch of
    // 0.1 s counts as 3 instead of 6.
    roll(std::min(frameTime() * 60, mostSteps));
}

void BallEvasionGameManager::turn() {
    playOnce(_clips.at(2));
    isLeftMove = !isLeftMove;
    punchScale(*player, Vec3(0.2f, -0.2f, 0), 0.25f, 4);
}

void BallEvasionGameManager::roll(float steps) {
    const float side = isLeftMove ? 1 : -1;
    player->move(Vec3(side, 1, 0) * (pace.speed * steps));
    player->find("Ring")->rotate({0, 0, -side * spin * steps / 60});
    follow();
    // Pace takes whole steps, and the rest is kept for later frames: 0.3 owed plus 2.4 makes two
    // steps and leaves 0.7. So the score doesn't hang on the frame rate.
    for (owed += steps; owed >= 1; owed--) CurrentScore += pace.step();
    shell().score->text = toText(CurrentScore);
}

void BallEvasionGameManager::follow() {
    const Vec3 place = player->position() - cameraOffset;
    cam->object().setPosition(place);
    const Vec2 far = flat(place) * sceneryPart;
    // The scenery slides back by 35% of the camera's way, wrapped to its tile: at x = 200 that is
    // 70, which with a tile of 50 becomes a shift of 20.
    scenery->setLocalPosition({-wrapped(far.x, sceneryTile), -wrapped(far.y, sceneryTile), 20});
    if (groves.empty()) return;
    // left is the part of the grove still ahead. At a height of 912 it is 0.05, a third of the
    // blended 0.15, so the mist has a third of this grove's color and two thirds of the next
    // one's.
    const float passed = player->position().y / heightOfGrove, left = 1 - (passed - std::floor(passed));
    const auto mistOf = [&](int grove) { return groves[grove % int(groves.size())].mist; };
    mist->color = mix(mistOf(int(passed) + 1), mistOf(int(passed)), left / blended);
}

}  // namespace runners::ball_evasion
