#include "games/jump/column_hopper/records.h"

#include "core/state/local_prefs.h"
#include "engine/world/world.h"

namespace jump::column_hopper {

std::string keyOf(const std::string& record) {
    return (sceneName().starts_with("IPH") ? "IPH" : sceneName().substr(0, 2)) + record;
}

int tokens() { return LocalPrefs::GetInt(keyOf("Tokens")); }
void addTokens(int count) { LocalPrefs::SetInt(keyOf("Tokens"), tokens() + count); }

}  // namespace jump::column_hopper
