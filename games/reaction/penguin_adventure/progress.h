#pragma once
// What outlasts a level: where the child plays, its checkpoint, and what it has reached in each level.
#include <string>

namespace reaction::penguin_adventure {

struct PA_GlobalValue {
    static inline bool isSound = true;
    static inline int levelPlaying = 1, worldPlaying = 1;

    // Where a lost level goes on.
    static inline bool checkpoint = false;
    static inline bool isUsingJetpack = false;
    static inline int checkpointstars = 0, checkpointbullet = 0, checkpointscore = 0;
    static void forgetCheckpoint() { checkpoint = isUsingJetpack = false; }
};

constexpr int levelsOf(int world) { return world == 1 ? 15 : 3; }
std::string sceneOf(int world, int level);  // "W1-3"
void readScene(const std::string& name);    // what is played follows from it

// Of the level that is played, or of one in the same world.
int bestScore(int level = PA_GlobalValue::levelPlaying);
void setBestScore(int score);
int bestStars(int level = PA_GlobalValue::levelPlaying);
void setBestStars(int stars);
int highestLevel();  // reached in this world
void setHighestLevel(int level);

}  // namespace reaction::penguin_adventure
