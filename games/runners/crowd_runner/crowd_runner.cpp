#include "games/runners/crowd_runner/crowd_runner.h"

#include "engine/device/window.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "games/kit/pops.h"
#include "games/kit/tapped_game.h"

namespace runners::crowd_runner {

namespace {
constexpr int placedRunners = 5;

constexpr float backForRadius = 0.085f;  // of its offset, for each unit of the squad's radius
constexpr float standingHigher = 0.9f;   // above the start button
constexpr float sideways = 0.55f;        // part of the squad's way that the camera takes
constexpr float backForPyramid = 0.075f, upForPyramid = 0.45f;  // for each unit of its height

constexpr float bubbleHeight = 0.9f, bubbleBehind = 1.1f;
constexpr float splashHeight = 0.01f;
constexpr float buttonsAfter = 1.5f;
constexpr float shownDoor = 4.5f;             // from the road's middle, where the hand leads
constexpr float waitsBefore = 9, passes = 2;  // a first door, for a child that hasn't steered yet
constexpr float quickCoins = 1.4f, longestBetween = 0.1f;  // seconds in which all set off, and between two
}  // namespace

// ---- The camera

void CrowdCameraManager::follow(const SquadRun& run) {
    const bool climbs = run.state() == SquadRun::State::climbing || run.state() == SquadRun::State::complete;
    float back = 1 + backForRadius * run.radius();
    Vec3 place = run.place() * Vec3(sideways, 1, 1);
    if (run.state() == SquadRun::State::waiting) place.z -= standingHigher * (1 + run.radius());
    if (climbs) {
        const float height = run.squad().empty()
                                 ? 0
                                 : run.squad().back().slot.place.y - stairHeight * float(run.stairsPassed());
        back = 1.3f + backForPyramid * std::max(height, 0.0f);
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
    if (std::exchange(timer, timer + frameTime()) == 0) coins.emit(count);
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
    for (auto& wheel : findAll<CrowdColorWheel>(true))
        wheel->OnColorSelected.add(*this, [this](Color color) { ColorizeSoldiers(color); });
    levelText->text = "第" + toText(CrowdRoadManager::level() + 1) + "关";
    frame();
}

void CrowdUIManager::dress() { squad->dress(shop->chosen().animal, shop->chosen().color); }
void CrowdUIManager::ColorizeSoldiers(Color color) { squad->setColor(color); }

bool CrowdUIManager::offersRunner() const {
    return coins().covers(squad_upgrades::price) && int(played->squad().size()) < mostRunners;
}

void CrowdUIManager::begin(int) {
    GamePanel->setOn(true);
    UpdatePanel->setOn(offersRunner());
    get<CrowdAudioManager>()->Play("Play");
    showWay();
    HandAnim->slide(*groupAmountBubble, *goal);
}

void CrowdUIManager::PurchaseSquadUpgrade() {
    if (!offersRunner() || played->state() != SquadRun::State::waiting || !squad_upgrades::buy()) return;
    played->addRunners(1);
    get<CrowdAudioManager>()->restart("Runners Added");
    punchScale(*groupAmountBubble, Vec3(0.4f), 0.4f);
    UpdatePanel->setOn(offersRunner());
}

void CrowdUIManager::StartGame() {
    played->start();
    GamePanel->setOn(false);
}

void CrowdUIManager::frame() {
    if (running()) slide();
    played->advance(frameTime());
    for (const SquadRun::Event& event : played->takeEvents()) happen(event);
    road->show(*played);
    showSquad();
    showCoins();
    cam->follow(*played);
    progressBar->value = played->progress();
}

// The squad goes as far to the side as the finger does, wherever that came down.
void CrowdUIManager::slide() {
    const Vec2 finger = input.pointer.position;
    if (touchedGame()) {
        pressedX = finger.x;
        clickedX = played->place().x;
        if (played->state() == SquadRun::State::waiting) StartGame();
    } else if (!input.pointer.held) pressedX.reset();
    if (pressedX) played->steer(clickedX + (finger.x - *pressedX) / screenSize().x * moveCoefficient);
    showWay();
}

// In the first level the squad waits before the first doors until the child has steered it to one.
void CrowdUIManager::showWay() {
    for (const SquadRun::DoorPair& pair : played->doorPairs()) {
        if (pair.used) continue;
        const int now = int(played->squad().size());
        const bool right = pair.doors.rightBonus.runnersToAdd(now) > pair.doors.leftBonus.runnersToAdd(now);
        goal->setPosition({right ? shownDoor : -shownDoor, 0, played->place().z});
        const bool first = CrowdRoadManager::level() == 0 && &pair == played->doorPairs().data();
        played->hold(first && pair.z - played->place().z < waitsBefore &&
                     std::abs(played->place().x) < passes);
        return;
    }
    played->hold(false);
}

void CrowdUIManager::happen(const SquadRun::Event& event) {
    CrowdAudioManager& sounds = *get<CrowdAudioManager>();
    const auto splash = [&](Particles& particles, Color color) {
        particles.object().setPosition(event.place + Vec3(0, splashHeight, 0));
        particles.setColor(color);
        particles.play();
    };
    switch (event.kind) {
        case SquadRun::Event::runnersAdded:
            road->pass(event.place.z, event.side);
            sounds.restart("Runners Added");
            punchScale(*groupAmountBubble, Vec3(0.5f), 0.5f);
            HintHand::succeeded();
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
        members.push_back({played->place() + one.place, 0,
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
    shell().overScore->text = "金币：" + toText(prize);
    Buttons->setOn(false);
    after(shell().overAfter + buttonsAfter, [this] { Buttons->setOn(true); });
    coinFlight->PlayControlledParticles(prize);
}

}  // namespace runners::crowd_runner
