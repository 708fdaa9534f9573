/*
 * Runs an endless climb in which the score is the time survived. begin() lays the first lines and
 * waits; the first tap starts the clock and leaps, and after that a leap needs a landing, which
 * the planks report through land(). Each frame refresh() adds and removes lines and planks around
 * the camera, which eases upwards after its target. The run ends when the player drops below the
 * view or is carried past its side.
 */
#include "games/runners/rainbow_jump/rainbow_jump.h"

#include "core/tools/input_tool.h"
#include "engine/base/format.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"

namespace runners::rainbow_jump {

namespace {
// ShowPlayer() draws one number for the player, its first plank and the trail, so both picture
// lists need five entries, and so does a colour table that is not empty.
constexpr int kinds = 5;          // of players and planks
constexpr float jumpForce = 190;  // for one step
constexpr Vec2 playerStart{0, -1.8f};
constexpr float tenth = 0.1f;       // of a second
constexpr float outOfSight = 0.5f;  // half a plank's height, and a little

constexpr float fallSpeed = 1.6f, waterPart = 0.5f;  // of the water; how much of the climb it shows
constexpr float gateEvery = 44, gateFirst = 30;      // units up

constexpr Vec3 stretch{-0.22f, 0.22f, 0}, squash{0.2f, -0.2f, 0};
constexpr float bounceTime = 0.3f;

RainbowGameManager& game() { return *findOne<RainbowGameManager>(); }
}  // namespace

// ---- Planks

void RainbowObstacle::InitOBstacle(const Picture& sprite, Vec2 position, float speed, float width) {
    object().setPosition(position);
    look->picture = sprite;
    // Picture and collider must get the same width, as width() reads the picture's to space the
    // planks.
    look->size.x = width;
    get<BoxCollider>()->size.x = width;
    get<Body>()->velocity = {speed, 0};
    giveToEye(object(), randomEyeColor());
}

// It lets the player through from below; only whoever comes down on it has landed.
void RainbowObstacle::contactStay(const Contact& contact) {
    // The contact is reported again while it lasts, and land() takes just the first one after a
    // leap. The speed limit keeps a player who is still rising from landing.
    if (contact.normal.y < -0.7f && game().player->velocity.y < 0.1f) game().land();
}

// They go left and right in turn, the first one right.
void RainbowGameManager::newLine() {
    const float up = obstacleHeight + verticalGapBetweenLines;
    const float speed = randomFloat(minHorizontalSpeed, maxHorizontalSpeed);
    Line& line = course.emplace_back();
    line.height = up * float(lineNumber);
    line.speed = lineNumber % 2 == 0 ? speed : -speed;
    lineNumber++;
    newObstacle(line, 0);
    // Grows outwards from the plank at 0 until the centres of both end planks have reached the
    // edges of the screen.
    for (int side : {-1, 1})
        while (float(side) * (side < 0 ? line.bars.front() : line.bars.back())->object().position().x <
               screenSize.x)
            newObstacle(line, side);
}

// Beside the one at that end of the line; with 0 the first one.
void RainbowGameManager::newObstacle(Line& line, int side) {
    const float width = randomFloat(minObstacleWidth, maxObstacleWidth);
    float x = 0;
    if (side != 0) {
        const Ref<RainbowObstacle>& beside = side < 0 ? line.bars.front() : line.bars.back();
        const float gap = randomFloat(minHorizontalGap, maxHorizontalGap);
        // From centre to centre: beside a plank at 4 with width 2, a new one of width 3 after a
        // gap of 1.5 lies at 4 + 1.5 + 2.5 = 8.
        x = beside->object().position().x + float(side) * (gap + (beside->width() + width) / 2);
    }
    Ref<RainbowObstacle> bar = copy(obstacleTemplate->object())->get<RainbowObstacle>();
    bar->InitOBstacle(pick(PlatformSprites), {x, line.height}, line.speed, width);
    side < 0 ? line.bars.push_front(bar) : line.bars.push_back(bar);
}

// Planks come in at one side and go at the other, lines come at the top and go at the bottom.
void RainbowGameManager::refresh() {
    // The course must hold a line already, which begin() sees to. Adding at the top before
    // removing below keeps it from running empty. With the camera at 0 and half the screen 5 high,
    // the lines lie at 0, 2.2, 4.4 and 6.6.
    const float middle = camObject->object().position().y;
    while (course.back().height < middle + screenSize.y) newLine();
    while (course.front().height < middle - screenSize.y - outOfSight) {
        for (auto& bar : course.front().bars) destroy(bar->object());
        course.pop_front();
    }
    for (Line& line : course) {
        const bool right = line.speed > 0;
        const auto ahead = [&](const Ref<RainbowObstacle>& bar) {
            return bar->object().position().x * (right ? 1.0f : -1.0f);
        };
        // Measured along the line's own direction, so one test serves both. The rearmost plank
        // gets a follower as soon as its centre is on the screen.
        if (ahead(right ? line.bars.front() : line.bars.back()) > -screenSize.x)
            newObstacle(line, right ? -1 : 1);
        const Ref<RainbowObstacle> first = right ? line.bars.back() : line.bars.front();
        // The foremost goes once its rear edge is outside: with the screen's edge at 9, a plank of
        // width 2 leaves when its centre passes 10.
        if (ahead(first) - first->width() / 2 <= screenSize.x) continue;
        destroy(first->object());
        right ? line.bars.pop_back() : line.bars.pop_front();
    }
}

void RainbowGameManager::ClearScene() {
    for (Line& line : course)
        for (auto& bar : line.bars) destroy(bar->object());
    course.clear();
    player->object().setOn(false);
    TipText->setOn(false);
}

// ---- A run

void RainbowGameManager::begin(int) {
    ClearScene();
    // The camera has to be back at the start, and the screen size known, before newLine() and
    // refresh() use them to fill the view.
    camObject->get<RainbowCameraFollow>()->ResetCameraPosition();
    screenSize = camObject->halfSize();
    lineNumber = tenths = 0;
    begun = flying = false;
    shell().settingsHoldTime = shell().beganAtOnce();
    ShowPlayer();
    newLine();
    refresh();
    showScore(0);
    showTenths();
    TipText->setOn(!shell().beganAtOnce());
}

void RainbowGameManager::ShowPlayer() {
    const int kind = randomInt(0, kinds);
    playerLook->picture = PlayerSprites.at(kind);
    player->object().setPosition(playerStart);
    player->object().setOn(true);
    giveToEye(player->object(), randomEyeColor());
    startLook->picture = PlatformSprites.at(kind);
    startPlatform->setOn(true);
    giveToEye(*startPlatform, randomEyeColor());
    trail->object().setOn(false);
    if (!colorTable.empty()) {
        trail->color = colorTable.at(kind);
        trail->endColor = trail->color.withAlpha(0);
    }
}

// The planks glide on behind the end page, and until the first tap behind the settings.
void RainbowGameManager::frame() {
    if (!course.empty()) refresh();
    if (!running()) return;
    if (InputTool::Tap()) {
        if (!begun) play();
        // The tap that begins the run also makes the first leap, as flying is still false after
        // play().
        if (!flying) leap();
    }
    if (!begun || !isLost()) return;
    playOnce(gameOver);
    end(float(tenths) / 10);
}

void RainbowGameManager::play() {
    begun = shell().settingsHoldTime = true;
    TipText->setOn(false);
    startPlatform->setOn(false);
    trail->object().setOn(!colorTable.empty());
    round.add(every(0, tenth, [this] {
        // Whole tenths are counted, so no rounding errors pile up; 123 of them show as 12.3.
        tenths++;
        showTenths();
    }));
}

void RainbowGameManager::showTenths() { shell().score->text = formatText("{0:F1}", float(tenths) / 10); }

void RainbowGameManager::leap() {
    // Without this, the speed the body already has would change the height and direction of the
    // leap.
    player->velocity = Vec2(0);
    player->addForce({0, jumpForce});
    playOnce(jump);
    punchScale(playerLook->object(), stretch, bounceTime, 3);
    flying = true;
}

void RainbowGameManager::land() {
    if (!running() || !flying) return;
    flying = false;
    playOnce(landed);
    splash->play();
    punchScale(playerLook->object(), squash, bounceTime, 3);
}

bool RainbowGameManager::isLost() const {
    const Vec2 place = flat(player->object().position());
    return place.y < camObject->object().position().y - screenSize.y || std::abs(place.x) > screenSize.x;
}

void RainbowGameManager::ended(bool) { player->object().setOn(false); }

void RainbowGameManager::leaving(bool) { ClearScene(); }

// ---- The view

void RainbowCameraFollow::ResetCameraPosition() { object().setPosition(Vec2(0)); }

void RainbowCameraFollow::lateFrame() {
    float height = object().position().y;
    const float goal = TargetYFollow->position().y + yOffset;
    if (game().hasStarted() && game().running() && height < goal) {
        // Covers a share of the remaining way: at 60 frames a second and speed 6, a tenth of it
        // per frame.
        height = mix(height, goal, speed * frameTime());
        object().setPosition(Vec2(0, height));
    }
    // Wrapping by the tile's length hides the jump back, since the picture repeats there. At
    // height 4 and time 5 the sum is 2 + 8 = 10, which wraps to 4 with a tile of 6.
    water->setLocalPosition({0, -wrapped(height * waterPart + float(gameTime()) * fallSpeed, waterTile),
                             water->localPosition().z});
    banks->setLocalPosition({0, -wrapped(height * waterPart, bankTile), banks->localPosition().z});
    // One object serves as all the gates and moves to the nearest place: up to height 52 it stands
    // at 30, from there on at 74.
    const float gates = std::max(0.0f, std::round((height - gateFirst) / gateEvery));
    gate->setPosition(Vec2(0, gateFirst + gates * gateEvery));
}

}  // namespace runners::rainbow_jump
