#pragma once
// Water sort: jars of mixed colours are poured into each other until each holds only one. Three modes have
// levels of their own, and pours can be taken back.
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"
#include "engine/world/signal.h"
#include "games/match/water_sort/holder.h"
#include "games/match/water_sort/levels.h"

namespace match::water_sort {

// The board: sets out a level's holders, and turns taps into pours until the colours are sorted.
class WSPLevelManager : public Component {
public:
    enum class State { None, Playing, Over };

    float minXDistanceBetweenHolders = 3;
    Ref<Camera> camera;
    Ref<WSPHolder> holderTemplate;
    Ref<Sprite> shelfTemplate;
    Sound winClip, filledClip, undoClip;

    WSPGameMode GameMode = WSPGameMode::Easy;
    WSPLevel Level;
    State CurrentState = State::None;
    bool IsTransfer = false;
    Signal<> LevelCompleted;
    std::vector<Ref<WSPHolder>> holders;

    const pouring::Tubes& contents() const { return tubes; }
    bool HaveUndo() const { return !undoStack.empty(); }
    void OnClickUndo();

    void started() override;
    void frame() override;
    FIELDS(minXDistanceBetweenHolders, camera, holderTemplate, shelfTemplate, winClip, filledClip, undoClip,
           OnClickUndo)

private:
    void LoadLevel();
    void addShelf(Vec2 firstFoot, float scale);
    void OnClickHolder(int tapped);
    Routine pour(pouring::Pour move);
    void CheckAndGameOver();
    std::optional<int> pendingHolder() const;

    pouring::Tubes tubes;
    std::vector<pouring::Tubes> undoStack;  // as they were before each pour
    Vec2 view{0};
};

}  // namespace match::water_sort
