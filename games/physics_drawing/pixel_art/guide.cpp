/*
 * Helps a child who is stuck: it switches the two view buttons, moves the camera to open tiles and
 * shows a hand that demonstrates the next step. Each frame sets the buttons first, because the
 * choice of lesson reads them. Then it updates the idle time and the count of successes, chooses a
 * lesson, and either starts the hand anew or only corrects its aim.
 */
#include "engine/device/leading_finger.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/physics_drawing/pixel_art/pixel_art.h"

namespace physics_drawing::pixel_art {
namespace {
constexpr float comfortableSize = 0.84f;  // of the view: tiles of 64 pixels
constexpr float worthIt = 1.15f;          // so much farther away it must be for the button
constexpr int tapsBeforeSweep = 3;
constexpr int longestRow = 5;
constexpr float timeToThink = 4, timeToLook = 2;
}  // namespace

void Guide::turn() {
    // A second tap within this time would at once undo the turn that the first began.
    if (gameTime() - turnedAt < doubleTap) return;
    turnedAt = gameTime();
    knowsNearer = true;
    if (whole->on()) game->board->mainCam->glideBack();
    else goToWork(comfortableSize);
}

// To the next tile for the chosen colour, with as much of the picture around it as there is.
void Guide::goToWork(float size) {
    const P_A_Board& board = *game->board;
    P_A_MainCamera& camera = *board.mainCam;
    const int open = board.nearestOpen(flat(camera.object().position()));
    // Keeps the view mostly on the picture. A board of 32 tiles measures 3.2, so at size 0.84 the
    // middle may lie 1.6 - 0.504 = 1.096 from the centre. A small board gives 0 and stays centred.
    const Vec2 most(std::max(board.boardSize() / 2 - size * 0.6f, 0.0f));
    camera.glideTo(size, glm::clamp(open < 0 ? Vec2(0) : board.placeOf(open), -most, most));
}

void Guide::frame() {
    const P_A_Board& board = *game->board;
    const bool painting = board.object().shown() && !board.isGameComplete;
    const float size = board.mainCam->get<Camera>()->size, most = board.mainCam->farthest();
    // The margin of two percent counts a glide that has almost ended as whole. Both buttons can be
    // off, when the whole view is at most 0.84 * 1.15 = 0.966 in size.
    const bool isNear = size < most * 0.98f;
    whole->setOn(isNear);
    nearer->setOn(!isNear && most > comfortableSize * worthIt);

    idle = pointerActs() || !game->running() ? 0 : idle + frameTime();
    if (painting && game->running()) look();
    const Lesson now = game->running() ? lesson() : Lesson::none;
    // While the lesson stays the same the hand is only aimed again, since its spots move on the
    // screen with the camera.
    if (now != shown || !hint->object().on()) teach(now);  // again, after each success
    else hint->aim(spots(now));
}

Guide::Lesson Guide::lesson() const {
    const P_A_Board& board = *game->board;
    if (game->canvasHome->on()) return game->showsNext() ? Lesson::picture : Lesson::none;
    if (onward->shown()) return Lesson::onward;
    if (!board.object().shown() || board.isGameComplete || board.tiling.GetSelectedNumber() < 0)
        return Lesson::none;
    if (nearer->on()) return Lesson::nearer;  // the tiles are small from afar
    // After three successes the sweep is shown, until the child has swept once; from then on a tap
    // is enough as a reminder.
    return knowsSweep || tapped < tapsBeforeSweep ? Lesson::tap : Lesson::sweep;
}

void Guide::teach(Lesson next) {
    shown = next;
    hint->hide();
    if (next == Lesson::none) return;
    const bool isNew =
        (next == Lesson::nearer && !knowsNearer) || (next == Lesson::tap && tapped == 0 && !knowsSweep);
    // A new lesson starts at once, a known one only after the child had time to think.
    hint->waitFirst = next == Lesson::picture ? 1 : isNew ? 0 : next == Lesson::sweep ? 1.5f : timeToThink;
    hint->pressTime = next == Lesson::sweep ? 0.7f : 0.3f;
    hint->trace(spots(next));
}

std::vector<HintHand::Spot> Guide::spots(Lesson of) const {
    const P_A_Board& board = *game->board;
    if (of == Lesson::picture) return {areaOnScreen(game->next()->object()).center()};
    if (of == Lesson::onward) return {areaOnScreen(*onward).center()};
    if (of == Lesson::nearer) return {areaOnScreen(*nearer).center()};
    const int open = board.nearestOpen(flat(board.mainCam->object().position()));
    if (open < 0) return {};
    if (of == Lesson::sweep) return row(open);
    return {pointOnScreen(board.placeOf(open))};
}

// Along tiles that wait for the same colour.
std::vector<HintHand::Spot> Guide::row(int from) const {
    const P_A_Board& board = *game->board;
    const auto& tiles = board.tiling.tiles;
    const P_A_Tile& first = tiles[size_t(from)];
    // Steps beyond the first tile, at most 4. It stays 0 when no neighbour fits, and then both
    // ends of the row are the same spot.
    int best = 0;
    Vec2 way{0};
    for (Vec2 step : {Vec2(1, 0), Vec2(-1, 0), Vec2(0, 1), Vec2(0, -1)})
        for (int length = 1; length < longestRow; length++) {
            const int index =
                board.tiling.tileAt(first.x + int(step.x) * length, first.y + int(step.y) * length);
            if (index < 0 || tiles[size_t(index)].isPainted || tiles[size_t(index)].number != first.number)
                break;
            if (length > best) best = length, way = step;
        }
    const Vec2 start = board.placeOf(from);
    return {pointOnScreen(start), pointOnScreen(start + way * (float(best) * P_A_Board::tileSize))};
}

// Watches what the child does, and moves the view when there is nothing left to do in it.
void Guide::look() {
    const P_A_Board& board = *game->board;
    const int open = board.tiling.open();
    // Compares the number of open tiles with that of the last frame, so several tiles painted in
    // one frame count as one success.
    if (openBefore > open) {
        tapped++;
        if (board.isSweeping()) knowsSweep = true;
    }
    openBefore = open;
    const int nearest = board.nearestOpen(flat(board.mainCam->object().position()));
    if (nearest < 0 || idle < timeToLook) return;
    const Vec2 place = board.placeOf(nearest);
    const Vec2 corner(whole->on() ? P_A_Board::tileSize / 2 : 0);  // half hidden it would be hard to hit
    // Two opposite corners of the tile are tested from near. From afar corner is 0, and both tests
    // ask about its middle.
    if (board.mainCam->isFree(pointOnScreen(place - corner)) &&
        board.mainCam->isFree(pointOnScreen(place + corner)))
        return;
    if (whole->on()) goToWork(board.mainCam->get<Camera>()->size);
    else board.mainCam->glideBack();
}

}  // namespace physics_drawing::pixel_art
