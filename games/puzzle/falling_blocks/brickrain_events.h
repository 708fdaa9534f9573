#pragma once
#include <functional>
#include <map>

#include "core/state/singletons.h"

namespace puzzle::falling_blocks {

enum class BrickrainUIEvent { ENTER_PLAY_STATE, GET_SCORE_INFO, GAME_OVER, REFRESH_SCORE, CAMERA_SHAKE };

// Between the well and the screen. Its listeners live as long as it does: all are parts of one scene.
class BrickrainEventManager : public ComponentSingleton<BrickrainEventManager> {
public:
    using Listener = std::function<void(bool payload)>;

    void Listen(BrickrainUIEvent event, Listener listenerAction, std::function<void()> callerAction = {}) {
        mEventDictionary[event].push_back({std::move(listenerAction), std::move(callerAction)});
    }
    void Fire(BrickrainUIEvent event, bool payload = false) {
        for (const BaseEvent& one : mEventDictionary[event]) {
            if (one.CallerAction) one.CallerAction();
            one.ListenerAction(payload);
        }
    }
    FIELDS()

private:
    struct BaseEvent {
        Listener ListenerAction;
        std::function<void()> CallerAction;  // comes first
    };
    std::map<BrickrainUIEvent, std::vector<BaseEvent>> mEventDictionary;
};

}  // namespace puzzle::falling_blocks
