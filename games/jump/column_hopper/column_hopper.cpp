/*
 * Runs an endless row of columns for a hopper to jump along. While the end page is away, frame()
 * calls follow(), which moves the camera, passes on the jump button, adds columns ahead and
 * removes those far behind. ChangeScore() is the answer to a landing: it counts the distance,
 * gives bonuses and may raise the level. lastLandedObject ties the parts together, since
 * nextColumn() looks on from it and Continue() puts the hopper back on it. Power-ups run as
 * routines of their own, steered through their duration.
 */
#include "games/jump/column_hopper/column_hopper.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "engine/draw/world_text.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_events.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"

namespace jump::column_hopper {

namespace {
constexpr float spaceEach = 5;  // columns stand so far ahead, times the number made at the start
constexpr float passedAfter = 24;
constexpr int heightDraws = 30;
constexpr float itemAbove = 1.1f;
constexpr float outOfSight = -8;
}  // namespace

void VAGameController::begin(int) {
    UpdateScore();
    currentPlayer = LocalPrefs::GetInt(keyOf("CurrentPlayer"), currentPlayer);
    // The stored number may not fit the list of hoppers, which must have at least one.
    currentPlayer = std::clamp(currentPlayer, 0, int(playerObjects.size()) - 1);
    for (int i = 0; i < int(playerObjects.size()); i++) playerObjects[i]->setOn(i == currentPlayer);
    for (auto& layer : loopingBackground) layer.backgroundObject->setTime(layer.animationOffset);
    // The first column gives no bonus and counts as landed on, so there is a lastLandedObject
    // before the first jump.
    createColumn(1, false);
    createColumn(precreateColumns, true);
    for (VAPowerup& power : powerups) {
        // The scene gives the full length in duration. From here on it means the time left, and 0
        // that the power-up isn't running.
        power.durationMax = std::exchange(power.duration, 0);
        power.icon->setOn(false);
    }
    ChangeContinues(0);
}

void VAGameController::frame() {
    Body& rig = *cameraObject->get<Body>();
    const bool over = shell().overPage->on();
    if (over) rig.velocity.x = 0;
    else follow();
    // After the rig's speed is settled, so that the background stops in the same frame as the
    // camera.
    for (auto& layer : loopingBackground)
        layer.backgroundObject->speed = layer.animationSpeed * rig.velocity.x;
    if (player().isDead && player().object().position().y < outOfSight) player().object().setOn(false);

    // Escape is the host's.
    padArrow->setOn(input.real().pad.connected);
    const bool cancel = input.real().pad.button(PadButton::east).down;
    Ref<Page> settings = shell().settings->get<Page>();
    // One press of the pad's button does one thing: on the end page it belongs to workEndPage(),
    // else it closes open settings, and otherwise opens them during play.
    if (over) workEndPage();
    else if (cancel && settings->object().on()) settings->close();
    else if (cancel && running()) shell().openSettings();
}

void VAGameController::follow() {
    const float x = cameraObject->position().x;
    // The further the hopper is ahead, the faster the camera follows: at a cameraSpeed of 2, three
    // units behind give a speed of 6.
    cameraObject->get<Body>()->velocity.x = cameraSpeed * (player().object().position().x - x);
    const Press touch = finger.read(), key = input.button(jumpButton);
    if (touch.down || key.down) StartJump();
    else if (touch.up || key.up) EndJump();
    else if (!touch.held && !key.held) player().stay();
    // Adds at most one column a frame. With 5 made at the start, the row is kept 25 units ahead of
    // the camera.
    if (nextColumnPosition.x - x < float(precreateColumns) * spaceEach) createColumn(1, true);
    clearPassed();
    if (player().object().position().y < deathLineHeight) player().Die();
}

void VAGameController::StartJump() { player().StartJump(playerAutoJump); }
void VAGameController::EndJump() { player().EndJump(); }

// ---- Columns

void VAGameController::createColumn(int count, bool giveBonus) {
    for (int i = 0; i < count; i++) {
        const auto& templates = movingColumnChance > randomFloat(0, 1) ? movingColumns : columns;
        Ref<VAColumn> column = copy(pick(templates))->get<VAColumn>();
        column->object().setPosition(nextColumnPosition);
        const float gap = randomFloat(columnGapRange.x, columnGapRange.y);
        // The right side is worked out first, so nextHeight() still sees the height of the column
        // just placed, from which the jump will be made.
        nextColumnPosition = {nextColumnPosition.x + gap, nextHeight(gap, column->movingColumn)};
        column->SetMoveRange(columnHeightRange);
        if (!giveBonus) {
            lastLandedObject = column;
            column->NoBonus();
        }
        standing.push_back(column);
        // Every itemRate-th column gets an item; placeItem() sets the count back.
        if (++itemRateCount >= itemRate) placeItem(*column);
    }
}

// Drawn anew while nobody could jump there. From a moving column there is always a moment to do it.
float VAGameController::nextHeight(float gap, bool anyHeight) const {
    for (int draw = 0; draw < heightDraws; draw++) {
        const float height = randomFloat(columnHeightRange.x, columnHeightRange.y);
        if (anyHeight || isFair(gap, height - nextColumnPosition.y)) return height;
    }
    // After 30 draws in vain the next column stands as high as this one.
    return nextColumnPosition.y;
}

void VAGameController::placeItem(VAColumn& column) {
    itemRateCount = 0;
    Ref<Object> item = copy(pick(items), &column.object());
    // Hung under the column with a local position, so that it goes along when the column moves.
    item->setLocalPosition({0, VAColumn::height + itemAbove, 0});
    giveToEye(*item, column.sp->color);
}

void VAGameController::clearPassed() {
    // Columns are added from left to right, so the front one is the furthest behind. The last one
    // landed on stays, however far back, because Continue() needs it.
    Ref<VAColumn> first = standing.front();
    if (first == lastLandedObject || first->object().position().x > cameraObject->position().x - passedAfter)
        return;
    destroy(first->object());
    standing.erase(standing.begin());
}

Ref<VAColumn> VAGameController::nextColumn() const {
    auto at = std::ranges::find(standing, lastLandedObject);
    // Empty when the row ends at the last landed column or no longer holds it.
    return at == standing.end() || at + 1 == standing.end() ? Ref<VAColumn>() : at[1];
}

// ---- Score

void VAGameController::ChangeScore(VAColumn& landedObject) {
    lastLandedObject = &landedObject;
    currentDistance++;
    const float distance = std::abs(landedObject.object().position().x - player().object().position().x);
    // The first match wins, so landingBonuses must go from the smallest distance to the largest,
    // and its first entry is the perfect landing.
    auto bonus =
        std::ranges::find_if(landingBonuses, [&](auto& one) { return distance <= one.landDistance; });
    if (bonus != landingBonuses.end()) {
        const bool perfect = bonus == landingBonuses.begin();
        currentStreak = perfect ? currentStreak + 1 : 0;
        // With a multiplier of 2 and a bonus of 10, the third perfect landing in a row gives 2 *
        // 10 * 3 = 60 and shows "+60 3X". A lesser bonus sets the streak to 0 and isn't multiplied
        // by it.
        const int gain = scoreMultiplier * bonus->bonusValue * (perfect ? currentStreak : 1);
        if (perfect) player().PerfectLanding(currentStreak);
        score += gain;
        levelProgress += gain;
        bonusText->setPosition(Vec2(player().object().position()));
        bonusText->get<ClipPlayer>()->play("");
        std::string text = "+" + std::to_string(gain);
        if (currentStreak > 1) text += " " + std::to_string(currentStreak) + "X";
        bonusText->find("Text")->get<WorldText>()->text = text;
    }
    UpdateScore();
}

void VAGameController::UpdateScore() {
    showScore(score);
    if (levelProgress < levelUpEveryScore) return;
    // What is left over counts towards the next level. One call raises one level at most: 250
    // points at 100 a level leave 150 for the next call.
    levelProgress -= levelUpEveryScore;
    LevelUp();
}

void VAGameController::LevelUp() {
    columnHeightRange += columnHeightIncrease;
    // columnHeightMax holds the outer bounds: x the lowest that the lower end may go, y the
    // highest for the upper end. Columns that already stand keep their heights.
    columnHeightRange.x = std::max(columnHeightRange.x, columnHeightMax.x);
    columnHeightRange.y = std::min(columnHeightRange.y, columnHeightMax.y);
    movingColumnChance += increaseMovingColumnChance;
    speaker->playOnce(soundLevelUp);
}

// ---- Power-ups

void VAGameController::ActivatePowerup(int index) {
    VAPowerup& power = powerups[index];
    // Picking up one that still runs only fills up its time. A second routine would call the start
    // function twice and count the same duration down twice as fast.
    if (power.duration > 0) power.duration = power.durationMax;
    else runPowerup(index);
}

Routine VAGameController::runPowerup(int index) {
    VAPowerup& power = powerups[index];
    power.icon->setOn(true);
    object().call(power.startFunction, power.startParamater);
    power.duration = power.durationMax;
    // The reference to power lives on across frames, so powerups must not change its size
    // meanwhile. A durationMax of 0 skips the loop, and with it the division.
    while (power.duration > 0) {
        power.icon->find("FillAmount")->get<Image>()->amount = power.duration / power.durationMax;
        co_await nextFrame();
        power.duration -= frameTime();
    }
    object().call(power.endFunction, power.endParamater);
    power.icon->setOn(false);
}

// ---- The end, and the second life

void VAGameController::GameOver() {
    // Each running routine finds its time used up in its next step and calls its end function, so
    // no effect is left for a second life.
    for (VAPowerup& power : powerups) power.duration = 0;
    SaveStats();
    end(score);
}

void VAGameController::SaveStats() const {
    const std::string key = keyOf("LongestDistance");
    if (LocalPrefs::GetInt(key) < currentDistance) LocalPrefs::SetInt(key, currentDistance);
}

void VAGameController::workEndPage() {
    if (!takesPress(*shell().overPage)) return;  // whoever still hammers the jump button chooses nothing
    const Input& real = input.real();
    // The arrow is asked about first and only counts while a second life is left.
    if (continues > 0 && arrowDown(real) > 0) Continue();
    else if (real.button(confirmButton).down) LoadScene(false);
    else if (real.pad.button(PadButton::east).down) LoadScene(true);
}

void VAGameController::Continue() {
    // Checks for itself, whoever calls: without a life left or without the end page nothing
    // happens.
    if (continues <= 0 || !shell().overPage->on()) return;
    shell().resume();
    ChangeContinues(-1);
    Object& hopper = player().object();
    player().leaveColumn();
    // frame() may have switched the hopper off once it had fallen out of sight.
    hopper.setOn(true);
    hopper.setPosition({lastLandedObject->object().position().x, lastLandedObject->top(), 0});
    // Otherwise it would go on with the speed of its fall.
    hopper.get<Body>()->velocity = Vec2(0);
    player().NotDead();
}

void VAGameController::ChangeContinues(int change) {
    // A change of 0, as in begin(), just brings the buttons up to date. The large one to play
    // again takes the place of the small one when no second life is left.
    continues += change;
    ButtonContinue->setOn(continues > 0);
    smallAgain->setOn(continues > 0);
    largeAgain->setOn(continues <= 0);
}

}  // namespace jump::column_hopper
