/*
 * Runs a game in which a finger leads animals home along their roads. begin() builds the level,
 * and from then on frame() turns the finger into press(), draw() and release(). A stroke is under
 * way as long as selectedCurves holds roads; it ends in OnCurveComplete() at a home, or in
 * ResetLine() when the finger leaves the road or lifts. A long unfinished line stays, with its
 * roads in previousSelectedCurves, until it is taken up again or cleared. The round ends when the
 * last road is done or the time is up.
 */
#include "games/physics_drawing/draw_line_home/draw_line_home.h"

#include "engine/physics/search.h"
#include "engine/ui/parts/stars.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"
#include "games/kit/way.h"
#include "games/physics_drawing/draw_line_home/pencil.h"

namespace physics_drawing::draw_line_home {
namespace {
constexpr float resumeReach = 1;                // from the end of a kept line
constexpr size_t keptFrom = 30, heardFrom = 6;  // points of an unfinished line
constexpr float lineWidth = 0.5f;               // of the road's
constexpr float hintAtStart = 1, hintAfterStroke = 3;
constexpr Color snow = Color::hex(0xE4ECFF);
constexpr float walkingSpeed = 8, longestWalk = 1.3f;
constexpr Vec2 atTheDoor{0.62f, -0.42f};
constexpr float sizeAtTheDoor = 0.62f;
}  // namespace

void DLGHGameManager::created() {
    shell().levels = int(levels->size());
    const DLGHDataManager stored{prefix};
    grid->show(shell().levels, [stored](int level) {
        // A level without stars is given -1 instead of 0.
        const int stars = stored.GetLevelStars(level);
        return LevelState{.open = !stored.IsLevelLocked(level), .stars = stars > 0 ? stars : -1};
    });
}

// ---- The way in

// The last one that is open.
void DLGHGameManager::StartGame() {
    const DLGHDataManager stored{prefix};
    // Stops before the first locked level: with 1 to 3 open and 4 locked, it is 3.
    int next = 1;
    while (next < shell().levels && !stored.IsLevelLocked(next + 1)) next++;
    SelectLevel(next);
}

void DLGHGameManager::SelectLevel(int number) {
    playOnce(buttonClickSFX);
    shell().choose(number - 1);
}

void DLGHGameManager::NextLevel() {
    playOnce(buttonClickSFX);
    // levelID counts from 1 and choose() from 0, so levelID itself is the next level: after the
    // third, choose(3) opens the fourth.
    if (levelID < shell().levels) shell().choose(levelID);
    else shell().leave(true);
}

void DLGHGameManager::RestartLevel() {
    playOnce(buttonClickSFX);
    shell().leave(false);
}

void DLGHGameManager::begin(int level) {
    levelID = level + 1;
    // Forgets a press and hits left from the round before.
    putDown();
    const Level& map = levels->at(size_t(level));
    build(map);
    progress->starsTimePeriod = map.starsTimePeriod;
    timer->Run();
    // The crayon of the last level stays in hand; the first one serves when there is none yet.
    take(currentPencil ? currentPencil : pencils.front(), false);
    round.add(hintDelay = after(hintAtStart, [this] { RandomHint(); }));
}

void DLGHGameManager::build(const Level& level) {
    for (auto& old : LevelParent->children()) destroy(old);
    // These point to roads of the old level, so they go with them.
    allLevelCurves.clear();
    selectedCurves.clear();
    clearLine();

    std::vector<std::vector<Vec2>> ways;
    for (const auto& points : level.roads) {
        // Brothers live at the same place, and look alike.
        const auto brother =
            std::ranges::find(level.roads, points.front(), [](const auto& one) { return one.front(); });
        // Counts from the first road that starts at the same place. On level 3 with 12 animals,
        // roads 0 and 1 from one spot both get (15 + 0) % 12 = 3, and road 2 from elsewhere gets
        // 5. The same number picks the colour, so there must be one for each animal.
        const size_t who = size_t(levelID * 5 + (brother - level.roads.begin())) % animals.size();
        const Ref<DLGHCurve> curve = copy(road, LevelParent)->get<DLGHCurve>();
        curve->points = points;
        curve->curveWidth = level.width;
        // Init() needs points and width in place, and bezierPoints is read after it.
        curve->Init();
        curve->sourceSR->picture = animals[who];
        curve->sourceStageSR->color = colors[who];
        curve->setHomeColor(level.snowedIn ? snow : colors[who]);
        allLevelCurves.push_back(curve);
        ways.push_back(curve->bezierPoints);
    }
    auto put = [this](const Ref<Object>& thing, Vec2 place) {
        const Ref<Object> one = copy(thing, LevelParent);
        // Squares and boosters are told apart by their exact names when hit, so a copy must bear
        // its template's.
        one->name = thing->name;
        one->setPosition(place);
    };
    for (Vec2 place : level.squares) {
        put(timeBoosterArea, place);
        // A square joins the roads as a way of a single point, so that the countryside knows of
        // it; boosters are not passed on.
        ways.push_back({place});
    }
    for (Vec2 place : level.boosters) put(timeBooster, place);
    countryside->lay(levelID, ways, level.width, LevelParent);
    matchingLine->get<Line>()->width = level.width * lineWidth;
}

// ---- The finger

void DLGHGameManager::frame() {
    timer->isPaused = !running();
    if (!running()) return;
    const Press now = finger.read();
    if (now.down) press();
    else if (pressed && !now.held) release();
    // Once a line has failed this stays empty, so a finger that is still down draws nothing until
    // it presses anew.
    if (!selectedCurves.empty()) draw();
}

void DLGHGameManager::press() {
    pressed = true;
    StopRandomHint();
    const Vec2 at = pointerInWorld();
    hits = collidersAt(at);
    const auto& points = matchingLine->points;
    // A waiting line comes first, before the animals under the finger. It has a last point here,
    // because clearLine() empties line and roads together.
    if (!previousSelectedCurves.empty() && glm::distance(at, points.back()) < resumeReach)
        return startStroke(previousSelectedCurves);
    const Curves sources = hitted("SourceImage");
    if (sources.empty()) return;
    if (!previousSelectedCurves.empty()) {
        // Another start gives up the waiting line. Its roads are made current once more so that
        // ResetLine() can stop their animals; with an animal under the finger, it clears the line
        // whatever its length.
        selectedCurves = previousSelectedCurves;
        ResetLine();
    }
    startStroke(sources);
    for (auto& curve : sources) curve->sourceTransformScale->Run();
    // Ends of the other roads do not answer while this stroke is under way.
    setOthers(false);
}

void DLGHGameManager::startStroke(const Curves& curves) {
    selectedCurves = curves;
    playOnce(sourceClickedSFX);
    cursor->object().setOn(true);
    for (auto& part : zoomArea) part->setOn(true);
}

void DLGHGameManager::release() {
    round.add(hintDelay = after(hintAfterStroke, [this] { RandomHint(); }));
    // Before putDown(), which empties the hits that ResetLine() still looks at.
    ResetLine();
    putDown();
}

// The crayon, in the middle of a stroke or not.
void DLGHGameManager::putDown() {
    pressed = false;
    hits.clear();
    cursor->object().setOn(false);
    for (auto& part : zoomArea) part->setOn(false);
}

void DLGHGameManager::draw() {
    const Vec2 at = pointerInWorld();
    hits = collidersAt(at);
    // Looked for before the road is checked, so a booster counts even if this very point ends the
    // stroke.
    CheckHitTimeBooster();
    // A point off the road is not added, so a kept line ends on the road.
    if (!staysOnRoad()) return ResetLine();
    matchingLine->AddPoint(at);
    const Curves homes = hitted("DestinationImage");
    if (!homes.empty()) OnCurveComplete(*homes.front());
}

// The roads under the finger, or those whose ends are there.
DLGHGameManager::Curves DLGHGameManager::hitted(std::string_view name) const {
    Curves found;
    // Reads the hits of the last press() or draw(). A road is listed once for each collider hit,
    // so it may appear twice.
    for (auto& hit : hits)
        if (nameHas(hit->object(), name)) found.push_back(hit->object().getAbove<DLGHCurve>());
    return found;
}

bool DLGHGameManager::staysOnRoad() {
    // One match is enough: where two roads cross, the finger may go on as long as one of them is
    // its own. For an empty list this is false, hence the checks for empty below.
    auto ours = [this](const Curves& curves) {
        return std::ranges::any_of(curves, [this](auto& curve) { return holds(selectedCurves, curve); });
    };
    const Curves roads = hitted("Curve"), sources = hitted("SourceImage"), homes = hitted("DestinationImage");
    const bool onSquare =
        std::ranges::any_of(hits, [](auto& hit) { return hit->object().name == "TimeBoosterArea"; });
    // On a square the finger needs no road beneath it.
    if (roads.empty() && sources.empty() && homes.empty() && !onSquare) return false;
    if (!roads.empty() && !ours(roads)) {
        for (auto& road : roads) road->ApplyWrongCurveColor();
        return false;
    }
    return (sources.empty() || ours(sources)) && (homes.empty() || ours(homes));
}

void DLGHGameManager::CheckHitTimeBooster() {
    for (auto& hit : hits) {
        if (hit->object().name != "TimeBooster") continue;
        playOnce(increaseSFX);
        timer->Boost(float(levels->at(size_t(levelID - 1)).timeBoosterValue));
        // Its collider goes at once, so that the next frame does not count it again while it
        // shrinks.
        hit->setOn(false);
        shrinkAway(hit->object(), 0.35f).thenHide();
    }
}

// ---- An unfinished line. A long one waits to be taken up again.

void DLGHGameManager::ResetLine() {
    const size_t points = matchingLine->points.size();
    // Needs selectedCurves, which is emptied at the end.
    if (!selectedCurves.empty()) setOthers(true);
    if (points >= heardFrom) playOnce(wrongSFX);
    // With 12 points it is heard and cleared; with 40 it is heard and stays, unless the finger is
    // on an animal.
    if (points < keptFrom || !hitted("SourceImage").empty()) clearLine();
    else if (previousSelectedCurves.empty()) previousSelectedCurves = selectedCurves;
    // While a line waits, its animals go on moving.
    if (previousSelectedCurves.empty())
        for (auto& curve : selectedCurves) curve->sourceTransformScale->Stop();
    for (auto& part : zoomArea) part->setOn(false);
    selectedCurves.clear();
}

void DLGHGameManager::clearLine() {
    matchingLine->keepNewest(0);
    previousSelectedCurves.clear();
}

void DLGHGameManager::setOthers(bool touchable) {
    // Roads that are done keep their ends switched off, so they cannot be started again.
    for (auto& curve : allLevelCurves)
        if (!curve->isCompleted && !holds(selectedCurves, curve)) curve->setEnds(touchable);
}

// ---- An animal is home

void DLGHGameManager::OnCurveComplete(DLGHCurve& curve) {
    // Set first, as setOthers() and the check for the end below go by it.
    curve.isCompleted = true;
    const Ref<Line> drawn = matchingLine->get<Line>();
    // The finished line follows the road itself, not the finger's path. Width and colours are
    // copied before take() gives the matching line a new crayon.
    curve.drawingLine->points = curve.curveLineRenderer->points;
    curve.drawingLine->width = drawn->width;
    curve.drawingLine->colors = drawn->colors;
    curve.setEnds(false);
    curve.sourceTransformScale->Stop();
    playOnce(connectedSFX);
    goHome(curve);
    if (curve.hideCurveOnComplete) curve.object().setOn(false);

    take(pick(pencils), false);
    for (auto& one : selectedCurves) one->sourceTransformScale->Stop();
    for (auto& part : zoomArea) part->setOn(false);
    clearLine();
    // Emptied before setOthers(), which passes over selected roads; so brothers still on their way
    // are included.
    selectedCurves.clear();
    setOthers(true);
    if (std::ranges::all_of(allLevelCurves, [](auto& one) { return one->isCompleted; }))
        end(progress->starsCount, true);
}

// It runs along its road, and the windows are lit.
void DLGHGameManager::goHome(DLGHCurve& curve) {
    // A home that was snowed in gets its animal's colour here.
    curve.setHomeColor(curve.sourceStageSR->color);
    curve.destinationSR->color = Color::white;
    curve.windows->setOn(true);
    punchScale(curve.destinationSR->object(), Vec3(0.25f), 0.5f, 4);
    std::vector<Vec3> way;
    for (Vec2 point : evenly(curve.bezierPoints, 0.2f)) way.push_back(deep(point));
    way.push_back(deep(curve.bezierPoints.back() + atTheDoor));
    Object& animal = curve.sourceSR->object();
    // A road of 4 units takes half a second; from 10.4 units on, the time stays at 1.3 and the
    // animal runs faster.
    const float time = std::min(lengthOf(curve.bezierPoints) / walkingSpeed, longestWalk);
    moveAlong(animal, way, time, false);
    scaleTo(animal, sizeAtTheDoor, time);
}

// ---- Crayons

void DLGHGameManager::take(Ref<DLGHPencil> pencil, bool heard) {
    if (heard) playOnce(fingerTapSFX);
    // Taking the crayon already in hand does not shrink it first.
    if (currentPencil && currentPencil != pencil) currentPencil->SetScaleToDefault();
    currentPencil = pencil;
    pencil->SetScaleToActive();
    cursor->ApplyTracingMode(pencil->gradientColor);
    matchingLine->get<Line>()->colors = pencil->gradientColor;
}

// ---- Help

void DLGHGameManager::RandomHint() {
    // Finds at least one road, as the round ends with the last. press() cancels the delay, so no
    // hint starts during a stroke.
    Curves open;
    for (auto& curve : allLevelCurves)
        if (!curve->isCompleted) open.push_back(curve);
    currentHint = pick(open)->sourceTransformScale;
    currentHint->Run();
}

void DLGHGameManager::StopRandomHint() {
    hintDelay.cancel();
    if (currentHint) currentHint->Stop();
    currentHint = {};  // an animal that is home keeps its size
}

// ---- The end

void DLGHGameManager::GameOver() { end(0, false); }

void DLGHGameManager::ended(bool won) {
    timer->Stop();
    putDown();
    nextButton->setOn(won);
    replayButton->setOn(won);
    againButton->setOn(!won);
    atHome->pictures.clear();
    // Shown after a lost round too, with the animals that made it.
    for (auto& curve : allLevelCurves)
        if (curve->isCompleted) atHome->pictures.push_back(curve->sourceSR->picture);
    // A lost round stores nothing.
    if (!won) return;
    const DLGHDataManager stored{prefix};
    // The last level has none after it to unlock.
    if (levelID < shell().levels) stored.SaveLevelLockedStatus(levelID + 1, false);
    stored.SaveLevelStars(levelID, progress->starsCount);
    shell().wonSign->get<Stars>()->set(progress->starsCount);
}

}  // namespace physics_drawing::draw_line_home
