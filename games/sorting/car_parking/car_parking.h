#pragma once
// Car parking: the child draws each car's way to the spot of its colour, then all cars drive off at once.
// Here is one level, from the first line to its result, and what is kept beyond it.
#include "games/sorting/car_parking/car.h"

namespace sorting::car_parking {

struct CarParkingGlobalValue {
    static constexpr int MaxLevelCount = 31;
    static constexpr int MaxScore = 60;  // seconds on the countdown
    static constexpr int Second = 6;     // of them for each point

    static inline int levelPlaying = 1;
    static inline Ref<Object> LevelTemplate;  // made in addition to the level's file
    static inline Ref<Object> PlayingTemplate;
    static inline bool isMusic = true, isSound = true;

    static int LevelHighest();
    static void SetLevelHighest(int level);
    static void SetLevelPlaying(int level);
    static void SetLevelScore(int score);  // keeps the better one
    static int GetLevelScore();
    static void forgetProgress();
};

class CarParkingGameManager : public Component {
public:
    enum class GameState { Menu, Playing, Dead, Finish, Waiting };
    static inline Ref<CarParkingGameManager> Instance;

    GameState State = GameState::Menu;
    std::vector<Ref<CarParkingController>> listOfCars;
    int MaxScore = CarParkingGlobalValue::MaxScore;  // runs down while the ways are drawn
    bool IsPaused = false;
    int CurtScore = 0;
    std::vector<Ref<Object>> Levels;

    void RegisterCar(CarParkingController& car) { listOfCars.emplace_back(car); }
    void CarLineConnected();
    void StartGame();
    void PauseGame(bool pause);
    void CheckCarFinish();
    void GameSuccess();
    void GameOver();
    void LoadLevel();

    void created() override { Instance = *this; }
    void enabled() override { LoadLevel(); }
    void started() override;
    FIELDS(Levels)

private:
    Routine countDown();
};

// Makes the level from its file.
class CarParkingLevelManager : public Component {
public:
    Ref<Object> level;

    void created() override;
    FIELDS()
};

}  // namespace sorting::car_parking
