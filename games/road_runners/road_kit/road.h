#pragma once
// What the four games on a road have in common: a home, a shop of characters, coins, a daily reward and a
// loading scene. Each of these has a scene of its own, and all scenes of a game begin alike:
// "ZigzagTaxiHome", "ZigzagTaxiIngame". By that road() finds the game of the open scene; its rules say how it
// differs from the others.
#include "engine/draw/picture.h"
#include "games/kit/runner.h"

namespace road_runners {

// Which coins a magnet pulls.
enum class Pull : unsigned char {
    none,
    allRound,      // near on the ground
    ahead,         // before the player, and near
    aheadInDepth,  // the same, however far to the side
};

struct RoadRules {
    std::string scenes;      // the names of its four scenes begin with it
    RunnerRules runner{};    // where coins and the chosen character are stored
    std::string boughtAs{};  // stands before a character's name, where it is stored that it was bought
    std::string bestKey{};

    std::string levelKey{};  // none: the game has no levels
    int levels = 0;          // after the last one comes the first again; 0: they never end

    std::string lostText = "{0}";         // the score's, after a failure
    float lostAfter = 0, wonAfter = 0;    // seconds from the end to its page
    bool overClicks = false;              // that page opens with the sound of a button
    std::string loadingText{};            // with the progress in it; else three dots take turns behind it
    float countUp = 0.5f, countDown = 0;  // seconds in which the shown coins come to their new number

    std::string rewardDue{}, rewardTaken{};  // on the reward's button
    std::vector<int> rewards{};              // coins for each day
    bool eachDayWaits = false;               // every day keeps its own time, and the first one never waits

    float characterSpace = 20, characterScale = 1.25f;  // between them, and of the one in the middle
    float characterTurn = 50;                           // degrees a second
    float characterStep = 0.3f;                         // seconds from one to the next
    float pagesFadeIn = 0;                              // seconds: the shop and the daily reward

    Pull pull = Pull::none;
    float pullReach = 0, pullSpeed = 0;
};

class Road : public Runner {
public:
    explicit Road(const RoadRules& rules) : Runner(rules.runner), own(rules) {}
    const RoadRules own;

    std::string scene(std::string_view name) const { return own.scenes + std::string(name); }

    int level() const;  // always one that there is, whatever is stored
    void setLevel(int level);

    int CollectedCoins = 0;  // in this run
    void collect(int count) {
        CollectedCoins += count;
        addCoins(count);
    }
    std::optional<int> seenCoins;  // what the child read last, before the number changed
};

Road& road();

// Every way to another scene leads through the loading scene, which may show a picture of what comes.
void openThrough(std::string_view name, Picture picture = {});  // "Home", "Ingame" or "Character"

void fadeIn(Object& page);  // where the game's pages do

}  // namespace road_runners
