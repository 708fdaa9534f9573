/*
 * Keeps typed structs in a map and remembers how each looked when it was read. get loads a struct
 * when it is first asked for and returns the same object afterwards; save compares and writes.
 */
#pragma once
// The stored structs of one owner that a request has touched. Those that it changed are written back.
#include <any>
#include <map>
#include <string>

#include "server/api/stored.h"

namespace server {

class Store;

class States {
public:
    States(Store& store, std::string owner) : store_(store), owner_(std::move(owner)) {}

    template <class State>
    State& get(const std::string& key) {
        std::string name = State::storedAs + (key.empty() ? "" : ":" + key);
        claimName(State::storedAs, typeid(State));
        auto found = open_.find(name);
        if (found == open_.end()) {
            State state = read(name).get<State>();
            // Taken from the struct and not from the stored text, so that defaults filled in for
            // new fields don't count as a change.
            Json before = state;
            // std::any hides the type from save, so this function without captures remembers it.
            auto write = [](const std::any& value) { return Json(std::any_cast<const State&>(value)); };
            found = open_.emplace(name, Open{std::move(state), std::move(before), write}).first;
        }
        return std::any_cast<State&>(found->second.value);
    }
    void save();

private:
    struct Open {
        std::any value;
        Json before;
        Json (*write)(const std::any&);
    };
    static void claimName(const char* name, const std::type_info& type);
    Json read(const std::string& name) const;

    Store& store_;
    std::string owner_;
    std::map<std::string, Open> open_;
};

}  // namespace server
