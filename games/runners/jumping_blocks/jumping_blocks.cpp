#include "games/runners/jumping_blocks/jumping_blocks.h"

#include "engine/device/window.h"
#include "engine/physics/collider.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"

namespace runners::jumping_blocks {

namespace {
constexpr int platformCount = 3;
constexpr float checkEvery = 0.5f;  // seconds
constexpr float sceneryPart = 0.4f;

constexpr int wonFrom = 15;                          // seconds
constexpr int nextKindFrom = 16, nextKindEvery = 8;  // seconds

constexpr int knowsHow = 20;   // seconds of the best run, perhaps with help: it only comes later from then on
constexpr int knowsAlone = 3;  // obstacles
constexpr float shownAhead = 7, practiceRoom = 11;    // units
constexpr float lateHelp = 1.4f, untilSwiped = 0.5f;  // seconds
constexpr float jumpsFrom = 1.7f;                     // units before it
constexpr float reachedFrom = 0.8f;  // behind the runner's middle an obstacle can still hit it
constexpr float swipeHalf = 170;     // pixels

// Whoever runs on top of the beam passes it.
bool hangs(const Ref<Object>& obstacle) {
    const auto boxes = obstacle->getAll<BoxCollider>();
    return std::ranges::all_of(boxes, [](const Ref<BoxCollider>& box) { return box->offset.y < 0; });
}
}  // namespace

void JumpBGameManager::begin(int) {
    makeCourse();
    player->Reset(flat(spawnPoint->position()));
    showScore(score = 0);
    asked = shown = Move::none;
    helped = false;
    alone = 0;
    round.add(every(checkEvery, [this] { CheckPositions(); }));
    round.add(every(1, [this] { showScore(++score); }));
}

void JumpBGameManager::SetGameOver() {
    playOnce(gameoverSFX);
    const bool acted = player->moves(Move::swap) + player->moves(Move::jump) > 0;
    end(score, acted && score >= wonFrom);
}

float JumpBGameManager::PlatformHeight() const { return startPlatform->get<BoxCollider>()->size.y; }

// ---- The course

void JumpBGameManager::makeCourse() {
    for (auto& old : platforms) destroy(old);
    for (auto& old : obstacles) destroy(old);
    platforms.clear(), obstacles.clear(), passedObstacles.clear();

    platformWidth = platformOffset = startPlatform->get<BoxCollider>()->size.x;
    for (int i = 0; i < platformCount; i++) {
        platforms.push_back(copy(platformTemplate));
        placeAhead(*platforms.back());
    }

    for (kinds = 0; kinds < easyOnes;) addKind();
    obstacles = shuffled(obstacles);
    obstacleOffsetX = shell().best() < knowsHow ? startOffset : hangingOffset;
    for (auto place = obstacles.begin(); place != obstacles.end(); ++place) {
        if (obstacleOffsetX < startOffset) std::iter_swap(place, std::find_if(place, obstacles.end(), hangs));
        placeObstacle(**place);
    }
}

// Far behind, from where they are taken in turn.
void JumpBGameManager::addKind() {
    const Ref<Object>& source = obstacleTemplates.at(size_t(kinds++));
    for (int i = 0; i < poolCount; i++)
        obstacles.push_back(copy(source, startPlatform->position() - Vec3(2 * platformWidth, 0, 0)));
}

void JumpBGameManager::placeAhead(Object& platform) {
    platform.setPosition(startPlatform->position() + Vec3(platformOffset, 0, 0));
    platformOffset += platformWidth;
}

void JumpBGameManager::placeObstacle(Object& obstacle) {
    const float height = randomFloat(minDistance.y, maxDistance.y);
    obstacle.setPosition(startPlatform->position() + Vec3(platformWidth / 2 + obstacleOffsetX, height, 0));
    obstacleOffsetX += randomFloat(minDistance.x, maxDistance.x);
}

// What lies far behind comes again ahead, the obstacles one at a time and in another order.
void JumpBGameManager::CheckPositions() {
    const float behind = player->object().position().x - platformWidth;
    if (kinds < int(obstacleTemplates.size()) && score >= nextKindFrom + (kinds - easyOnes) * nextKindEvery)
        addKind();
    for (auto& platform : platforms)
        if (platform->position().x < behind) placeAhead(*platform);
    for (auto& obstacle : obstacles)
        if (obstacle->position().x < behind && !holds(passedObstacles, obstacle))
            passedObstacles.push_back(obstacle);
    if (passedObstacles.size() < obstacles.size() / poolCount) return;
    const int drawn = randomInt(0, int(passedObstacles.size()));
    placeObstacle(*passedObstacles[drawn]);
    passedObstacles.erase(passedObstacles.begin() + drawn);
}

// ---- What the child is shown

Ref<Object> JumpBGameManager::nextObstacle(float reach) const {
    const float from = player->object().position().x - reachedFrom;
    Ref<Object> next;
    for (auto& obstacle : obstacles) {
        const float x = obstacle->position().x;
        if (x > from && x < from + reachedFrom + reach && (!next || x < next->position().x)) next = obstacle;
    }
    return next;
}

Move JumpBGameManager::moveFor(float reach) const {
    const Ref<Object> next = nextObstacle(reach);
    if (!next) return Move::none;
    bool above = false, below = false;
    for (auto& box : next->getAll<BoxCollider>()) (box->offset.y > 0 ? above : below) = true;
    if (!(player->IsBot() ? below : above)) return Move::none;
    return above && below ? Move::jump : Move::swap;
}

bool JumpBGameManager::mustSwap() const {
    return shell().best() < knowsHow && moveFor(shownAhead) == Move::swap;
}

void JumpBGameManager::frame() {
    if (running()) showWay();
}

// At first, on the free way, to the other side and back and a jump; then whatever an obstacle asks for. Who
// has got far before is helped only when the move is late, until it comes in time by itself.
void JumpBGameManager::showWay() {
    const bool isNew = shell().best() < knowsHow;
    const float speed = player->get<Body>()->velocity.x;
    Move move = moveFor(isNew ? shownAhead : std::min(speed * lateHelp, shownAhead));
    if (move == Move::jump) move = moveFor(jumpsFrom + speed * untilSwiped);  // sooner it would end too soon
    const Move before = std::exchange(asked, moveFor(shownAhead));
    if (before != Move::none && asked == Move::none && !std::exchange(helped, false)) alone++;
    if (isNew && !nextObstacle(practiceRoom))
        move = player->moves(Move::swap) < 2   ? Move::swap
               : player->moves(Move::jump) < 1 ? Move::jump
                                               : Move::none;
    else if (!isNew && alone >= knowsAlone) move = Move::none;
    helped |= move != Move::none;
    if (move == shown && player->IsBot() == shownBelow) return;
    shown = move;
    shownBelow = player->IsBot();
    if (move == Move::none) return hand->hide();
    const Vec2 middle = screenSize() / 2.0f,
               half{0, shownBelow == (move == Move::swap) ? swipeHalf : -swipeHalf};
    hand->trace({middle - half, middle + half});
}

void JumpBPlayerCamera::lateFrame() {
    const float x = target->position().x + offsets.x;
    object().setPosition(Vec2(x, offsets.y));
    scenery->setLocalPosition({-wrapped(x * sceneryPart, sceneryTile), 0, scenery->localPosition().z});
}

}  // namespace runners::jumping_blocks
