/*
 * Runs the round: started() lays out the scene from the camera's width, begin() sets pace and
 * ammunition, and frame() sends in items at that pace. Items and explorer work on the manager's
 * shared state in return, through WuQiCount, AddScore(), burstAt() and GameOver().
 */
#include "games/vision/lane_explorer/lane_explorer.h"

#include "core/state/game_static.h"
#include "engine/base/format.h"
#include "engine/draw/camera.h"
#include "engine/draw/world_text.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/kit/played_with.h"

namespace vision::lane_explorer {
namespace {
struct Level {
    float interval;
    int ammunition;
};
constexpr Level levels[] = {{5, 40}, {4, 30}, {3, 20}};
constexpr int usualLevel = 1;           // when the host gives none and nobody can choose
// Weights in the order of SkinsList: of 13 parts, 2 are chests, 5 monsters, 4 obstacles and 2
// weapons.
constexpr int shares[] = {2, 5, 4, 2};  // of the entries of SkinsList

// From the edges of the view.
constexpr float explorerInside = 2.85f, finishOutside = 1.5f, entranceOutside = 0.85f;
constexpr float headStart = 3;  // of the last item in a lane, before the next one may enter
constexpr float burstTime = 1;  // seconds
}  // namespace

void WobbletarnManager::started() {
    // With a half width of 8 the left edge is -8, the finish stands at -9.5, the explorer at
    // -5.15, and items enter at 8.85. This counts on a camera centred at x 0.
    _width = -mainCamera()->halfSize().x;
    Finish->setPosition(Vec3(_width - finishOutside, 0, 0));
    Player->object().setPosition(Vec3(_width + explorerInside, 0, 0));
    controls->setOn(!inHeadset());
}

void WobbletarnManager::begin(int level) {
    // A level outside the table falls back to the usual one: 3 gives 4 seconds and 30 stars.
    const Level& rules = levels[level >= 0 && level < int(std::size(levels)) ? level : usualLevel];
    Timer = rules.interval;
    WuQiCount = rules.ammunition;
    IsGame = true;
    showScore(_score);
}

void WobbletarnManager::frame() {
    // Returning before intervalOver() also holds the spawn timer while the settings are open.
    if (!IsGame || shell().settings->on()) return;
    TextGameCount->text = toText(WuQiCount);
    if (intervalOver(_timer, Timer)) spawn();
}

float WobbletarnManager::entrance() const { return entranceOutside - _width; }

bool WobbletarnManager::isFree(float height) const {
    return std::ranges::none_of(Pool->childList(), [&](const Object* item) {
        // With the entrance at 8.85, an item at 6 still blocks its lane and one at 5.5 no longer
        // does. Comparing heights exactly works because spawn() places items at a value taken
        // straight from Heights.
        return item->position().y == height && entrance() - item->position().x <= headStart;
    });
}

Ref<WobbletarnItem> WobbletarnManager::spawn() {
    // A copy, since the taken lanes are struck out of it.
    std::vector<float> free = Heights;
    std::erase_if(free, [this](float height) { return !isFree(height); });
    if (free.empty()) return {};

    const Skins& kind = SkinsList.at(pickWeighted(shares));
    Ref<WobbletarnItem> item = copy(ItemPre, Pool);
    item->SetItem(kind.Type, kind.Sprites);
    item->object().setPosition(Vec3(entrance(), pick(free), 0));
    return item;
}

void WobbletarnManager::AddScore(int score) {
    _score += score;
    showScore(_score);
}

void WobbletarnManager::burstAt(Vec3 place, Color eye, const std::string& gain) {
    Ref<Object> burst = copy(Burst, place);
    giveToEye(*burst, eye);
    burst->getBelow<WorldText>()->text = gain;
    destroyAfter(*burst, burstTime);
}

void WobbletarnManager::GameOver() {
    if (withPad()) round.add(beginAgain());
    else end(_score);
}

// A gamepad can't press the end page's buttons.
Routine WobbletarnManager::beginAgain() {
    while (GameStatic::IsGameVRPause) co_await nextFrame();
    // Reached only when the pause is lifted, so the round doesn't restart during it.
    shell().leave(false);
}

}  // namespace vision::lane_explorer
