#include "games/literacy/dot_to_dot/level_maker.h"

#include <algorithm>

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/draw/picture.h"
#include "games/kit/list_text.h"
#include "games/kit/way.h"
#include "games/literacy/dot_to_dot/dot_to_dot.h"

namespace literacy::dot_to_dot {
namespace {
struct Plan {
    int dots;
    std::vector<std::string> pictures;
};
// The numbers are spoken up to twenty.
const std::vector<Plan> plans = {
    {4, {"large-orange-diamond", "envelope"}},
    {5, {"gem-stone", "pizza"}},
    {6, {"cheese-wedge", "high-voltage"}},
    {7, {"watermelon", "droplet"}},
    {8, {"shield", "shortcake", "rice-ball"}},
    {9, {"house", "bell", "strawberry"}},
    {10, {"star", "lemon", "cloud", "billed-cap"}},
    {11, {"crescent-moon", "pear", "carrot", "top-hat", "shorts"}},
    {12, {"t-shirt", "mushroom", "eggplant", "running-shoe", "red-heart"}},
    {13, {"red-apple", "cat-face", "fox", "dress"}},
    {14, {"evergreen-tree", "frog", "pig-face", "automobile", "penguin"}},
    {15, {"bear", "turtle", "baby-chick", "cupcake", "rocket"}},
    {16, {"panda", "duck", "teapot", "crown", "ghost", "owl"}},
    {17, {"fish", "hedgehog", "snail", "ship", "koala", "pig"}},
    {18, {"whale", "swan", "rabbit", "dolphin", "unicorn", "tractor"}},
    {19, {"airplane", "butterfly", "seal", "elephant", "locomotive", "dove"}},
    {20, {"maple-leaf", "teddy-bear", "octopus", "rooster", "t-rex", "sauropod"}},
};
constexpr int secondsToLook = 20, secondsForDot = 4;
constexpr float softening = 3;  // pixels: whiskers and stalks are no part of the outline
constexpr float outlineStep = 14;
constexpr int searchSteps = 400'000;
constexpr float crowdingCost = 60;

using Way = std::vector<Vec2>;

// Clockwise along the edges of its pixels, with the picture on the right hand.
Way outlineOf(const Picture& picture) {
    const Picture soft = blurred(picture, softening);
    const Vec2 size(soft.pixels().width, soft.pixels().height);
    auto solid = [&](Vec2 at) { return soft.pixel(int(std::floor(at.x)), int(std::floor(at.y))).a > 0.5f; };

    Vec2 start(0, std::floor(size.y / 2));
    while (start.x < size.x && !solid(start)) start.x++;
    Way outline;
    Vec2 corner = start, heading(0, 1);
    do {
        outline.push_back((corner - size / 2.0f) * pictureScale);
        corner += heading;
        const Vec2 right(heading.y, -heading.x);
        if (!solid(corner + (heading + right) / 2.0f)) heading = right;
        else if (solid(corner + (heading - right) / 2.0f)) heading = -right;
    } while (corner != start);
    return evenly(outline, outlineStep);
}

// How far the outline strays from the straight line between two of its points.
float strayingOf(const Way& outline, int from, int to) {
    const Vec2 a = outline[from], way = outline[to] - a;
    float sum = 0;
    for (int i = from; i != to; i = (i + 1) % int(outline.size())) {
        const float along = std::clamp(glm::dot(outline[i] - a, way) / (glm::dot(way, way) + 1), 0.0f, 1.0f);
        const Vec2 off = outline[i] - a - way * along;
        sum += glm::dot(off, off);
    }
    return sum;
}

// Moves one dot at a time; the longer it searches, the fewer changes for the worse it takes.
Way dotsOn(const Way& outline, int count) {
    const int size = int(outline.size());
    std::vector<float> straying;
    for (int from = 0; from < size; from++)
        for (int to = 0; to < size; to++) straying.push_back(strayingOf(outline, from, to));
    auto costOf = [&](const std::vector<int>& places) {
        float cost = 0;
        for (int i = 0; i < count; i++) {
            cost += straying[places[i] * size + places[(i + 1) % count]];
            for (int k = 0; k < i; k++) {
                const float lacking =
                    std::max(dotGap - glm::distance(outline[places[i]], outline[places[k]]), 0.0f);
                cost += crowdingCost * lacking * lacking;
            }
        }
        return cost;
    };

    Random chance(1);
    std::vector<int> places;
    for (int i = 0; i < count; i++) places.push_back(i * size / count);
    float cost = costOf(places);
    const float firstTolerance = cost / float(count);
    for (int step = 0; step < searchSteps; step++) {
        std::vector<int> tried = places;
        int& moved = tried[randomInt(0, count, chance)];
        moved = (moved + size + (step % 4 ? randomInt(-3, 4, chance) : randomInt(0, size, chance))) % size;
        std::ranges::sort(tried);
        const float tolerance = firstTolerance * std::pow(0.001f, float(step) / searchSteps);
        if (const float other = costOf(tried); other < cost + tolerance * randomFloat(0, 1, chance))
            places = tried, cost = other;
    }
    Way dots;
    for (int place : places) dots.push_back(outline[place]);
    return dots;
}

// Where the outline is too narrow for two dots, they leave it a little.
void spread(Way& dots) {
    for (bool crowded = true; std::exchange(crowded, false);)
        for (Vec2& one : dots)
            for (Vec2& other : dots)
                if (&one != &other && glm::distance(one, other) < dotGap + 2) {
                    one += normalized(one - other);
                    crowded = true;
                }
}

// The line stays open between the last dot and the first: that should be a short way, and low down.
void beginAtGap(Way& dots) {
    auto badness = [&](size_t first) {
        const Vec2 last = dots[(first + dots.size() - 1) % dots.size()];
        return glm::distance(dots[first], last) + (dots[first].y + last.y) / 4;
    };
    size_t best = 0;
    for (size_t first = 1; first < dots.size(); first++)
        if (badness(first) < badness(best)) best = first;
    std::ranges::rotate(dots, dots.begin() + long(best));
}
}  // namespace

std::string levelsFile() {
    std::string file =
        "# Written by level_maker.cpp. Progress is stored by place: add new ones at the end.\n";
    for (const Plan& plan : plans)
        for (const std::string& name : plan.pictures) {
            const std::string picture = "emoji/" + name;
            Way dots = dotsOn(outlineOf(findPicture(picture)), plan.dots);
            spread(dots);
            beginAtGap(dots);
            const std::string points = listText(
                dots, [](Vec2 dot) { return formatText("[{0}, {1}]", rounded(dot.x), rounded(dot.y)); });
            file += "- {Picture: " + picture +
                    ", Time: " + toText(secondsToLook + secondsForDot * plan.dots) +
                    ", spawnPoints: " + points + "}\n";
        }
    return file;
}

}  // namespace literacy::dot_to_dot
