#include "games/sorting/car_parking/level_maker.h"

#include "games/kit/way.h"

namespace sorting::car_parking {
namespace {
using Way = std::vector<Vec2>;

constexpr Bounds2D lot{{-13.8f, -7.65f}, {13.8f, 5.55f}};
constexpr Bounds2D flowerBed{{8.7f, 3.65f}, {14, 6}};

constexpr float step = 0.2f;                 // between the points of a way
constexpr float leadOut = 2, leadIn = 4.6f;  // straight, from the car and into the spot
constexpr float tightestBend = 2.5f;         // radius
constexpr float fromKerb = 1.7f;
constexpr float passingRoom = 2.6f;  // from a way to another car's start or spot
constexpr float carsApart = 2.9f;    // middle to middle, at any moment
constexpr float spotsApart = 3.4f;
constexpr int plainLevels = 2;

constexpr const char* colors[] = {
    "color: Red, paint: FF4A40, sign: shape/heart", "color: Yellow, paint: FFD21F, sign: shape/star",
    "color: Blue, paint: 38A6FF, sign: shape/drop", "color: Green, paint: 3FD968, sign: shape/diamond"};
constexpr const char* roundThings[] = {
    "picture: car_parking/cone, ground: FFFAF0", "picture: emoji/deciduous-tree, ground: C9EFB8",
    "picture: emoji/fountain, ground: BFE8FF", "picture: emoji/duck, ground: 8FD8FF"};
constexpr const char* longThings[] = {"picture: car_parking/hedge", "picture: car_parking/barrier"};

struct Plan {
    int cars, obstacles;
    float mostTurning;  // degrees along one way
    bool crossing, slanted;
    float room;  // between a way and an obstacle
};

Plan planOf(int number) {
    return {.cars = number <= 6    ? 1
                    : number <= 16 ? 2
                    : number <= 26 ? 3
                                   : 4,
            .obstacles = number <= 2 ? 0 : std::min(1 + number / 3, 8),
            .mostTurning = std::min(40.0f + 30.0f * float(number), 260.0f),
            .crossing = number >= 12,
            .slanted = number >= 14,
            .room = mix(2.0f, 1.4f, float(number) / 31)};
}

struct Pose {
    Vec2 at;
    float turn;
    Vec2 ahead(float distance) const { return at + turned({0, distance}, turn); }
};

struct Trip {
    Pose car, spot;
    Way way;
};

bool onLot(Vec2 point, float margin) {
    return Bounds2D{lot.min + margin, lot.max - margin}.contains(point) &&
           !Bounds2D{flowerBed.min - margin, flowerBed.max}.contains(point);
}

float distanceBetween(const Way& one, const Way& other) {
    float least = 1e6f;
    for (Vec2 a : one)
        for (Vec2 b : other) least = std::min(least, glm::distance(a, b));
    return least;
}

Way wayBetween(Pose car, Pose spot, float out, float in, float bulge) {
    const Vec2 from = car.ahead(leadOut), to = spot.ahead(-leadIn), aside = turned(normalized(to - from), 90);
    Way way{car.at};
    for (int i = 0; i <= 100; i++) {
        const float t = float(i) / 100;
        way.push_back(flat(bezier(deep(from), deep(car.ahead(leadOut + out)), deep(spot.ahead(-leadIn - in)),
                                  deep(to), t)) +
                      aside * bulge * std::pow(std::sin(pi * t), 2.0f));
    }
    way.push_back(spot.at);
    return evenly(way, step);
}

bool isGentle(const Way& way, const Plan& plan) {
    float turning = 0;
    for (size_t i = 1; i + 1 < way.size(); i++) {
        const float bend = std::abs(signedAngle(way[i] - way[i - 1], way[i + 1] - way[i]));
        if (radians(bend) > step / tightestBend || !onLot(way[i], fromKerb)) return false;
        turning += bend;
    }
    return turning <= plan.mostTurning && turning >= plan.mostTurning / float(1 + plan.cars * plan.cars);
}

// A straight line would end well within the spot, and yet too crooked to count.
bool temptsStraight(const Trip& trip) {
    const float slant = std::abs(signedAngle(trip.spot.ahead(1) - trip.spot.at, trip.spot.at - trip.car.at));
    return slant > 10 && slant < 25;
}

// Told by its ends alone, which spares working out most ways.
bool crowds(const Trip& trip, const Trip& other) {
    return glm::distance(trip.spot.at, other.spot.at) < spotsApart ||
           distanceBetween({trip.car.at, trip.spot.at}, other.way) < passingRoom ||
           distanceBetween({trip.car.ahead(leadOut), trip.spot.ahead(-leadIn)},
                           {other.car.at, other.spot.at}) < passingRoom;
}

// All cars set off together and at one speed, so the same point of each way is reached at the same time.
bool leavesAlone(const Trip& trip, const Trip& other, const Plan& plan) {
    if (distanceBetween(trip.way, {other.spot.at, other.car.at}) < passingRoom) return false;
    if (!plan.crossing) return distanceBetween(trip.way, other.way) >= carsApart;
    constexpr int slack = 5;  // points by which a drawn way may be ahead or behind
    auto pointOf = [](const Way& way, int i) { return way[std::clamp(i, 0, int(way.size()) - 1)]; };
    for (int i = 0; i < int(std::max(trip.way.size(), other.way.size())); i++)
        for (int late : {-slack, 0, slack})
            if (glm::distance(pointOf(trip.way, i), pointOf(other.way, i + late)) < carsApart) return false;
    return true;
}

// Spots lie along the kerb, as on a real car park.
Pose anySpot(const Plan& plan, Random& random) {
    const float x = float(randomInt(-11, 12, random)), y = float(randomInt(-5, 4, random));
    Pose spot = pick<Pose>({{{x, 3.5f}, 0}, {{x, -5.6f}, 180}, {{11.7f, y}, -90}, {{-11.7f, y}, 90}}, random);
    if (plan.slanted) spot.turn += pick({0.0f, 0.0f, -30.0f, 30.0f}, random);
    return spot;
}

std::vector<Trip> makeTrips(const Plan& plan, Random& random) {
    constexpr int patience = 100000;  // tries, before the cars so far are given up
    std::vector<Trip> trips;
    for (int tries = 1; int(trips.size()) < plan.cars; tries++) {
        if (tries % patience == 0) trips.clear();
        Trip trip{.spot = anySpot(plan, random)};
        trip.car = {Vec2{randomInt(-11, 12, random), randomInt(-5, 4, random)},
                    90.0f * float(randomInt(0, 4, random))};
        if (!onLot(trip.car.ahead(leadOut + tightestBend), fromKerb) || !onLot(trip.spot.at, fromKerb))
            continue;
        if (glm::distance(trip.car.at, trip.spot.at) < (plan.cars == 1 ? 16 : plan.cars == 2 ? 12 : 9))
            continue;
        if (std::ranges::any_of(trips, [&](const Trip& other) { return crowds(trip, other); })) continue;
        const float out = randomFloat(2, 8, random), in = randomFloat(2, 8, random);
        trip.way =
            wayBetween(trip.car, trip.spot, out, in, pick({0.0f, 0.0f, -2.0f, 2.0f, -3.5f, 3.5f}, random));
        auto fits = [&](const Trip& other) {
            return leavesAlone(trip, other, plan) && leavesAlone(other, trip, plan);
        };
        if (isGentle(trip.way, plan) && !temptsStraight(trip) && std::ranges::all_of(trips, fits))
            trips.push_back(trip);
    }
    return trips;
}

std::string textOf(Vec2 point) { return formatText("[{}, {}]", point.x, point.y); }

std::string lineOf(const std::string& name, const char* kind, const char* look, Pose pose) {
    return formatText("  - {}: {{use: car_parking/{}, {}, at: {}, turn: {}}}\n", name, kind, look,
                      textOf(pose.at), pose.turn);
}

// The first tries lie on the straight line from a car to its spot, which is then no way.
std::string makeObstacles(const std::vector<Trip>& trips, const Plan& plan, Random& random) {
    constexpr int aimedTries = 150, allTries = 900;
    constexpr float apart = 2.6f;
    std::string text;
    std::vector<Way> placed;
    for (int tries = 0; tries < allTries && int(placed.size()) < plan.obstacles; tries++) {
        const Trip& aim = trips[size_t(tries) % trips.size()];
        Vec2 at = mix(aim.car.at, aim.spot.at, randomFloat(0, 1, random));
        at += randomInCircle(random) * (tries < aimedTries ? float(tries) / 75 : 14);
        const bool isLong = randomChance(0.45f, random);
        const Pose pose{glm::round(at * 2.0f) / 2.0f, isLong ? pick({0.0f, 90.0f}, random) : 0};
        const Vec2 half = turned({isLong ? 1.6f : 0, 0}, pose.turn);
        const Way body = {pose.at - half, pose.at - half / 2.0f, pose.at, pose.at + half / 2.0f,
                          pose.at + half};
        const float thickness = isLong ? 0.5f : 0.9f;

        if (!onLot(body.front(), thickness + 0.2f) || !onLot(body.back(), thickness + 0.2f)) continue;
        auto nearWay = [&](const Trip& trip) {
            const Way ends = {trip.car.ahead(-0.6f), trip.spot.ahead(0.8f)};
            return std::min(distanceBetween(body, trip.way), distanceBetween(body, ends)) <
                   thickness + plan.room;
        };
        if (std::ranges::any_of(trips, nearWay) || std::ranges::any_of(placed, [&](const Way& other) {
                return distanceBetween(body, other) < apart;
            }))
            continue;
        placed.push_back(body);
        text += lineOf(formatText("Obstacle{}", placed.size()), isLong ? "long" : "round",
                       isLong ? pick(longThings, random) : pick(roundThings, random), pose);
    }
    return text;
}

// Straight ahead, then one soft bend.
Trip firstTrip(int number) {
    const Pose car{{-9, number == 1 ? -1 : -3}, -90}, spot{{9, number == 1 ? -1 : 0}, -90};
    return {car, spot, wayBetween(car, spot, 4, 4, 0)};
}
}  // namespace

MadeLevel makeLevel(int number) {
    Random random{uint64_t(number)};
    const Plan plan = planOf(number);
    const std::vector<Trip> trips =
        number <= plainLevels ? std::vector{firstTrip(number)} : makeTrips(plan, random);

    MadeLevel level{"# Written by level_maker.cpp.\nchildren:\n", {}};
    for (size_t i = 0; i < trips.size(); i++) {
        const char* color = colors[(i + size_t(number) - 1) % std::size(colors)];
        level.file += lineOf(formatText("Spot{}", i + 1), "spot", color, trips[i].spot) +
                      lineOf(formatText("Car{}", i + 1), "car", color, trips[i].car);
        level.ways.push_back(trips[i].way);
    }
    level.file += makeObstacles(trips, plan, random);
    if (number == 1)
        level.file += formatText("  - Tutorial: {{use: car_parking/hand, from: {}, to: {}}}\n",
                                 textOf(trips[0].car.at), textOf(trips[0].spot.at));
    return level;
}

}  // namespace sorting::car_parking
