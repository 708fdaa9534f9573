// Deals what lies in the sofa: so that a child who looks wins, and one who only taps does not.
#include "games/action/catch_doll/hands.h"
#include "games/kit/list_text.h"

namespace action::catch_doll {
namespace {

// Nothing reaches above the first; the second is the least gap between the edges of two things.
constexpr float highest = 1.3f, apart = 0.3f;
constexpr int fewest = 6;           // good things
constexpr float badLowest = -1.8f;  // what nobody wants lies above, in the way of whoever doesn't look

// Both ends of the range of levels belong to it.
struct Share {
    Kind kind;
    int from, until;  // levels
    float weight;     // part of the draws
};
// Each new thing comes alone.
constexpr Share good[] = {{Kind::middle, 1, 60, 5},  {Kind::small, 1, 30, 4}, {Kind::large, 3, 110, 4},
                          {Kind::mouse, 7, 110, 2},  {Kind::huge, 9, 110, 3}, {Kind::gift, 13, 110, 1.2f},
                          {Kind::button, 17, 110, 1}};
constexpr Share bad[] = {{Kind::crumb, 2, 110, 3}, {Kind::crust, 5, 110, 3}, {Kind::cracker, 11, 110, 1.2f}};

// Draws a kind by weight: a random part of the sum is used up share by share until it runs out. At
// level 1 middle has 5 * 3 = 15 and small 4 * 3 = 12; a draw of 20 leaves 5 after middle, so small
// is taken. The last return catches a remainder left by rounding.
template <size_t count>
Kind drawKind(const Share (&shares)[count], int level, Random& chance) {
    // Every level has its favourite, so that neighbours look different.
    const auto part = [&](const Share& one) {
        if (level < one.from || level > one.until) return 0.0f;
        // The kinds worth 600 or more grow likelier as the targets rise: at level 80 the huge doll
        // weighs 3 + 2 = 5.
        const float rich = about(one.kind).value >= 600 ? float(level) / 40 : 0;
        return (one.weight + rich) * ((level + int(one.kind)) % 4 == 0 || level == one.from ? 3.0f : 1.0f);
    };
    float sum = 0;
    for (const Share& one : shares) sum += part(one);
    float drawn = chance.number(0, sum);
    for (const Share& one : shares)
        if ((drawn -= part(one)) <= 0) return one.kind;
    return shares[0].kind;
}

// Tries 60 random spots and returns false when none is free, leaving the layout as it was. The
// radius is taken off the borders, so the whole thing lies inside, not just its middle.
bool place(Layout& layout, Kind kind, Random& chance, float lowest = -fieldHalf.y) {
    const float radius = about(kind).radius;
    const auto things = layout.things();
    for (int draw = 0; draw < 60; draw++) {
        // Rounded before the check, so that the places written out are the very ones that were
        // tested.
        const Vec2 at(rounded(chance.number(-fieldHalf.x + radius, fieldHalf.x - radius), 1),
                      rounded(chance.number(lowest + radius, highest - radius), 1));
        const bool isFree = std::ranges::none_of(things, [&](const Thing& one) {
            return glm::distance(one.place, at) < about(one.kind).radius + radius + apart;
        });
        if (isFree) return layout.of(kind).push_back(at), true;
    }
    return false;
}

// Lays the unwanted things first, then good ones until their value reaches a multiple of the
// target. At level 1 that is 2.2 to 2.8 times 600, so 1320 to 1680.
Layout drawLayout(int level, Random& chance) {
    Layout layout;
    const float ample =
        level < 4 ? chance.number(2.2f, 2.8f) : chance.number(1.08f, level < 40 ? 1.45f : 1.8f);
    const int bads = level < 2 ? 0
                     : level < 4
                         ? 3
                         : chance.wholeNumber(4 + std::min(level / 20, 2), 7 + std::min(level / 12, 3));
    for (int i = 0; i < bads; i++) place(layout, drawKind(bad, level, chance), chance, badLowest);
    float value = 0;
    int count = 0;
    // Failed placings count among the 22 too, so a crowded field cannot keep the loop going.
    for (int i = 0; value < ample * float(GetScoreTarget(level)) && i < 22; i++) {
        const Kind kind = drawKind(good, level, chance);
        if (place(layout, kind, chance)) value += float(about(kind).value), count++;
    }
    // Gifts count as good things though their value is 0. The new attempt goes on with the same
    // random numbers, so it draws another layout.
    return count < fewest ? drawLayout(level, chance) : layout;
}

// Writes one line for levels.data and leaves out kinds without places. The names must keep the
// order of Kind.
std::string textOf(Layout layout) {
    constexpr const char* names[] = {"small", "middle", "large", "huge", "crumb",
                                     "crust", "button", "mouse", "gift", "cracker"};
    std::string text;
    for (int kind = 0; kind < kindCount; kind++)
        if (const auto& places = layout.of(Kind(kind)); !places.empty())
            text +=
                (text.empty() ? "" : ", ") + std::string(names[kind]) + ": " + listText(places, [](Vec2 at) {
                    return formatText("[{0}, {1}]", rounded(at.x, 1), rounded(at.y, 1));
                });
    return "- {" + text + "}\n";
}

class CatchDollLevels : public CatchDollTest {
protected:
    // Gives up as soon as the wanted number is out of reach: with 4 runs and 3 wanted, two losses
    // at the start end it. The count is then merely known to be too low. With 0 wanted, all runs
    // are played.
    int won(int level, const Layout& layout, int runs, int atLeast, const std::function<void()>& play) {
        int count = 0;
        for (int i = 0; i < runs && count + runs - i >= atLeast; i++) {
            // The same seeds for every layout make their results comparable.
            seedRandom(i + 1);
            start(level);
            game().lay(layout);
            // Each run begins at another moment of the hook's swing.
            runSeconds(i * 0.4);
            play();
            count += isWon();
        }
        return count;
    }
    // Whether children win who look, with a sure or a slow hand.
    bool isFair(int level, const Layout& layout) {
        const auto hand = [&](float off, int runs, int least) {
            return won(level, layout, runs, least, [&] { play(off); }) >= least;
        };
        // Stops at the first hand that fails. At level 10 the middling hand must win 4 of 4, the
        // sure one 3 of 3 and the slow one 2 of 4; above level 30 the slow one is no longer asked.
        return hand(0.15f, 4, level <= 20 ? 4 : 3) && hand(0.05f, 3, 3) &&
               (level > 30 || hand(0.25f, 4, level <= 6 ? 4 : 2));
    }
};

// Skipped by an ordinary test run because of its prefix. FIRST and LAST narrow the levels; the
// layouts go to stdout and the progress to stderr, so the former can be redirected alone.
TEST_F(CatchDollLevels, DISABLED_Write) {
    const char *first = getenv("FIRST"), *last = getenv("LAST");
    for (int level = first ? atoi(first) : 1; level <= (last ? atoi(last) : levelCount); level++) {
        // Seeded by the level, so its draws do not depend on where the run began.
        Random chance{uint64_t(level)};
        Layout best;
        int lucky = 9;  // of six who only tap
        // Good enough is any fair layout below level 4, one lucky win of six up to level 39, and
        // none from level 40.
        for (int draw = 0; draw < 120 && lucky > (level < 4 ? 6 : level / 20 > 1 ? 0 : 1); draw++) {
            const Layout layout = drawLayout(level, chance);
            const int blind = won(level, layout, 6, 0, [&] { playBlindly(); });
            // Fairness takes many more games, so it is checked just for layouts that beat the best
            // so far. A 9 in the progress line means that none was fair.
            if (blind < lucky && isFair(level, layout)) lucky = blind, best = layout;
        }
        std::printf("%s", textOf(best).c_str());
        std::fprintf(stderr, "level %d: %d lucky, %d things\n", level, lucky, int(best.things().size()));
        std::fflush(stdout);
    }
}

}  // namespace
}  // namespace action::catch_doll
