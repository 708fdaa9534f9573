/*
 * Watches how long no dot has been eaten and, when that takes too long, shows the next step of a
 * route to one. Each frame it updates the count and the timer, decides whether to help, and then
 * searches from the fish's cell and shows or hides the hand and sign. begin() must hand over the
 * maze and the fish before the first frame of play.
 */
#include "games/reaction/maze_eater/guide.h"

#include "engine/base/heading.h"
#include "engine/world/time.h"
#include "games/reaction/maze_eater/maze_eater.h"

namespace reaction::maze_eater {

namespace {
constexpr size_t dotsToLearn = 10;
constexpr float helpsAtStart = 1.2f, helpsAfter = 3;  // seconds without a dot
constexpr float keepsAway = 1.7f;                     // units from an animal, now and soon
constexpr float foresight = 0.7f;                     // seconds
constexpr float signAway = 1.1f;
}  // namespace

void Guide::begin(const Ref<EaterMaze>& newMaze, const Ref<Object>& newFish) {
    maze = newMaze;
    fish = newFish;
    dots = maze->dots().size();
    // Starts the timer at 1.8, so the first help comes after 1.2 seconds instead of 3.
    sinceDot = helpsAfter - helpsAtStart;
}

void Guide::hide() {
    hand->hide();
    sign->setOn(false);
}

void Guide::frame() {
    if (!findOne<ScrGameManager>()->running()) return;
    const size_t left = maze->dots().size();
    sinceDot = left < dots ? 0 : sinceDot + frameTime();
    dots = left;
    // Help that starts with 40 dots left goes on until 30 are left; with 10 or fewer it goes on to
    // the last. This must come before helps changes, as it marks the moment when help starts.
    if (!helps && sinceDot > helpsAfter) learntAt = std::max(dots, dotsToLearn) - dotsToLearn;
    helps = sinceDot > helpsAfter || (helps && dots > learntAt);
    const std::optional<Cell> way = helps ? wayOn() : std::nullopt;
    if (way) show(*way);
    else hide();
}

// The next step to the nearest dot. Of two equal ones, that which lies ahead.
std::optional<Cell> Guide::wayOn() const {
    const CellLayout layout = maze->layout();
    const Vec2 place = flat(fish->position());
    const Cell here = layout.nearest(place);
    const std::vector<Ref<Object>> all = maze->dots();
    const auto animals = findAll<ScrGhost>();
    const auto isFree = [&](Cell cell) {
        return !maze->isWall(cell.x, cell.y) &&
               std::ranges::none_of(animals, [&](const Ref<ScrGhost>& animal) {
                   const auto away = [&](Vec2 from) {
                       return std::min(glm::distance(flat(animal->object().position()), from),
                                       glm::distance(animal->placeIn(foresight), from));
                   };
                   const float near = away(layout.place(cell));
                   // A cell near an animal is barred only if it is nearer to it than the fish is
                   // now, so ways of escape stay open. With the animal 1.5 from the cell, a fish 2
                   // away is held back and one 1 away may go there.
                   return near < keepsAway && near < away(place);
               });
    };
    // The direction shown last is tried first, which settles ties in its favour.
    std::vector<Cell> steps{shown};
    for (Cell step : fourSides)
        if (step != shown) steps.push_back(step);
    const CellSearch search = searchCells(layout.board, {here}, isFree, CellSteps(steps, steps));
    const auto goal = std::ranges::find_if(search.reached, [&](Cell cell) {
        return cell != here && std::ranges::any_of(all, [&](const Ref<Object>& dot) {
                   return layout.nearest(flat(dot->position())) == cell;
               });
    });
    if (goal == search.reached.end()) return {};
    // Entry 0 of the way is the fish's own cell. That cell is no goal above, so there is an entry
    // 1.
    return search.wayTo(*goal, CellSteps(steps, steps)).at(1) - here;
}

void Guide::show(Cell way) {
    // Rows count downwards but the world's y grows upwards: a step of (0, -1) points the sign up
    // and picks button 2.
    const Vec2 direction(way.x, -way.y);
    sign->setOn(true);
    sign->setPosition(fish->position() + deep(direction * signAway));
    sign->setAngles({0, 0, angleOf(direction)});
    // The sign has to follow the fish in each frame, but the hand starts anew only when the
    // direction changes or it was hidden.
    if (way == shown && hand->object().on()) return;
    shown = way;
    hand->pressTime = 100;
    hand->tap(*buttons.at(way.x < 0 ? 0 : way.x > 0 ? 1 : way.y < 0 ? 2 : 3));
}

}  // namespace reaction::maze_eater
