/*
 * Runs the round in the maze: the manager sets up a copy of the chosen maze and keeps score, the
 * eater moves and reacts to what it touches, and the ghosts go round their waypoints. Screen
 * buttons reach the eater through the manager as held flags, which its frame() turns into movement
 * along with pad and keys. Touching a dot or a ghost goes back to the manager, for the points, the
 * lives shown and the end of the round.
 */
#include "games/reaction/maze_eater/maze_eater.h"

#include "core/tools/input_tool.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "games/kit/game_shell.h"
#include "games/kit/name_has.h"
#include "games/kit/played_with.h"
#include "games/reaction/maze_eater/eater_maze.h"

namespace reaction::maze_eater {

namespace {
constexpr float ghostSpeeds[] = {1, 1.5f, 2};  // by level
constexpr int littlePoints = 1, powerPoints = 5;

// The eaten ones are still there until the frame ends.
int dotsBelow(const Object& parent) {
    // Leaving out the doomed ones lets eat() see zero in the same frame as the last dot.
    return int(std::ranges::count_if(parent.childList(), [](Object* dot) { return !dot->doomed(); }));
}
}  // namespace

// ---- The game

void ScrGameManager::StartGame(int diff) { shell().choose(diff); }

void ScrGameManager::begin(int level) {
    _mapObj = copy(MapObjS.at(DropdownSkin->chosen));
    for (auto& ghost : _mapObj->find("Ghost")->getAllBelow<ScrGhost>()) {
        // Must be set before the ghost's first frame, which uses it unchecked.
        ghost->manager = this;
        ghost->Speed = level == 1 || level == 2 ? ghostSpeeds[level] : ghostSpeeds[0];
    }
    scrPac = _mapObj->find("Player")->get<ScrChompler>();
    scrPac->SetScrGameManager(this);
    // Taken before any turn, since face() mirrors the scale and always starts from this one.
    _scrVector3 = scrPac->object().localScale();
    AddMing(scrPac->lives);
    PlaySound(5);
}

void ScrGameManager::AddScore(int score) {
    _score += score;
    showScore(_score);
}

void ScrGameManager::AddMing(int ming) { TextGameMing->text = std::to_string(ming); }

void ScrGameManager::LeftArrow() {
    scrPac->LeftArrow();
    face({-1, 0});
}
void ScrGameManager::RightArrow() {
    scrPac->RightArrow();
    face({1, 0});
}
void ScrGameManager::ShangArrow() {
    scrPac->ShangArrow();
    face({0, 1});
}
void ScrGameManager::XiaArrow() {
    scrPac->XiaArrow();
    face({0, -1});
}
void ScrGameManager::DownLeftRightArrow() { scrPac->DownLeftRightArrow(); }
void ScrGameManager::DownTopBottonArrow() { scrPac->DownTopBottonArrow(); }

void ScrGameManager::face(Vec2 way) {
    // An even diagonal counts as sideways. Turning by 180 degrees alone would put the fish on its
    // back, so to the left its height is mirrored as well: (-1, 0) gives 180 degrees and a y scale
    // of -1.
    bool aside = std::abs(way.x) >= std::abs(way.y), left = aside && way.x < 0;
    scrPac->object().setLocalAngles({0, 0, left ? 180.0f : aside ? 0.0f : way.y > 0 ? 90.0f : -90.0f});
    scrPac->object().setLocalScale(_scrVector3 * Vec3(1, left ? -1 : 1, 1));
}

// ---- The eater

void ScrChompler::frame() {
    if (!_manager->running()) return;
    Vec2 way{0};
    if (IsOnClick1) way.x = IsLeftRight ? -1 : 1;
    if (IsOnClick2) way.y = IsTopBotton ? 1 : -1;
    Vec2 byButtons = way;
    // The stick replaces what the buttons say; after that a key overrides just its own axis.
    if (withPad()) way = InputTool::LeftStick();
    if (InputTool::RightArrow()) way.x = 1;
    else if (InputTool::LeftArrow()) way.x = -1;
    if (InputTool::DownArrow()) way.y = -1;
    else if (InputTool::UpArrow()) way.y = 1;
    // The buttons have already turned the fish when they were pressed, so only other input turns
    // it here.
    if (way != byButtons && way != Vec2(0)) _manager->face(way);
    swim(way * Speed * frameTime());
}

// Up to the next wall and on along it. That also leads around corners which were not quite met.
void ScrChompler::swim(Vec2 way) {
    for (int walls = 0; walls < 3 && way != Vec2(0); walls++) {
        Vec2 place = flat(object().position()), along = normalized(way);
        float length = glm::length(way);
        auto hits = castCircle(place, get<CircleCollider>()->radius, along, length, {.triggers = false});
        // Walls that are merely touched at the side or behind don't count, or the fish would stick
        // to them.
        auto wall = std::ranges::find_if(
            hits, [&](auto& hit) { return glm::dot(normalized(hit.point - place), along) > 0.01f; });
        if (wall == hits.end()) return object().move(deep(way));
        object().move(deep(along * wall->distance));
        Vec2 out = normalized(flat(object().position()) - wall->point);
        way = along * (length - wall->distance);
        // Takes away the part that goes into the wall. With 0.06 left along (0.8, 0.6) and out at
        // (-1, 0), (0.048, 0.036) becomes (0, 0.036). Head-on nothing remains, and the loop ends.
        way -= out * glm::dot(way, out);
    }
}

void ScrChompler::overlapEnter(const Overlap& overlap) {
    // An overlap can be reported before the manager is set.
    if (!_manager || !_manager->running()) return;
    Object& other = overlap.other;
    if (nameHas(other, "Ghost")) {
        lives--;
        object().setPosition(Vec3(0));
        _manager->AddMing(lives);
        if (lives < 1) _manager->GameOver(false);
        else _manager->PlaySound(5);
    }
    if (nameHas(other, "PowerUpDot")) eat(other, powerPoints);
    if (nameHas(other, "LittleDot")) eat(other, littlePoints);
}

void ScrChompler::eat(Object& dot, int points) {
    // The score comes first because GameOver() passes it on, and destroy() comes before the count,
    // which skips doomed dots.
    _manager->AddScore(points);
    destroy(Ref<Object>(dot));
    _manager->PlaySound(randomInt(0, 4));
    if (dotsBelow(*PowerUpDot) + dotsBelow(*LittleDot) == 0) _manager->GameOver(true);
}

// ---- The others

void ScrGhost::frame() {
    if (!manager->running()) return;
    target = navArr.at(_navItr);
    const Vec2 place = flat(object().position()), goal = flat(target->position());
    object().setPosition(deep(stepTowards(place, goal, Speed * frameTime())));
    // Goes on only when the waypoint is reached exactly. With four of them, 3 is followed by (3 +
    // 1) % 4 = 0.
    if (same(object().position(), target->position())) _navItr = (_navItr + 1) % int(navArr.size());
}

}  // namespace reaction::maze_eater
