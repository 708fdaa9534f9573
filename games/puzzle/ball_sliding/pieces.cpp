/*
 * Shows tiles, rolls the ball and lays out hints, each animated on its own. A tile only draws the
 * state it is given and hands back a tween, so that the caller knows when a movement ends. The
 * ball works through a queue of tiles frame by frame and signals stars and the goal. A hint
 * prepares its hidden marks once, then uncovers them one after another.
 */
#include "games/puzzle/ball_sliding/pieces.h"

#include "engine/device/input.h"
#include "games/kit/toss.h"
#include "games/puzzle/ball_sliding/progress.h"

namespace puzzle::ball_sliding {
namespace {
using Kind = Tile::Kind;

constexpr float appearsAfter[] = {0.2f, 0.6f}, appearsFrom = 0.1f, growSeconds = 0.3f;
constexpr float flightSideways[] = {2, 6}, flightUp[] = {4, 8}, flightSpin = 360;
constexpr float starReach = 50;   // pixels between the middles of ball and star
constexpr float ballSpin = 1.2f;  // degrees a pixel

const char* baseOf(Kind kind) {
    switch (kind) {
        case Kind::start:
            return "ball_sliding/tile-start";
        case Kind::goal:
            return "ball_sliding/tile-goal";
        case Kind::fixed:
            return "ball_sliding/tile-fixed";
        case Kind::turning:
            return "ball_sliding/tile-turning";
        default:
            return "ball_sliding/tile-sliding";
    }
}

void showTrack(Image& image, const std::string& kind, Openings openings) {
    const PieceLook look = lookOf(openings);
    image.picture = findPicture("ball_sliding/" + kind + "-" + look.shape);
    image.object().setLocalAngles({0, 0, look.angle});
}
}  // namespace

// ---- Tiles

void BS_Tile::show(const Tile& tile) {
    base->picture = findPicture(baseOf(tile.kind));
    track->setOn(tile.track.count() > 0);
    // Only a tile with openings gets a look; a blank one just hides its track.
    if (track->on()) showTrack(*track, tile.isRotatable() ? "disc" : "track", tile.track);
    star->setOn(tile.hasStar);
    house->setOn(tile.kind == Kind::goal);
    if (!tile.isEnd()) ScaleAnim();
}

void BS_Tile::ScaleAnim() {
    // Unseen until its random delay is over, or it would stand there before it grows. With 0.3
    // seconds of growth, tiles are done 0.5 to 0.9 seconds after the call.
    get<OpacityGroup>()->alpha = 0;
    scaleTo(object(), 1, growSeconds)
        .from(appearsFrom)
        .delay(randomFloat(appearsAfter[0], appearsAfter[1]))
        .onStart(*this, [this] { get<OpacityGroup>()->alpha = 1; });
}

Tween BS_Tile::slideTo(Vec2 place) {
    const float way = glm::distance(place, object().rectangle()->anchoredPosition());
    // Speed stays the same whatever the distance: 160 pixels at 15 * 100 pixels a second take
    // about 0.11 seconds.
    return ::slideTo(object(), place, way / (movSpeed * pixelsToUnits));
}

Tween BS_Tile::BeginRotation() { return turnBy(track->object(), {0, 0, -90}, 90 / rotationSpeed); }

void BS_Tile::refuse() { shake(object(), 0.25f, {5, 0, 0}); }

void BS_Tile::flyOff() {
    const float sideways = randomFloat(flightSideways[0], flightSideways[1]);
    // Tiles right of their parent's origin fly left and the others right, so they cross the
    // middle.
    const Vec2 velocity(object().localPosition().x > 0 ? -sideways : sideways,
                        randomFloat(flightUp[0], flightUp[1]));
    object().setLast();
    toss(*this, {.velocity = velocity * pixelsToUnits, .spin = flightSpin}).thenHide();
}

// ---- The ball

void BS_Ball::FollowPath() {
    if (waypoints.empty()) return;
    Rectangle& ball = *object().rectangle();
    const BS_Tile& tile = *waypoints.front();
    const Vec2 from = ball.anchoredPosition(), target = tile.object().rectangle()->anchoredPosition();
    const Vec2 place = stepTowards(from, target, movSpeed * pixelsToUnits * frameTime());
    ball.setAnchoredPosition(place);
    // Rolling 10 pixels to the right turns the body by -12 degrees, 10 pixels up by +12.
    body->rotate({0, 0, (from.x - place.x + place.y - from.y) * ballSpin});

    // A star goes as soon as the ball is within reach, before it gets to the middle; once switched
    // off it can't be collected twice.
    if (tile.star->on() && glm::distance(place, target) < starReach) pickUp(*tile.star);
    if (!same(place, target)) return;
    waypoints.pop_front();
    // An empty queue counts as the goal, so the whole way has to be queued before the ball reaches
    // its last tile.
    if (waypoints.empty()) onGoal();
}

void BS_Ball::pickUp(Object& star) {
    star.setOn(false);
    playOnce(scoreSound);
    copy(sparks, object().parent())->setPosition(star.position());
    onStar();
}

// ---- Hints

void BS_Hint::layPath(const TileBoard& solved, const CellLayout& layout) {
    // The marks are stored in track order, which is the order in which frame() uncovers them.
    for (Cell cell : solved.wholeTrack()) {
        Ref<Image> image = copy(marker, object())->get<Image>();
        image->object().rectangle()->setAnchoredPosition(layout.place(cell));
        image->color = hintColor;
        showTrack(*image, "hint", solved[cell].track);
        hints.push_back(image->object());
    }
    Reset();
    SetHintCountText();
}

void BS_Hint::SetHintCountText() { buttonText->text = formatText("提示({})", hintStock().amount()); }

void BS_Hint::ShowHint() {
    // A hint that is fully uncovered starts again from its first mark; with an empty stock nothing
    // more happens.
    if (counter == hints.size()) Reset();
    if (!hintStock().spend(1)) return;
    playOnce(hintSound);
    show = true;
    SetHintCountText();
}

void BS_Hint::Reset() {
    for (auto& hint : hints) hint->setOn(false);
    show = false;
    timer = 0;
    counter = 0;
}

void BS_Hint::frame() {
    if (counter == hints.size()) {
        if (input.real().pointer.down) Reset();  // also by the press that asks for the next hint
    } else if (show && (timer += frameTime()) > timeStep) {
        // At most one mark a frame, each after more than timeStep: eight marks take at least 0.8
        // seconds by default.
        hints[counter++]->setOn(true);
        timer = 0;
    }
}

}  // namespace puzzle::ball_sliding
