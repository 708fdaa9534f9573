#include "games/runners/crowd_runner/crowd_runner.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/pops.h"

namespace runners::crowd_runner {

namespace {
constexpr int placedRunners = 5;

constexpr float backForRadius = 0.14f;  // of its offset, for each unit of the squad's radius
constexpr float behindRadius = 0.3f;    // units, the same
constexpr float standingHigher = 0.9f;  // above the start button
constexpr float closeUp = 0.72f;        // on the start page, for the faces
constexpr float turnSpeed = 400;        // of who looked at the child, degrees a second
constexpr float sideways = 0.55f;       // part of the squad's way that the camera takes
constexpr float backForPyramid = 0.093f, upForPyramid = 0.45f;  // for each unit of its height

constexpr float bubbleHeight = 0.9f, bubbleBehind = 1.1f;
constexpr float splashHeight = 0.8f;
constexpr int splashSize = 8;
constexpr float buttonsAfter = 1.5f, handStays = 1.5f;
constexpr float quickCoins = 1.4f, longestBetween = 0.1f;  // seconds in which all set off, and between two
}  // namespace

// ---- The camera

void CrowdCameraManager::follow(const SquadRun& run, bool nearby) {
    const bool climbs = run.state() == SquadRun::State::climbing || run.state() == SquadRun::State::complete;
    float back = (1 + backForRadius * run.radius()) * (nearby ? closeUp : 1);
    Vec3 place = run.place() * Vec3(sideways, 1, 1) - Vec3(0, 0, behindRadius * run.radius());
    if (run.state() == SquadRun::State::waiting) place.z -= standingHigher * (1 + run.radius());
    if (climbs) {
        const float height = run.squad().empty()
                                 ? 0
                                 : run.squad().back().slot.place.y - stairHeight * float(run.stairsPassed());
        back = 1.6f + backForPyramid * std::max(height, 0.0f);
        place.y += stairHeight * float(run.stairsPassed()) + upForPyramid * std::max(height, 0.0f);
    }
    wanted = place + offset * back;
    if (!std::exchange(there, true)) object().setPosition(wanted);
}

void CrowdCameraManager::lateFrame() {
    object().setPosition(mix(object().position(), wanted, smoothSpeed * frameTime()));
}

// ---- Coins

void CrowdParticleControl::PlayControlledParticles(int particleCount) {
    count = particleCount;
    arrived = 0;
    timer = 0;
    starts.clear();
}

void CrowdParticleControl::lateFrame() {
    if (arrived == count) return;
    Particles& coins = *get<Particles>();
    if (coins.live.empty()) coins.emit(count);
    timer += frameTime();
    if (timer < waitBeforeMove) return;
    if (starts.empty())
        for (auto& coin : coins.live) starts.push_back(coin.place);
    const Vec3 goal = object().toLocal(target->position());
    const float between = std::min(quickCoins / float(count), longestBetween);
    for (int i = arrived; i < count; i++) {
        const float part = (timer - waitBeforeMove - float(i) * between) / pTime;
        if (part <= 0) break;
        coins.live[i].place = mix(starts[i], goal, ease(Ease::InQuad, part));
        if (part < 1) continue;
        coins.live[i].color = Color::clear;
        arrived++;
        onCoinAdded();
    }
}

// ---- The game

void CrowdUIManager::created() {
    played.emplace(road->sequence(), placedRunners + squad_upgrades::squadLevel());
    coinFlight->onCoinAdded.add(*this, [this] { get<CrowdAudioManager>()->Play("Coin", true); });
}

void CrowdUIManager::started() {
    dress();
    road->SpawnLevel(*played);
    wheel->OnColorSelected.add(*this, [this](Color color) { squad->setColor(color); });
    levelText->text = "第" + toText(CrowdRoadManager::level() + 1) + "关";
    frame();
}

void CrowdUIManager::dress() {
    const CrowdShopManager::Skin& skin = shop->chosen();
    squad->dress(skin.animal, skin.color);
    for (auto& portrait : portraits) portrait->picture = skin.picture;
}

bool CrowdUIManager::offersRunner() const {
    return coins().covers(squad_upgrades::price) && int(played->squad().size()) < mostRunners;
}

void CrowdUIManager::begin(int) {
    GamePanel->setOn(true);
    UpdatePanel->setOn(offersRunner());
    get<CrowdAudioManager>()->Play("Play");
    HandAnim->slide(screenSize() * Vec2(0.5f, 0.2f), screenSize() * Vec2(0.7f, 0.2f));
}

void CrowdUIManager::PurchaseSquadUpgrade() {
    if (!offersRunner() || played->state() != SquadRun::State::waiting || !squad_upgrades::buy()) return;
    played->addRunners(1);
    get<CrowdAudioManager>()->restart("Runners Added");
    punchScale(*groupAmountBubble, Vec3(0.4f), 0.4f);
    UpdatePanel->setOn(offersRunner());
    if (!offersRunner()) ignoreSecondTap();  // it would set the squad off
}

void CrowdUIManager::StartGame() {
    played->start();
    round.add(after(handStays, [this] { HandAnim->hide(); }));
    GamePanel->setOn(false);
}

void CrowdUIManager::frame() {
    slide();
    if (running()) turned = std::max(turned - turnSpeed * frameTime(), 0.0f);
    played->advance(frameTime());
    for (const SquadRun::Event& event : played->takeEvents()) happen(event);
    road->show(*played);
    showSquad();
    showCoins();
    cam->follow(*played, !running() && played->state() == SquadRun::State::waiting);
    progressBar->value = played->progress();
}

// The squad goes as far to the side as the finger does, wherever that came down.
void CrowdUIManager::slide() {
    const auto& finger = input.pointer;
    if (finger.down && running() && played->state() == SquadRun::State::waiting) StartGame();
    if (!finger.held || finger.down) slidTo = played->place().x;
    slidTo += finger.movement.x / screenSize().x * moveCoefficient;
    if (finger.held) played->steer(slidTo);
}

void CrowdUIManager::happen(const SquadRun::Event& event) {
    CrowdAudioManager& sounds = *get<CrowdAudioManager>();
    const auto splash = [&](Particles& particles, Color color) {
        particles.object().setPosition(event.place + Vec3(0, splashHeight, 0));
        particles.setColor(color);
        particles.emit(splashSize);
    };
    switch (event.kind) {
        case SquadRun::Event::runnersAdded:
            road->pass(event.place.z, event.side);
            sounds.restart("Runners Added");
            punchScale(*groupAmountBubble, Vec3(0.5f), 0.5f);
            break;
        case SquadRun::Event::runnerDied:
            sounds.Play("Runner Died", true);
            splash(*runnerSplashParticles, squad->color());
            break;
        case SquadRun::Event::enemyDied:
            splash(*enemySplashParticles, road->enemies->color());
            break;
        case SquadRun::Event::finishLine:
            road->PlayConfettiParticles();
            sounds.Play("Level_Complete");
            break;
        case SquadRun::Event::lineDropped:
            sounds.playTone(event.number);
            break;
        case SquadRun::Event::complete:
            prize = coinsFor(played->stairsPassed());
            coins().add(prize);
            CrowdRoadManager::IncreaseLevelIndex();
            end(prize, true);
            break;
        case SquadRun::Event::lost:
            sounds.Play("Game_Over");
            end(0, false);
            break;
    }
}

void CrowdUIManager::showSquad() {
    const bool climbs = played->state() >= SquadRun::State::climbing;
    const bool runs =
        played->state() == SquadRun::State::running || played->state() == SquadRun::State::climbing;
    std::vector<Crowd::Member> members;
    for (const SquadRun::Runner& one : played->squad())
        members.push_back({played->place() + one.place, turned,
                           runs ? Crowd::Movement::run : Crowd::Movement::idle, one.number});
    for (Vec3 place : played->onStairs())
        members.push_back({place, 180, Crowd::Movement::cheer, int(members.size())});
    squad->show(members);
    groupAmountBubble->setOn(!climbs && !members.empty());
    groupAmountBubble->setPosition(played->place() + Vec3(0, bubbleHeight, -played->radius() - bubbleBehind));
    squadAmountText->text = toText(int(played->squad().size()));
}

// Those that still fly are stored already.
void CrowdUIManager::showCoins() {
    const std::string amount = toText(coins().amount() - coinFlight->flying());
    for (auto& text : coinsTexts) text->text = amount;
}

void CrowdUIManager::ended(bool won) {
    if (!won) return;
    againText->text = "下一关";
    award->picture = wonAward;
    Buttons->setOn(false);
    after(shell().overAfter + buttonsAfter, [this] { Buttons->setOn(true); });
    coinFlight->PlayControlledParticles(prize);
}

}  // namespace runners::crowd_runner
