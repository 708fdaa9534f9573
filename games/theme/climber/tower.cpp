/*
 * Fills a column from five pools and lengthens it on request. Tiles alone advance currentY; coins
 * and enemies are hung at the height it has reached, while items are set on tiles already in use.
 * That is why both build() and grow() lay tiles before anything else.
 */
#include "games/theme/climber/tower.h"

#include "engine/base/random.h"

namespace theme::climber {

namespace {
using enum Scribblehop_ObjectType;

constexpr float tileReach = 5.5f, pieceReach = 4.5f;  // from the middle
constexpr float itemsAbove = 5, itemOverTile = 0.6f;
constexpr int itemKinds = 2, enemyKinds = 4;
}  // namespace

void Tower::build() {
    const std::pair<Scribblehop_ObjectType, Ref<Object>> sources[] = {
        {Tile, tile}, {Item, item}, {Coin, coin}, {Enemy, enemy}, {Bullet, bullet}};
    for (auto& [type, source] : sources) {
        pool(type) =
            Pool(source, object(),
                 {.pick = Pool::Pick::longestFree, .empty = Pool::Empty::giveNothing, .cloneNames = false});
        pool(type).fill(initialSize);
    }
    for (int i = 0; i < initialSize; i++) GenerateTile(true);
    for (int i = 0; i < initialSize; i++) GenerateItem();
    for (int i = 0; i < initialSize; i++) GenerateCoin();
    for (int i = 0; i < initialSize; i++) GenerateEnemy();
}

void Tower::grow() {
    // This has to come first: it raises currentY, so that an enemy or coin added in the same call
    // hangs above the new tile.
    GenerateTile(false);
    GenerateItem();
    GenerateEnemy();
    GenerateCoin();
}

void Tower::shoot(Vec3 from) { pool(Bullet).take(from); }

Vec3 Tower::placeOnTop(float reach) const { return {randomFloat(-reach, reach), currentY, 0}; }

void Tower::GenerateTile(bool isInit) {
    pool(Tile).take([&](Object& made) {
        const TileKind kind = Advance.drawKind(isInit);
        const TileSetting& setting = Advance.of(kind);
        made.setPosition(placeOnTop(tileReach));
        made.get<Scribblehop_Tile>()->setUp(kind, setting);
        // The gap is added after placing, so the first tile lies at height 0 and the second
        // between its predecessor's minHeight and maxHeight above it.
        currentY += randomFloat(setting.minHeight, setting.maxHeight);
    });
}

void Tower::GenerateItem() {
    if (!randomChance(Advance.itemProbabillity)) return;
    std::vector<Ref<Object>> stands = pool(Tile).inUse();
    // Tiles of the kinds listed after spring, and those at height 5 or lower, carry no items. If
    // none remain, no item is made.
    std::erase_if(stands, [](const Ref<Object>& one) {
        return one->get<Scribblehop_Tile>()->tileType > TileKind::spring || one->position().y <= itemsAbove;
    });
    if (stands.empty()) return;
    pool(Item).take([&](Object& made) {
        made.setPosition(pick(stands)->position() + Vec3(0, itemOverTile, 0));
        // The upper bound is excluded, so the kinds are 0 and 1.
        made.get<Scribblehop_PowerUp>()->setUp(randomInt(0, itemKinds));
    });
}

void Tower::GenerateCoin() {
    if (randomChance(Advance.coinProbabillity)) pool(Coin).take(placeOnTop(pieceReach));
}

void Tower::GenerateEnemy() {
    if (!randomChance(Advance.enemyProbabillity)) return;
    pool(Enemy).take([&](Object& made) {
        made.setPosition(placeOnTop(pieceReach));
        made.get<Scribblehop_Enemy>()->setUp(randomInt(0, enemyKinds));
    });
}

}  // namespace theme::climber
