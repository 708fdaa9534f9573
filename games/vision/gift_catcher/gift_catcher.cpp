/*
 * Drops items from a pool and lets the catcher meet them. GetProduct() takes an item on a timer
 * and SetProduct() gives it a kind, which is kept as the object's name; overlapEnter() reads that
 * name and chooses the effect. The shield and the monster are on or off as objects, and that state
 * steers what comes next: a shield absorbs one obstacle, and a monster turns new shields into
 * bombs.
 */
#include "games/vision/gift_catcher/gift_catcher.h"

#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::gift_catcher {

namespace {
constexpr float cueSeconds = 1.5f;
constexpr float firstItemAt = 2;  // seconds from the start of the cue
constexpr float itemEvery = 1;
constexpr float catcherSpeed = 1000;
constexpr float shieldSeconds = 5;
constexpr int monsterEvery = 30, monsterPoints = 5;
// In single precision four bombs leave a hair more than this, so it takes five.
constexpr float bombDamage = 0.2f;

// Grows and fades away.
void flare(Image& image, float seconds) {
    image.object().setOn(true);
    scaleTo(image.object(), 1.0f, seconds).from(0.4f).ease(Ease::OutCubic).alone();
    change(image, image.color.a, 0, seconds).from(1.0f).ease(Ease::InCubic).alone().thenHide();
}
}  // namespace

Task<> SNSManager::intro() {
    ImageGo->setOn(true);
    playOnce(goSound);
    co_await seconds(cueSeconds);
}

void SNSManager::GameStart() {
    ImageGo->setOn(false);
    get<Image>()->color = randomEyeColor();
    Products = Pool(Product, sky);
    // intro() has used up 1.5 of the 2 seconds, so the first item is due 0.5 seconds from here.
    round.add(every(firstItemAt - cueSeconds, itemEvery, [this] { GetProduct(); }));
}

void SNSManager::frame() {
    // Compares with the last state, so the clips are touched only when play stops or resumes.
    if (inPlay() && moving != running()) ButtonSet(running());
    SimultaneousVisionUI::frame();
}

void SNSManager::playFrame() {
    Vec3 place = object().localPosition();
    place.x = std::clamp(place.x + steering() * catcherSpeed * frameTime(), Left->localPosition().x,
                         Right->localPosition().x);
    object().setLocalPosition(place);
    if (Shield->on() && (_shieldTime += frameTime()) >= shieldSeconds) Shield->setOn(false);
}

void SNSManager::ButtonSet(bool set) {
    moving = set;
    for (auto& item : Products.inUse()) item->get<ClipPlayer>()->speed = set ? 1 : 0;
}

void SNSManager::GetProduct() {
    if (IsPause()) return;
    Ref<Object> item = Products.take();
    item->get<Image>()->color = randomEyeColor();
    item->get<SNAProduct>()->SetProduct(Monster->on());
}

void SNSManager::overlapEnter(const Overlap& overlap) {
    if (!inPlay()) return;
    playOnce(ClipScore);
    overlap.other.setOn(false);
    punchScale(object(), {0.08f, -0.12f, 0}, 0.3f);
    const std::string& name = overlap.other.name;
    if (name == kindNames[shield]) raiseShield();
    else if (name == kindNames[gift]) addScore(1);
    else if (name == kindNames[obstacle]) meetObstacle();
    else hitMonster();
}

void SNSManager::addScore(int points) {
    setScore(Score() + points);
    flare(*sparkle, 0.4f);
    // Scores of 30, 60 and so on bring a monster, unless one is there already.
    if (Score() % monsterEvery != 0 || Monster->on()) return;
    Monster->setOn(true);
    playOnce(monsterSound);
}

void SNSManager::raiseShield() {
    Shield->setOn(false);  // a renewed one pops in again
    Shield->setOn(true);
    _shieldTime = 0;
    playOnce(shieldSound);
}

void SNSManager::meetObstacle() {
    if (!Shield->on()) return GameOver();
    Shield->setOn(false);
    playOnce(absorbSound);
    punchTurn(object(), {0, 0, 12}, 0.4f);
}

void SNSManager::hitMonster() {
    flare(*BombAnim, 0.6f);
    playOnce(bombSound);
    punchTurn(*Monster, {0, 0, 12}, 0.5f);
    Blood->value -= bombDamage;
    if (Blood->value >= bombDamage) return;
    // Scored while the monster is still on: from 55 these points reach 60, and turning it off
    // first would let addScore() bring the next one at once.
    addScore(monsterPoints);
    playOnce(defeatSound);
    Monster->setOn(false);
    Blood->value = 1;
}

void SNSManager::ended(bool) { Products.giveAllBack(); }

void SNAProduct::SetProduct(bool hasMonster) {
    Kind kind = pick({shield, gift, obstacle});
    // No shield is dealt while the monster is there, though one already on its path keeps its kind
    // and can still be caught.
    if (kind == shield && hasMonster) kind = bomb;
    get<ClipPlayer>()->play(pick(paths).name);
    object().name = kindNames[kind];
    get<Image>()->picture = Manager->Sprites.at(kind);
}

}  // namespace vision::gift_catcher
