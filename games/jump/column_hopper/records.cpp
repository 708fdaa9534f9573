#include "games/jump/column_hopper/records.h"

#include "engine/world/world.h"

namespace jump::column_hopper {

std::string keyOf(const std::string& record) {
    return (sceneName().starts_with("IPH") ? "IPH" : sceneName().substr(0, 2)) + record;
}

Purse tokens() { return Purse(keyOf("Tokens")); }

}  // namespace jump::column_hopper
