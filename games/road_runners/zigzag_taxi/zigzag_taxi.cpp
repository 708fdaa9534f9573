/*
 * Runs a level from the first roof to the guest on the last one. begin() draws the level and sets
 * the starting roof; then frame() grows a bridge while the button is held, and placing it starts a
 * routine that judges it against the gap and sends the taxi across or down. An arrival makes the
 * next roof the current one and raises another, until the finish. takesBridge() is the gate
 * between these steps, through the IsReady of both roofs and falling. A first loss leads to a
 * revival at the same gap, a second ends the game.
 */
#include "games/road_runners/zigzag_taxi/zigzag_taxi.h"

#include "games/kit/figure.h"
#include "games/kit/page_fade.h"
#include "games/kit/runner_sounds.h"
#include "games/road_runners/road_kit/levels.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners::zigzag_taxi {

namespace {
constexpr float coinHeight = 0.55f, coinTime = 0.25f;
constexpr int rewardStep = 5;
constexpr float lostFadesIn = 1;    // seconds
constexpr float pitchStep = 0.03f;  // a longer bridge sounds higher

constexpr float taxiReach = 1.2f, farAhead = 100;  // from its middle to where its front gets as it falls

constexpr float upright = -90, leaning = -110, lying = 0, hanging = 90;  // degrees below the horizon
constexpr float leanTime = 0.35f, layTime = 0.25f, hangTime = 0.5f, trimTime = 0.05f;
}  // namespace

// ---- The level

void ZT_IngameManager::created() {
    IngameManager::created();
    // One pool for each size, in the order of ZT_PlatformSize, whose values index them later.
    for (auto& one : platformControllerTemplates) platforms.emplace_back(one);
    heads = Pool(bridgeHeadControllerTemplate);
    coins = Pool(itemControllerTemplate);
}

void ZT_IngameManager::begin(int level) {
    IngameManager::begin(level);
    const ZT_LevelConfiguration& config = recordFor(CurrentLevel, listLevelConfiguration);
    BridgeBuildingSpeed = drawn(config.minBridgeBuildingSpeed, config.maxBridgeBuildingSpeed);
    taxi->MovementSpeed = drawn(config.minPlayerMovementSpeed, config.maxPlayerMovementSpeed);
    timeToCompleteLevel = float(drawn(config.minTimeToCompleteLevel, config.maxTimeToCompleteLevel));
    listPlatformParams = drawnPlatforms(config);
    levelColor = platformColors.at((CurrentLevel - 1) % platformColors.size());
    currentTime = timeToCompleteLevel;
    guest->picture = guests.at(guestNow());

    const Vec3 start = taxi->object().position();
    // The starting roof borrows the first entry's coins, but placeNext() still begins with that
    // entry. The list must hold one at least.
    CurrentPlatform = placed(platforms[int(ZT_PlatformSize::Medium)].take(start),
                             listPlatformParams.front().CoinItemAmount, false);
    nextPlatformPos = start + Vec3(0, 0, firstDistance);
}

void ZT_IngameManager::PlayingGame() {
    if (IsRevived) {
        // The failed bridge goes back and the same gap is played again with the full time.
        // NextPlatform still stands, as it only changes after an arrival.
        if (laid) heads.giveBack(laid->object());
        taxi->putBackOn(*CurrentPlatform);
        CurrentPlatform->IsReady = true;
        cameraRoot->isFollowPlayer = true;
        currentTime = timeToCompleteLevel;
    } else {
        placeNext();
    }
    falling = false;
    IngameManager::PlayingGame();
}

Ref<ZT_PlatformController> ZT_IngameManager::placed(const Ref<Object>& platform, int coinAmount,
                                                    bool finish) {
    Ref<ZT_PlatformController> one = platform->get<ZT_PlatformController>();
    one->OnSetup(coinAmount, finish, levelColor);
    return one;
}

void ZT_IngameManager::placeNext() {
    const ZT_PlatformParams& params = listPlatformParams[platformParamsIndex++];
    // The turn is absolute: a roof faces straight on or to the left, so the road can't cross
    // itself.
    const bool left = !params.IsFirstPlatform && randomFloat() > 0.5f;
    Ref<Object> platform =
        platforms[int(params.PlatformSize)].take(nextPlatformPos, turnAbout({0, 1, 0}, left ? -90 : 0));
    NextPlatform = placed(platform, params.CoinItemAmount, false);
    NextPlatform->CRMoveUp();
    nextPlatformPos += platform->forward() * float(params.PlatformDistance);
}

void ZT_IngameManager::UpdateNextPlatform() {
    CurrentPlatform = NextPlatform;
    // Ten drawn roofs make eleven bridges, the last one to the finish. That copies the current
    // turn, so the taxi needn't turn there.
    if (platformParamsIndex < listPlatformParams.size()) return placeNext();
    Ref<Object> finish =
        copy(finishPlatformControllerTemplate, nextPlatformPos, CurrentPlatform->object().turn());
    finish->getBelow<Figure>()->setAnimal(Figure::animals()[guestNow()]);
    NextPlatform = placed(finish, 0, true);
    NextPlatform->CRMoveUp();
}

void ZT_IngameManager::giveBackWhatIsBehind() {
    for (Pool& pool : platforms)
        for (auto& one : pool.inUse())
            if (leftBehind(*one)) pool.giveBack(one);
    for (auto& one : heads.inUse())
        if (leftBehind(*one)) heads.giveBack(one);
}

// ---- Time, and the ends

void ZT_IngameManager::frame() {
    IngameManager::frame();
    coinText->text = std::to_string(road().CollectedCoins - int(std::nearbyint(uncounted)));
    shell().time->text = std::to_string(int(std::nearbyint(std::max(currentTime, 0.0f))));
    placeButton->setOn(playing() && planks() > 0 && takesBridge());
    if (!playing()) {
        // A hold must not outlast the play, or the bridge would grow by itself when play goes on.
        isTouchingBuildButton = false;
        return;
    }
    BuildBridge();
    giveBackWhatIsBehind();
    if ((currentTime -= frameTime()) > 0) return;
    falling = true;
    playOnce(playerExploded);
    taxi->HandleTimeOut();
    cameraRoot->Shake();
    HandlePlayerDied();
}

void ZT_IngameManager::HandlePlayerDied() {
    if (IsRevived) GameOver();
    else finish(IngameState::Revive, {}, road().own.lostAfter);  // the fall was heard
}

void ZT_IngameManager::CompletedLevel() {
    // NextPlatform is still the finish here, since an arrival there skips UpdateNextPlatform().
    for (auto& effect : confettiEffects) effect->object().setPosition(NextPlatform->object().position());
    if (Ref<Figure> guest = NextPlatform->object().getBelow<Figure>()) guest->setPose(Figure::Pose::cheer);
    IngameManager::CompletedLevel();
}

void ZT_IngameManager::ended(bool won) {
    TextOverRank->object().setOn(!won);
    shell().overPage->get<PageFade>()->time = won ? 0 : lostFadesIn;
}

int ZT_IngameManager::GetRewardedCoins() const {
    // Whole division drops the rest: 137 gives 135.
    return drawn(minRewardedCoins, maxRewardedCoins) / rewardStep * rewardStep;
}

void ZT_IngameManager::IncreaseCollectedCoins(int amount, float delay) {
    RunnerSounds::any->PlaySound(RunnerSounds::any->rewarded);
    road().collect(amount);
    // Raised by as much as was collected, so the shown number holds still during the delay and
    // then climbs as this runs down to 0.
    uncounted += float(amount);
    round.add(after(delay, [this] { change(*this, uncounted, 0, road().own.countUp).ease(Ease::OutQuad); }));
}

// ---- The bridge

bool ZT_IngameManager::takesBridge() const {
    return CurrentPlatform && NextPlatform && CurrentPlatform->IsReady && NextPlatform->IsReady && !falling;
}

Gap ZT_IngameManager::gap() const {
    return gapBetween(glm::distance(CurrentPlatform->object().position(), NextPlatform->object().position()),
                      CurrentPlatform->ZSize(), NextPlatform->ZSize());
}

void ZT_IngameManager::OnPointerDownBuildBridgeButton() {
    // A press before both roofs are ready counts for nothing and has to be repeated.
    isTouchingBuildButton = playing() && takesBridge();
}
void ZT_IngameManager::OnPointerUpBuildBridgeButton() { isTouchingBuildButton = false; }

void ZT_IngameManager::BuildBridge() {
    if (!isTouchingBuildButton || !takesBridge()) return;
    // The head is kept when the button is let go, so another press goes on with the same bridge.
    if (!head) {
        head = heads.take()->get<ZT_BridgeHeadController>();
        head->OnSetup(*CurrentPlatform);
        timeCount = 0;
    }
    timeCount += frameTime();
    // At a speed of 4 a plank comes on the first frame past 0.25 seconds. The surplus is dropped,
    // so a slow frame never adds two.
    if (timeCount <= 1 / float(BridgeBuildingSpeed)) return;
    timeCount = 0;
    head->grow();
    playOnce(builtBridge, 1, std::min(1 + pitchStep * float(planks()), 2.0f));
}

void ZT_IngameManager::OnClickPlaceBridgeButton() {
    if (!playing() || !takesBridge() || planks() == 0) return;
    isTouchingBuildButton = false;
    // This makes takesBridge() false, which keeps out a second click and a new bridge while this
    // one is crossed.
    CurrentPlatform->IsReady = false;
    round.add(CRRotateTheBridge());
}

Routine ZT_IngameManager::CRRotateTheBridge() {
    // Emptying head frees it for the next bridge and makes planks() 0; laid keeps this one for a
    // revival.
    Ref<ZT_BridgeHeadController> bridge = laid = std::exchange(head, {});
    Ref<ZT_PlatformController> from = CurrentPlatform, to = NextPlatform;
    const Gap across = gap();
    // Counted before the first wait, because the trimming below shortens the bridge.
    const int count = bridge->planks();
    const Fit fit = fitOf(count, across);
    co_await bridge->lean(upright, leaning, leanTime, Ease::OutCubic);
    co_await bridge->lean(leaning, lying, layTime, Ease::InQuint);

    if (fit != Fit::lands) {
        falling = true;
        cameraRoot->isFollowPlayer = false;
        // Before the next house: on its roof the taxi would seem to be across.
        const float length = bridgeLength(count),
                    room = fit == Fit::tooShort ? across.near - taxiReach - length : farAhead;
        // With the near edge at 3, a bridge of 0.5 leaves a room of 1.3 beyond its end. One of 2.5
        // gives -0.7, so the taxi stops 0.7 before the end, at 1.8, and drops straight down.
        const Vec3 end = bridge->object().toWorld({0, 0, length + std::min(room, 0.0f)});
        const float way = glm::distance(taxi->object().position(), end);
        Routine drive = taxi->CRMoveToEndOfBridge(end, std::max(room, 0.0f));
        // As long as the drive to the end takes, so the sound and the shake come when the fall
        // begins; the rest of the drive is awaited below.
        co_await seconds(way / float(taxi->MovementSpeed));
        playOnce(playerFalldown);
        cameraRoot->Shake();
        if (fit == Fit::tooShort) round.add(bridge->lean(lying, hanging, hangTime, Ease::OutCubic));
        co_await drive;
        HandlePlayerDied();
        co_return;
    }

    // Has to come before the trimming, which moves end() back towards the roof's edge.
    if (isInside(bridge->end(), to->object().position(), to->object().forward())) {
        playOnce(placedCenter);
        to->fadeMarker();
        std::vector<int> places(count);
        std::iota(places.begin(), places.end(), 0);
        // The coins are those of the roof that the bridge starts from. Their places are drawn from
        // its whole length, planks that are trimmed afterwards included.
        for (int place : pickDistinct(places, from->coinItem)) layCoin(*bridge, place);
    } else {
        playOnce(placedBridge);
        to->flashSquare();
        layCoin(*bridge, int(std::nearbyint(float(count) * 0.5f)));
    }
    for (int beyond = planksBeyond(count, across); beyond > 0; beyond--) {
        bridge->dropLast();
        co_await seconds(trimTime);
    }
    if (to->IsFinishPlatform) {
        cameraRoot->isFollowPlayer = false;
        playOnce(guestInSight);
    }
    co_await taxi->CRMoveToNextPlatform(to);
    // Reached only when the taxi stands on the roof and has turned, for the next bridge starts
    // from there.
    if (to->IsFinishPlatform) CompletedLevel();
    else UpdateNextPlatform();
}

void ZT_IngameManager::layCoin(const ZT_BridgeHeadController& bridge, int plank) {
    // Needs one plank at least, which OnClickPlaceBridgeButton() has made sure of.
    const int place = std::min(plank, bridge.planks() - 1);
    Ref<Object> coin = coins.take(bridge.listBridgeBody[place]->position() + Vec3(0, coinHeight, 0));
    coin->setLocalScale(0);
    scaleTo(*coin, 1, coinTime).ease(Ease::OutCubic);
}

}  // namespace road_runners::zigzag_taxi
