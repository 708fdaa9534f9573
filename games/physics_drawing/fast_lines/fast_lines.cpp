#include "games/physics_drawing/fast_lines/fast_lines.h"

#include "core/state/local_prefs.h"
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"
#include "games/kit/way.h"

namespace physics_drawing::fast_lines {
namespace {
constexpr char modeKey[] = "FastLinesGameMode";  // the level to play next, of all three scenes
constexpr char lostKey[] = "FastLinesLost";      // the one lost last, from 1: there the hand comes at once
constexpr int shownAtOnce = 3;                   // levels in which the hand doesn't wait
constexpr float timeToThink = 8, timeToGo = 2.5f;
constexpr int lessons = 29;  // levels that bring something new; the road's later ones are a riddle at first
constexpr float timeOnNewRoad = 1.5f, timeOnRoad = 5;
constexpr float shortestStroke = 1;  // less is a tap
constexpr float nearEnough = 1.2f;   // units from the ends of a way that was spanned

constexpr float highestOnLegs = -1, legFromEnd = 0.5f, legGap = 2.5f;
constexpr float hangingGap = 7.5f, hangingAt = 6.4f;
constexpr float fallTime = 0.7f;  // in which the child sees what went wrong
}  // namespace

void FastLinesUIEvents::created() {
    shell().levels = int(Levels->size());
    grid->show(shell().levels, [](int number) {
        return LevelState{.open = true, .stars = number <= LocalPrefs::GetInt(modeKey) ? 0 : -1};
    });
}

// ---- The way in

void FastLinesUIEvents::StartGame() { shell().choose(LocalPrefs::GetInt(modeKey)); }
void FastLinesUIEvents::SelectLevel(int number) { shell().choose(number - 1); }

void FastLinesUIEvents::begin(int level) {
    gameMode = std::clamp(level, 0, int(Levels->size()) - 1);
    Time = 0;
    strokes = 0;
    light->show(gameMode);
    build(Levels->at(size_t(gameMode)));
}

void FastLinesUIEvents::build(const Level& level) {
    for (Vec4 box : level.ledges) {
        const Vec2 size(box.z, box.w);
        const Ref<Object> part = copy(ledge, Enviroment);
        part->setLocalPosition(deep(Vec2(box)));
        part->get<Sprite>()->size = size;
        part->get<BoxCollider>()->size = size;
        if ((level.truck || box.y < highestOnLegs) && size.x > size.y) putOnLegs(*part, size.x);
    }
    for (Vec2 place : level.thorns) copy(thorn, Enviroment)->setLocalPosition(deep(place));
    goal = copy(target, deep(level.goal));
    goal->name = "Target";
    const Ref<Object> rider = copy(level.truck ? truck : ball, deep(level.rider));
    rider->name = level.truck ? "Truck" : "Ball";
    waiting = rider->get<FastLinesBall>();
    driving = rider->get<FastLinesVechicle>();
    built.assign(level.ways.size(), false);
    if (waiting) waiting->Goal = goal;
    goButton->setOn(!level.truck);
    follower->target = level.truck ? rider : Ref<Object>();
    if (level.truck) {
        follower->object().move({level.rider.x - follower->xMargin, 0, 0});
        // What it passes shows that it moves.
        for (float x = level.rider.x; x < level.goal.x + hangingGap; x += hangingGap)
            copy(hanging, Vec3(x, hangingAt, 0));
    }
    showWay(level.ways.at(0));
}

void FastLinesUIEvents::putOnLegs(Object& board, float width) {
    const float room = width - 2 * legFromEnd;
    const int gaps = int(room / legGap) + 1;
    for (int i = 0; i <= gaps; i++) {
        const Ref<Object> one = copy(leg, board);
        const float x = room * (float(i) / float(gaps) - 0.5f);
        one->setLocalPosition({x, -one->get<Sprite>()->size.y / 2, 0});
    }
}

bool FastLinesUIEvents::helps() const {
    return gameMode < shownAtOnce || gameMode + 1 == LocalPrefs::GetInt(lostKey);
}

// The hand draws the next stroke that helps to win. It goes along with the world.
void FastLinesUIEvents::showWay(const std::vector<Vec2>& way) {
    std::vector<HintHand::Spot> spots;
    for (Vec2 place : way) spots.emplace_back(*copy(spot, deep(place)));
    hint->waitFirst = helps() ? 0 : waiting ? timeToThink : gameMode < lessons ? timeOnNewRoad : timeOnRoad;
    hint->trace(std::move(spots));
}

// ---- Play

void FastLinesUIEvents::frame() {
    if (!running()) return;
    Time += frameTime();
    shell().time->text = toText(int(Time));
    if (waiting && waiting->liesStill() && !hint->object().on()) {
        hint->waitFirst = 0;
        hint->tap(*againButton);
    }
}

void FastLinesUIEvents::begunDrawing() { hint->hide(); }

void FastLinesUIEvents::drawn(const std::vector<Vec2>& points) {
    if (!running()) return;
    const Level& level = Levels->at(size_t(gameMode));
    if (lengthOf(points) >= shortestStroke) strokes++;
    if (driving) hurryIfReady(points);
    if (strokes < int(level.ways.size())) return showWay(level.ways[size_t(strokes)]);
    if (!goButton->on()) return;
    hint->waitFirst = helps() ? 0 : timeToGo;
    hint->tap(*goButton);
}

// Nobody likes to wait for a vehicle when all is done.
void FastLinesUIEvents::hurryIfReady(const std::vector<Vec2>& points) {
    if (std::ranges::find(built, false) == built.end()) return;
    const auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
    const auto& ways = Levels->at(size_t(gameMode)).ways;
    for (size_t i = 0; i < ways.size(); i++)
        if (left.x < ways[i].front().x + nearEnough && right.x > ways[i].back().x - nearEnough)
            built[i] = true;
    if (std::ranges::find(built, false) != built.end()) return;
    playOnce(goSound);
    driving->wayIsReady();
}

void FastLinesUIEvents::SimulateBall() {
    if (!running() || !waiting) return;
    playOnce(goSound);
    waiting->SimulateBall();
    goButton->setOn(false);
    hint->hide();
}

// ---- The end

void FastLinesUIEvents::GameOver() {
    if (!running() || isLost) return;
    hint->hide();
    LocalPrefs::SetInt(modeKey, (gameMode + 1) % int(Levels->size()));
    isOver = true;
    LocalPrefs::SetInt(lostKey, 0);
    playOnce(arrivedSound);
    goal->find("Picture/Joy")->setOn(true);
    end(int(Time), true);
}

void FastLinesUIEvents::Restart() {
    if (!running() || std::exchange(isLost, true)) return;
    playOnce(lostSound);
    LocalPrefs::SetInt(lostKey, gameMode + 1);
    round.add(after(fallTime, [this] {
        isLost = false;  // a rest keeps the scene
        shell().leave(false);
    }));
}

void FastLinesUIEvents::NextLevel() { shell().leave(false); }

void FastLinesUIEvents::Replay() {
    LocalPrefs::SetInt(modeKey, gameMode);
    shell().leave(false);
}

}  // namespace physics_drawing::fast_lines
