#include "games/match/ball_chain/menu.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "games/kit/host_level.h"
#include "games/kit/stored_choice.h"

namespace match::ball_chain {
namespace {
constexpr int levelsInWorld = 10;
}

void ZoomerSelectLevel::started() {
    showHostLevel(*levelTag);
    DropdownSkin->options = namesOf(*themes);
    const size_t stored = LocalPrefs::GetInt(ZoomerGameData::skinKey);
    DropdownSkin->setSilently(stored < themes->size() ? int(stored) : 0);
    showTheme(DropdownSkin->chosen);
}

void ZoomerSelectLevel::showTheme(int theme) { backdrop->picture = findPicture((*themes)[theme].picture); }

void ZoomerSelectLevel::OnPlayButtonOnClick() {
    LocalPrefs::SetInt(ZoomerGameData::skinKey, DropdownSkin->chosen);
    if (hostGivesLevel()) openWorld(GameStatic::GameTrainDifficulty);
    else showOnly(*PanelChoose);
}

void ZoomerSelectLevel::openWorld(int world) {
    worldIndex = world;
    showOnly(levelPanel->object());
    levelPanel->show(levelsInWorld, [world](int number) {
        return LevelState{.open = true, .name = std::to_string(world * levelsInWorld + number)};
    });
}

void ZoomerSelectLevel::closeWorld() { showOnly(hostGivesLevel() ? *GunSelect : *PanelChoose); }

void ZoomerSelectLevel::playLevel(int number) {
    ZoomerGameData::LevelIndex = worldIndex * levelsInWorld + number - 1;
    loadScene("ZoomerGame");
}

void ZoomerSelectLevel::showOnly(const Object& page) {
    for (Object* one : {GunSelect.get(), PanelChoose.get(), &levelPanel->object()}) one->setOn(one == &page);
}

}  // namespace match::ball_chain
