/*
 * Sells characters one by one and lays them out on a carousel. After started has copied the
 * templates, listCharacter, turns and covers share one index, which is also the copy's
 * characterSequenceNumber. The position is middle, an index with a fraction: swipe shifts it,
 * snapTo sets a goal, snap approaches that frame by frame, and place turns it into position, size
 * and turn. The offer follows currentCharacter, which changes as a snap begins, not as it ends.
 */
#include "games/kit/runner_shop.h"

#include "engine/ui/parts/takes_input.h"
#include "games/kit/runner_sounds.h"

namespace {
constexpr float swipePart = 0.1f;     // of the pointer's speed
constexpr float circlePart = 0.2f;    // characters that pass for each unit swiped
constexpr float circlePull = 10;      // towards the nearest one
constexpr float closeEnough = 0.01f;  // radians
}  // namespace

std::string RunnerCharacter::key() const {
    std::string key = characterName;
    // The cast matters because toupper is undefined for negative values, which a plain char may
    // hold.
    for (char& letter : key) letter = char(std::toupper(static_cast<unsigned char>(letter)));
    return key;
}

CoinShop RunnerCharacter::alone() const {
    // One ware only, so its number is 0 in IsUnlocked and Unlock. A free character is sold at
    // price 0, whatever its price field says.
    return {runner().purse(), runner().rules.characterKey, {{key(), isFree ? 0 : price}}};
}

void RunnerCarousel::started() {
    swipes = {.threshold = swipeThresholdX,
              .when = SwipeReader::When::repeated,
              .along = SwipeReader::Along::x,
              .orEqual = true,
              .drift = float(runner().rules.swipeHeight)};
    characterScrollerCamera->perspective = scrollerStyle == ScrollerStyle::Circle;
    const RunnerCharacters& all = *RunnerCharacters::any;
    for (size_t i = 0; i < all.characters.size(); i++) {
        Ref<RunnerCharacter> model = copy(all.characters[i], Ref<Object>(object()));
        model->characterSequenceNumber = int(i);
        listCharacter.push_back(model);
        turns.push_back(0);
        laidOut(*model);
        // Added even for what is unlocked, so that covers keeps the same numbering as
        // listCharacter.
        covers.emplace_back();
        if (runner().rules.tintLocked && !model->IsUnlocked())
            covers.back().cover(model->object(), lockColor);
    }
    middle = float(all.CurrentCharacterIndex());
    // With no characters this stays null, and frame and step return on that before they divide by
    // the count or index the list.
    if (!listCharacter.empty()) currentCharacter = listCharacter[all.CurrentCharacterIndex()];
}

void RunnerCarousel::frame() {
    if (!currentCharacter) return;
    swipe();
    if (snapping) snap();
    for (size_t i = 0; i < listCharacter.size(); i++) {
        // Only the chosen one spins, and not during a swipe. The others turn back to 0 the way
        // they came: from 350 degrees at 180 a second that takes nearly two seconds.
        bool spins = listCharacter[i] == currentCharacter && !hasMoved;
        turns[i] = spins ? wrapped(turns[i] + rotateSpeed * frameTime(), 360)
                         : stepTowards(turns[i], 0, resetRotateSpeed * frameTime());
        place(i);
    }
    showOffer();
}

// ---- Motion

void RunnerCarousel::swipe() {
    std::optional<Swipe> swiped = swipes.read();
    if (swipes.held()) {
        // A finger that rests leaves middle where it is; the snap waits until it is lifted.
        if (!swiped || swiped->seconds <= 0) return;
        hasMoved = true;
        snapping = false;
        // Speed times the factors, for this frame. A swipe of 1000 a second gives 1000 * 0.1 *
        // 0.25 = 25 units a second: in a line with a space of 3 about 8 characters, on the circle
        // 25 * 0.2 = 5.
        float step = swiped->way.x / swiped->seconds * swipePart * scrollSpeedFactor * frameTime();
        middle -= scrollerStyle == ScrollerStyle::Line ? step / characterSpace : step * circlePart;
        if (scrollerStyle == ScrollerStyle::Circle) middle = wrapped(middle, float(listCharacter.size()));
    } else if (hasMoved) {
        hasMoved = false;
        snapTo(std::nearbyint(middle));
    }
}

void RunnerCarousel::step(int by) {
    // Arrows are ignored during a swipe or snap, so quick taps don't add up.
    if (!currentCharacter || snapping || hasMoved) return;
    float number = std::nearbyint(middle) + float(by);
    bool beyond = number < 0 || number >= float(listCharacter.size());
    if (scrollerStyle == ScrollerStyle::Circle || !beyond) snapTo(number);
}

void RunnerCarousel::snapTo(float number) {
    float count = float(listCharacter.size());
    // On the circle the goal may lie outside the list. With five characters, the step from 4 goes
    // on to 5, which is number 0 again, instead of running back past all the others.
    goal = scrollerStyle == ScrollerStyle::Line ? std::clamp(number, 0.0f, count - 1) : number;
    snapping = true;
    // In a line each snap takes snapTime, however far it goes: from 1.4 to 1 in 0.3 seconds is
    // about 1.33 characters a second.
    snapSpeed = std::abs(goal - middle) / snapTime;
    currentCharacter = listCharacter[int(wrapped(goal, count))];  // after the last one comes the first
    RunnerSounds::any->PlaySound(RunnerSounds::any->tick);
}

void RunnerCarousel::snap() {
    if (scrollerStyle == ScrollerStyle::Line) {
        middle = stepTowards(middle, goal, snapSpeed * frameTime());
        snapping = middle != goal;
    } else {
        // Here each frame covers a share of what is left and snapSpeed is not used. The end is
        // judged by the remaining angle, so middle may rest slightly off the goal.
        middle = mix(middle, goal, circlePull / snapTime * angleSpace() * frameTime());
        snapping = std::abs(goal - middle) * angleSpace() > closeEnough;
    }
}

float RunnerCarousel::angleSpace() const { return 2 * pi / float(listCharacter.size()); }

void RunnerCarousel::place(size_t number) {
    Object& model = listCharacter[number]->object();
    float away = float(number) - middle;
    Vec3 at = centerPoint;
    if (scrollerStyle == ScrollerStyle::Circle) {
        float count = float(listCharacter.size()), angle = away * angleSpace();
        at += Vec3(std::sin(angle), 0, -std::cos(angle)) * characterScrollerRadius;
        // The shorter way round: with five characters and middle at 0, number 4 is 4 away one way
        // and 1 the other, so 1 counts.
        away = std::min(wrapped(away, count), wrapped(-away, count));
    }
    // 1 in the middle, falling to 0 at half a place away. At a quarter it is 0.5, which gives a
    // scale of 1.25 between 1 and 1.5.
    float near = std::clamp(1 - std::abs(away) * 2, 0.0f, 1.0f);
    if (scrollerStyle == ScrollerStyle::Line) at += Vec3(away * characterSpace, 0, near * moveForwardAmount);
    model.setLocalPosition(at);
    model.setLocalScale(originalScale * mix(minScale, maxScale, near));
    model.setLocalTurn(turnFromAngles(originalRotation) * turnAbout({0, 1, 0}, turns[number]));
}

// ---- Buying and choosing

void RunnerCarousel::showOffer() {
    const RunnerCharacter& offer = *currentCharacter;
    if (totalCoins) totalCoins->text = std::to_string(runner().coins());
    priceText->text = std::to_string(offer.price);
    priceText->object().setOn(!offer.isFree);
    if (priceImg) priceImg->setOn(!offer.isFree);
    bool owned = offer.IsUnlocked(), affordable = runner().purse().covers(offer.price);
    selectButon->setOn(owned);
    unlockButton->setOn(!owned && affordable);
    if (lockButton) lockButton->setOn(!owned && !affordable);
}

void RunnerCarousel::UnlockCharacter() {
    // With too few coins nothing changes, and bought is not called.
    if (!currentCharacter->Unlock()) return;
    ignoreSecondTap();  // another button takes the place of this one
    covers[currentCharacter->characterSequenceNumber].lift();
    showOffer();
    RunnerSounds::any->PlaySound(RunnerSounds::any->unlock);
    bought(*currentCharacter);
}

void RunnerCarousel::SelectCharacter() {
    runner().select(currentCharacter->characterSequenceNumber);
    selected(*currentCharacter);
}

FIELDS_HERE(RunnerCharacter)
FIELDS_HERE(RunnerCharacters)
FIELDS_HERE(RunnerCarousel)
