/*
 * Lays out the ground and shows what the child may do on each cell. LoadMap measures the map from
 * the camera, copies a cell for each place, lets it put down its item, and then lays the road and
 * places start and nest. After that the cells act for themselves: a tap goes to the game's
 * HandleGrid, and ShowGrid, HideGrid and ShowCantBuild change what is seen. The two menus belong
 * to the game and are shared, so they are moved to the cell that needs them.
 */
#include "games/action/chicken_defence/map.h"

#include "engine/draw/camera.h"
#include "games/action/chicken_defence/towers.h"

namespace action::chicken_defence {

namespace {
constexpr float welcomeFade = 3, cantBuildFade = 2;  // seconds
constexpr float itemDepth = 3;                       // nearer than the cells, whose taps it takes
constexpr float buttonApart = 1.25f;                 // above and below a tower
constexpr float buttonWidth = 1.5f;
constexpr float boardWidth = 0.555f, cornerSize = 1.08f;
constexpr float pointsRoom = 1.8f;  // beside the nest, for what it still holds out
}  // namespace

// ---- A cell

void PeotectChickenGridPoint::UpdateGrid() {
    levelUpSignalGo->setOn(false);
    look->object().setOn(gridState.canBuild);
    look->picture = startSprite;
    if (gridState.canBuild) fade(0.2f, welcomeFade);
    if (!gridState.hasItem) return;
    const PeotectChickenMapMaker& map = *game().mapMaker;
    const int kind = gridState.itemID;
    // An item's picture may cover several cells, and this moves its middle from the cell it is
    // stored at. Kinds 1 and 2 go half a cell right and down, so one stored at (2, 5) is centred
    // on the corner shared with (3, 4). Kinds 3 and 4 go right only, later ones stay.
    const Vec2 by(kind <= 4 ? map.gridWidth / 2 : 0, kind < 3 ? -map.gridHeight / 2 : 0);
    game()
        .GetObjectResource("Item" + std::to_string(kind), object().position() + deep(by, -itemDepth))
        ->get<PeotectChickenItem>()
        ->lieOn(*this);
}

void PeotectChickenGridPoint::fade(float to, float seconds) {
    // An earlier fade must be over first, or its last step would switch off the picture that is
    // shown now.
    fading.end();
    look->color = Color::white;
    fading.add(change(*look, look->color, Color(1, 1, 1, to), seconds).then(*this, [this] {
        look->object().setOn(false);
    }));
}

void PeotectChickenGridPoint::pointerClick(const Pointer&) {
    // Asks for running() and not isPause(), so cells can be chosen during the countdown already.
    if (game().running()) game().HandleGrid(*this);
}

void PeotectChickenGridPoint::frame() {
    // Without a tower the signal is left as it is, so HideGrid has to turn it off. With one it
    // follows the coins in every frame, up to level 2, as level 3 is the highest.
    if (!tower) return;
    const int price = tower->get<PeotectChickenTowerPersonalProperty>()->upLevelPrice();
    levelUpSignalGo->setOn(tower->towerLevel <= 2 && game().coin >= price);
}

void PeotectChickenGridPoint::ShowGrid() {
    if (tower) {
        game().handleTowerCanvasGo->setPosition(flat(object().position()));
        CorrectHandleTowerCanvasGoPosition();
        game().handleTowerCanvasGo->setOn(true);
        tower->attackRangeSr->setOn(true);
        return;
    }
    fading.end();
    look->picture = gridSprite;
    look->color = Color::white;
    look->object().setOn(true);
    Object& list = *game().towerListGo;
    // How far the middle of the list may be from the middle of the map. With a map 12 wide and
    // three buttons it is (12 - 4.5) / 2 = 3.75. A list wider than the map gives 0 and stays in
    // the middle; a negative room would break std::clamp, which needs its lower bound first.
    const float room = std::max(game().mapMaker->mapWidth - buttonWidth * float(list.childCount()), 0.0f) / 2;
    const Vec2 place = flat(object().position()) + CorrectTowerListGoPosition();
    list.setPosition(Vec2(std::clamp(place.x, -room, room), place.y));
    list.setOn(true);
}

void PeotectChickenGridPoint::HideGrid() {
    if (tower) tower->attackRangeSr->setOn(false);
    game().handleTowerCanvasGo->setOn(false);
    game().towerListGo->setOn(false);
    look->object().setOn(false);
    levelUpSignalGo->setOn(false);
}

void PeotectChickenGridPoint::ShowCantBuild() {
    look->picture = cantBuildSprite;
    look->object().setOn(true);
    fade(0, cantBuildFade);
}

Vec2 PeotectChickenGridPoint::CorrectTowerListGoPosition() const {
    const PeotectChickenMapMaker& map = *game().mapMaker;
    return {x <= 3 ? map.gridWidth : x >= 8 ? -map.gridWidth : 0, y <= 3 ? map.gridHeight : -map.gridHeight};
}

void PeotectChickenGridPoint::CorrectHandleTowerCanvasGoPosition() const {
    const Ref<Object> up = game().handleTowerCanvasGo->find("Btn_UpLevel"),
                      sell = game().handleTowerCanvasGo->find("Btn_SellTower");
    // The button that would leave the map above or below goes beside the tower instead. No row is
    // both 0 and at least 6, so the two buttons never share a place.
    const Vec3 aside(x == 0 ? buttonWidth : -buttonWidth, 0, 0);
    up->setLocalPosition(y >= 6 ? aside : Vec3(0, buttonApart, 0));
    sell->setLocalPosition(y == 0 ? aside : Vec3(0, -buttonApart, 0));
}

// ---- The map

void PeotectChickenMapMaker::CalculateSize() {
    mapHeight = mainCamera()->halfSize().y * 2;
    // The map keeps 4 : 3 whatever the width of the screen. With a height of 9 it is 12 wide, and
    // a cell is 1 by 1.125.
    mapWidth = mapHeight * 4 / 3;
    gridWidth = mapWidth / xColumn;
    gridHeight = mapHeight / yRow;
}

Vec2 PeotectChickenMapMaker::CorretPostion(Vec2 cell) const {
    // The middle of a cell, with the map centred on the origin: (0, 0) is half a cell in from the
    // lower left corner. The sizes must be calculated before.
    return (cell + 0.5f) * Vec2(gridWidth, gridHeight) - Vec2(mapWidth, mapHeight) / 2.0f;
}

void PeotectChickenMapMaker::LoadMap(const PeotectChickenStage& stage) {
    CalculateSize();
    for (int x = 0; x < xColumn; x++)
        for (int y = 0; y < yRow; y++) {
            Ref<PeotectChickenGridPoint> cell =
                copy(Grid, deep(CorretPostion({x, y}), 0), Quat(1, 0, 0, 0), object())
                    ->get<PeotectChickenGridPoint>();
            cell->x = x, cell->y = y;
            cell->gridState = stage.cell(x, y);
            // Needs the position, the state and the cell sizes, since an item is placed from them.
            cell->UpdateGrid();
            gridPoints.push_back(cell);
        }
    for (Vec2 corner : stage.monsterPath) monsterPathPos.push_back(CorretPostion(corner));
    layRoad();
    startPoint->setPosition(monsterPathPos.front());
    Carrot->setPosition(monsterPathPos.back());
    // Near the right edge the points would not fit, so they change to the other side of the nest.
    if (monsterPathPos.back().x > mapWidth / 2 - pointsRoom) {
        Object& points = Carrot->get<PeotectChickenCarrot>()->hpText->object();
        points.setLocalPosition(points.localPosition() * Vec3(-1, 1, 1));
    }
}

// A plate where it turns, and boards between, across the way.
void PeotectChickenMapMaker::layRoad() const {
    for (size_t i = 0; i < monsterPathPos.size(); i++) {
        const Vec2 to = monsterPathPos[i];
        copy(corner, deep(to, 0), Quat(1, 0, 0, 0), object());
        if (i == 0) continue;
        const Vec2 from = monsterPathPos[i - 1], way = glm::normalize(to - from);
        // Half a plate is taken off at each end. Corners 3.3 apart leave 2.22, which is 4 boards,
        // with their middles from 0.8175 to 2.4825. Two corners in a row must differ, or the way
        // has no direction.
        const float length = glm::distance(from, to) - cornerSize;
        const int boards = int(std::lround(length / boardWidth));
        for (int n = 0; n < boards; n++) {
            const float at = (cornerSize + length * (2 * float(n) + 1) / float(boards)) / 2;
            // The exact comparison with 0 works because corners in one column get the same x from
            // CorretPostion.
            copy(plank, deep(from + way * at, 0), turnFromAngles({0, 0, way.x == 0 ? 90.0f : 0.0f}),
                 object());
        }
    }
}

}  // namespace action::chicken_defence
