/*
 * Runs a shooting gallery against the clock. begin() fills some of the slots with figures, and a
 * slot then lives on its own: it waits, pops up, can be tapped, and goes when it is hit or its
 * time is up, asking the manager for a successor just before. A tap reaches the slot itself, which
 * reports to SetScore(); the gun's shot is for show. The round ends when the time runs out or when
 * hitting a friend leaves no points.
 */
#include "games/shooting/sharpshooter/sharpshooter.h"

#include "engine/device/input.h"
#include "games/kit/game_shell.h"
#include "games/kit/pops.h"
#include "games/kit/random_place.h"
#include "games/kit/toss.h"

namespace shooting::sharpshooter {

namespace {
constexpr float playSeconds = 300;
struct Pace {
    float seconds;  // that a target stays up
    int targets;    // at once
};
constexpr Pace paces[] = {{2.5f, 5}, {2, 4}, {1.5f, 4}};
constexpr int skinsInSeries = 5;
// So clips 0 to 4 are for rascals, and 5, 6 and 7 follow.
enum Clip { friendHit = 5, timeUp, usedUp };  // after those for rascals
constexpr float streakSeconds = 1;

constexpr float soonest = 0.1f, latest = 1.1f;  // before a target pops up
constexpr float smallest = 0.6f, largest = 1;
constexpr float popSeconds = 0.15f, hitSeconds = 0.1f;
constexpr float sadSeconds = 0.7f, markSeconds = 1;
constexpr float crossAside = 120;  // of a friend's face

Picture pictureOf(const GameSkin& skin, bool hit = false) {
    return findPicture("sharpshooter/" + skin.Name + (hit ? "-hit" : ""));
}
}  // namespace

// ---- The game

void SharpshooterManager::created() {
    DropdownSkin->options.clear();
    for (const SkinXiLie& one : SkinXiLieList) DropdownSkin->options.push_back(one.Name);
}

void SharpshooterManager::begin(int level) {
    difficulty = std::clamp(level, 0, int(std::size(paces)) - 1);
    timeLeft = playSeconds;
    showScore(score);
    for (int i = 0; i < paces[difficulty].targets; i++) CreatSkins();
}

const SkinXiLie& SharpshooterManager::series() const {
    return SkinXiLieList[std::clamp(DropdownSkin->chosen, 0, int(SkinXiLieList.size()) - 1)];
}

// Whom to hit and who is a friend, for children who can't read what the series is called.
void SharpshooterManager::showChoice() {
    // frame() asks each time, so the pictures are looked up again only when the choice has
    // changed.
    if (shownSeries == DropdownSkin->chosen) return;
    shownSeries = DropdownSkin->chosen;
    const std::vector<GameSkin>& cast = series().Skins;
    startPictures->pictures = {pictureOf(cast[0]), pictureOf(cast[1]), findPicture("sharpshooter/gun"),
                               findPicture("emoji/red-heart"), pictureOf(cast.back())};
}

void SharpshooterManager::CreatSkins() {
    std::vector<Ref<SharpshooterSkins>> free;
    for (auto& slot : SkinsList)
        if (!slot->object().on()) free.push_back(slot);
    if (free.empty()) return;
    // Takes a free slot and one of the first five skins, so a series must have at least that many.
    free[randomInt(0, int(free.size()))]->SetInit(series().Skins[randomInt(0, skinsInSeries)],
                                                  paces[difficulty].seconds);
}

void SharpshooterManager::frame() {
    showChoice();
    if (!running()) return;
    if (input.pointer.down) gun->shoot(input.pointer.position);
    timeLeft -= frameTime();
    // Rounded up, so that 0 appears only when the time is over: 0.2 seconds still read 1.
    shell().time->text = toText(int(std::ceil(std::max(timeLeft, 0.0f))));
    if (timeLeft <= 0) finish(timeUp);
}

void SharpshooterManager::SetScore(bool isDiRen) {
    playOnce(SoundCilps.at(isDiRen ? randomInt(0, friendHit) : friendHit));
    // On the hardest level a hit is worth 3, so with 2 points a friend brings -1 and the end.
    const int points = difficulty + 1;
    score += isDiRen ? points : -points;
    streak = isDiRen ? streak + 1 : 0;
    showScore(score);
    showStreak();
    if (isDiRen || score > 0) return;
    gun->shoot(input.pointer.position);  // the last shot: frame() fires none after the end
    finish(usedUp);
}

void SharpshooterManager::finish(int clip) {
    shell().overSound = SoundCilps.at(clip);
    end(score);
}

void SharpshooterManager::showStreak() {
    // Or the old timer would hide the sign of a new hit: after hits at 0 and 0.8 seconds it would
    // vanish at 1 instead of 1.8.
    streakShown.cancel();
    Object& sign = *ImageLianJI->object().parent();
    sign.setOn(streak > 0);
    if (streak == 0) return;
    ImageLianJI->text = toText(streak);
    growIn(sign, 0.7f, 0.2f);
    streakShown = after(streakSeconds, [this] { ImageLianJI->object().parent()->setOn(false); });
}

void SharpshooterManager::ended(bool) {
    overFriend->picture = pictureOf(series().Skins.back());
    overRascal->picture = pictureOf(series().Skins.front(), true);
}

// ---- A target

void SharpshooterSkins::SetInit(const GameSkin& skin, float seconds) {
    if (!manager) manager = object().getAbove<SharpshooterManager>();
    shown = skin;
    left = seconds;
    // Until popUp() has waited, the slot is taken but invisible, and neither runs down nor takes
    // taps.
    countsDown = canBeHit = false;
    picture->picture = pictureOf(skin);
    object().setLocalScale(0);
    object().setOn(true);
    popUp();
}

Routine SharpshooterSkins::popUp() {
    co_await seconds(randomFloat(soonest, latest));
    countsDown = canBeHit = true;
    scaleTo(object(), randomFloat(smallest, largest), popSeconds).ease(Ease::OutBack).alone();
}

void SharpshooterSkins::frame() {
    // left shrinks only once the figure is up, so the wait beforehand isn't taken from its time.
    if (!countsDown || (left -= frameTime()) > 0) return;
    if (!canBeHit) tumble();  // hit at the last moment
    manager->CreatSkins();    // elsewhere, since this place isn't free yet
    object().setOn(false);
}

void SharpshooterSkins::pointerDown(const Pointer&) {
    if (!canBeHit || !manager->running()) return;
    // Cleared before the wait in fall(), so a second tap on the same figure doesn't score again.
    canBeHit = false;
    fall();
}

Routine SharpshooterSkins::fall() {
    picture->picture = pictureOf(shown, true);
    manager->SetScore(shown.IsDiRen);
    co_await seconds(hitSeconds);
    tumble();
    manager->CreatSkins();
    object().setOn(false);
}

// A hit lasts a moment only, so what comes of it is a figure of its own: a rascal flies off its shelf, and a
// friend stays sadly for a while.
void SharpshooterSkins::tumble() {
    Ref<Object> figure = copy(picture->object(), manager->fallen);
    figure->setPosition(picture->object().position());
    // The copy hangs under another parent and would otherwise lose the slot's random size.
    figure->setLocalScale(object().localScale());
    Ref<Object> mark = copy(shown.IsDiRen ? manager->stars : manager->cross, manager->fallen);
    mark->setPosition(figure->position());
    destroyAfter(mark, markSeconds);
    if (shown.IsDiRen) {
        const float side = eitherWay();
        toss(*figure->get<Image>(),
             {.velocity = {side * 260, 900}, .spin = -side * 400, .gravity = 3000, .seconds = 1.2f})
            .thenDestroy();
    } else {
        // Scaled with the face: 120 units aside at full size, 72 at 0.6.
        mark->setLocalPosition(mark->localPosition() +
                               Vec3(crossAside, crossAside, 0) * figure->localScale().x);
        punch(*figure, {14, 0, 0}, sadSeconds);
        // Shrinks after 0.7 seconds and is gone at 0.85, before the mark goes at 1.
        scaleTo(*figure, 0, popSeconds).delay(sadSeconds).thenDestroy();
    }
}

}  // namespace shooting::sharpshooter
