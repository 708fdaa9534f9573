/*
 * Builds each record's key from the scene's name, so that scenes whose names begin alike share
 * their tokens, and turns left and right presses into one step; both at once give 0.
 */
#include "games/jump/column_hopper/records.h"

#include "engine/world/world.h"

namespace jump::column_hopper {

std::string keyOf(const std::string& record) {
    return (sceneName().starts_with("IPH") ? "IPH" : sceneName().substr(0, 2)) + record;
}

Purse tokens() { return Purse(keyOf("Tokens")); }

int arrowDown(const Input& now) {
    const bool left = now.key(Key::left).down || now.pad.button(PadButton::left).down;
    const bool right = now.key(Key::right).down || now.pad.button(PadButton::right).down;
    return int(right) - int(left);
}

}  // namespace jump::column_hopper
