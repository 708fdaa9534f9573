#include "games/sorting/arrow_rush/coins.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/world/timers.h"
#include "games/sorting/arrow_rush/helper.h"
#include "games/sorting/arrow_rush/user_data.h"

namespace sorting::arrow_rush {
using namespace ArrowRushHelper;
namespace {
constexpr float coinLife = 2.5f, coinSpin = 540;
constexpr float countingTime = 0.175f;

constexpr int MAX_OBJ = 150;
constexpr float startSpread = 0.05f;  // of the screen's width
constexpr float longestDelay = 0.2f;
constexpr float chimeGap = 0.07f;  // dozens arrive at once

constexpr float burstTime = 0.5f, burstGravity = 6000, burstArrival = 5;
constexpr float glideSpread = 200 * 0.85f, glideArrival = 15;
constexpr float curvedSpeed = 1.25f, straightSpeed = 1.5f;

float eitherWay(float value) { return randomChance(0.5f) ? value : -value; }
}  // namespace

void ArrowRushMoneyReward::Add(Vec3 wp) {
    object().setOn(true);
    object().setPosition(wp);
    const Vec3 direction{randomFloat(-0.5f, 0.5f) * 0.15f, randomFloat(0.5f, 0.75f),
                         randomFloat(-1.2f, -0.2f) * 0.05f};
    rgBoby->velocity = normalized(direction) * randomFloat(7, 10);
    rgBoby->spin = deep(randomInCircle() * coinSpin);
    object().setLocalScale(randomFloat(1.5f, 2));
    destroyAfter(object(), coinLife);
}

// ---- The counter

void ArrowRushCoinText::ResetMe() {
    m_coins = m_targetCoins = ArrowRushUserData::GetCoins();
    UpdateText();
}

void ArrowRushCoinText::UpdateText() { coinText->text = toText(int(m_coins)); }

void ArrowRushCoinText::frame() {
    if (const float stored = ArrowRushUserData::GetCoins(); stored != m_targetCoins) {
        m_targetCoins = stored;
        m_deltaCoins = (stored - m_coins) / countingTime;
        if (m_deltaCoins < 0) ResetMe();
    }
    if (m_coins == m_targetCoins) return;
    m_coins = stepTowards(m_coins, m_targetCoins, m_deltaCoins * frameTime());
    UpdateText();
}

// ---- An icon

void ArrowRushCollectCurrencyObj::Add(ArrowRushCollectCurrencyHandler& currencyHandler, float delayTimer) {
    stopRoutines();
    if (animIndex == 0) OnAdd(currencyHandler, delayTimer);
    else glide(currencyHandler, animIndex == 1);
}

Routine ArrowRushCollectCurrencyObj::OnAdd(Ref<ArrowRushCollectCurrencyHandler> handler, float delayTimer) {
    Object& icon = object();
    const Vec3 size = icon.localScale();
    icon.setLocalScale(0);
    co_await seconds(delayTimer);
    icon.setLocalScale(size);

    // Thrown up like a handful of coins.
    Vec3 velocity{600 * randomFloat(-1, 1), 800 * randomFloat(0.35f, 1), 0};
    const float spin = eitherWay(2 * randomFloat(1, 1.1f));
    const float gravity = burstGravity * (handler->gravityFactor + randomFloat(0, 0.35f));
    for (float t = randomFloat(0, 0.1f); t < burstTime; t += frameTime() * handler->timeFactor) {
        velocity.y -= gravity * frameTime();
        icon.setLocalPosition(icon.localPosition() + velocity * frameTime());
        icon.rotate({0, 0, spin * glm::length(velocity) * frameTime()});
        co_await nextFrame();
    }

    // Pulled home, ever more strongly.
    for (float t = 0; distance() >= burstArrival; t += frameTime() * 3) {
        const float lag = mix(0.75f, 0.0f, t) + 0.11f;
        icon.setLocalPosition(smoothTowards(icon.localPosition(), Vec3(0), velocity, lag, frameTime()));
        icon.setLocalScale(size * std::clamp(distance() / 250, 0.65f, 1.0f));
        co_await nextFrame();
    }
    handler->OnObjMoveEnd(*this);
}

Routine ArrowRushCollectCurrencyObj::glide(Ref<ArrowRushCollectCurrencyHandler> handler, bool curved) {
    Object& icon = object();
    const Vec3 size = icon.localScale();
    const float speed = curved ? curvedSpeed : straightSpeed;
    const Vec3 aside{eitherWay(randomFloat(0.1f, 1)), eitherWay(randomFloat(0.1f, 1)), 0};
    const Vec3 from = icon.localPosition() + aside * glideSpread * randomFloat();
    const float bulge = curved ? eitherWay(randomFloat(0.05f, 0.15f)) * glm::length(from) : 0;
    icon.setLocalPosition(from);
    icon.setLocalAngles({0, 0, randomFloat(0, 360)});

    // Each pops in at its own moment, and lies there a little.
    float lead = randomFloat(0.2f, 0.95f);
    for (; lead >= 0; lead -= frameTime() * speed) {
        icon.setLocalScale(size * SmoothStep(1 - 5 * lead));
        co_await nextFrame();
    }
    icon.setLocalScale(size);
    co_await seconds(randomFloat(0.01f, 0.51f));

    for (float t = 0; distance() > glideArrival;) {
        if (curved) icon.setLocalScale(size * std::clamp(distance() / 100, 0.35f, 1.0f));
        const float part = std::clamp(t - lead, 0.0f, 1.0f);
        icon.setLocalPosition(from * (1 - part) + Vec3(std::sin(part * pi) * bulge, 0, 0));
        t += frameTime() * speed * (curved ? 1 : 1.1f);
        lead -= frameTime() * speed;
        co_await nextFrame();
    }
    if (!curved) {
        co_await seconds(0.15f);
        while (glm::length(icon.localScale()) > 0.015f) {
            icon.setLocalScale(icon.localScale() * (1 - closing(0.2f)));
            co_await nextFrame();
        }
    }
    handler->OnObjMoveEnd(*this);
}

// ---- A flight

void ArrowRushCollectCurrencyHandler::created() {
    icons = Pool(collectObj, marker, {.pick = Pool::Pick::longestFree});
}

bool ArrowRushCollectCurrencyHandler::AddObjs(int amount, Vec3 screenPos, Vec3 scale) {
    if (amount <= 0) return false;
    if (same(scale, Vec3(0))) scale = Vec3(1);
    const int count = std::min(amount, MAX_OBJ), each = amount / count;
    for (int i = 0; i < count; i++) {
        const Vec3 aside = Vec3{randomFloat(-1, 1), randomFloat(-1, 1), 0} * startSpread * screenSize().x;
        AddObj(i < count - 1 ? each : amount - each * i, screenPos + aside, scale,
               randomFloat(0, longestDelay));
    }
    return true;
}

void ArrowRushCollectCurrencyHandler::AddObj(int amount, Vec3 screenPos, Vec3 scale, float delayTimer) {
    Ref<Object> icon = icons.take();
    Ref<ArrowRushCollectCurrencyObj> flight = icon->get<ArrowRushCollectCurrencyObj>();
    if (!flight) flight = icon->add<ArrowRushCollectCurrencyObj>();
    icon->setLocalScale(scale);
    icon->setPosition(screenPos);
    owed += amount;
    flight->SetAmount(amount);
    flight->Add(*this, delayTimer);
}

void ArrowRushCollectCurrencyHandler::OnObjMoveEnd(ArrowRushCollectCurrencyObj& obj) {
    pay(obj.GetAmount());
    if (gameTime() >= nextChime) {
        nextChime = gameTime() + chimeGap;
        playOnce(arriveSound, 0.6f, randomFloat(1, 1.2f));
    }
    icons.giveBack(obj.object());
}

void ArrowRushCollectCurrencyHandler::pay(float amount) {
    amount = std::min(amount, owed);
    owed -= amount;
    if (amount > 0 && onValueChanged) onValueChanged(amount, currencyIndex);
}

}  // namespace sorting::arrow_rush
