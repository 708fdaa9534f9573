#include "games/runners/sky_hover/sky_hover.h"

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/kit/game_shell.h"
#include "games/kit/interval.h"
#include "games/kit/score.h"
#include "games/runners/sky_hover/pieces.h"

namespace runners::sky_hover {

namespace {
constexpr std::array speeds{45.0f, 65.0f, 85.0f};  // by level
constexpr float pointsPerSecond = 20;
constexpr const char* bestScore = "BESTSCORE";

constexpr float burstTime = 1;
constexpr float pulseTime = 0.5f, pulseSize = 0.2f;
constexpr float seaPale = 0.45f;
constexpr float laidAhead = 240;  // of the way, beyond a piece

float lengthOf(const Ref<Object>& piece) { return piece->get<Model>()->localBounds().size().z; }
float endOf(const Ref<Object>& piece) { return piece->position().z + lengthOf(piece) / 2; }
}  // namespace

// ---- The flight

void SkyHoverGameManager::created() {
    RunnerGame::created();
    Instance = *this;
}

void SkyHoverGameManager::started() {
    bursts = Pool(coinExplodeTemplate, craft->object());  // they fly along
    course.assign(firstPaths.begin(), firstPaths.end());
    showGround(listEnvironmentPathTemplate[environmentIndex].groundColor);
    for (int i = 0; i < firstPathNumer; i++) CreateNextEnvironmentPath();
}

void SkyHoverGameManager::begin(int level) {
    craft->MovingSpeed = speeds[std::clamp(level, 0, 2)];
    StartGame();
}

void SkyHoverGameManager::StartGame() {
    RunnerGame::StartGame();
    craft->PlayerLiving();
    counting.stop();
    counting = round.add(countScore());
}

void SkyHoverGameManager::GameOver() {
    if (!playing()) return;
    craft->PlayerDie();
    finish();
}

void SkyHoverGameManager::Revive() {
    if (!playing()) return;
    craft->PlayerDie();
    runner().enter(RunnerState::Revive);
}

Routine SkyHoverGameManager::countScore() {
    for (float rest = 0; playing(); co_await nextFrame()) {
        for (int due = timesDue(rest, pointsPerSecond); due > 0; due--) {
            const int score = ++runner().score;
            keepBest(bestScore, score);
            if (score % distanceToUpdateEnvironment == 0) advanceEnvironment();
        }
    }
}

void SkyHoverGameManager::frame() {
    const Vec3 place = mainCamera()->object().position();
    sea->setPosition({place.x, sea->position().y, place.z});
    takeBack();
}

// ---- Regions

void SkyHoverGameManager::advanceEnvironment() {
    const auto& all = listEnvironmentPathTemplate;
    const Color from = all[environmentIndex].groundColor;
    environmentIndex = (environmentIndex + 1) % int(all.size());
    round.add(ChangeGroundColor(from, all[environmentIndex].groundColor));
}

Routine SkyHoverGameManager::ChangeGroundColor(Color from, Color to) {
    for (float time = 0; time < groundColorLerpTime;) {
        time += frameTime();
        showGround(mix(from, to, time / groundColorLerpTime));
        co_await nextFrame();
    }
}

void SkyHoverGameManager::showGround(Color color) {
    for (Material& paper : groundMaterial) paper->color = color;
    seaMaterial->color = mix(color, Color::white, seaPale);
}

// ---- Pieces

const Ref<Object>& SkyHoverGameManager::nextTemplate() {
    const bool isNew = std::exchange(previousEnvironmentIndex, environmentIndex) != environmentIndex;
    const auto& templates = listEnvironmentPathTemplate[environmentIndex].listPath;
    pathTemplateIndex = isNew ? 0 : (pathTemplateIndex + 1) % int(templates.size());
    return templates[pathTemplateIndex];
}

void SkyHoverGameManager::CreateNextEnvironmentPath() {
    const Ref<Object>& source = nextTemplate();
    const float start = endOf(course.back()), length = lengthOf(source);
    way.drawTo(start + length + laidAhead, craft->MovingSpeed, craft->movingLeftAndRightSpeed);
    auto [found, isNew] = pools.try_emplace(source.get());
    if (isNew) found->second = Pool(source);
    course.push_back(found->second.take([&](Object& piece) {
        piece.setPosition({0, 0, start + length / 2});
        layOut(piece, way);
    }));
}

// What lies behind the camera comes again ahead.
void SkyHoverGameManager::takeBack() {
    while (endOf(course.front()) < mainCamera()->object().position().z) {
        if (!Pool::giveBackToItsPool(course.front())) destroy(course.front());
        course.pop_front();
        CreateNextEnvironmentPath();
    }
}

// ---- Coins

void SkyHoverGameManager::CreateCoinExplode(Vec3 position) {
    bursts.giveBackAfter(bursts.take(position), burstTime);
}

void SkyHoverCoinController::enabled() {
    RunnerCoin::enabled();
    size = object().localScale();
    pulse = 0;
}

void SkyHoverCoinController::frame() {
    RunnerCoin::frame();
    pulse += frameTime();
    object().setLocalScale(size * (1 + pulseSize * pingPong(pulse / pulseTime, 1)));
}

void SkyHoverCoinController::overlapEnter(const Overlap& hit) {
    auto& game = *SkyHoverGameManager::Instance;
    if (hit.other.tag != "Player" || !game.playing()) return;
    RunnerSounds::any->PlaySound(RunnerSounds::any->coin);
    skyHover().addCoins(1);
    game.CreateCoinExplode(object().position());
    object().setOn(false);
}

// ---- The screen

void SkyHoverUIManager::frame() {
    RunnerScreens::frame();
    distanceTxt->text = std::to_string(skyHover().score) + " M";
    speedTxt->text = formatText("{0} Km/h", SkyHoverPlayerController::Instance->MovingSpeed);
}

}  // namespace runners::sky_hover
