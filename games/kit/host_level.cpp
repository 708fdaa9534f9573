#include "games/kit/host_level.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"

namespace {
constexpr const char* levelNames[] = {"第一级", "第二级", "第三级"};
}

bool hostGivesLevel() {
    int level = GameStatic::GameTrainDifficulty;
    return level >= 0 && level < int(std::size(levelNames));
}

void showHostLevel(Text& badge) {
    bool given = hostGivesLevel();
    badge.object().setOn(given);
    if (given) badge.text = levelNames[GameStatic::GameTrainDifficulty];
}

int levelToPlay(const std::string& key) {
    if (auto asked = std::exchange(levelAsked, {})) LocalPrefs::SetInt(key, *asked);
    return *(levelPlayed = LocalPrefs::GetInt(key));
}
