#include "games/reaction/dungeon_explorer/dungeon_explorer.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/score.h"

namespace reaction::dungeon_explorer {

namespace {
constexpr const char* currentKey = "{0}CurrentLevel";
constexpr const char* unlockKey = "{0}UnlockLevel";
constexpr const char* sets[] = {"DungeonExplorer", "CatAdventure", "WondrousExpedition"};
constexpr int levelCount = 5;
constexpr float turnsWithin = 0.2f;  // units of its goal
constexpr float enemyScale = 0.6f;
constexpr float sceneryPart = 0.35f;
constexpr float cheer = 8;      // units a second, upwards
constexpr int plantEvery = 4;   // cells
constexpr int buriedEvery = 4;  // cells to the right, and as many up
constexpr float halfHeight = 0.55f;

int storedLevel(const std::string& set) {
    return std::clamp(LocalPrefs::GetInt(formatText(currentKey, set)), 0, levelCount - 1);
}
Vec2 middleOf(Cell cell) { return Vec2(cell.x, cell.y) + 0.5f; }
}  // namespace

// ---- Stars, enemies, camera

void DungeonExplorerStarManager::clear() {
    starsCollected = 0;
    for (auto& slot : starSlots) slot->picture = uncollectedStarSprite;
}

void DungeonExplorerStarManager::CollectStar(Object& star) {
    star.setOn(false);
    sparks->object().setPosition(star.position());
    sparks->play();
    if (starsCollected >= int(starSlots.size())) return;
    const Ref<Image>& slot = starSlots[size_t(starsCollected++)];
    slot->picture = collectedStarSprite;
    punchScale(slot->object(), Vec3(0.5f), 0.5f);
    if (starsCollected == int(starSlots.size())) findOne<DungeonExplorerGameManager>()->end(0, true);
}

void DungeonExplorerEnemyPatrol::frame() {
    if (!findOne<DungeonExplorerGameManager>()->running()) return;
    const Vec2 here = object().position(), goal = movingRight ? rightPoint : leftPoint, way = goal - here;
    const float left = glm::length(way), far = std::min(moveSpeed * frameTime(), left);
    if (left > 0) object().setPosition(Vec3(here + way / left * far, 0));
    object().setLocalScale({movingRight ? enemyScale : -enemyScale, enemyScale, enemyScale});
    if (left - far < turnsWithin) movingRight = !movingRight;
}

void DungeonExplorerCameraFollow::follow(float part) {
    const Vec3 goal = target->position() + offset;
    object().setPosition(mix(object().position(), goal, std::clamp(part, 0.0f, 1.0f)));
    const Vec3 here = object().position();
    scenery->setLocalPosition({-wrapped(here.x * sceneryPart, sceneryTile), 0, scenery->localPosition().z});
}
void DungeonExplorerCameraFollow::jumpThere() { follow(1); }
void DungeonExplorerCameraFollow::lateFrame() { follow(smoothSpeed * frameTime()); }

// ---- The game

void DungeonExplorerGameManager::started() {
    currentLevel = std::exchange(again, {}).value_or(storedLevel(sceneName()));
    const int unlocked = LocalPrefs::GetInt(sceneKey(unlockKey));
    LevelPanel->show(levelCount, [unlocked](int number) {
        return LevelState{.open = number - 1 <= std::max(unlocked, 0)};
    });
}

void DungeonExplorerGameManager::LoadLevel(int number) {
    currentLevel = number - 1;
    LocalPrefs::SetInt(sceneKey(currentKey), currentLevel);
    shell().choose(0);
}

void DungeonExplorerGameManager::NextLevel() {
    shell().leave(false);
    again.reset();
}

void DungeonExplorerGameManager::leaving(bool toStartPage) {
    if (!toStartPage) again = currentLevel;
}

void DungeonExplorerGameManager::begin(int) {
    levelText->text = formatText("第{0}关", currentLevel + 1);
    lay((*levels)[size_t(currentLevel)]);
}

void DungeonExplorerGameManager::lay(const Level& drawn) {
    terrain = Cave(drawn);
    if (laid) destroyNow(laid);
    laid = copy(level);
    const Place& place = places[size_t(currentLevel) % places.size()];
    wall->picture = place.wall;

    Object& map = laid->child(0);
    layGround(map);
    map.get<TileMap>()->color = place.ground;
    bury(map, place.ground);
    const auto [mine, its] = eyeColorPair();
    giveToEye(*Player, mine);
    giveToEye(map, its);

    for (Cell cell : terrain.find('*')) copy(star, deep(middleOf(cell)), Quat(1, 0, 0, 0), laid);
    for (Cell cell : terrain.find('l'))
        copy(checkpoint, deep(middleOf(cell) - Vec2(0, 0.5f)), Quat(1, 0, 0, 0), laid)->name = "Checkpoint";
    letPatrol(walker, 'w');
    letPatrol(flyer, 'f');

    stars->clear();
    Player->setOn(true);
    Player->get<DungeonExplorerPlayerHealth>()->appear(middleOf(terrain.find('s').at(0)) +
                                                       Vec2(0, halfHeight - 0.5f));
    camera->target->setPosition(Player->position());
    camera->jumpThere();
}

// Each square shows on which sides it is open.
void DungeonExplorerGameManager::layGround(Object& map) {
    constexpr char firstSign = 'A';
    constexpr Cell sides[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    TileMap& tiles = *map.get<TileMap>();
    for (size_t i = 0; i < ground.size(); i++)
        tiles.tiles.push_back({.sign = std::string(1, char(firstSign + i)), .picture = ground[i]});
    tiles.rows = terrain.rows;
    const int height = int(tiles.rows.size());
    for (int y = 0; y < height; y++)
        for (int x = 0; x < int(tiles.rows[0].size()); x++) {
            char& sign = tiles.rows[size_t(height - 1 - y)][size_t(x)];
            const Cell cell{x, y};
            if (terrain.open(cell)) {
                sign = ' ';
                if (terrain.stands(cell) && randomInt(0, plantEvery) == 0) {
                    Ref<Object> one = copy(plant, Vec3(x + 0.5f, y, 0), Quat(1, 0, 0, 0), Ref<Object>(map));
                    one->get<Sprite>()->picture = pick(plants);
                    one->get<Sprite>()->flipX = randomChance(0.5f);
                }
                continue;
            }
            int open = 0;
            for (int side = 0; side < 4; side++)
                if (terrain.open(cell + sides[side])) open |= 1 << side;
            sign = char(firstSign + open);
        }
}

// In each second row they lie between those of the row below.
void DungeonExplorerGameManager::bury(Object& map, Color colour) {
    if (buried.empty()) return;
    const int height = int(terrain.rows.size()), width = int(terrain.rows[0].size());
    for (int y = 1, row = 0; y < height; y += buriedEvery - 1, row++)
        for (int x = 1 + row % 2 * buriedEvery / 2, i = row * 3; x < width; x += buriedEvery, i++) {
            bool deepDown = true;
            for (int side = 0; side < 9; side++)
                deepDown &= !terrain.open({x + side % 3 - 1, y + side / 3 - 1});
            if (!deepDown) continue;
            Ref<Object> one = copy(find, Vec3(x + 0.5f, y + 0.5f, 0), Quat(1, 0, 0, 0), Ref<Object>(map));
            one->get<Sprite>()->picture = buried[size_t(i) % buried.size()];
            one->get<Sprite>()->color = colour;
        }
}

// Two signs make one that goes to and fro between them.
void DungeonExplorerGameManager::letPatrol(const Ref<Object>& source, char sign) {
    const std::vector<Cell> ends = terrain.find(sign);
    for (size_t i = 0; i + 1 < ends.size(); i += 2) {
        Ref<Object> one = copy(source, deep(middleOf(ends[i + 1])), Quat(1, 0, 0, 0), laid);
        auto patrol = one->get<DungeonExplorerEnemyPatrol>();
        patrol->leftPoint = middleOf(ends[i]);
        patrol->rightPoint = middleOf(ends[i + 1]);
        patrol->movingRight = false;
    }
}

// A level that is won opens the next one, also in the game's other sets if they stand there.
void DungeonExplorerGameManager::ended(bool) {
    Player->get<Body>()->velocity = {0, cheer};
    for (const char* set : sets) {
        const std::string unlock = formatText(unlockKey, set);
        const int reached = set == sceneName() ? currentLevel : storedLevel(set);
        if (reached >= LocalPrefs::GetInt(unlock)) LocalPrefs::SetInt(unlock, reached + 1);
    }
    LocalPrefs::SetInt(sceneKey(currentKey), (currentLevel + 1) % levelCount);
}

}  // namespace reaction::dungeon_explorer
