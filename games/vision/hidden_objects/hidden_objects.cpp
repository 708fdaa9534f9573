/*
 * Runs a searching game in rounds: a grid of other things fills the area, a few wanted ones lie in
 * front, and a clock runs down. begin() sets the level's numbers and lays the first round, then
 * frame() drives clock and hints. Presses come in through found() and LoseError(). The last find
 * leads over Win() to NextRound(), and an empty clock ends the game. While isPaused is set,
 * frame() does nothing and presses don't count.
 */
#include "games/vision/hidden_objects/hidden_objects.h"

#include "engine/base/format.h"
#include "engine/base/smoothing.h"
#include "engine/device/pointer.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_shell.h"
#include "games/vision/hidden_objects/view.h"

namespace vision::hidden_objects {

namespace {
struct Difficulty {
    float timeLeft, timeChange, timeLoss, hintTime, objectGap;
};
constexpr Difficulty difficulties[] = {{60, 5, 1, 5, 1.5f}, {45, 4, 2, 6, 1.25f}, {30, 3, 3, 5, 1}};

constexpr float tapRadius = 2;  // times the thing's scale
constexpr float iconHeight = 50;
constexpr float latestEntrance = 0.1f, countDelay = 0.1f, flightTime = 3;
constexpr float leastTimeToLose = 1;
}  // namespace

// Width left over by whole steps is split between both sides, while rows start at the bottom. Both
// ends get a thing, hence <=: a 3.5 by 2 area with gap 1.5 has a margin of 0.25 and 3 by 2 places.
// The gap must be above zero.
std::vector<Vec2> decoyPlaces(Vec2 area, float gap) {
    const int columns = int(area.x / gap), rows = int(area.y / gap);
    const float gapMargin = (area.x - float(columns) * gap) / 2;
    std::vector<Vec2> places;
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++)
            places.emplace_back(gapMargin + float(column) * gap, float(row) * gap);
    return places;
}

void HOGGameController::StartGame(int index) { shell().choose(index); }

void HOGGameController::begin(int level) {
    if (level >= 0 && level < std::ssize(difficulties)) {
        const Difficulty& chosen = difficulties[level];
        timeLeft = chosen.timeLeft;
        timeChange = chosen.timeChange;
        timeLoss = chosen.timeLoss;
        hintTime = chosen.hintTime;
        objectGap = chosen.objectGap;
    }
    isPaused = false;
    showTimeLeft();
    CreateLevel();
}

void HOGGameController::frame() {
    if (!searching()) return;
    ChangeTimer(-frameTime());
    // The clock may just have run out in ChangeTimer(), which sets isPaused; no hint may follow
    // then.
    if (isPaused) return;
    if (hintTimeCount < hintTime) hintTimeCount += frameTime();
    else ShowHint();
}

// ---- A round

void HOGGameController::CreateLevel() {
    if (!edgeTop || !edgeBottom || !edgeLeft || !edgeRight) return;
    hintTimeCount = 0;
    foundObjects = 0;
    numberOfHiddenObjects = rounded(hiddenObjectsRange.pick());
    const int kinds = int(objectList.size());
    hiddenObjectIndex = randomInt(0, kinds);

    const Vec2 corner(edgeLeft->position().x, edgeBottom->position().y);
    // Straight distances, so they give width and height only if facing edges are level with each
    // other.
    const Vec2 area(glm::distance(edgeLeft->position(), edgeRight->position()),
                    glm::distance(edgeTop->position(), edgeBottom->position()));
    for (Vec2 place : decoyPlaces(area, objectGap)) {
        int kind = randomInt(0, kinds);
        // A decoy of the wanted kind would look right and yet not count, so a neighbouring kind
        // steps in: 0 becomes 1, 4 becomes 3. This takes at least two templates.
        if (kind == hiddenObjectIndex) kind = kind == 0 ? 1 : kind - 1;
        createObject(kind, deep(corner + place));
    }
    for (int i = 0; i < numberOfHiddenObjects; i++) {
        const Vec3 inFront{randomFloat(corner.x, edgeRight->position().x),
                           randomFloat(corner.y, edgeTop->position().y), -1};
        Ref<HOGHiddenObject> hidden = createObject(hiddenObjectIndex, inFront);
        auto& circle = hidden->object().add<CircleCollider>();
        circle.radius = tapRadius;
        circle.trigger = true;
        hidden->Hidden(true);
    }

    Image_Icon->picture = objectList[hiddenObjectIndex]->object().child(0).get<Sprite>()->picture;
    const Vec2 size = Image_Icon->nativeSize();
    Image_Icon->object().rectangle()->setSize(size * (iconHeight / size.y));
    Text_Coount->text = toText(numberOfHiddenObjects);
}

Ref<HOGHiddenObject> HOGGameController::createObject(int kind, Vec3 place) {
    const Quat turn = turnFromAngles({0, 0, float(randomInt(0, 360))});
    Ref<HOGHiddenObject> made = copy(objectList[kind], place, turn, edgeTop);
    // Must come before DelayAnimation(), which notes the scale, sets it to 0 and later restores
    // what it noted.
    made->object().setLocalScale(made->object().localScale() * objectGap);
    made->DelayAnimation(randomFloat(0, latestEntrance));
    return made;
}

void HOGGameController::ShowHint() {
    hintTimeCount = 0;
    playOnce(audioHint);
    if (!edgeTop) return;
    // Found things have left edgeTop, so this meets one still to be found.
    Ref<Object> hidden = edgeTop->find(objectList[hiddenObjectIndex]->object().name + "(Clone)");
    if (hidden) hidden->get<HOGHiddenObject>()->ObjectHint();
}

void HOGGameController::found(Vec3 place) {
    sparkle->object().setPosition(place);
    sparkle->play();
    round.add(after(countDelay, [this] { UpdateFoundObjects(); }));
}

void HOGGameController::UpdateFoundObjects() {
    hintTimeCount = 0;
    Text_Coount->text = toText(numberOfHiddenObjects - ++foundObjects);
    if (foundObjects == numberOfHiddenObjects) return Win();
    playOnce(audioFind);
}

void HOGGameController::Win() {
    isPaused = true;
    // One index serves both lists, so they need the same length and order, and at least one entry.
    const int praise = randomInt(0, int(victoryMessage.size()));
    playOnce(victoryMessageClip.at(praise));
    Text_Tip->text = victoryMessage.at(praise);
    Text_Tip->get<Animator>()->play("TipAnimation");
    // Only shown here; NextRound() adds it to the clock.
    showTimeLeft(" +" + toText(timeChange));
    ClearObjects();
    round.add(after(nextRoundDelay, [this] { NextRound(); }));
}

void HOGGameController::NextRound() {
    ChangeTimer(timeChange);
    // With the default steps, a gap of 1 reaches 0.2 after 16 rounds and stays there.
    objectGap = std::max(objectGap - gapChange, gapMinimum);
    CreateLevel();
    isPaused = false;
}

void HOGGameController::ClearObjects() {
    if (!edgeTop) return;
    for (auto& thing : edgeTop->children()) {
        if (thing->get<Body>()) continue;  // on its way already
        Body& body = thing->add<Body>();
        body.velocity = Vec2{objectFallSpeedX.pick(), objectFallSpeedY.pick()};
        body.spin = objectRotateSpeed.pick();
        // Shorter than the default nextRoundDelay of 4, so the old things are gone before new ones
        // are hung below edgeTop.
        destroyAfter(thing, flightTime);
    }
}

// ---- The clock

void HOGGameController::showTimeLeft(const std::string& change) {
    shell().time->text = formatText("{0:00}{1}", std::max(timeLeft, 0.0f), change);
}

void HOGGameController::ChangeTimer(float changeValue) {
    timeLeft += changeValue;
    UpdateTimer();
}

void HOGGameController::UpdateTimer() {
    showTimeLeft();
    if (timeLeft > 0) return;
    ClearObjects();
    timeLeft = 0;
    isPaused = true;
    playOnce(audioTimeup);
    // A find still waiting for its count would now step past the number instead of reaching it, so
    // it can't call Win().
    foundObjects = numberOfHiddenObjects;
    shell().overSound = pick(loseMessageClip);
    end(0);
}

void HOGGameController::LoseError(Vec2 screenPoint) {
    // In the last second a miss is free and silent. Before that the loss bypasses ChangeTimer():
    // with 2 seconds left and a loss of 3 the clock stands at -1, shows 00, and the next frame()
    // ends the game.
    if (timeLeft < leastTimeToLose) return;
    playOnce(audioError);
    timeLeft -= timeLoss;
    lossSign->text = "-" + toText(timeLoss);
    showTimeLeft(" " + lossSign->text);
    Object& sign = lossSign->object();
    sign.setLocalPosition(deep(localPoint(*sign.parent(), screenPoint)));
    sign.get<ClipPlayer>()->play("");
}

void HOGGameController::Error() {
    ChangeTimer(-timeLoss);
    if (Ref<HOGShakeTarget> shaker = get<HOGShakeTarget>()) shaker->StartShake();
}

void HOGSource::pointerDown(const Pointer& pointer) {
    if (controller->searching()) controller->LoseError(pointer.position);
}

}  // namespace vision::hidden_objects
