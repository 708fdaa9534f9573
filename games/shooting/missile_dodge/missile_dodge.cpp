#include "games/shooting/missile_dodge/missile_dodge.h"

#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/kit/played_with.h"
#include "games/shooting/missile_dodge/plane.h"

namespace shooting::missile_dodge {

namespace {
constexpr float aheadOfPlane = 15;
constexpr float itemEvery = 1.5f, cloudEvery = 1;
constexpr float beyondView = 0.1f;  // of its size

int inUse(const std::vector<Pool>& pools) {
    int count = 0;
    for (const Pool& pool : pools) count += int(pool.inUse().size());
    return count;
}
}  // namespace

void E_M_GameManager::created() {
    RunnerGame::created();
    Instance = *this;
    // A missile that is used again comes as it went, and not nose up.
    for (auto& missile : missiles)
        missilePools.emplace_back(missile->object(), Ref<Object>(), Pool::Rules{.restore = false});
    explosions = Pool(missileExplosionTemplate);
    coins = Pool(coinTemplate);
    shields = Pool(shieldTemplate);
    for (auto& cloud : cloudTemplates) clouds.emplace_back(cloud);
}

void E_M_GameManager::PlayingGame() {
    runner().enter(E_M_GameState::Playing);
    flight.end();
    flight.add(SpamMissiles());
    flight.add(SpamItems());
    flight.add(CountScore());
    flight.add(CreateClouds());
    if (!night.running()) night = LerpBackgroundColor();
}

void E_M_GameManager::GameOver() {
    if (!playing()) return;
    flight.end();
    finish();
}

Routine E_M_GameManager::CountScore() {
    while (playing()) {
        co_await seconds(1);
        runner().score++;
    }
}

// ---- Missiles

Routine E_M_GameManager::SpamMissiles() {
    while (playing()) {
        co_await seconds(randomFloat(minSpamMissileDelay, maxSpamMissileDelay));
        if (playing() && inUse(missilePools) < maxActiveMissile) sendMissile();
    }
}

void E_M_GameManager::sendMissile() {
    const int tier = randomInt(0, std::min(runner().score / timeToAddMissiles + 1, int(missiles.size())));
    auto found = std::ranges::find_if(missiles, [&](auto& one) { return one->difficultyIndex == tier; });
    if (found == missiles.end()) return;
    const Vec3 start = ListPosition()[randomInt(0, 4)];
    missilePools[found - missiles.begin()].take([&](Object& missile) { missile.setPosition(start); });
    auto& sounds = *Wendrisk::E_M_SoundManager::Instance;
    sounds.PlaySound(sounds.whistle);
}

std::array<Vec3, 4> E_M_GameManager::ListPosition() const {
    std::array<Vec3, 4> corners;
    for (int i = 0; i < 4; i++) {
        const Vec2 part{i < 2 ? -beyondView : 1 + beyondView, i % 2 ? 1 + beyondView : -beyondView};
        corners[i] = deep(flat(mainCamera()->fromPart(deep(part))));
    }
    return corners;
}

void E_M_GameManager::PlayMissileExplosion(Vec3 place) {
    Ref<Object> explosion = explosions.take(deep(flat(place)));
    explosions.giveBackAfter(explosion, explosion->get<Particles>()->life.max);
}

// ---- What lies ahead

Vec3 E_M_GameManager::pointAhead() const {
    const auto& plane = *E_M_PlayerController::Instance;
    return deep(flat(plane.object().position()) + normalized(plane.FlyingDirection) * aheadOfPlane);
}

Routine E_M_GameManager::SpamItems() {
    while (playing()) {
        layItem();
        co_await seconds(itemEvery);
    }
}

void E_M_GameManager::layItem() {
    auto lay = [&](Pool& pool, int most) {
        if (int(pool.inUse().size()) < most) pool.take(pointAhead());
    };
    if (randomFloat(0, 1) <= coinFrequency) lay(coins, maxActiveCoins);
    else if (randomFloat(0, 1) <= shieldFrequency) lay(shields, maxActiveShields);
}

Routine E_M_GameManager::CreateClouds() {
    while (playing()) {
        if (inUse(clouds) < maxActiveClouds) clouds[cloudIndex++ % clouds.size()].take(pointAhead());
        co_await seconds(cloudEvery);
    }
}

Vec2 E_M_GameManager::GetCoinImgPos() const { return pointInWorld(areaOnScreen(*coinImg).center()); }

// ---- The night

Routine E_M_GameManager::LerpBackgroundColor() {
    size_t index = randomInt(0, int(backgroundColors.size()));
    while (GameState() != E_M_GameState::GameOver) {
        const Color from = backgroundColors[index];
        index = (index + 1) % backgroundColors.size();
        for (float time = 0; time < colorLerpTime; time += frameTime()) {
            if (!inHeadset())
                mainCamera()->background = mix(from, backgroundColors[index], time / colorLerpTime);
            co_await nextFrame();
            if (GameState() == E_M_GameState::GameOver) co_return;
        }
    }
}

}  // namespace shooting::missile_dodge
