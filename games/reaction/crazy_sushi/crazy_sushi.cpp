#include "games/reaction/crazy_sushi/crazy_sushi.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/way.h"

namespace reaction::crazy_sushi {
namespace {
constexpr const char* playKey = "CrazySLevelPlay";
constexpr const char* lockKey = "CrazySLevelLock";
constexpr float armFoot = -4.6f, armSway = 0.45f, armBends = 5;
constexpr int armPoints = 16;
constexpr float higherEachCut = 1.06f, highest = 1.9f;  // the pitch

enum Face { waiting, glad, sorry };
}  // namespace

int CrazySGameControl::LevelPlay() { return std::max(LocalPrefs::GetInt(playKey), 0); }
int CrazySGameControl::LevelLock() { return std::max(LocalPrefs::GetInt(lockKey), 0); }

// Whoever has opened them all goes on where the last game ended.
void CrazySGameControl::started() {
    const int open = LevelLock() + 1, next = open < PanelBtMenu->levels ? open : LevelPlay() + 1;
    PanelBtMenu->show(PanelBtMenu->levels, [open, next](int level) {
        return LevelState{.open = level <= open, .stars = level == next ? -1 : 0};
    });
}

void CrazySGameControl::begin(int level) {
    LocalPrefs::SetInt(playKey, level - 1);
    txtLevel->text = formatText("第{0}关", level);
    lay((*ListLevel)[size_t(std::clamp(level, 1, int(ListLevel->size())) - 1)]);
}

void CrazySGameControl::PlayNextLevel() { shell().choose(LevelPlay() + 1); }

// ---- A level

void CrazySGameControl::lay(const Level& level) {
    for (Ref<Object>& child : ParentLevel->children()) destroyNow(child);
    ListBall.clear();
    cuts = 0;
    const size_t page = size_t(LevelPlay() / PanelBtMenu->perPage);
    backdrop->picture = places[page % places.size()];
    placeChef(level);

    const auto put = [&](const Ref<Object>& source, Vec2 place) {
        return copy(source, deep(level.turned(place)), Quat(1, 0, 0, 0), ParentLevel);
    };
    for (std::vector<Vec2> points : level.trays) {
        for (Vec2& point : points) point = level.turned(point);
        layTray(points, trayColors[page % trayColors.size()]);
    }
    for (const Wheel& turning : level.wheels) {
        Ref<Object> one = put(wheel, turning.at);
        one->get<CrazySRotate>()->speed = level.mirrored ? -turning.speed : turning.speed;
        Ref<Object> arm = copy(stick, one);
        arm->get<CapsuleCollider>()->size.x = arm->getBelow<Sprite>()->size.x = turning.length;
        holdFromBelow({flat(one->position())});
    }
    for (const Pour& stream : level.pours)
        put(pour, stream.at)->get<CrazySAddBallControl>()->numBall = stream.balls;
    put(blade, throwPlace)->name = "Blade";
}

void CrazySGameControl::placeChef(const Level& level) {
    chef->picture = faces[waiting];
    for (Object* thing : {&chef->object(), tips.get()}) {
        const Vec3 at = thing->position();
        thing->setPosition(Vec3(level.mirrored ? std::abs(at.x) : -std::abs(at.x), at.y, at.z));
    }
    chef->flipX = level.mirrored;
}

void CrazySGameControl::layTray(std::vector<Vec2> points, Color color) {
    Ref<Object> one = copy(tray, ParentLevel);
    one->get<EdgeCollider>()->points = points;
    const Color shades[] = {mix(color, Color::black, 0.7f), color,
                            mix(color, Color::white, 0.55f)};  // from the rim to the shine
    for (size_t i = 0; Ref<Line> & line : one->getAllBelow<Line>(true)) {
        for (Vec2 point : points) line->points.push_back(deep(point));
        line->color = shades[i++];
    }
    holdFromBelow(points);
}

// An arm of the octopus comes up from behind the counter and holds the tray by its lowest point.
void CrazySGameControl::holdFromBelow(const std::vector<Vec2>& points) {
    Vec2 lowest = points.size() > 1 ? pointAlong(points, lengthOf(points) / 2) : points.front();
    for (Vec2 point : points)
        if (point.y < lowest.y - 0.1f) lowest = point;
    std::vector<Vec3> way;
    for (int i = 0; i <= armPoints; i++) {
        const float part = float(i) / armPoints;
        way.push_back(
            {lowest.x + armSway * std::sin(part * armBends) * (1 - part), mix(armFoot, lowest.y, part), 0});
    }
    for (Ref<Line>& line : copy(arm, ParentLevel)->getAllBelow<Line>(true)) line->points = way;
}

// Once all have come and been cut.
void CrazySGameControl::CheckWin() {
    const auto pours = ParentLevel->getAllBelow<CrazySAddBallControl>();
    if (ListBall.empty() && std::ranges::all_of(pours, [](auto& one) { return one->empty(); })) end(0, true);
}

void CrazySGameControl::wasThrown() {
    AudioSource->playOnce(throwSound);
    punchTurn(chef->object(), {0, 0, -12}, 0.5f);
}

void CrazySGameControl::wasCut(CrazySBall& ball) {
    AudioSource->playOnce(HitClip, 1, std::min(std::pow(higherEachCut, float(cuts++)), highest));
    std::erase(ListBall, Ref<CrazySBall>(ball));
    CheckWin();
}

void CrazySGameControl::bounced() { AudioSource->playOnce(BounceClip); }

void CrazySGameControl::EndGame() { end(0, false); }

void CrazySGameControl::ended(bool won) {
    if (won) {
        LocalPrefs::SetInt(playKey, (LevelPlay() + 1) % int(ListLevel->size()));
        keepBest(lockKey, LevelPlay());
    }
    chef->picture = overFace->picture = faces[won ? glad : sorry];
    if (won) jumpLocalTo(chef->object(), chef->object().localPosition(), 0.6f, 0.5f);
    btNext->setOn(won);
    btOnceMore->setOn(won);
    btAgain->setOn(!won);
}

}  // namespace reaction::crazy_sushi
