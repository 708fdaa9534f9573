/*
 * Hangs fruits at the top, drops them where the finger lets go and merges equal ones that touch.
 * GameInit() has to come first, as it dresses the templates that SpawnFruit() copies. A hanging
 * fruit is switched off until a release calls Fall(); a merged one is live at once. Contacts go
 * from ComFruit::contactEnter() through the callback given in Init() back to the manager, which
 * replaces the pair and adds the points.
 */
#include "games/match/fruit_merge/fruits.h"

#include "engine/base/log.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/match/fruit_merge/fruit_merge.h"

namespace match::fruit_merge {

namespace {
constexpr float FRUIT_SCALE = 0.8f;
constexpr float FRUIT_SPAWN_INTERVAL_TIME = 0.5f;
constexpr int COMPOUND_FRUIT_BASE_SCORE = 10;
constexpr int droppedKinds = 5;  // the smallest ones
constexpr float fallScatter = 0.02f;
constexpr float effectTime = 0.5f, appearTime = 0.2f;
constexpr float insideShare = 0.68f;  // of its ball, for a picture that sits in one
// In the order of ComFruitSeriesType, because GameInit() takes the level as index here and the
// kind later picks its template by the same number.
constexpr const char* templateNames[] = {"Mangosteen", "Apple",      "Orange",       "Lemon",
                                         "Kiwi",       "Tomato",     "Peach",        "Pineapple",
                                         "Coco",       "Watermelon", "BigWatermelon"};
}  // namespace

void ComFruitManager::GameInit(int skin) {
    m_FuritTemplateList.clear();
    for (int level = 0; level < int(ComFruitSeriesType::SUM_COUNT); level++) {
        m_FuritTemplateList.push_back(LoadTemplate(templateNames[level])->get<ComFruit>());
        // Dresses the template itself, so the fruits copied from it later already wear the skin.
        m_FuritTemplateList.back()->dress(Skins->at(skin), level);
    }
    SpawnRandomFruit();
}

Ref<Object> ComFruitManager::LoadTemplate(std::string_view name) const {
    for (auto& one : Templates)
        if (one->name == name) return one;
    logWarning("预制体加载为空：{}", name);
    return {};
}

void ComFruitManager::OnGameOver() {
    for (auto& fruit : fruits()) fruit->DisableFruit();
}

// ---- Dropping

Routine ComFruitManager::SpawnRandomFruit() {
    // Stays false during the wait, so another release cannot start a second fruit.
    m_IsCanSpawn = false;
    co_await seconds(FRUIT_SPAWN_INTERVAL_TIME);
    // The pile may have ended the game during the wait. The flag then stays false and no more
    // fruits come.
    if (get<ComGameManager>()->GameOver()) co_return;
    playOnce(SpawnClip);
    m_CurFruit = SpawnFruit(ComFruitSeriesType(randomInt(0, droppedKinds)), flat(SpawnFruitPos->position()));
    m_IsFalled = false;
    m_IsCanSpawn = true;
}

Ref<ComFruit> ComFruitManager::SpawnFruit(ComFruitSeriesType fruitSeriesType, Vec2 pos, bool isCompound) {
    Ref<ComFruit> fruit =
        copy(m_FuritTemplateList.at(int(fruitSeriesType)), deep(pos), Quat(1, 0, 0, 0), SpawnFruitPos);
    // Scales the whole fruit with its collider, while GetRadius() goes on giving the radius before
    // scaling: 0.5 there is 0.4 in play.
    fruit->object().setLocalScale(fruit->object().localScale() * FRUIT_SCALE);
    fruit->Init(fruitSeriesType, [this](const Contact& col, ComFruit& one) { OnCompoundAction(col, one); });
    // Has to follow Init(), which switches the fruit off.
    if (isCompound) fruit->EnableFruit();
    // Only the picture grows; the collider has its full size from the start, so the pile is not
    // pushed by the animation.
    scaleTo(fruit->look->object(), 1, appearTime).from(0.5f).ease(Ease::OutBack);
    return fruit;
}

void ComFruitManager::frame() {
    const auto& pointer = input.pointer;
    if (!(pointer.held || pointer.up) || !get<ComUIManager>()->running()) return;
    const float x = pointInWorld(pointer.position).x;
    // A release outside the walls is ignored too, and the fruit keeps hanging where it was.
    if (x <= LeftX || x >= RightX) return;

    // Also at the release: a quick tap has no frame in between.
    if (m_CurFruit && !m_IsFalled)
        m_CurFruit->object().setPosition(Vec2(ClampFruitPos(x), m_CurFruit->object().position().y));
    if (!pointer.up) return;
    m_IsFalled = true;
    // A further release before the next fruit hangs gets here again, but Fall() does nothing for a
    // live fruit.
    if (m_CurFruit) m_CurFruit->Fall();
    if (m_IsCanSpawn) SpawnRandomFruit();
}

float ComFruitManager::ClampFruitPos(float x) const {
    const float limit = mainCamera()->halfSize().x - m_CurFruit->GetRadius();
    return std::min(std::max(x, -limit), limit);
}

// ---- Merging

// Both of a pair report. The upper one merges them, or the right one when they lie level.
void ComFruitManager::OnCompoundAction(const Contact& col, ComFruit& toColFruit) {
    const Vec3 other = col.other.position(), own = toColFruit.object().position();
    // Exactly one of the two reports may pass, or a pair would become two bigger fruits. With
    // centres at heights 2 and 1.5, the report of the fruit at 2 sees a lower partner and merges;
    // the other sees a higher one and does nothing.
    if (other.y < own.y || (other.y == own.y && other.x < own.x)) CompoundHandle(col, toColFruit);
}

void ComFruitManager::CompoundHandle(const Contact& col, ComFruit& toColFruit) {
    const int level = int(toColFruit.FruitType());
    // There is a next kind for each pair that gets here, as contactEnter() turns the largest away.
    // Two kiwis, level 4, become a tomato, level 5, and bring 40 points.
    Ref<ComFruit> bigger = SpawnFruit(ComFruitSeriesType(level + 1), flat(col.point), true);
    // The new fruit goes on spinning like the upper one, which is read before it is destroyed.
    bigger->get<Body>()->spin = toColFruit.get<Body>()->spin;
    destroy(col.other);
    destroy(toColFruit.object());
    splash(flat(col.point), *bigger);
    playOnce(BombClip);
    get<ComUIManager>()->AddScore(COMPOUND_FRUIT_BASE_SCORE * level);
}

void ComFruitManager::splash(Vec2 point, const ComFruit& made) const {
    const float size = made.GetRadius();
    Ref<Sprite> juice = copy(LoadTemplate("Effect"), deep(point))->get<Sprite>();
    // Seen by both eyes, it would show the other one where the fruit is.
    juice->color = behindGlasses() ? made.look->color : Color{randomFloat(), randomFloat(), randomFloat()};
    // The splash grows from half the new fruit's radius to the full one while it fades, and is
    // destroyed once it is invisible.
    scaleTo(juice->object(), size, effectTime).from(size / 2).ease(Ease::OutCubic);
    change(*juice, juice->color.a, 0, effectTime).ease(Ease::InQuad).thenDestroy();
}

// ---- One fruit

void ComFruit::dress(const Skin& skin, int level) {
    // at() throws when a skin lacks a picture for a level, so each skin needs one for all kinds.
    // The same holds for ballColors unless that list is empty.
    const Picture picture = findPicture(skin.Sprites.at(level));
    const bool inBall = !skin.ball.empty();
    look->picture = inBall ? findPicture(skin.ball) : picture;
    look->color = skin.ballColors.empty() ? eyeColor(level) : skin.ballColors.at(level);
    // As wide as the collider: a radius of 0.5 gives a picture 1 wide and, in a ball, an inner one
    // of 0.68.
    look->size = Vec2(2 * GetRadius());
    inside->object().setOn(inBall);
    inside->picture = picture;
    inside->color = eyeColor(level);
    inside->size = look->size * insideShare;
}

void ComFruit::Init(ComFruitSeriesType fruitSeriesType, CompoundAction onCompoundAction) {
    // A new fruit hangs still and touches nothing until EnableFruit() is called.
    DisableFruit();
    m_FruitSeriesType = fruitSeriesType;
    m_OnCompoundAction = std::move(onCompoundAction);
}

// A hair to one side, or fruits dropped from the very same place would stand as a tower.
void ComFruit::Fall() {
    // Keeps repeated releases from shifting a fruit that is already falling.
    if (live()) return;
    EnableFruit();
    object().move({randomFloat(-fallScatter, fallScatter), 0, 0});
}

void ComFruit::setLive(bool live) {
    get<Body>()->type = live ? BodyType::dynamic : BodyType::fixed;
    get<CircleCollider>()->setOn(live);
}

// The collider's switch is the only record of this, so changing it anywhere else would also change
// what counts as part of the pile.
bool ComFruit::live() const { return get<CircleCollider>()->on(); }
float ComFruit::GetRadius() const { return get<CircleCollider>()->radius; }

void ComFruit::contactEnter(const Contact& col) {
    if (m_FruitSeriesType == ComFruitSeriesType::BigWatermelon) return;
    Ref<ComFruit> other = col.other.get<ComFruit>();
    // Anything without a ComFruit, such as a wall, gives an empty `other` and is passed over.
    if (other && other->m_FruitSeriesType == m_FruitSeriesType) m_OnCompoundAction(col, *this);
}

}  // namespace match::fruit_merge
