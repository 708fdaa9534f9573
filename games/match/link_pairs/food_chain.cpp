/*
 * Plays a level picked from the configuration, with a score that rises and falls by pairs and
 * loses the game when it is used up. begin() deals the tiles and sets them turning by difficulty;
 * the pair callbacks change the score and play sounds by name. On a win ended() hands the score to
 * the next stage, where begin() picks it up again.
 */
#include "games/match/link_pairs/food_chain.h"

#include "games/kit/game_shell.h"
#include "games/kit/sound_named.h"

namespace match::link_pairs {

namespace {
constexpr int startScore = 100, pointsAPair = 10;
constexpr int boardSeconds = 300;

struct Motion {
    float speed, mostDelay;  // with a delay each picture stands at another angle
};
constexpr Motion motions[] = {{0.6f, 0}, {1.3f, 0}, {0.7f, 1.5f}, {1.4f, 1.5f}};  // from difficulty 1
constexpr float turnSeconds = 4;                                                  // at speed 1
}  // namespace

void FoodChainGameManager::created() {
    std::vector<std::string> names;
    for (auto& level : FConfig->Configs) names.push_back(level.name);
    DropdownLevel->setOptions(names);
}

void FoodChainGameManager::begin(int diff) {
    const FoodChainConfig::Config& level = FConfig->Configs.at(DropdownLevel->chosen);
    // A stage that follows a won one goes on with its score; a first one starts at 100.
    score = shell().carried() ? shell().carried()->score : startScore;
    std::vector<Picture> pictures;
    for (auto& name : pickDistinct(SpritesList, level.SpawnCount)) pictures.push_back(findPicture(name));
    Spawn(level.X, level.Y, float(level.Size), pictures, boardSeconds);
    // Walks over the tiles on the board, so they have to be dealt first.
    animateTiles(diff);
    // In play, tiles can be chosen behind them.
    shell().settings->find("Veil")->get<Image>()->touchable = false;
}

void FoodChainGameManager::animateTiles(int diff) {
    // Difficulty 0, or one beyond the table, leaves the pictures still.
    if (diff < 1 || diff > int(std::size(motions))) return;
    const Motion& motion = motions[diff - 1];
    // One turn takes 4 / 0.6, about 6.7 seconds, at difficulty 1 and 4 / 1.4, about 2.9, at
    // difficulty 4. A longest delay of 0 starts them together.
    for (Cell cell : board().tiles())
        turnBy(tileAt(cell)->ImageTile->object(), {0, 0, -360}, turnSeconds / motion.speed)
            .delay(randomFloat(0, motion.mostDelay))
            .loopOnward();
}

void FoodChainGameManager::pairRemoved() {
    playSound(pick({"Good", "Great", "Excellent", "Amazing", "Unbelievable"}));
    showScore(score += pointsAPair);
}

void FoodChainGameManager::pairFailed() {
    playSound("Wrong1");
    showScore(score -= pointsAPair);
    // From 100 points, ten failures without a pair between them end the game.
    if (score < 1) noPairLeft();
}

void FoodChainGameManager::noPairLeft() {
    playSound("Lose");
    GameOver(false);
}

void FoodChainGameManager::ended(bool won) {
    // After a loss the end page stays.
    if (!won) return;
    playSound("Win");
    shell().overPage->setOn(false);  // it would flash for one frame
    shell().nextStage({.score = score});
}

void FoodChainGameManager::playSound(const std::string& name) const { playOnce(soundNamed(SoundList, name)); }

}  // namespace match::link_pairs
