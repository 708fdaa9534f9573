#include "games/runners/ball_rescue/cars.h"

#include "core/state/local_prefs.h"

namespace runners::ball_rescue {

namespace {
constexpr int locksOfCage = 3;

std::string lockedKey(int id) { return "BallRescue_LOCKED" + std::to_string(id); }
std::string locksKey(int id) { return "BallRescue_LOCKED_NUM" + std::to_string(id); }
}  // namespace

Runner& ballRescue() {
    static Runner runner(
        {.coinsKey = "BallRescue_COINS", .characterKey = "BallRescue_CURRENT_CAR", .swipeHeight = 30});
    return runner;
}

CoinShop BallRescueCarData::alone() const {
    const auto owned = [id = id](int) { return !BallRescueCarManager::Locked(id); };
    const auto buy = [id = id](int) { BallRescueCarManager::free(id); };
    return {runner().purse(), runner().rules.characterKey, {{"", isFree ? 0 : price}}, {owned, buy}};
}

BallRescueCarManager::BallRescueCarManager() {
    if (Locked(0)) free(0);
}

bool BallRescueCarManager::Locked(int id) { return LocalPrefs::GetString(lockedKey(id), "true") == "true"; }
void BallRescueCarManager::free(int id) { LocalPrefs::SetString(lockedKey(id), "false"); }

int BallRescueCarManager::LockedNum(int id) {
    return std::clamp(LocalPrefs::GetInt(locksKey(id), locksOfCage), 1, locksOfCage);
}

int BallRescueCarManager::currentCar() const { return std::clamp(ballRescue().character(), 0, count - 1); }

void BallRescueCarManager::SetNextCar() {
    next.reset();
    for (int id = count - 1; id > 0 && !next; id--)
        if (Locked(id)) next = id;
}

int BallRescueCarManager::openLock() {
    const int left = LockedNum(*next) - 1;
    LocalPrefs::SetInt(locksKey(*next), left);
    if (left == 0) free(*next);
    return left;
}

BallRescueCarManager& cars() {
    static BallRescueCarManager all;
    return all;
}

}  // namespace runners::ball_rescue
