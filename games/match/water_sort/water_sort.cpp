#include "games/match/water_sort/water_sort.h"

#include "engine/device/input.h"
#include "engine/physics/search.h"
#include "games/kit/host_level.h"

namespace match::water_sort {

using namespace pouring;

namespace {
constexpr PourRule rule = PourRule::asMuchAsFits;
constexpr float winVolume = 0.35f;
constexpr Vec2 holderSize{2.3f, 4.6f};
constexpr float shelfOverhang = 1.7f;
constexpr float undoSwell = 0.08f, undoSeconds = 0.25f;

// Holders are as large as the view allows, and stay below the buttons and the course's clock.
constexpr float widestHolder = 0.74f;               // of their spacing
constexpr float tallestHolder[] = {0.46f, 0.285f};  // of the view's height, in one row and in two
constexpr float lowestFoot[] = {0.17f, 0.075f};
}  // namespace

void WSPLevelManager::started() {
    WSPLoadGameData& chosen = WSPGameManager::LoadGameData;
    // Opened without the menu, it begins with a first level.
    if (const auto asked = std::exchange(levelAsked, {}); asked || chosen.Level.map.empty()) {
        const auto mode = WSPGameMode(std::clamp(asked.value_or(0), 0, int(WSPGameMode::Hard)));
        chosen = {mode, WSPResourceManager::GetLevel(mode, 1)};
    }
    GameMode = chosen.GameMode;
    Level = chosen.Level;
    levelPlayed = int(GameMode);
    LoadLevel();
    CurrentState = State::Playing;
}

void WSPLevelManager::LoadLevel() {
    tubes = Level.tubes();
    const HolderPlaces places =
        PositionsForHolders(int(tubes.size()), minXDistanceBetweenHolders, camera->aspect());
    view = {places.expectWidth, places.expectWidth / camera->aspect()};
    camera->size = view.y / 2;
    const float bottom = places.positions.back().y - lowestFoot[places.rows - 1] * view.y;
    camera->object().setPosition(Vec2(0, bottom + view.y / 2));

    const float scale = std::min(widestHolder * minXDistanceBetweenHolders / holderSize.x,
                                 tallestHolder[places.rows - 1] * view.y / holderSize.y);
    for (size_t i = 0; i < tubes.size(); i++) {
        const Vec2 foot = places.positions[i];
        if (i == 0 || foot.y != places.positions[i - 1].y) addShelf(foot, scale);
        holders.push_back(copy(holderTemplate, deep(foot)));
        holders.back()->object().setLocalScale(scale);
        holders.back()->glass->stream->width *= scale;
        holders.back()->Init(tubes[i]);
    }
}

void WSPLevelManager::addShelf(Vec2 firstFoot, float scale) {
    const Ref<Object> shelf = copy(Ref<Object>(shelfTemplate->object()), Vec3(0, firstFoot.y, 0));
    shelf->setLocalScale(scale);
    shelf->get<Sprite>()->size.x = 2 * (std::abs(firstFoot.x) / scale + shelfOverhang);
}

void WSPLevelManager::frame() {
    camera->size = std::max(view.y, view.x / camera->aspect()) / 2;  // a window may change its shape
    if (CurrentState != State::Playing || IsTransfer || !input.pointer.down) return;
    const Ref<Collider> hit = colliderAt(flat(camera->fromScreen(deep(input.pointer.position))));
    for (int i = 0; hit && i < int(holders.size()); i++)
        if (hit->get<WSPHolder>() == holders[i]) OnClickHolder(i);
}

std::optional<int> WSPLevelManager::pendingHolder() const {
    for (int i = 0; i < int(holders.size()); i++)
        if (holders[i]->IsPending) return i;
    return {};
}

void WSPLevelManager::OnClickHolder(int tapped) {
    const std::optional<int> lifted = pendingHolder();
    if (lifted && lifted != tapped && unitsPoured(tubes[*lifted], tubes[tapped], rule) > 0) {
        pour({*lifted, tapped});
        return;
    }
    if (lifted) holders[*lifted]->ClearPending();
    if (lifted != tapped && !tubes[tapped].empty()) holders[tapped]->StartPending();
}

Routine WSPLevelManager::pour(Pour move) {
    IsTransfer = true;
    const int amount = unitsPoured(tubes[move.from], tubes[move.to], rule);
    const std::function<void()> settle = [this, move] {
        undoStack.push_back(tubes);
        makePour(tubes, move, rule);
        for (int i : {move.from, move.to}) holders[i]->show(tubes[i]);
        if (isComplete(tubes[move.to])) {
            holders[move.to]->glass->cheer();
            playOnce(filledClip, winVolume);
        }
        CheckAndGameOver();
    };
    co_await holders[move.from]->MoveAndTransferLiquid(holders[move.to], amount, settle);
    IsTransfer = false;
}

void WSPLevelManager::CheckAndGameOver() {
    if (!isSorted(tubes)) return;
    playOnce(winClip, winVolume);
    CurrentState = State::Over;
    WSPResourceManager::CompleteLevel(GameMode, Level.no);
    LevelCompleted();
}

void WSPLevelManager::OnClickUndo() {
    if (CurrentState != State::Playing || IsTransfer || !HaveUndo()) return;
    if (const std::optional<int> lifted = pendingHolder()) holders[*lifted]->ClearPending();
    const Tubes undone = std::exchange(tubes, undoStack.back());
    undoStack.pop_back();
    for (size_t i = 0; i < tubes.size(); i++) {
        if (tubes[i] == undone[i]) continue;
        holders[i]->show(tubes[i]);
        punchScale(holders[i]->glass->object(), Vec3(undoSwell), undoSeconds, 4);
    }
    playOnce(undoClip);
}

}  // namespace match::water_sort
