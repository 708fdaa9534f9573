/*
 * Picks a random way of free cells for the mother, moves her along it, and lets her young jump in
 * a row. JumpToNextStopCR stores the way in RecentJumpHistory before her first jump;
 * IsPositionOnRecentPath and GetNextPosition then measure it against the cells marked through
 * ActivatePosition. The flock moves on its own calls: MoveInDirection checks the target, and
 * JumpToPosition hands each cell on to the next in the row. In a jump, an animal's own cell
 * changes only on landing.
 */
#include "games/endless_runners/follow_mum/mum_animals.h"

#include "engine/base/random.h"
#include "games/endless_runners/follow_mum/mum_parts.h"
#include "games/kit/holds.h"
#include "games/kit/way.h"

namespace endless_runners::follow_mum {

namespace {
constexpr int lookahead = 10;  // steps beyond the way, which keep it out of dead ends
constexpr float lineHeight = 0.15f, cornerReach = 0.35f, oldLineTime = 0.4f;
constexpr float effectTime = 1, lostTime = 0.5f, shrinkTime = 0.15f, turnTime = 0.12f;
constexpr float deferral = 0.01f;  // of a move that comes too early

FM_SoundManager& sounds() { return *FM_SoundManager::Instance; }
}  // namespace

// With round corners: sharp ones lie over each other, which shows while they fade.
void FM_JumpLineController::AddPosition(Vec3 place) {
    // All stops are kept, since a new one turns the former end into a corner that must be rounded.
    // The points all take the height of the newest place.
    stops.emplace_back(place.x, place.z);
    lineRenderer->points.clear();
    for (Vec2 point : withRoundCorners(stops, {.reach = cornerReach}))
        lineRenderer->points.emplace_back(point.x, place.y, point.y);
}

void FM_JumpLineController::FadeOut(float seconds) {
    auto fade = [&](Color& color) {
        return change(*lineRenderer, color, {color.r, color.g, color.b, 0}, seconds).alone();
    };
    if (lineRenderer->endColor) fade(*lineRenderer->endColor);
    // The main colour's fade brings the destruction, because endColor may be unset.
    fade(lineRenderer->color).thenDestroy();
}

Tween Jumper::leap(Cell cell) {
    const Vec3 goal = ConvertBoardToRealWorldPos(cell);
    turnInWorldTo(object(), turnAlong(goal - object().localPosition()), turnTime).alone();
    animator->setPose(Figure::Pose::jump);
    // Only the figure goes up and down, while the object itself moves to the goal; together they
    // make the arc. The pose is checked at the end so that one set meanwhile, such as fall, isn't
    // overwritten.
    jumpLocalTo(animator->object(), Vec3(0), jumpHeight, jumpStepTime).then(*animator, [figure = animator] {
        if (figure->pose == Figure::Pose::jump) figure->setPose(Figure::Pose::idle);
    });
    return moveLocalTo(object(), goal, jumpStepTime);
}

// ---- The mother's way

void FM_LeaderController::SetPosition(Cell cell, Cell last) {
    currentCeil = cell;
    // The cell she came from rules out turning back and tells which way is straight on.
    lastJumpCeil = last;
    put(cell);
}

bool FM_LeaderController::isFree(Cell cell) const {
    return envManager->IsWalkableCeil(cell) && !holds(taken, cell);
}

// One cell more than steps, none of them twice; empty when there is no such way.
std::vector<Cell> FM_LeaderController::GetJumpRoute(Cell lastCeil, Cell crrCeil, int jumpStepCount) {
    // Searches depth first: each call asks for a rest one step shorter and puts its own cell in
    // front. Failures are noted, so a branch that comes to the same cell from the same side with
    // the same count gives up at once.
    const std::tuple search{lastCeil, crrCeil, jumpStepCount};
    if (deadEnds.contains(search)) return {};
    const Cell up = envManager->GetUpDir(crrCeil), right = envManager->GetRightDir(crrCeil);
    std::vector<Cell> ways{up, right, right * -1};
    std::erase_if(ways, [&](Cell way) { return crrCeil + way == lastCeil || !isFree(crrCeil + way); });
    // The last cell needs a free neighbour, too. Without one the loop below has nothing to try, so
    // the count doesn't go below zero.
    if (!ways.empty() && jumpStepCount == 0) return {crrCeil};

    auto straight = std::ranges::find(ways, crrCeil - lastCeil);
    // Straight on is moved to the front, the others keep their order: {up, right, left} becomes
    // {right, up, left} when she came by right.
    if (randomFloat() < directionChangeRate || straight == ways.end()) ways = shuffled(ways);
    else std::rotate(ways.begin(), straight, straight + 1);
    for (Cell way : ways) {
        std::vector<Cell> rest = GetJumpRoute(crrCeil, crrCeil + way, jumpStepCount - 1);
        if (rest.empty() || holds(rest, crrCeil)) continue;
        rest.insert(rest.begin(), crrCeil);
        return rest;
    }
    deadEnds.insert(search);
    return {};
}

// Along the middle of the strip, which is always free.
std::vector<Cell> FM_LeaderController::straightOn(int steps) const {
    std::vector<Cell> route{currentCeil};
    // Her own cell counts, so 2 steps give 3 cells. The route ends up shorter where no free
    // neighbour is left.
    while (int(route.size()) <= steps) {
        const Cell from = route.back(), up = envManager->GetUpDir(from),
                   right = envManager->GetRightDir(from);
        const std::array ways{up, right, right * -1};
        auto next = std::ranges::find_if(
            ways, [&](Cell way) { return isFree(from + way) && !holds(route, from + way); });
        if (next == ways.end()) break;
        route.push_back(from + *next);
    }
    return route;
}

std::vector<Cell> FM_LeaderController::nextRoute() {
    const int cells = minStepCount < maxStepCount   ? randomInt(minStepCount, maxStepCount)
                      : minStepCount > maxStepCount ? randomInt(maxStepCount + 1, minStepCount + 1)
                                                    : maxStepCount;
    // Three tries, with 10, 5 and 0 further steps. For 3 cells the first asks for 13 steps, gets
    // 14 cells and keeps 3. Her own cell is among them, so she jumps twice.
    for (int ahead = lookahead; ahead >= 0; ahead -= lookahead / 2) {
        deadEnds.clear();
        std::vector<Cell> route = GetJumpRoute(lastJumpCeil, currentCeil, cells + ahead);
        if (route.empty()) continue;
        route.resize(cells);
        return route;
    }
    return straightOn(cells - 1);
}

void FM_LeaderController::StartJumpToNextStop() {
    followMum().score++;
    JumpToNextStopCR();
}

Routine FM_LeaderController::JumpToNextStopCR() {
    const std::vector<Cell> route = nextRoute();
    // Stored before the first jump, which overwrites lastJumpCeil. From (3,4) with the route
    // (3,5), (3,6), (4,6) the history has four cells, and only (3,4) counts as visited.
    RecentJumpHistory = {lastJumpCeil};
    RecentJumpHistory.insert(RecentJumpHistory.end(), route.begin(), route.end());
    activated = {lastJumpCeil};

    isMoving = true;
    if (line) line->FadeOut(oldLineTime);
    line = copy(jumpLineController);
    for (size_t i = 0; i < route.size(); i++) {
        // The first cell is where she stands: it only gives the line its start.
        if (i > 0) {
            co_await JumpToPositionCR(route[i]);
            // The coin goes on the cell she has just left, so the last cell of the way gets none.
            if (randomFloat() < coinFrequency)
                copy(coinTemplate, ConvertBoardToRealWorldPos(route[i - 1]) + coinTemplate->localPosition());
        }
        line->AddPosition(object().position() + Vec3(0, lineHeight, 0));
    }
    line->FadeOut(line->fadeOutDuration);
    isMoving = false;

    // She looks back at her young and waits.
    turnInWorldTo(object(), turnAlong(ConvertBoardToRealWorldPos(lastJumpCeil - currentCeil)), turnTime);
    animator->setPose(Figure::Pose::wave);
}

Routine FM_LeaderController::JumpToPositionCR(Cell cell) {
    co_await seconds(delayBetweenJump);
    destroyAfter(copy(stepEffectTemplate, object().position()), effectTime);
    sounds().PlaySound(sounds().jump);
    co_await leap(cell);
    lastJumpCeil = std::exchange(currentCeil, cell);
}

// The first cell of the way where they haven't been yet, or one before it.
bool FM_LeaderController::IsPositionOnRecentPath(Cell cell) const {
    for (Cell known : RecentJumpHistory) {
        if (known == cell) return true;
        // Compared first, then stopped: with the cells A, B, C, D and A, B visited, C is still
        // accepted and D is not.
        if (!activated.contains(known)) return false;
    }
    return false;
}

Cell FM_LeaderController::GetNextPosition() const {
    if (RecentJumpHistory.empty()) return {};
    auto next = std::ranges::find_if(RecentJumpHistory, [&](Cell cell) { return !activated.contains(cell); });
    return next == RecentJumpHistory.end() ? RecentJumpHistory.back() : *next;
}

// ---- Her young

void FM_FollowerController::SetPosition(Cell cell) {
    crrPosition = cell;
    put(cell);
}

Routine FM_FollowerController::JumpToPosition(Cell cell) {
    if (cell == crrPosition) co_return;
    isMoving = true;
    co_await leap(cell);
    crrPosition = cell;
    isMoving = false;
}

void FM_FollowerController::ActiveOutOfPathAnimation() {
    sounds().PlaySound(sounds().zippy);
    animator->setPose(Figure::Pose::fall);
    // Waits 0.35 s and shrinks for 0.15 s, so it ends just when the object is destroyed.
    scaleTo(animator->object(), 0, shrinkTime).delay(lostTime - shrinkTime);
    destroyAfter(object(), lostTime);
}

bool FM_FlockController::IsMoving() const {
    return std::ranges::any_of(followers, [](auto& follower) { return follower->isMoving; });
}

void FM_FlockController::CreateFollowers(int count, Cell cell) {
    const Ref<Object> young = RunnerCharacters::any->current()->get<FM_Character>()->Follower;
    allowToMove = false;
    lastMovingDir = upward;
    flockPosition = cell;
    for (int i = 0; i < count; i++) {
        Ref<FM_FollowerController> follower =
            copy(young, Ref<Object>(object()))->get<FM_FollowerController>();
        // The row reaches down from the cell: three young at (3,2) stand on (3,2), (3,1) and
        // (3,0). They are added to the list, so earlier ones must be destroyed before.
        follower->SetPosition(cell - upward * i);
        followers.push_back(follower);
    }
}

void FM_FlockController::MoveInDirection(Cell direction) {
    if (followers.empty()) return;
    delayedMove.cancel();
    if (!allowToMove || IsMoving()) {
        // Tried again after each deferral until the jump is over. It is dropped if moving isn't
        // allowed when the timer fires; a newer call replaces it.
        delayedMove = after(deferral, [this, direction] {
            if (allowToMove) MoveInDirection(direction);
        });
        return;
    }
    const Cell target = followers[0]->crrPosition + direction;
    // The last one's cell counts as taken, too, although it would be left in the same jump. A
    // direction of zero also ends here.
    const bool isTaken =
        std::ranges::any_of(followers, [&](auto& follower) { return follower->crrPosition == target; });
    if (isTaken || !environmentManager->IsWalkableCeil(target)) return;
    lastMovingDir = direction;
    JumpToPosition(target);
}

void FM_FlockController::JumpToPosition(Cell cell) {
    flockPosition = cell;
    if (followers.empty() || IsMoving()) return;
    sounds().PlaySound(sounds().jump);  // once for all
    for (auto& follower : followers) {
        // Read before the jump, which changes it. From (3,2), (3,1), (3,0) a jump to (4,2) leads
        // to (4,2), (3,2), (3,1).
        const Cell left = follower->crrPosition;
        follower->JumpToPosition(cell);
        cell = left;
    }
}

void FM_FlockController::RemoveFirstFollower() {
    // Needs at least one follower. It leaves the list at once, while its object lives on until the
    // animation is over.
    followers.front()->ActiveOutOfPathAnimation();
    followers.erase(followers.begin());
    // After a jump rightward onto (4,2) this gives (3,2), the cell which the second one has taken
    // over.
    flockPosition = flockPosition - lastMovingDir;
}

void FM_FlockController::DestroyAllFollowers() {
    for (auto& follower : followers) destroy(follower->object());
    followers.clear();
}

}  // namespace endless_runners::follow_mum
