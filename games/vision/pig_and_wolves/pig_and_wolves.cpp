#include "games/vision/pig_and_wolves/pig_and_wolves.h"

#include "games/vision/simultaneous/play_field.h"

namespace vision::pig_and_wolves {

namespace {
constexpr float pigStart = 0.6f;  // of the way from the middle to the edge
constexpr size_t mostWolves = 3;
constexpr int mostRedraws = 8;

// A wolf creeps so slowly to the house in the middle that behind a control it would stay unseen for seconds.
bool comesUnseen(Vec2 place) {
    for (float left = 1; left > 0; left -= 0.1f)
        if (underControls(place * left)) return true;
    return false;
}
}  // namespace

void BigWolfGameManager::GameStart() {
    get<SoundSource>()->play(ClipGameHint);
    SheepPlay->object().setPosition(spawnPoint() * pigStart);
}

void BigWolfGameManager::playFrame() {
    std::erase_if(WolfList, [](auto& wolf) { return !wolf; });
    if (!House->inSafeHouse || WolfList.size() >= mostWolves) return;
    Vec2 place = spawnPoint();
    for (int i = 0; i < mostRedraws && comesUnseen(place); i++) place = spawnPoint();
    WolfList.push_back(copy(Wolf, deep(place)));
    playOnce(ClipWolfSound);
}

// Anywhere on the rim of where the pig may walk.
Vec2 BigWolfGameManager::spawnPoint() const {
    const Vec2 reach = viewCorner() - SheepPlay->look->size / 2.0f;
    const int edge = randomInt(0, 4);
    const float side = edge % 2 ? 1 : -1;
    if (edge < 2) return {randomFloat(-reach.x, reach.x), side * reach.y};
    return {side * reach.x, randomFloat(-reach.y, reach.y)};
}

}  // namespace vision::pig_and_wolves
