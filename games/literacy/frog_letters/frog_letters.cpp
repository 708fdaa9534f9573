/*
 * Letters float up from spawnArea to driftGoals while the tongue shoots out along a straight line
 * and brings back what it hits. RibbittaGameManager spawns the letters and keeps the score;
 * RibbittaLine catches a letter, carries it to the mouth and hands it to CheckCorrectLetter just
 * before destroying it. Letters and tongue both ask IsGaming in each frame, so they stand still
 * during a pause and before the first letter has spawned. The wanted letter is drawn once in
 * begin, and the catches do not change it.
 */
#include "games/literacy/frog_letters/frog_letters.h"

#include <cctype>

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/search.h"
#include "games/kit/random_place.h"

namespace literacy::frog_letters {
namespace {
constexpr int livesAtStart = 3, pointsForCatch = 5, catchesToEnd = 20;
constexpr float firstLetterAfter = 1, letterAfterPause = 0.8f, letterEvery = 1.8f;
// The other three in four are drawn from the whole set, which may give the wanted one too: with 26
// letters its share is 1/4 + 3/4 * 1/26, about 28 percent.
constexpr int surelyWantedOneIn = 4;
// The goals lie at least 6 units above the spawn points, so at the default speed of 0.35 a letter
// floats for 17 seconds or more.
constexpr Bounds2D spawnArea{{-5.5f, 0}, {5.5f, 2}}, driftGoals{{-4.5f, 8}, {4.5f, 10}};
constexpr float shrinksWithin = 0.3f;  // of its goal, which a tablet still shows
constexpr float cameraDepth = 10;
constexpr float turnsBackWithin = 0.1f, backFaster = 1.2f;
}  // namespace

// ---- A letter

void RibbittaLetterMove::created() { targetPos = randomIn(driftGoals); }

void RibbittaLetterMove::frame() {
    // A grabbed letter is moved by the tongue; drifting on as well would pull it off the tip.
    if (isGrabbed || !GameManager->IsGaming()) return;
    const Vec2 place = stepTowards(flat(object().position()), targetPos, speed * frameTime());
    object().setPosition(place);
    if (same(place, targetPos)) return destroy(object());
    // The size follows the distance left: at 0.15 from the goal the letter has half its size.
    object().setLocalScale(partOf(0, shrinksWithin, glm::length(targetPos - place)));
}

// ---- The tongue

void RibbittaLine::started() {
    tip = mouth();
    // moveTip writes only the second point, so both must exist before the first frame, and the
    // first one stays where the mouth is now.
    line->points = {deep(tip), deep(tip)};
}

void RibbittaLine::frame() {
    if (!GameManager->IsGaming()) return;

    if (!shooting && !returning && input.pointer.down) {
        GameManager->AudioSource->playOnce(GameManager->ClickSound);
        const Vec2 aim = flat(mainCamera()->fromScreen(deep(input.pointer.position, cameraDepth)));
        // The tap gives only the direction. The tongue flies for maxDistance, also past the tapped
        // place, unless it catches something.
        target = mouth() + normalized(aim - mouth()) * maxDistance;
        shooting = true;
    }

    if (shooting) ShootTongue();
    else if (returning) ReturnTongue();
    // Comes after the tip has moved, so the letter does not lag a frame behind it.
    if (grabbedLetter) grabbedLetter->object().setPosition(tip);
}

void RibbittaLine::moveTip(Vec2 goal, float speed) {
    tip = stepTowards(tip, goal, speed * frameTime());
    line->points[1] = deep(tip);
}

void RibbittaLine::ShootTongue() {
    PlayerImage->setOn(true);
    moveTip(target, speed);

    // The ray covers the whole way from the mouth, not just this frame's step, so a letter that
    // drifts into the stretched tongue is caught too and then jumps to the tip.
    if (auto hit = castRay(mouth(), tip - mouth(), glm::length(tip - mouth())))
        grabbedLetter = hit->object().get<RibbittaLetterMove>();
    if (grabbedLetter) {
        grabbedLetter->Grabbed();
        GameManager->AudioPlay(grabbedLetter->letter());
    }
    // Exactly one of the two flags is set after this. With the defaults an empty shot takes about
    // 2 s out at speed 5 and 1.7 s back at 6.
    returning = grabbedLetter || glm::length(target - tip) < turnsBackWithin;
    shooting = !returning;
}

void RibbittaLine::ReturnTongue() {
    moveTip(mouth(), speed * backFaster);
    if (!same(tip, mouth())) return;
    // Taking the letter out of grabbedLetter leaves the tongue empty for the next shot. It is
    // destroyed last because CheckCorrectLetter still needs its character.
    if (auto eaten = std::exchange(grabbedLetter, {})) {
        GameManager->CheckCorrectLetter(eaten->letter());
        destroy(eaten->object());
    }
    returning = false;
    PlayerImage->setOn(false);
}

// ---- The game

void RibbittaGameManager::created() {
    // The upper bound of randomInt is excluded, so this is 0 or 1.
    const bool first = randomInt(0, 2) == 0;
    ground->picture = first ? Ground1 : Ground2;
}

void RibbittaGameManager::begin(int) {
    startQuiz(0, livesAtStart);
    letters = DropdownSelect->chosen == 0 ? BigLetters : SmallLetters;
    // wanted() reads letters at this index, so both must be set before the next line, and the
    // chosen string needs at least one letter.
    _currentIndex = randomInt(0, int(letters.size()));
    CorrectLetter->text = wanted();
    nextLetterIn = firstLetterAfter;
    PlayerAnim->play("PlayerAnim");
    round.add(PlayAudioSequence());
}

Routine RibbittaGameManager::PlayAudioSequence() {
    AudioSource->play(TipSound);
    co_await seconds(TipSound.length());
    AudioPlay(wanted());
}

void RibbittaGameManager::AudioPlay(char letter) {
    AudioSource->playOnce(findSound(std::string("letter/") + char(std::tolower(letter))));
}

void RibbittaGameManager::frame() {
    QuizGame::frame();
    if (!running()) {
        // Held at this value while the game stands, so the first letter after a pause comes 0.8 s
        // later, whatever was left before.
        nextLetterIn = letterAfterPause;
    } else if ((nextLetterIn -= frameTime()) <= 0) {
        // Adding instead of setting keeps the rhythm: a countdown that ended at -0.02 goes on from
        // 1.78.
        nextLetterIn += letterEvery;
        SpawnLetter();
    }
}

void RibbittaGameManager::SpawnLetter() {
    hasSpawned = true;
    const Vec2 at = randomIn(spawnArea);
    const char letter = randomInt(0, surelyWantedOneIn) == 0 ? wanted() : pick(letters);
    place(letter, at);
}

RibbittaLetterMove& RibbittaGameManager::place(char letter, Vec2 at) {
    Ref<Object> made = copy(*Letter);
    made->setPosition(at);
    made->setOn(true);
    RibbittaLetterMove& floating = *made->get<RibbittaLetterMove>();
    floating.sign->text = letter;
    // The colours take turns and start over after the last; the list must not be empty.
    floating.bubble->color = bubbleColors[placed % bubbleColors.size()];
    // The newer one covers the older one whole, so that two letters never read as a third.
    floating.bubble->order += 2 * placed;
    // Steps of two leave room for a bubble and its sign: the first letter adds 0, the second 2,
    // the third 4. That holds while the template's sign lies just one above its bubble.
    floating.sign->order += 2 * placed;
    placed++;
    return floating;
}

void RibbittaGameManager::CheckCorrectLetter(char letter) {
    if (letter == wanted()) {
        setScore(score() + pointsForCatch);
        ProgressBar->value = float(++caught) / catchesToEnd;
        AudioSource->playOnce(rightSound);
        sparks->play();
        // Reached when the bar is exactly full, at 20 catches and 100 points; the score is already
        // set by then.
        if (caught == catchesToEnd) finish();
    } else {
        PlayerAnim->play("PlayerShake");
        AudioSource->playOnce(WrongSound);
        if (loseLife()) finish();
    }
}

}  // namespace literacy::frog_letters
