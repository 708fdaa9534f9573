#pragma once
// States by the values of an enum. The machine's class fills `states` before it is started.
//
//     states[Waiting] = {.OnStart = [this] { driveUp(); },
//                        .OnUpdate = [this] { if (arrived()) InvokeOnFinished(); },
//                        .transitions = {{StateTransitionType::OnFinish, [] { return Collecting; }}}};
#include <functional>
#include <map>
#include <optional>

#include "engine/world/component.h"

namespace tile_templates {

enum class StateTransitionType {
    Independent,
    OnFinish
};  // tested in every frame, or when the state finishes

template <class T>
class BusStopAbstractStateMachine : public Component {
public:
    struct StateTransition {
        StateTransitionType transitionType;
        std::function<std::optional<T>()> Evaluate;  // the next state, if it is time for one
    };
    struct StateCase {
        std::function<void()> OnStart, OnUpdate, OnEnd;  // each may be left out
        std::vector<StateTransition> transitions;        // the first that answers is taken
    };

    T startState{}, CurrentState{};
    std::map<T, StateCase> states;
    bool IsPlaying = false;

    void StartMachine() {
        IsPlaying = true;
        enter(startState);
    }
    void StopMachine() {
        if (std::exchange(IsPlaying, false)) run(states.at(CurrentState).OnEnd);
    }
    void InvokeOnFinished() { follow(states.at(CurrentState), StateTransitionType::OnFinish); }

    void frame() override {
        if (!IsPlaying) return;
        const StateCase& state = states.at(CurrentState);
        run(state.OnUpdate);
        follow(state, StateTransitionType::Independent);
    }

private:
    static void run(const std::function<void()>& step) {
        if (step) step();
    }
    void enter(T next) {
        CurrentState = next;
        run(states.at(next).OnStart);
    }
    void follow(const StateCase& from, StateTransitionType type) {
        for (const StateTransition& transition : from.transitions) {
            if (!IsPlaying || transition.transitionType != type) continue;
            if (std::optional<T> next = transition.Evaluate()) {
                run(states.at(CurrentState).OnEnd);
                return enter(*next);
            }
        }
    }
};

}  // namespace tile_templates
