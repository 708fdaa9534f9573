/*
 * Carries the player's choices from scene to scene and fills the pack and level lists from the
 * stored standings. The choices are static, so they outlive the scene they were made in; each is
 * set before the next scene is loaded.
 */
#include "games/puzzle/ball_sliding/menus.h"

#include "engine/ui/fill_list.h"

namespace puzzle::ball_sliding {
namespace {
std::string starsOfPack(int stars) {
    return formatText("{}/{}", stars, starsInLevel * BS_GameManager::levelMode.maxLevels);
}
}  // namespace

void BS_GameManager::loadPacks(const Mode& mode) {
    levelMode = mode;
    LoadSelectLevelPackScene();
}

void BS_GameManager::LoadPack(int pack) {
    currentPack = pack;
    LoadSelectLevelScene();
}

void BS_GameManager::LoadLevel(int level) {
    currentLevel = level;
    LevelName = levelName(levelMode, currentPack, level);
    RestartLevel();
}

void BS_GameManager::PlayNextLevel() {
    // After the last level the player is sent to the packs, where a newly opened one can be
    // chosen.
    if (currentLevel < levelMode.maxLevels) LoadLevel(currentLevel + 1);
    else LoadSelectLevelPackScene();
}

void BS_SelectLevelPack::FillGrid() {
    const std::vector<Standing> packs = packStandings(BS_GameManager::levelMode);
    fillList(*buttons, pattern, packs, [this](Object& card, const Standing& pack, int place) {
        card.find("Face/PackName")->get<Text>()->text = formatText("关卡 {}", place + 1);
        // `at` throws if there are fewer pictures than packs.
        card.find("Face/Unlocked/Picture")->get<Image>()->picture = pictures.at(place);
        card.find("Face/Unlocked/StarsCollectedText")->get<Text>()->text = starsOfPack(pack.stars);
        card.find("Face/Unlocked")->setOn(pack.open);
        card.find("Face/Locked")->setOn(!pack.open);
        card.find("Face/PackCompleted")->setOn(pack.completed);
        card.get<Button>()->usable = pack.open;
        // Places count from 0, packs from 1.
        card.get<Button>()->onClick.add(*this, [this, place] { get<BS_GameManager>()->LoadPack(place + 1); });
    });
}

void BS_SelectLevel::FillGrid() {
    const std::vector<Standing> levels =
        levelStandings(BS_GameManager::levelMode, BS_GameManager::currentPack);
    grid->show(int(levels.size()), [levels](int number) {
        const Standing& level = levels[number - 1];
        // A level finished without stars shows 0; -1 marks one that is not finished and has none.
        return LevelState{level.open, level.completed || level.stars > 0 ? level.stars : -1};
    });
}

}  // namespace puzzle::ball_sliding
