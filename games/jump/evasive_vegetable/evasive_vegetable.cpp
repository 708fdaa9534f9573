/*
 * Runs waves of smashers over columns of which one stays open. play repeats a wave: build the
 * columns, raise the smashers, place the piece, count down, lower the smashers, then score and
 * clear. Presses are taken in frame, but only while countDown has set mayMove. A hit is decided by
 * currentPosition and the smasher's height, not by physics, so now, smashers and currentPosition
 * must belong to the same wave.
 */
#include "games/jump/evasive_vegetable/evasive_vegetable.h"

#include "core/tools/input_tool.h"
#include "engine/device/window.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/played_with.h"

namespace jump::evasive_vegetable {

namespace {
constexpr float playerHeight = 1.3f;  // fits only below the smasher that stops higher up
constexpr float beyond = 7;  // pillars and ropes go on outside the view, since a headset shows more than it
constexpr float between = 0.12f;  // two columns
constexpr float arrived = 0.001f;
constexpr float coverTime = 0.6f, uncoverAfter = 0.1f, restTime = 0.6f;  // seconds
constexpr float hopHeight = 0.35f, hopTime = 0.2f;
constexpr float ticksFrom = 4;  // seconds before they come down
constexpr int puffs = 16, starCount = 12;
constexpr Vec2 clockCorner{2.7f, 2.1f};  // units at the upper right that the course's clock covers
constexpr float lidInSight = 0.5f;       // below it
}  // namespace

Task<> EvasiveVegetableGameManager::intro() {
    gameOverlay->open();
    // Gives the overlay time to cover the view before the pillars are changed.
    co_await seconds(coverTime);
}

void EvasiveVegetableGameManager::begin(int level) {
    difficulty = level;
    points = 0;
    showScore(0);
    shell().time->text = std::to_string(int(countdownSeconds(difficulty)));
    // GameOver leaves the lost wave standing, so its pieces go here.
    clear();
    playerLook->picture = pick(PlayerSprites);
    giveToEye(*player, randomEyeColor());
    TextTip->setOn(true);
    round.add(play());
}

Routine EvasiveVegetableGameManager::play() {
    for (;;) {
        build();
        playOnce(slide);
        co_await seconds(uncoverAfter);
        gameOverlay->close();
        co_await moveSmashers(true);
        stand(randomInt(0, int(now.columns.size())));
        co_await countDown();
        playOnce(slide);
        co_await moveSmashers(false);
        showScore(++points);
        playOnce(survived);
        stars->emit(starCount);
        co_await seconds(restTime);
        clear();
    }
}

// ---- A wave

void EvasiveVegetableGameManager::build() {
    const Vec2 half = view->halfSize();
    now = drawWave(half, minNumberOfSmashers, maxNumberOfSmashers);
    // An open column that reaches under the clock is lowered, so that the edge of its risen
    // smasher still shows half a unit below the clock. With half.y 4, a gap of 1.5 and a
    // moveDistance of 1.6, its top is at most -1.7.
    if (Wave::Column& open = now.columns[now.safe]; open.x + now.width / 2 > half.x - clockCorner.x)
        open.top = std::min(open.top, half.y - clockCorner.y - lidInSight - moveDistance - Wave::safeGap);
    const float width = now.width - between;
    for (int i = 0; i < int(now.columns.size()); i++) {
        const auto [x, top] = now.columns[i];
        Ref<Object> pillar = copy(pillarTemplate, Obstacle);
        pillar->setPosition({x, top, 0});
        // Reaches from top to 7 units below the view: with top -1 and half.y 4 it is 10 long.
        pillar->find("Body")->get<Sprite>()->size = {width, top + half.y + beyond};
        pillar->find("Badge")->get<Sprite>()->picture = pick(Badges);
        giveToEye(*pillar, randomEyeColor());

        Ref<Object> smasher = copy(smasherTemplate, Obstacle);
        smasher->setPosition({x, now.closed(i), 0});
        smasher->find("Body")->get<Sprite>()->size.x = width;
        giveToEye(*smasher, randomEyeColor());
        // Gets the same index as its column, which moveSmashers relies on.
        smashers.push_back(smasher);
    }
}

void EvasiveVegetableGameManager::clear() {
    smashers.clear();
    for (auto& piece : Obstacle->children()) destroy(*piece);
    player->setOn(false);
    mayMove = false;
}

// Ever slower on their way.
Routine EvasiveVegetableGameManager::moveSmashers(bool up) {
    for (float left = moveDistance; left > 0;) {
        co_await nextFrame();
        // At a smasherMoveSpeed of 0.1 each sixtieth of a second leaves 0.9 of the way, whatever
        // the frame rate: 1.6, 1.44, 1.296. That alone comes to 0 far too late, hence the cut at
        // arrived.
        left *= std::pow(1 - std::clamp(smasherMoveSpeed, 0.0f, 1.0f), frameTime() * 60);
        if (left < arrived) left = 0;
        for (int i = 0; i < int(smashers.size()); i++) {
            const float edge = now.closed(i) + (up ? moveDistance - left : left);
            smashers[i]->setPosition({now.columns[i].x, edge, 0});
            // A closed column's smasher comes down to top, so it strikes once less than 1.3 is
            // left; the open one stops 1.5 above top and clears the piece.
            if (!up && i == currentPosition && edge < now.columns[i].top + playerHeight) co_return GameOver();
        }
    }
}

Routine EvasiveVegetableGameManager::countDown() {
    playOnce(counter);
    mayMove = true;
    for (float left = countdownSeconds(difficulty); left > 0; left -= frameTime()) {
        const std::string number = std::to_string(int(left));
        // The text changes once a second, so there is one tick each as it turns to 3, 2, 1 and 0.
        if (left < ticksFrom && number != shell().time->text) playOnce(tick);
        shell().time->text = number;
        co_await nextFrame();
    }
    shell().time->text = "0";
    mayMove = false;
}

void EvasiveVegetableGameManager::GameOver() {
    playOnce(gameOver);
    playOnce(smash);
    playerLook->setOn(false);
    puff->emit(puffs);
    end(points);
}

// ---- The piece

void EvasiveVegetableGameManager::frame() {
    if (!running() || !mayMove) return;
    const bool left = InputTool::LeftArrowDown(), right = InputTool::RightArrowDown();
    // In a headset only the arrows count; elsewhere a press on either half of the screen does too.
    if (!left && !right && (inHeadset() || !input.pointer.down)) return;
    TextTip->setOn(false);
    move(left || right ? right : input.pointer.position.x > screenSize().x / 2);
}

void EvasiveVegetableGameManager::move(bool toTheRight) {
    if (!toTheRight && currentPosition == 0) return;
    playOnce(buttonClick);
    // On the last column a press to the right lands it there again.
    stand(std::min(currentPosition + (toTheRight ? 1 : -1), int(now.columns.size()) - 1));
}

void EvasiveVegetableGameManager::stand(int column) {
    currentPosition = column;
    player->setPosition({now.columns[column].x, now.columns[column].top, 0});
    player->setOn(true);
    playerLook->setOn(true);
    Object& look = playerLook->object();
    // A quick second press may find the last hop unfinished, and two tweens would pull at the look
    // together.
    endTweens(look);
    look.setLocalPosition({0, hopHeight, 0});
    moveLocalTo(look, Vec3(0), hopTime).ease(Ease::OutBounce);
}

}  // namespace jump::evasive_vegetable
