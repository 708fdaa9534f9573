/*
 * Stocks the board and turns finger input and merges into new bubbles. Setting up a level builds
 * walls and items first, since InitialSpawn collects its vacant points around them; later spawns
 * draw on that same list. A merge comes back through OnBubblesMerged, which adds the next stage or
 * a random bubble and offers it to the recipe, while a popped bubble leaves by RemoveBubble. Each
 * frame reads the finger and, once a second, makes sure that a pair exists.
 */
#include "games/tile_templates/bubble_merge/board.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/search.h"
#include "games/kit/interval.h"
#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/combos.h"
#include "games/tile_templates/bubble_merge/obstacles.h"
#include "games/tile_templates/bubble_merge/poisson_disc_sampler.h"
#include "games/tile_templates/bubble_merge/screens.h"
#include "games/tile_templates/bubble_merge/sounds.h"
#include "games/tile_templates/bubble_merge/special_effects.h"
#include "games/tile_templates/bubble_merge/teleport.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr int pooledBubbles = 25;
// Together they span x from -3 to 3 and y from -3.75 to 4.25.
constexpr Vec2 spawnArea{6, 8}, spawnCorner{-3, -3.75f};
constexpr float spawnDistance = 1;
constexpr float roomForPlace = 0.3f, roomForSpawn = 0.2f;
constexpr int spawnTries = 15;
constexpr float shortestSpawnPause = 0.05f, longestSpawnPause = 0.1f;
constexpr float shortestPull = 0.25f;
constexpr float pairCheckEvery = 1;

// As the scene has them. The range of a bubble's attraction and the gravity zones take up no room.
constexpr uint32_t obstacleLayer = 1 << 0, bubbleLayer = 1 << 7;

bool isVacant(Vec2 point, float radius) {
    // One hit settles the question, so the search may stop there.
    return collidersInCircle(point, radius, {.layers = obstacleLayer | bubbleLayer, .most = 1}).empty();
}

MCPLevel& level() { return controller().Level; }
const MCPLevelDatabase& database() { return controller().database; }
}  // namespace

void MCPLevelBehavior::Init(Ref<Object> bubbleTemplate) {
    bubblesPool = ObjectPool({.source = bubbleTemplate, .size = pooledBubbles, .objectsContainer = object()});
    bombPool = PoolManager::AddPool({.source = controller().bombTemplate, .size = 1});
    bombPUPool = PoolManager::AddPool({.source = controller().bombPUTemplate, .size = 1});
    object().add<MCPComboManager>().Init(controller().comboDatabase);
    highlightedPair = object().add<MCPHighlightedPair>();
}

// ---- A level

void MCPLevelBehavior::Clear() {
    // Comes first, or a spawn routine still in its pause would go on to put bubbles on the cleared
    // board.
    stopRoutines();
    dragCase.end();
    dropAim();
    highlightedPair->Reset();
    // The list is emptied before its bubbles are switched off, so whatever that sets going finds
    // no bubbles on the board.
    for (const Bubble& bubble : std::exchange(bubbles, {})) {
        bubble->DisableEffect();
        bubble->object().setOn(false);
    }
    controller().gameScreen->flyingObjects.Clear();
    bombPool.ReturnToPoolEverything();
    bombPUPool.ReturnToPoolEverything();
    for (const auto& line : std::exchange(requirements, {})) destroyNow(line->object());
    for (const auto& item : std::exchange(items, {})) destroyNow(item);
    if (levelShape) destroyNow(levelShape->object());
    sincePairCheck = 0;
}

void MCPLevelBehavior::ChangeShape(const MCPLevelShape& shape) {
    // The old outline goes as a whole, because build adds colliders, zones and extent to what is
    // there and removes nothing.
    if (levelShape) destroyNow(levelShape->object());
    levelShape = copy(controller().shapeTemplate);
    levelShape->build(shape);
}

void MCPLevelBehavior::SetLevelItems(const std::vector<MCPItemSave>& levelItems,
                                     const std::vector<MCPBombData>& bombs) {
    Ref<MCPTeleportBehavior> waiting;
    for (const MCPItemSave& save : levelItems) {
        const Ref<Object> source = database().GetItem(save.type)->sceneTemplate;
        items.push_back(copy(source, save.position, turnFromAngles(save.rotation)));
        items.back()->setLocalScale(save.scale);
        if (save.type != MCPItem::Teleport) continue;
        Ref<MCPTeleportBehavior> teleport = items.back()->get<MCPTeleportBehavior>();
        // Teleports pair up in the order of the save: the first waits, the second links both ways
        // and empties the wait. Four of them make 1-2 and 3-4; an odd last one keeps a null
        // neighbour.
        teleport->neighbour = waiting;
        if (waiting) std::exchange(waiting, nullptr)->neighbour = teleport;
        else waiting = teleport;
    }
    bombData = bombs;
}

void MCPLevelBehavior::InitialSpawn(std::function<void()> onSpawned) {
    positionsList.clear();
    for (Vec2 sample : MCPPoissonDiscSampler(spawnArea.x, spawnArea.y, spawnDistance).Samples()) {
        const Vec2 point = sample + spawnCorner;
        // Needs the shape and the items in place. A point counts if it is more than 0.3 from the
        // walls and no obstacle or bubble lies within that radius.
        if (levelShape->floor.roomAt(point) > roomForPlace && isVacant(point, roomForPlace))
            positionsList.push_back(point);
    }
    positionsList = shuffled(std::move(positionsList));
    InitialSpawnRoutine(std::move(onSpawned));
}

// The callback is taken by value, so it lives in the coroutine through all the pauses.
Routine MCPLevelBehavior::InitialSpawnRoutine(std::function<void()> onSpawned) {
    for (int i = 0; i < level().bubblesOnTheFieldAmount; i++) {
        SpawnRandomBubble(false, false);
        co_await seconds(randomFloat(shortestSpawnPause, longestSpawnPause));
    }
    CheckIfBombSpawnRequired();
    // This one comes on top of the level's amount: a board of ten without a pair starts with
    // eleven.
    if (!PairAvailable()) SpawnRandomBubble(false, false);
    for (const Bubble& bubble : bubbles) bubble->rb->drag = controller().bubblesPhysicsData.BubbleDragMax();
    highlightedPair->ActivateWithDelay();
    onSpawned();
}

// ---- New bubbles

// The middle grows likelier with each call, unless an island lies there.
Vec2 MCPLevelBehavior::GetRandomPosition() {
    // The list keeps what is added here until the next InitialSpawn. With 20 sampled points, the
    // fifth call draws from 25 entries, five of them added middles.
    if (levelShape->floor.contains(Vec2(0))) positionsList.push_back(Vec2(0));
    // By their places too, since those that came in this very frame have no size yet. Like ones that come up
    // side by side would merge by themselves.
    auto roomAt = [this](Vec2 place) {
        // Capped at spawnDistance, so all points that are far enough from every bubble rank the
        // same.
        float room = spawnDistance;
        for (const Bubble& bubble : bubbles) room = std::min(room, glm::distance(place, bubble->place()));
        return room;
    };
    for (int i = 0; i < spawnTries; i++) {
        const Vec2 place = pick(positionsList);
        if (roomAt(place) >= spawnDistance && isVacant(place, roomForSpawn)) return place;
    }
    // Two bubbles on one spot would never come apart.
    return std::ranges::max(positionsList, {}, roomAt);
}

MCPLevelBehavior::Bubble MCPLevelBehavior::SpawnRandomBubble(bool checkAvailable, bool checkAmount) {
    // A count equal to the amount still passes: with an amount of 10, the tenth bubble on the
    // board doesn't stop the call, the eleventh does.
    if (checkAmount && level().bubblesOnTheFieldAmount < int(bubbles.size())) return {};
    // A partner is sought just when no pair is left. If the queue has none the result is empty,
    // and callers that need a bubble ask again without checkAvailable.
    const auto entry =
        checkAvailable && !PairAvailable() ? takePartnerFromQueue() : level().GetNextSpawnData();
    if (!entry) return {};
    const auto data = database().CreateBubbleData(entry->branch, entry->stageId);
    return data ? SpawnBubble(*entry, *data) : nullptr;
}

std::optional<MCPBubbleSpawnData> MCPLevelBehavior::takePartnerFromQueue() const {
    for (const Bubble& bubble : bubbles) {
        // Goes from the oldest bubble on and looks at the lowest stage. Branches that the recipe
        // doesn't list count as completed, so they are passed over too.
        if (bubble->Data.stageId != 0 || IsBranchCompleted(bubble->Data.branch)) continue;
        if (auto entry = level().TryGetSimilarSpawnData(bubble->Data)) return entry;
    }
    return std::nullopt;
}

MCPLevelBehavior::Bubble MCPLevelBehavior::SpawnBubble(const MCPBubbleSpawnData& spawnData,
                                                       const BubbleData& data) {
    // There must be another one to break it free with.
    const bool wrapped = spawnData.HasEffect() && IsActiveBubbleExists();
    // Comes after the check above, since the new bubble joins the list here and would otherwise
    // count as the active one that must already exist.
    Bubble bubble = SpawnBubble(data, GetRandomPosition(), false);
    if (wrapped) {
        // Ice wins if the entry has both ice and box health.
        const bool frozen = spawnData.iceHP > 0;
        Ref<BreakableEffect> effect = controller().iceSpecialEffect;
        if (!frozen) effect = controller().crateSpecialEffect;
        // The effect belongs to the controller and serves many bubbles, so its health is set anew
        // before each use.
        effect->health = frozen ? spawnData.iceHP : spawnData.boxHP;
        effect->ApplyEffect(*bubble);
    }
    CheckIfBombSpawnRequired();
    return bubble;
}

MCPLevelBehavior::Bubble MCPLevelBehavior::SpawnBubble(const BubbleData& data, Vec2 position,
                                                       bool quickAppearance, Vec2 startVelocity) {
    Bubble bubble = bubblesPool.GetPooledComponent<MCPBubbleBehavior>({.position = deep(position)});
    bubble->Init(data, quickAppearance, startVelocity);
    // Its object may have left the board while all were gliding.
    if (!dragCase.running()) bubble->rb->drag = controller().bubblesPhysicsData.BubbleDragMax();
    // Added at the end, which keeps the list in order of age; GetPair takes the last entry for the
    // newest.
    bubbles.push_back(bubble);
    return bubble;
}

void MCPLevelBehavior::CheckIfBombSpawnRequired() {
    auto isDue = [](const MCPBombData& bomb) { return bomb.movesToSpawn <= controller().Turn(); };
    // Due bombs leave the list before any is placed, so each comes once. At turn 5, entries for
    // moves 3, 5 and 8 give two bombs and leave the last waiting.
    for (size_t due = std::erase_if(bombData, isDue); due > 0; due--) SpawnBomb();
}

Ref<MCPBombBehavior> MCPLevelBehavior::placeBomb(ObjectPool& pool) {
    return pool.GetPooledComponent<MCPBombBehavior>(
        {.parrent = object(), .position = deep(GetRandomPosition())});
}

// The two that merged are still in the list.
void MCPLevelBehavior::OnBubblesMerged(MCPBubbleBehavior& first, Vec2 position) {
    // The next stage of the same branch replaces the two. After the last stage there is no data,
    // and a random bubble comes instead.
    const auto next = database().CreateBubbleData(first.Data.branch, first.Data.stageId + 1);
    if (Bubble made =
            next ? SpawnBubble(*next, position, true, first.rb->velocity) : SpawnRandomBubble(true, true)) {
        // The recipe comes first, so listeners of OnBubbleMerged may get a bubble that has just
        // been popped for a requirement.
        CheckRequirements(*made);
        OnBubbleMerged(made);
    }
    // The merged two still count. With an amount of 10 and ten bubbles, the new one makes 11; 10 <
    // 10 fails, so another is added, and when the two are gone ten remain.
    if (level().bubblesOnTheFieldAmount < int(bubbles.size()) - 1) return;
    if (Bubble added = SpawnRandomBubble(true, false)) CheckRequirements(*added);
}

void MCPLevelBehavior::OnBubblePopped() {
    // Refills until the board has its amount or the queue is empty. Each round first tries for a
    // pair, and takes the next entry if that yields no bubble.
    while (int(bubbles.size()) < level().bubblesOnTheFieldAmount && !level().spawnQueue.empty())
        if (!SpawnRandomBubble(true, true)) SpawnRandomBubble(false, true);
}

void MCPLevelBehavior::RemoveBubble(MCPBubbleBehavior& bubble) {
    std::erase(bubbles, Bubble(bubble));
    letGo(bubble);
    // If one of the marked two goes, the other must lose its mark as well, and the wait for the
    // next hint starts over.
    if (!highlightedPair->marks(bubble)) return;
    highlightedPair->Disable();
    highlightedPair->ActivateWithDelay();
}

// ---- What is on the board

bool MCPLevelBehavior::PairAvailable() const {
    for (const Bubble& free : bubbles) {
        // One of the two must be without an effect. Two wrapped bubbles make no pair, but a free
        // one and a wrapped one do if Compare agrees.
        if (free->bubbleSpecialEffect) continue;
        for (const Bubble& other : bubbles)
            if (other != free && other->Compare(*free)) return true;
    }
    return false;
}

bool MCPLevelBehavior::IsActiveBubbleExists() const {
    // An empty board answers true, so the very first bubble may come wrapped.
    return bubbles.empty() ||
           std::ranges::any_of(bubbles, [](const Bubble& one) { return !one->IsMerging && one->IsActive(); });
}

std::optional<MCPBubblesPair> MCPLevelBehavior::GetPair(MCPBranch branch, int stageIndex, bool spawnNew) {
    std::vector<Bubble> found;
    for (const Bubble& bubble : bubbles)
        if (bubble->Data.matches(branch, stageIndex) && bubble->isFree() && !bubble->graphics->teleport)
            found.push_back(bubble);
    if (found.size() >= 2) return MCPBubblesPair{found[0], found[1]};
    // One match is left at most. It gets no partner if it is the newest bubble on the board; the
    // test for an empty result must precede back(), which needs a filled list.
    if (!spawnNew || found.empty() || found[0] == bubbles.back()) return std::nullopt;
    return MCPBubblesPair{found[0], SpawnBubble(found[0]->Data, GetRandomPosition(), true)};
}

void MCPLevelBehavior::ActivateMinDrag() {
    const MCPBubblesPhysicsData& physics = controller().bubblesPhysicsData;
    // All drop to the lowest drag at once, while the tween below raises it step by step.
    for (const Bubble& bubble : bubbles) bubble->rb->drag = physics.BubbleDragMin();
    auto brake = [this](float drag) {
        for (const Bubble& bubble : bubbles) {
            // Looked up at each step, because bubbles may join, start to merge or lose their
            // effect during the glide. With an effect, that alone decides; without one, a merging
            // bubble keeps its drag.
            const Ref<MCPBubbleSpecialEffect> effect = bubble->bubbleSpecialEffect;
            if (effect ? effect->IsDragAllowed() : !bubble->IsMerging) bubble->rb->drag = drag;
        }
    };
    dragCase.end();
    dragCase =
        count(*this, physics.BubbleDragMin(), physics.BubbleDragMax(), physics.dragTransitionDuration, brake);
    dragCase.ease(physics.bubbleDragCurve);
}

// A crate or a cage may drop a bubble beyond the wall, and the recipe needs every one.
void MCPLevelBehavior::physicsStep() {
    for (const Bubble& bubble : bubbles) {
        const Vec2 place = bubble->place();
        // A bubble with its collider off is skipped, such as the one that is being drawn into its
        // partner.
        if (!bubble->colliderRef->on() || levelShape->floor.contains(place)) continue;
        const Vec2 wall = levelShape->floor.closestWallPoint(place);
        // The way from the bubble to the wall leads on inwards: with the wall at x = 3 and the
        // bubble at 3.5, it lands at 2.7.
        bubble->object().setPosition(wall + normalized(wall - place) * roomForPlace);
    }
}

// ---- The recipe

void MCPLevelBehavior::InitialiseRequirements(const std::vector<Requirement>& requirementsInfo) {
    const MCPUIGame& screen = *controller().gameScreen;
    while (requirements.size() < requirementsInfo.size())
        requirements.push_back(copy(screen.requirementUITemplate, screen.requirementsParent));
    SetRequirements(requirementsInfo);
}

void MCPLevelBehavior::SetRequirements(const std::vector<Requirement>& requirementsInfo) {
    // The info must have an entry for each line on screen, else at() throws.
    for (int i = 0; i < int(requirements.size()); i++) requirements[i]->Init(requirementsInfo.at(i), i);
    // Walks a copy, since a bubble that meets a requirement is popped and leaves the list during
    // the loop.
    for (const Bubble& bubble : std::vector(bubbles))
        if (!bubble->IsMerging) CheckRequirements(*bubble);
}

void MCPLevelBehavior::CheckRequirements(MCPBubbleBehavior& candidate) {
    for (const auto& line : requirements) {
        // A line whose icon is still flying takes no second bubble, although it isn't completed
        // yet.
        if (line->iconInFlight || line->IsSetCompleted || !line->Check(candidate.Data)) continue;
        line->iconInFlight = true;
        playSound("requirement met");
        highlightedPair->ActivateWithDelay();
        candidate.OnRequirementMet(*line, [this, line] {
            OnBubblePopped();
            line->iconInFlight = false;
            controller().OnRequirementDone(line->ID);
            controller().UpdateRequirements();
        });
        // One bubble serves one line, the first open one that it fits.
        return;
    }
}

bool MCPLevelBehavior::IsBranchCompleted(MCPBranch branch) const {
    // The first line of the branch decides, even if others follow.
    for (const auto& line : requirements)
        if (line->requirement.branch == branch) return line->IsSetCompleted;
    return true;
}

// ---- The finger

void MCPLevelBehavior::frame() {
    if (!controller().IsGameplayActive) return dropAim();
    readPointer();
    // The interval is tested first, so the search through all pairs runs once a second and not
    // each frame. No amount is checked here: a board without a pair gets a bubble even when full.
    if (intervalOver(sincePairCheck, pairCheckEvery) && !PairAvailable() && !SpawnRandomBubble(true, false))
        SpawnRandomBubble(false, false);
}

void MCPLevelBehavior::readPointer() {
    const Press press = finger.read();
    const Vec2 point = flat(mainCamera()->ray(input.pointer.position).from);
    if (press.down) return pickAt(point);
    if (!selectedBubble) return;

    // Kept in a local, because dropAim empties selectedBubble before the launch.
    const Bubble bubble = selectedBubble;
    // Points from the finger to the bubble, which flies off that way: a finger below the bubble
    // sends it up.
    const Vec2 pull = bubble->place() - point;
    if (press.held && bubble->isFree()) {
        controller().trajectoryController->Drag(bubble->place(), pull,
                                                controller().effectOfPull(glm::length(pull)));
        bubble->SetTargetSquish(point);
        return;
    }
    // Reached on release, and also while held if the bubble is no longer free. Just a release with
    // a pull above 0.25 goes on to launch; a shorter one cancels the shot.
    dropAim();
    if (!press.up || !bubble->isFree() || glm::length(pull) <= shortestPull) return;
    ActivateMinDrag();
    bubble->Launch(point);
    OnBubbleLaunched(bubble);
    playSound("launch");
}

void MCPLevelBehavior::pickAt(Vec2 point) {
    Ref<Collider> hit = colliderAt(point, {.layers = bubbleLayer});
    Bubble bubble = hit ? hit->get<MCPBubbleBehavior>() : nullptr;
    if (!bubble || !bubble->IsActive()) return;
    selectedBubble = bubble;
    OnBubbleSelected(bubble);
    if (input.pointer.down) OnTapHappened();
    controller().trajectoryController->BeginDrag();
    // Touching a bubble takes the hint away and starts its wait anew.
    highlightedPair->Disable();
    highlightedPair->ActivateWithDelay();
}

void MCPLevelBehavior::letGo(const MCPBubbleBehavior& bubble) {
    if (selectedBubble == bubble) dropAim();
}

void MCPLevelBehavior::dropAim() {
    // Without a selected bubble nothing happens, so callers may drop the aim at any time, as frame
    // does while play is paused.
    if (!selectedBubble) return;
    std::exchange(selectedBubble, nullptr)->graphics->SetTargetSquish(Vec2(0), 0);
    controller().trajectoryController->EndDrag();
}

}  // namespace tile_templates::bubble_merge
