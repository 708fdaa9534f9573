#pragma once
// The balls: who is free, whom the child plays with, and who waits in the cage.
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace runners::ball_rescue {

Runner& ballRescue();

// On the looks of each ball.
class BallRescueCarData : public RunnerCharacter {
public:
    Runner& runner() const override { return ballRescue(); }
    int id = 0;
    Color paint;  // of the marks that it leaves
    FIELDS_OF(RunnerCharacter, id, paint)

protected:
    CoinShop alone() const override;
};

class BallRescueCars : public RunnerCharacters {
public:
    Runner& runner() const override { return ballRescue(); }
    FIELDS_OF(RunnerCharacters)
};

class BallRescueSounds : public RunnerSounds {
public:
    Runner& runner() const override { return ballRescue(); }
    FIELDS_OF(RunnerSounds)
};

// Balls are rescued from the last one to the second; the first is everybody's.
class BallRescueCarManager {
public:
    static constexpr int count = 20;

    static bool Locked(int id);
    static void free(int id);
    static int LockedNum(int id);  // of the cage's locks, while it sits there

    int currentCar() const;
    void SelectCar(int id) { ballRescue().select(id); }

    std::optional<int> nextCar() const { return next; }
    void SetNextCar();
    int openLock();  // of the cage; answers how many are left, and without any its ball is free

private:
    friend BallRescueCarManager& cars();
    BallRescueCarManager();
    std::optional<int> next;
};
BallRescueCarManager& cars();

}  // namespace runners::ball_rescue
