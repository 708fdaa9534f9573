/*
 * Each round StartRound draws a few letters, makes one the right answer and lets a balloon rise
 * for each, while a timer keeps repeating the sound. A tap goes from the balloon to the manager:
 * the right one sends all balloons off and starts the next round after a pause, a wrong one bursts
 * and costs lives. Balloons are not destroyed but dealt out again, so whatever a round changes on
 * them must be set anew in the next.
 */
#include "games/literacy/letter_balloons/letter_balloons.h"

#include "engine/device/window.h"

namespace literacy::letter_balloons {
namespace {
constexpr int livesAtStart = 3;
constexpr float firstSpokenAfter = 0.7f;
constexpr float sideways = 20;    // a balloon stands at most so far from the middle of its column
constexpr float offScreen = 400;  // beyond the edge, where balloons come from and go to
constexpr float arrivedWithin = 1;
constexpr float clickSeconds = 0.1f, burstSeconds = 0.5f;
constexpr float tipBounce = 0.15f, tipBounceSeconds = 0.5f;
}  // namespace

// ---- A balloon

void ICBallon::InitItem(Picture ballonImg, const Letter& letter, bool correct) {
    BallonSprite->picture = ballonImg;
    ItemLetter->text = letter.LetterName;
    IsCorrect = correct;
    // FloatAway switched it off at the end of the last round.
    get<Button>()->usable = true;
}

void ICBallon::MoveToPos(Vec2 targetPos) {
    target = targetPos;
    frame();
}

void ICBallon::FloatAway() {
    get<Button>()->usable = false;
    // Keeps its column and aims far above the upper edge. A balloon moves by a share of the way
    // left, so the distant goal also makes it leave quickly.
    MoveToPos({object().rectangle()->anchoredPosition().x, screenSize().y + offScreen});
}

void ICBallon::frame() {
    if (!target) return;
    Rectangle& place = *object().rectangle();
    // Steps that are a share of the way left get ever smaller, so being within 1 counts as having
    // arrived.
    if (glm::length(*target - place.anchoredPosition()) <= arrivedWithin) return target.reset();
    // With the defaults the share per second varies from 10 to 30: at 60 frames a second, between
    // a sixth and a half of the remaining way in one frame.
    const float part = (MoveSpeed + randomFloat(-FloatSpeed, FloatSpeed)) * frameTime();
    place.setAnchoredPosition(mix(place.anchoredPosition(), *target, part));
}

void ICBallon::BallonOnClick() {
    ICManager& game = *ICManager::Instance;
    if (!game.asking()) return;
    playOnce(ClickClip);
    IsCorrect ? game.CorrectBallonClick(*this) : game.WrongBallonClick(*this);
}

// ---- The game

void ICManager::begin(int) {
    startQuiz(0, livesAtStart);
    StartRound();
}

void ICManager::StartRound() {
    found->setOn(false);
    TipGO->setOn(true);
    AuSouce->playOnce(RoundClip);

    // The upper bound is excluded, hence the + 1. Letters needs at least one entry, since one of
    // the drawn ones must be the right answer.
    const std::vector<Letter> Items = pickDistinct(Letters, randomInt(BallonCountMin, BallonCountMax + 1));
    const int BallonCount = int(Items.size()), right = randomInt(0, BallonCount);
    CorrectClip = Items[right].LetterAudio;

    while (BallonParent->childCount() < BallonCount) copy(*BallonItem, BallonParent);
    // Balloons only get more, and the surplus is hidden: after a round of five, a round of three
    // turns the last two off. This also brings back those that burst.
    for (int i = 0; i < BallonParent->childCount(); i++) BallonParent->child(i).setOn(i < BallonCount);

    const Vec2 screen = object().rectangle()->size();
    const float spacing = screen.x / float(BallonCount);
    for (int i = 0; i < BallonCount; i++) {
        Object& balloon = BallonParent->child(i);
        // The middle of column i, measured from the middle of the screen: with a width of 1200 and
        // four balloons the columns stand at -450, -150, 150 and 450, each up to 20 off.
        const float x = (float(i) + 0.5f) * spacing - screen.x / 2 + randomFloat(-sideways, sideways);
        balloon.rectangle()->setAnchoredPosition({x, -screen.y / 2 - offScreen});
        balloon.get<ICBallon>()->InitItem(pick(BallonSprites), Items[i], i == right);
        balloon.get<ICBallon>()->MoveToPos({x, randomFloat(-HeightRange, HeightRange)});
    }
    speaking = round.add(every(firstSpokenAfter, SoundInterval, [this] { PlayCorrectSound(); }));
}

void ICManager::PlayCorrectSound() {
    AuSouce->play(CorrectClip);  // never two over each other, however often the loudspeaker is tapped
    if (!hasTweens(*TipGO)) punchScale(*TipGO, Vec3(tipBounce), tipBounceSeconds, 4);
}

void ICManager::CorrectBallonClick(ICBallon& go) {
    setScore(score() + AddScore);
    // Comes before FloatAway, which moves the balloon at once, so the effect appears where the
    // child tapped.
    showEffect(*ClickAni, go, clickSeconds);
    for (auto& balloon : BallonParent->getAllBelow<ICBallon>()) balloon->FloatAway();
    // Stops the repeats during the praise; StartRound sets up a new timer for the next letter.
    speaking.cancel();

    TipGO->setOn(false);
    foundLetter->text = go.ItemLetter->text;
    found->setOn(true);
    praise();
    busyFor(NextRoundDelay, [this] { StartRound(); });
}

void ICManager::WrongBallonClick(ICBallon& go) {
    AuSouce->playOnce(WrongClip);
    if (loseLife(DeLife)) finish();
    showEffect(*BrustAni, go, burstSeconds);
    // Hidden, not destroyed, because StartRound deals it out again.
    go.object().setOn(false);
}

void ICManager::showEffect(Object& effect, const ICBallon& at, float seconds) {
    // Placed beside BallonParent and not in it: StartRound counts the children there and expects
    // an ICBallon on each.
    Ref<Object> shown = copy(effect, BallonParent->parent());
    shown->setPosition(at.object().position());
    shown->setOn(true);
    destroyAfter(shown, seconds);
}

}  // namespace literacy::letter_balloons
