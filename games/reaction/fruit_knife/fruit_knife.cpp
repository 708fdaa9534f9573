#include "games/reaction/fruit_knife/fruit_knife.h"

#include "core/tools/input_tool.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/halves.h"
#include "games/kit/pops.h"
#include "games/kit/stored_choice.h"

namespace reaction::fruit_knife {

namespace {
// Seconds after the tap.
constexpr float strikes = 0.06f, lifts = 0.22f, isBack = 0.4f;

constexpr float framesASecond = 60;              // for which the speeds are given
constexpr float appears = 11, missedAt = -5.2f;  // x
constexpr float halfFruit = 0.8f;                // of its width, at size 1
constexpr float deepest = 0.45f;                 // off its middle a fruit is still cut in two real pieces
constexpr float patternWidth = 2;
constexpr int cutsForAJar = 2;
}  // namespace

// ---- The knife

bool CFFKnife::isDown() const { return time >= strikes && time < lifts; }

void CFFKnife::frame() {
    time += frameTime();
    const float height = time < strikes ? 1 - time / strikes
                         : time < lifts ? 0
                                        : std::min((time - lifts) / (isBack - lifts), 1.0f);
    object().setLocalPosition(rest + Vec3(0, rise * height, 0));
}

// ---- A game

void CFFManager::created() { DropdownSkin->setOptions(namesOf(Skins)); }

void CFFManager::begin(int level) {
    difficulty = std::clamp(level, 0, int(Difficultys.size()) - 1);
    rules = Difficultys[size_t(difficulty)];
    countdown = rules.Countdown;
    HpTran->show(lives());
    playOnce(CountdownClips);
}

void CFFManager::frame() {
    if (!running()) return;
    const float seconds = frameTime();
    if (InputTool::TapDown()) {
        playOnce(DianClips);
        knife->OpenAnimator();
    }
    advance(rules.Speed * 10 * framesASecond * seconds);
    timer += seconds;
    if (timer > rules.RandomTime) CreatItem();
    while (!fruits.empty() && judge(*fruits.front())) fruits.erase(fruits.begin());
    if (!running()) return;
    countdown -= seconds;
    shell().time->text = toText(std::max(int(std::ceil(countdown)), 0));
    if (countdown <= 0) {
        playOnce(WinClips);
        end(points, true);
    }
}

void CFFManager::CreatItem() {
    timer = 0;
    const Skin& skin = Skins[size_t(std::clamp(DropdownSkin->chosen, 0, int(Skins.size()) - 1))];
    Ref<Object> fruit = copy(*FruitObj);
    fruit->setPosition({appears, FruitObj->position().y, 0});
    fruit->setLocalScale(Vec3(rules.Size));
    fruit->get<Sprite>()->picture = pick(skin.ZhengSprites);
    fruit->get<Sprite>()->color = randomEyeColor();
    fruits.push_back(fruit);
}

void CFFManager::advance(float way) {
    travelled = std::fmod(travelled + way, patternWidth);
    belt->setLocalPosition({-travelled, belt->localPosition().y, 0});
    for (Ref<Object>& fruit : fruits) fruit->setPosition(fruit->position() - Vec3(way, 0, 0));
}

// Whether the foremost fruit is done with. No other one is near the knife.
bool CFFManager::judge(Object& fruit) {
    const float x = fruit.position().x, reach = knife->width / 2 + halfFruit * rules.Size;
    if (knife->isDown() && std::abs(x - knife->object().position().x) < reach) {
        ScoreSui(fruit);
        return true;
    }
    if (x > missedAt) return false;
    HPSui(fruit);
    return true;
}

void CFFManager::ScoreSui(Object& fruit) {
    cuts++;
    points += difficulty + 1;
    showScore(points);
    playOnce(pick(SoundClips));

    const float off = deepest * rules.Size, x = fruit.position().x;
    const Vec2 through(std::clamp(knife->object().position().x, x - off, x + off), fruit.position().y);
    for (Ref<Half>& half : cutInTwo(fruit, {.along = {0, -1}, .through = through})) {
        jumpTo(half->object(), pot->position(), 2.2f, 0.7f).thenDestroy();
        turnBy(half->object(), {0, 0, half->away.x * 160}, 0.7f);
        scaleTo(half->object(), 0.6f, 0.7f);
    }
    giveToEye(*effectAt(splash, through), fruit.get<Sprite>()->color);
    destroy(fruit);

    const size_t full = size_t(cuts / cutsForAJar);
    if (cuts % cutsForAJar == 0 && full <= jars.size()) {
        jars[full - 1]->setOn(true);
        growIn(*jars[full - 1], 0.2f, 0.4f);
    }
}

void CFFManager::HPSui(Object& fruit) {
    hp--;
    HpTran->show(lives());
    jumpTo(fruit, fruit.position() + Vec3(-3, -6, 0), 0.8f, 0.7f).ease(Ease::InQuad).thenDestroy();
    turnBy(fruit, {0, 0, 200}, 0.7f);
    playOnce(hp >= 0 ? RespawnClips : LoseClips);
    if (hp < 0) end(points, false);
}

}  // namespace reaction::fruit_knife
