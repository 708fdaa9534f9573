/*
 * Runs the snake as a list of cells, the head first, with a parallel list of segment objects that
 * slide after it. A timer routine and the player's presses both end in the same step, which either
 * ends the round or moves the body and perhaps eats. Eating adds a segment and then looks for a
 * new fruit cell; when there is none, the round ends too. The two lists must keep the same length
 * and order, because segment i is always sent to cell i.
 */
#include "games/reaction/greedy_snake/greedy_snake.h"

#include "core/tools/input_tool.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/holds.h"
#include "games/kit/pops.h"

namespace reaction::greedy_snake {

namespace {
constexpr float cellSize = 30;
const CellLayout board{{18, 18}, Vec2(cellSize), Vec2(-cellSize / 2)};  // as the snake's object sees it
constexpr CellBounds fruitful{17, 17};                                  // none grows along two of the edges
// This and the angles are indexed by way - up, so both must follow the order of Way: left is 3,
// which gives entry 2, {-1, 0} and 180 degrees.
constexpr Cell steps[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
constexpr float angles[] = {90, -90, 180, 0};  // of a head that is drawn looking right
constexpr float stepTimes[] = {1, 0.75f, 0.5f};
constexpr float glideTime = 0.18f;
constexpr int crumbCount = 14;

Cell stepOf(int way) { return steps[way - up]; }
bool areOpposite(int one, int other) { return stepOf(one) + stepOf(other) == Cell{}; }
}  // namespace

void GreedyBattle::created() {
    const auto [snake, fruit] = eyeColorPair();
    SheColor = snake;
    ShuiColor = fruit;
}

void GreedyBattle::begin(int level) {
    // Levels beyond the table use its last entry: level 5 becomes 2, with 3 points for each fruit
    // and half a second for each step.
    const int hardness = std::clamp(level, 0, int(std::size(stepTimes)) - 1);
    pointsEach = hardness + 1;
    stepTime = stepTimes[hardness];
    snake = copy(*SheNewRes, SheParent);
    for (auto& segment : snake->children()) {
        cells.push_back(board.nearest(Vec2(segment->localPosition())));
        segments.push_back(segment);
        segment->get<Image>()->color = SheColor;
    }
    // Each one goes before those already moved, so A, B, C end up as C, B, A. It needs its own
    // loop, as the one above relies on the children's order.
    for (auto& segment : segments) segment->setFirst();  // the head lies on top
    giveToEye(ImgGuoZi->object(), ShuiColor);
    giveToEye(crumbs->object(), ShuiColor);
    GuoZi_RandomPosition();
    round.add(She_Move());
}

// ---- Moving

Routine GreedyBattle::She_Move() {
    for (;;) {
        // A press steps on its own and doesn't restart this wait, so a timed step can follow
        // closely after it.
        if (running()) Move_1();
        co_await seconds(stepTime);
    }
}

void GreedyBattle::Move_1() {
    playOnce(SoundList.front());
    const Cell head = cells.front() + stepOf(way);
    // Checked before the cells change, so GameOver() still finds the head in its last good cell.
    if (isBlocked(head)) return GameOver(head);
    // Going left, (5,5) (6,5) (7,5) becomes (4,5) (5,5) (6,5): a new head, and the last cell is
    // dropped.
    cells.insert(cells.begin(), head);
    cells.pop_back();
    for (size_t i = 0; i < segments.size(); i++)
        slideTo(*segments[i], board.place(cells[i]), glideTime).ease(Ease::OutQuad).alone();
    if (head == fruitCell) eat();
}

// The last segment makes room.
bool GreedyBattle::isBlocked(Cell cell) const {
    // After a meal the last cell is listed twice. Only one entry is left out here, so that cell
    // still blocks, and rightly, since the tail stays there for one step.
    return !board.board.contains(cell) || std::find(cells.begin(), cells.end() - 1, cell) != cells.end() - 1;
}

void GreedyBattle::OnClick_BtnFangXiang(int pressed) {
    if (!running() || areOpposite(pressed, way)) return;
    way = Way(pressed);
    segments.front()->setLocalAngles({0, 0, angles[way - up]});
    Move_1();
}

void GreedyBattle::frame() {
    if (!running()) return;
    if (InputTool::UpArrowDown()) OnClick_BtnFangXiang(up);
    if (InputTool::DownArrowDown()) OnClick_BtnFangXiang(down);
    if (InputTool::LeftArrowDown()) OnClick_BtnFangXiang(left);
    if (InputTool::RightArrowDown()) OnClick_BtnFangXiang(right);
}

// ---- Fruit

void GreedyBattle::eat() {
    points += pointsEach;
    showScore(points);
    playOnce(SoundList[size_t(randomInt(1, int(SoundList.size())))]);
    // Has to come before GuoZi_RandomPosition(), which moves the fruit away.
    crumbs->object().setLocalPosition(ImgGuoZi->object().localPosition());
    crumbs->emit(crumbCount);
    for (size_t i = 0; i < segments.size(); i++)  // it can be seen going down
        punchScale(*segments[i], Vec3(0.3f), 0.3f, 1).delay(float(i) * 0.05f);
    She_ADD();
    if (!GuoZi_RandomPosition()) end(points);
}

// It stays with the last one until the next step.
void GreedyBattle::She_ADD() {
    // A, B, C becomes A, B, C, C, and the next step to N makes it N, A, B, C. So the snake grows
    // without needing a free cell.
    cells.push_back(cells.back());
    segments.push_back(copy(*SheResGm, snake));
    Object& segment = *segments.back();
    segment.setFirst();
    segment.rectangle()->setAnchoredPosition(board.place(cells.back()));
    segment.get<Image>()->color = SheColor;
}

bool GreedyBattle::GuoZi_RandomPosition() {
    std::vector<Cell> free = fruitful.cells();
    std::erase_if(free, [this](Cell cell) { return holds(cells, cell); });
    if (free.empty()) return false;
    fruitCell = pick(free);
    ImgGuoZi->picture = pick(SkinList);
    // Cells are placed relative to the snake's object, so its own position is added for the fruit.
    ImgGuoZi->object().setLocalPosition(snake->localPosition() + Vec3(board.place(fruitCell), 0));
    growIn(ImgGuoZi->object(), 0.2f, 0.3f);
    return true;
}

// ---- The end

void GreedyBattle::GameOver(Cell hit) {
    playOnce(bump);
    Object& head = *segments.front();
    // A distance here, not the member of the same name. The head goes half of it, 15 of the 30
    // units, towards what it hit.
    const Vec2 way = board.place(hit) - board.place(cells.front());
    slideTo(head, board.place(cells.front()) + way * 0.5f, 0.12f).alone().ease(Ease::OutBack);
    for (auto& segment : segments) shakeTurn(*segment, 0.5f, {0, 0, 25});
    end(points);
}

}  // namespace reaction::greedy_snake
