#pragma once
// What screens, board and manager tell each other.
//
//     gameEvents().LevelStarted.RegisterEventHandler(*this, [this] { SetupGameArea(); });
//     gameEvents().LevelStarted.SendEvent();
#include "engine/world/signal.h"
#include "games/block_templates/block_kit/singleton.h"

namespace block_templates {

struct BlockPuzzleBundleInfo;
struct BlockPuzzlePackInfo;

// What is sent before the first frame waits for it, when every screen has been set up.
struct EarlyEvents {
    bool updateLoopStarted = false;
    std::vector<std::function<void()>> earlyEvents;
};

template <class... Values>
class GameEvent {
public:
    using Handle = typename Signal<Values...>::Handle;  // its end() unregisters

    explicit GameEvent(EarlyEvents& early) : early(early) {}

    Handle RegisterEventHandler(Component& owner, std::function<void(Values...)> handler) {
        return handlers.add(owner, std::move(handler));
    }
    void SendEvent(Values... values) const {
        if (handlers.empty()) return;
        if (early.updateLoopStarted) return handlers(values...);
        early.earlyEvents.push_back([=, this] { handlers(values...); });
    }

private:
    EarlyEvents& early;
    Signal<Values...> handlers;
};

class BlockPuzzleGameEventManager : public BlockPuzzleSingletonComponent<BlockPuzzleGameEventManager> {
    EarlyEvents early;

public:
    static constexpr int startOrder = -800;  // what has waited comes before what the first frame sends

    GameEvent<const BlockPuzzleBundleInfo*> BundleSelected{early};
    GameEvent<const BlockPuzzlePackInfo*> PackSelected{early};
    GameEvent<> LevelStarted{early};
    GameEvent<int> ActiveLevelCompleted{early};  // with the moves, where a game counts them
    GameEvent<> StarsIncreased{early};

    void frame() override {
        early.updateLoopStarted = true;
        for (auto& send : std::exchange(early.earlyEvents, {})) send();
    }
    FIELDS()
};

inline BlockPuzzleGameEventManager& gameEvents() { return *BlockPuzzleGameEventManager::Instance(); }

}  // namespace block_templates
