/*
 * Plays a chosen level with a chosen skin, where the difficulty sets both the time and the points
 * at stake. The score starts at 10 or at what the stage before carried over, and falling to 0
 * loses the game. After a win NextLevel() takes the score along.
 */
#include "games/match/link_pairs/lian_lian_kan.h"

#include "core/state/local_data.h"
#include "games/kit/game_shell.h"
#include "games/kit/skins.h"
#include "games/kit/stored_choice.h"

namespace match::link_pairs {

namespace {
constexpr int startScore = 10;

// A level of 30 seconds lasts 90 at difficulty 0, 60 at 1 and 30 from 2 on.
int timeFactor(int dif) { return dif == 0 ? 3 : dif == 1 ? 2 : 1; }
}  // namespace

void LainLianKan_GameManager::created() {
    DropdownSkin->setOptions(LocalDataManager::GetInstance().SkinListNames);
    DropdownLevel->setOptions(namesOf(*DataList));
}

Task<bool> LainLianKan_GameManager::prepare() { return fetchSkin(DropdownSkin->chosen); }

void LainLianKan_GameManager::begin(int dif) {
    const GameData& level = DataList->at(DropdownLevel->chosen);
    score = shell().carried() ? shell().carried()->score : startScore;
    _diffent = dif + 1;
    Spawn(level.Hang, level.Lie, float(level.Size), skinPictures(DropdownSkin->chosen, level.SpawnCount),
          level.DaoJiShi * timeFactor(dif));
}

void LainLianKan_GameManager::pairRemoved() {
    playOnce(pick(pairSounds));
    showScore(score += _diffent);
}

void LainLianKan_GameManager::pairFailed() {
    playOnce(failSound);
    // Held at 0, which the test below relies on. At difficulty 2 a failure costs 3, so four in a
    // row go 10, 7, 4, 1, 0.
    showScore(score = std::max(score - _diffent, 0));
    if (score == 0) GameOver(false);
}

void LainLianKan_GameManager::colorMarker(LainLianKan_DrawLine& line) {
    // One random colour for both, so that the marker matches its leg.
    line.marker->color = line.leg->color = {randomFloat(), randomFloat(), randomFloat()};
}

void LainLianKan_GameManager::ended(bool won) {
    BtnNext->setOn(won);
    lostWays->setOn(!won);
}

void LainLianKan_GameManager::NextLevel() { shell().nextStage({.score = score}); }

}  // namespace match::link_pairs
