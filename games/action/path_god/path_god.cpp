/*
 * Lets a figure jump left or right along a path of stones that is laid ahead of it and crumbles
 * behind and under it. path.front() is the stone the figure stands on, or has just left while
 * isjump is set, and path[1] is the one it should reach. RightLeftJump lays one more stone and
 * judges the direction, and the landing then leads to land or die. Stones left behind and those of
 * false branches wait in aside until they fall. Nothing crumbles before the first jump sets
 * IsPlayMove.
 */
#include "games/action/path_god/path_god.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "games/kit/game_shell.h"
#include "games/kit/played_with.h"
#include "games/kit/pops.h"

namespace action::path_god {

namespace {
constexpr const char* skinKey = "PathGodSkinsDropdown";
constexpr Vec2 start{0, -1.5f};
constexpr int ahead = 5, longestRun = 3, forkLength = 4;
constexpr int stonesInSight = 30;  // about, with branches and those that fall
constexpr float branchAside = 1.65f;
constexpr float standing = 0.32f;  // above a stone's middle
constexpr float jumpTime = 0.3f, jumpHeight = 0.5f, fallDepth = 8, fallSeconds = 0.9f;
constexpr float edgeWidth = 0.025f;  // round the figure
constexpr float cameraAbove = 1.1f, smoothing = 0.15f;

// How long a new stone stays, up to and with this score.
constexpr std::pair<int, float> fallTimes[] = {{0, 7},    {500, 6},  {1000, 5}, {2000, 4},
                                               {3000, 3}, {4000, 2}, {5000, 1}};
// For scores above the last entry, 5000.
constexpr float lastFallTime = 0.5f;
}  // namespace

// ---- The figure on the start page

void PathGod_GameManager::created() {
    const int count = int(skinBGSpriteList.size());
    // The stored number may lie beyond the pictures there are now.
    skin = std::clamp(LocalPrefs::GetInt(skinKey), 0, count - 1);
    Image_Skin->picture = withPad() || inHeadset() ? pick(skinBGSpriteList) : skinBGSpriteList[size_t(skin)];
}

void PathGod_GameManager::TopBownSkin(bool isNext) {
    const int count = int(skinBGSpriteList.size());
    // Adding count - 1 steps back without going below zero: with 8 pictures, 0 becomes 7 % 8 = 7.
    skin = (skin + (isNext ? 1 : count - 1)) % count;
    LocalPrefs::SetInt(skinKey, skin);
    Image_Skin->picture = skinBGSpriteList[size_t(skin)];
    growIn(Image_Skin->object(), 0.7f, 0.25f);
}

// ---- The path

void PathGod_GameManager::begin(int) {
    theme = size_t(randomInt(0, int(platformThemeSpriteList.size())));
    scenery->season = float(theme) / float(platformThemeSpriteList.size());
    look->picture = skinBGSpriteList[size_t(skin)];
    // Eight copies of the figure, 45 degrees apart and slightly shifted, make its outline.
    for (float turn = 0; turn < 360; turn += 45) {
        Ref<Object> part = copy(*edge, look->object());
        part->setLocalPosition(deep(turned({edgeWidth, 0}, turn)));
        part->get<Sprite>()->picture = look->picture;
    }
    // The pool and the theme must be there before DecidePath, which takes stones from the one and
    // pictures by the other.
    stones = Pool(platform);
    stones.fill(stonesInSight);
    next = start;
    for (int i = 0; i < ahead; i++) DecidePath();
    player->setPosition(start + Vec2(0, standing));
    player->setOn(true);
    jumpTo(*player, player->position(), 0.8f, 0.5f).from(Vec3(start.x, start.y + 2, 0));
    showScore(0);
    TextGameCoin->text = "0";
}

void PathGod_GameManager::moveOn(Vec2& place, bool left) const {
    place += Vec2(left ? -nextXPos : nextXPos, nextYPos);
}

PathGod_GameManager::Stone PathGod_GameManager::put(Vec2 place) {
    Ref<Object> made = stones.take(deep(place));
    made->get<Sprite>()->picture = platformThemeSpriteList[theme];
    if (IsPlayMove) growIn(*made, 0.2f, 0.3f);
    // The stone keeps the time that holds now; a later change of FallTime affects only stones laid
    // after it.
    return {made, place, FallTime};
}

// Runs of one to three stones end in a special one, where the way turns. Spikes start a branch as well, and
// the way turns four stones later.
void PathGod_GameManager::DecidePath() {
    // For four calls after the spikes, both arms grow by one stone in opposite directions. Only
    // the true arm enters path, so nextIsRight never points to the false one.
    if (isFork && forkSteps > 0) {
        forkSteps--;
        path.push_back(put(next));
        aside.push_back(put(nextAside));
        moveOn(next, isLeftSpawn);
        moveOn(nextAside, !isLeftSpawn);
        return;
    }
    isFork = false;
    if (spawnPlatformCount < 1) {
        // This stone is still laid at next, where the old direction led; the new one holds from
        // there on. A draw of 2 gives plain stones at 2 and 1 and a special one at 0.
        isLeftSpawn = !isLeftSpawn;
        spawnPlatformCount = randomInt(1, longestRun + 1);
    } else {
        spawnPlatformCount--;
    }
    place(spawnPlatformCount == 0);
}

void PathGod_GameManager::place(bool isSpecial) {
    Stone stone = put(next);
    // 0 and 1 are ornaments, 2 is spikes. The ornaments lie in pairs by theme, so theme 3 with
    // kind 1 takes number 7.
    const int kind = isSpecial ? randomInt(0, 3) : -1;
    if (kind == 0 || kind == 1) {
        Ref<Object> ornament = stone.object->find("Ornament");
        ornament->get<Sprite>()->picture = ornaments[theme * 2 + size_t(kind)];
        ornament->setOn(true);
    }
    if (kind == 2) {
        stone.hasSpikes = isFork = true;
        forkSteps = forkLength;
        // The false arm starts on the side away from the true way, and the spikes stand on that
        // side too.
        nextAside = next + Vec2(isLeftSpawn ? branchAside : -branchAside, nextYPos);
        Ref<Object> spikes = stone.object->find("Spikes");
        spikes->setLocalPosition({isLeftSpawn ? nextXPos : -nextXPos, nextYPos, 0});
        spikes->setOn(true);
    }
    // 6 and 7 out of 0 to 7, so one stone in four, and none among those laid before the first
    // jump.
    if (IsPlayMove && randomInt(0, 8) >= 6) {
        stone.hasDiamond = true;
        stone.object->find("Diamond")->setOn(true);
    }
    path.push_back(stone);
    moveOn(next, isLeftSpawn);
}

bool PathGod_GameManager::nextIsRight() const { return path.size() > 1 && path[1].place.x > path[0].place.x; }

// ---- Jumping

void PathGod_GameManager::frame() {
    if (!running() || isOver) return;
    const float seconds = frameTime();
    if (InputTool::LeftArrowDown()) RightLeftJump(false);
    if (InputTool::RightArrowDown()) RightLeftJump(true);
    if (IsPlayMove) crumble(seconds);
    follow(seconds);
}

void PathGod_GameManager::RightLeftJump(bool right) {
    // path moves on only at the landing, so a second jump in the air would be judged from the
    // wrong stone.
    if (!running() || isOver || isjump) return;
    const bool isWrong = right != nextIsRight();
    look->object().setLocalScale({right ? -1 : 1, 1, 1});
    isjump = IsPlayMove = true;
    playOnce(jumpSound);
    // One stone is added for each jump and land takes one off, so the path keeps its length.
    DecidePath();
    // The goal is reckoned from the stone left behind, so a wrong jump also has a place to come
    // down, with no stone of the path there.
    const Vec2 goal = path.front().place + Vec2(right ? nextXPos : -nextXPos, nextYPos + standing);
    jumpTo(*player, Vec3(goal, 0), jumpHeight, jumpTime).alone().then(*this, [this, isWrong] {
        if (isOver) return;
        // A wrong jump from the stone before a fork ends in the spikes; elsewhere the figure just
        // falls.
        if (isWrong) die(path.front().hasSpikes);
        else land();
    });
}

void PathGod_GameManager::land() {
    isjump = false;
    // The stone left behind goes on counting down in aside and still falls.
    aside.push_back(path.front());
    path.erase(path.begin());
    // Taken after the erase, which shifts the stones and would leave an earlier reference on the
    // wrong one.
    Stone& stone = path.front();
    // crumble does not end the game during a jump, so a stone that fell in the meantime is noticed
    // here.
    if (stone.isGone) return die(false);
    punch(*stone.object, {0, -0.1f, 0}, 0.3f, 3);
    // Clearing the mark with the reading makes a diamond count once.
    if (std::exchange(stone.hasDiamond, false)) {
        GameDiamond++;
        TextGameCoin->text = toText(GameDiamond);
        playOnce(diamondSound);
        scaleTo(*stone.object->find("Diamond"), 0, 0.2f).thenHide();
    }
    AddGameScore();
}

void PathGod_GameManager::AddGameScore() {
    showScore(++GameScore);
    FallTime = lastFallTime;
    // The first entry that reaches the score wins: 500 still gives 6 seconds, 501 gives 5.
    for (auto [until, time] : fallTimes)
        if (GameScore <= until) {
            FallTime = time;
            break;
        }
}

void PathGod_GameManager::die(bool pricked) {
    isOver = true;
    playOnce(death);
    if (pricked) {
        puff->setPosition(flat(player->position()));
        puff->setOn(true);
    }
    moveTo(*player, Axis::y, player->position().y - fallDepth, fallSeconds).ease(Ease::InQuad).thenHide();
    turnBy(*player, {0, 0, 200}, fallSeconds);
    end(GameScore);
}

void PathGod_GameManager::ended(bool) { overFigure->picture = look->picture; }

// ---- What falls, and the view

void PathGod_GameManager::crumble(float seconds) {
    for (auto* list : {&path, &aside})
        for (Stone& stone : *list) {
            // A stone already falling is passed over, so its fall and its return to the pool start
            // only once.
            if (stone.isGone || (stone.left -= seconds) > 0) continue;
            stone.isGone = true;
            moveTo(*stone.object, Axis::y, stone.place.y - fallDepth, fallSeconds).ease(Ease::InQuad);
            // Given back after the fall, or the pool could hand it out again while it is still in
            // sight.
            stones.giveBackAfter(stone.object, fallSeconds);
        }
    // Fallen stones stay in path, since its first two places decide where the figure stands and
    // must go next.
    std::erase_if(aside, [](const Stone& stone) { return stone.isGone; });
    // In the air the front stone is the one just left, and its fall does no harm.
    if (path.front().isGone && !isjump) die(false);
}

// It never sinks.
void PathGod_GameManager::follow(float seconds) {
    const Vec2 from = view->position(), goal = path.front().place + Vec2(0, cameraAbove);
    // The goal's height is never below the present one, while sideways the view follows both ways.
    const Vec2 to = smoothTowards(from, Vec2(goal.x, std::max(goal.y, from.y)), speed, smoothing, seconds);
    view->setPosition(to);
}

}  // namespace action::path_god
