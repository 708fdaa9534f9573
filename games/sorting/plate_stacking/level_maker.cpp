/*
 * Designs each level by drawing many random ones and keeping the cheapest. makeLevel() picks
 * layout and colours by index, stacksOf() turns the layout into places, fill() puts plates there,
 * and opensWithAMove() turns down a start without a move. Trial plays a candidate through at
 * random, and its moves, deals and height give the time limit and the cost. One Random seeded with
 * the index serves all of it, so one more random call anywhere changes the levels.
 */
#include "games/sorting/plate_stacking/level_maker.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "games/kit/list_text.h"

namespace sorting::plate_stacking {
namespace {
constexpr int candidates = 400, trialsEach = 12;
constexpr int mostDeals = 40;  // in one trial
constexpr int mostColors = 8;
constexpr float costOfAMove = 0.05f;  // as against a unit of height, or a deal
constexpr float firstSecondsPerMove = 8, lastSecondsPerMove = 4.5f, secondsToLookAround = 40;

// Seen from above in half cells, the back row first. A digit is so many stacks on top of each other, ^ is one
// that stands on the covers around it. What is tall stands behind, where it hides nothing. Smallest first.
const std::vector<std::string> layouts = {
    "1  1  1",
    "1  1|||1  1",
    "1 1 1|| 1 1",
    " 1 2 1||1 1 1 1",
    "1 1 1 1||1 1 1 1",
    "2 1 1 2|| 1 1 1",
    "  1 1|   ^|1 1 1 1||  1 1",
    " 1 1 1||1 1 1 1|| 1 1 1",
    "2 2 2 2||1 1 1 1",
    "1 1   1 1| ^     ^|1 1   1 1||   1 1",
    "  2 2||1 1 1 1||1 1 1 1",
    "1 1 1 1| ^ ^ ^|1 1 1 1|| 1 1 1",
    "2 1 2 1 2|| 1 1 1 1||  1 1 1",
    "1 2 3 2 1||1 1 1 1 1",
    " 2 2 2||1 1 1 1 1||1 1 1 1 1",
    "1 1 2 1 1| ^     ^|1 1 1 1 1|| 1 1 1 1",
    "2 2   2 2||1 1 1 1 1|| 1 1 1 1",
    "  2 2 2||2 1 1 1 2||1 1 1 1 1",
    "1 1 1 1 1| ^ ^ ^ ^|1 1 1 1 1||1 1 1 1 1",
    "3 2 1 2 3||1 1 1 1 1|| 1 1 1 1",
    " 2 2 2 2 2||1 1 1 1 1 1||  1 1 1 1",
    "2 1 1 1 1 2|   ^ ^ ^|1 1 1 1 1 1||  1 1 1 1",
    " 2 3 3 2||1 2 2 2 1||1 1 1 1 1",
    "2 2 2 2 2 2||1 1 1 1 1 1|| 1 1 1 1 1",
    "1 1 3 3 1 1| ^       ^|1 1 2 2 1 1|| 1 1 1 1 1",
    " 2 3 3 3 2||1 1 2 2 1 1|| 1 1 1 1 1",
};

// The first three of each are far apart for any eye; no two of one are easily mistaken.
const std::vector<std::string> palettes = {"RBYGVKPC", "ODGPCKYN", "FCYDGNSO", "VGORBMKY", "YUMRBNPG"};

// Each sign is a half cell to the right, so "1 1" puts stacks at x 0 and 2. A | goes back to x 0
// and one half cell down in z, so || sets the next row a whole cell apart.
std::vector<StackPlan> stacksOf(const std::string& layout) {
    std::vector<StackPlan> stacks;
    Vec3 at(0);
    for (char sign : layout) {
        if (sign == '^') stacks.push_back({at + Vec3(0, 1, 0)});
        if (std::isdigit(sign))
            for (int storey = 0; storey < sign - '0'; storey++) stacks.push_back({at + Vec3(0, storey, 0)});
        at = sign == '|' ? Vec3(0, 0, at.z - 1) : at + Vec3(1, 0, 0);
    }
    return stacks;
}

// A stack is two half cells wide, so two of them overlap when less than 2 apart both ways. One at
// (3, 1, -1) rests on (2, 0, 0), but not on (5, 0, 0).
bool bears(Vec3 lower, Vec3 upper) {
    const Vec3 way = upper - lower;
    return way.y == 1 && std::abs(way.x) < 2 && std::abs(way.z) < 2;
}

// A level as a child plays it who takes any move there is.
class Trial {
public:
    int moves = 0, deals = 0;
    float tallest = 0;

    Trial(const std::vector<StackPlan>& plans, Random& random) : random(random) {
        for (const StackPlan& plan : plans) {
            stacks.push_back({plan.at});
            for (char sign : plan.plates) stacks.back().plates.push_back(colorOfSign(sign));
        }
        // deal() relies on this order: the last locked stack is the lowest.
        std::ranges::stable_sort(stacks, std::greater(), [](const Stack& stack) { return stack.at.y; });
        // settle() runs before each step because move() and deal() leave empty stacks behind, and
        // move() calls back() on every open one.
        for (settle(); !stacks.empty() && deals < mostDeals; settle())
            if (!move()) deal();
    }

private:
    struct Stack {
        Vec3 at;
        Colors plates{};  // from the bottom up
        bool open = false;
    };

    void settle() {
        // Empty stacks go first, so that they no longer cover those below. After that `open` is
        // only ever added to, which keeps a stack that deal() opened by force open.
        std::erase_if(stacks, [](const Stack& stack) { return stack.plates.empty(); });
        for (Stack& stack : stacks) {
            stack.open |=
                std::ranges::none_of(stacks, [&](const Stack& other) { return bears(stack.at, other.at); });
            tallest = std::max(tallest, stack.at.y * storeyHeight + float(stack.plates.size()) * tileSize);
        }
    }

    // From the bottom up, R, B, B gives 2. An empty stack gives 0, since the test that calls
    // back() never runs.
    static int runOf(const Colors& plates) {
        auto other =
            std::find_if(plates.rbegin(), plates.rend(), [&](auto one) { return one != plates.back(); });
        return int(other - plates.rbegin());
    }

    static void clearTop(Colors& plates) {
        if (runOf(plates) >= MaxItemCount) plates.resize(plates.size() - MaxItemCount);
    }

    bool move() {
        std::vector<std::pair<Stack*, Stack*>> possible;
        for (Stack& from : stacks)
            for (Stack& to : stacks)
                if (&from != &to && from.open && to.open && from.plates.back() == to.plates.back())
                    possible.emplace_back(&from, &to);
        if (possible.empty()) return false;
        auto [from, to] = pick(possible, random);
        for (int left = runOf(from->plates); left > 0; left--) {
            to->plates.push_back(from->plates.back());
            from->plates.pop_back();
        }
        clearTop(to->plates);
        moves++;
        return true;
    }

    // Gathers the plates of all open stacks and deals them over as many stacks as
    // stacksToDealOver() says. Those left out stay empty and vanish in the next settle().
    void deal() {
        std::vector<Stack*> playable, locked;
        Colors pool;
        for (Stack& stack : stacks) {
            (stack.open ? playable : locked).push_back(&stack);
            if (stack.open) std::ranges::copy(std::exchange(stack.plates, {}), std::back_inserter(pool));
        }
        playable.resize(stacksToDealOver(int(playable.size()), int(pool.size()), deals));
        if (!enoughToClear(pool) && locked.size() == 1) locked[0]->open = true;
        // playable[0] is empty by now, so the swap gives it the locked stack's plates as a base
        // and leaves the locked one empty. The dealt plates come on top.
        if (!enoughToClear(pool) && locked.size() > 1) std::swap(playable[0]->plates, locked.back()->plates);
        size_t turn = 0;
        // Plates go round one by one: with three stacks the fourth lands on the first again. deals
        // rises only after its old value is passed on, the same one that stacksToDealOver() got.
        for (int i : dealingOrder(pool, deals++))
            playable[turn++ % playable.size()]->plates.push_back(pool[i]);
        // A single stack has no partner to move to, so a full run on it has to be cleared here.
        if (playable.size() == 1) clearTop(playable[0]->plates);
    }

    Random& random;
    std::vector<Stack> stacks;  // the highest first
};

// Tens of each colour in short runs, spread over the stacks. False when they don't fit.
bool fill(std::vector<StackPlan>& stacks, const std::string& colors, int tens, int longestRun,
          Random& random) {
    // Each round cuts MaxItemCount plates of one colour, so every colour's total is a multiple of
    // that and can be cleared completely.
    std::vector<std::string> runs;
    for (int ten = 0; ten < tens; ten++)
        for (int left = MaxItemCount; left > 0; left -= int(runs.back().size())) {
            int length = std::min(randomInt(longestRun / 2, longestRun + 1, random), left);
            // With 6 left a run of 5 shrinks to 4; with 3 left a run of 2 grows to 3, since
            // shrinking it would itself make a single plate.
            if (left - length == 1) length += length > 2 ? -1 : 1;  // a single plate is hard to see
            runs.emplace_back(length, colors[ten % colors.size()]);
        }
    for (const std::string& run : shuffled(runs, random)) {
        // The lowest stack with another colour on top takes the run, so runs don't merge and
        // heights stay even. Nothing is taken back: when a run finds no place, the draft fails and
        // makeLevel() draws again.
        StackPlan* lowest = nullptr;
        for (StackPlan& stack : stacks)
            if (!stack.plates.ends_with(run[0]) && (!lowest || stack.plates.size() < lowest->plates.size()))
                lowest = &stack;
        if (!lowest || lowest->plates.size() + run.size() > MaxItemCount) return false;
        lowest->plates += run;
    }
    return std::ranges::none_of(stacks, [](const StackPlan& stack) { return stack.plates.empty(); });
}

std::vector<StackPlan> openAtFirst(const std::vector<StackPlan>& stacks) {
    std::vector<StackPlan> open;
    for (const StackPlan& stack : stacks)
        if (std::ranges::none_of(stacks, [&](const StackPlan& other) { return bears(stack.at, other.at); }))
            open.push_back(stack);
    return open;
}

bool opensWithAMove(const std::vector<StackPlan>& stacks) {
    Colors tops;
    for (const StackPlan& stack : openAtFirst(stacks)) tops.push_back(colorOfSign(stack.plates.back()));
    return !noMoveLeft(tops);
}
}  // namespace

LevelPlan makeLevel(int index) {
    if (index == 0)  // two moves, and no way to go wrong
        return {.Time = 90,
                .tallest = 2,
                .stacks = {{{0, 0, 0}, "BBBBBRRRRR"}, {{3, 0, 0}, "RRRRR"}, {{6, 0, 0}, "BBBBB"}}};

    Random random(index);
    // The root makes the early levels grow fast: index 30 of 119 is already at 0.5.
    const float progress = std::sqrt(float(index) / (levelCount - 1));
    // The first ones bring a new table each; later a smaller one comes in between.
    const int reached = std::min(index, rounded(progress * float(layouts.size() - 1)));
    // At index 119 `reached` is 25, and the choice goes no further back than layout 20.
    const auto empty =
        stacksOf(layouts[index < 6 ? index : reached - randomInt(0, std::min(reached, 7) - 2, random)]);
    const int tens = std::max(int(empty.size()) * 7 / MaxItemCount, 2);
    // With more colours than that, moves run out all the time.
    const int colorCount =
        std::min({tens, 2 + rounded(progress * (mostColors - 2)), int(openAtFirst(empty).size()) / 2 + 1});
    // Four open stacks allow three colours at most, so two of their tops must match.
    const std::string colors = palettes[index < 4 ? 0 : index % palettes.size()].substr(0, colorCount);
    const float secondsPerMove = std::lerp(firstSecondsPerMove, lastSecondsPerMove, progress);

    // The best is the one that is seldom dealt anew, grows no towers and never drags on.
    LevelPlan best;
    float bestCost = INFINITY;
    // Only drafts that fill up and open with a move are counted; the others are drawn again.
    for (int tried = 0; tried < candidates;) {
        LevelPlan plan{.Prize = 10 + 5 * (index / 30), .stacks = empty};
        if (!fill(plan.stacks, colors, tens, progress < 0.5f ? 5 : 4, random) || !opensWithAMove(plan.stacks))
            continue;
        tried++;
        int moves = 0, deals = 0;
        for (int i = 0; i < trialsEach; i++) {
            const Trial trial(plan.stacks, random);
            // The longest trial sets the time, so moves takes the maximum, while deals are summed
            // for an average.
            moves = std::max(moves, trial.moves);
            deals += trial.deals;
            plan.tallest = std::max(plan.tallest, trial.tallest);
        }
        // At 6 seconds a move, 21 moves make 166 seconds, rounded up to 170.
        plan.Time = 10 * int(std::ceil((secondsToLookAround + float(moves) * secondsPerMove) / 10));
        // A height of 5, half a deal on average and 20 moves cost 5 + 0.5 + 1 = 6.5.
        const float cost = plan.tallest + float(deals) / trialsEach + float(moves) * costOfAMove;
        if (cost < bestCost) bestCost = cost, best = plan;
    }
    return best;
}

std::string levelsFile() {
    std::string file = "# Written by level_maker.h; rules.h tells what the fields and the letters mean.\n";
    for (int index = 0; index < levelCount; index++) {
        const LevelPlan plan = makeLevel(index);
        const std::string stacks = listText(plan.stacks, [](const StackPlan& stack) {
            return formatText("{{at: [{}, {}, {}], plates: {}}}", stack.at.x, stack.at.y, stack.at.z,
                              stack.plates);
        });
        // The doubled braces come out as single ones, and tallest is rounded to one decimal.
        file += formatText("- {{Time: {0}, Prize: {1}, tallest: {2:F1}, stacks: {3}}}\n", plan.Time,
                           plan.Prize, plan.tallest, stacks);
    }
    return file;
}

}  // namespace sorting::plate_stacking
