#include "games/sorting/screw_sorting/level_maker.h"

#include "engine/draw/model.h"
#include "engine/physics/search3d.h"
#include "games/kit/holds.h"
#include "games/kit/list_text.h"
#include "games/sorting/screw_sorting/screw.h"

namespace sorting::screw_sorting {
namespace {
constexpr int levelCount = 60;
constexpr int frontLevels = 2;      // nothing has to be turned
constexpr int firstFromBelow = 30;  // screws also sit underneath
constexpr int mostAttempts = 400, swapsPerScrew = 2;

constexpr float outside = 10;  // where rays start
constexpr float gridStep = 0.53f;
constexpr float headRadius = 0.42f, headsApart = 1.04f;
constexpr float flatEnough = 0.02f;
constexpr float plateScrewsAt = 1.05f;
const ColliderSearch onlyParts{.layers = 1u << partLayer};

struct Plan {
    int screws, plates, colors;
};

Plan planOf(int index) {
    const int boxes = index < 4 ? 2 + index : std::min(5 + (index - 2) / 7, 12);
    const int plates = index < 4 ? 0 : std::min(1 + (index - 4) / 8, 7);
    return {boxes * boxHoles, plates, std::min(index < 2 ? 2 + index : 3 + index / 7, 6)};
}

Vec3 outward(const Seat& seat) { return turnFromAngles(seat.turn) * Vec3(0, 1, 0); }

Seat seatAt(Vec3 point, Vec3 normal) {
    const Vec3 across = std::abs(normal.y) > 0.9f ? Vec3(0, 0, 1) : Vec3(0, 1, 0);
    return {point, anglesOf(turnAlong(normalized(across - normal * glm::dot(across, normal)), normal))};
}

// The whole head lies flat on one part, with nothing above it.
bool isBare(const Seat& seat) {
    const Vec3 up = outward(seat);
    for (int angle = 0; angle <= 360; angle += 30) {
        const Vec2 rim = angle < 360 ? turned({headRadius, 0}, float(angle)) : Vec2(0);
        const Vec3 point = seat.at + turnFromAngles(seat.turn) * Vec3(rim.x, 0, rim.y);
        auto hit = castRay(Ray{point + up * outside, -up}, endless, onlyParts);
        if (!hit || std::abs(hit->distance - outside) > flatEnough) return false;
    }
    return true;
}

// On a grid around the middle of each face, so that screws stand in neat rows.
std::vector<Seat> seatsOn(Object& part, int index) {
    std::vector<Vec3> sides = {{0, 0, -1}, {0, 0, 1}, {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    sides.resize(index < frontLevels ? 1 : index < firstFromBelow ? 5 : 6);
    const Vec3 middle = part.get<Model>()->mesh.bounds().center();
    std::vector<Seat> seats;
    for (Vec3 side : sides)
        for (int a = -6; a <= 6; a++)
            for (int b = -6; b <= 6; b++) {
                const Vec3 shift =
                    Vec3(side.y, side.z, side.x) * float(a) + Vec3(side.z, side.x, side.y) * float(b);
                auto hit =
                    castRay(Ray{middle + shift * gridStep + side * outside, -side}, endless, onlyParts);
                if (!hit || &hit->object() != &part || glm::dot(hit->normal, side) < 0.7f) continue;
                if (Seat seat = seatAt(hit->point, hit->normal); isBare(seat)) seats.push_back(seat);
            }
    return seats;
}

// A screw lies wholly below a plate or well clear of it, on its way out too: half hidden it would mislead.
bool agree(const Seat& screw, const Seat& plate) {
    const Quat toPlate = glm::inverse(turnFromAngles(plate.turn));
    const Vec3 at = toPlate * (screw.at - plate.at), up = toPlate * outward(screw);
    const Vec3 half = plateSize / 2.0f;
    if (up.y > 0.99f && std::abs(at.x) < half.x - headRadius && std::abs(at.z) < half.z - headRadius)
        return at.y < flatEnough || at.y > plateSize.y;
    for (float out = 0.1f; out < outside; out += 0.2f) {
        const Vec3 beyond = glm::abs(at + up * out - Vec3(0, plateGap + half.y, 0)) - half;
        if (glm::length(glm::max(beyond, 0.0f)) < headRadius) return false;
    }
    return true;
}

// One try at dressing a toy.
class Draft {
public:
    Level level;

    Draft(const Toy& toy, Random& random) : random(random), root(buildModel(toy, {})) {}
    ~Draft() { destroyNow(root); }

    bool addScrew(const std::vector<Seat>& seats) {
        for (const Seat& seat : shuffled(seats, random)) {
            if (!hasRoom(seat)) continue;
            level.screws.push_back(seat);
            return true;
        }
        return false;
    }

    // Across a screw, which may be that of another plate.
    bool coverScrew() {
        for (Seat plate : shuffled(level.screws, random)) {
            if (!isBare(plate)) continue;
            for (float angle : shuffled<float>({0, 90}, random))
                if (tryPlate({plate.at, anglesOf(turnFromAngles(plate.turn) * turnAbout({0, 1, 0}, angle))}))
                    return true;
        }
        return false;
    }

private:
    bool hasRoom(const Seat& seat) const {
        return std::ranges::all_of(
                   level.screws,
                   [&](auto& other) { return glm::distance(other.at, seat.at) >= headsApart; }) &&
               std::ranges::all_of(level.plates, [&](auto& plate) { return agree(seat, plate); });
    }

    bool tryPlate(const Seat& plate) {
        constexpr float farthest = 4.6f;  // from the middle: what sticks out more would reach the boxes
        const Quat turn = turnFromAngles(plate.turn);
        const Vec3 room = plateSize + Vec3(0, 3, 0);
        if (!collidersInBox(plate.at + turn * Vec3(0, 2 * plateGap + room.y / 2, 0), room, turn, onlyParts)
                 .empty())
            return false;
        if (!std::ranges::all_of(level.screws, [&](auto& screw) { return agree(screw, plate); }))
            return false;
        std::vector<Seat> own;
        for (float along : {-plateScrewsAt, plateScrewsAt})
            own.push_back({plate.at + turn * Vec3(along, plateGap + plateSize.y, 0), plate.turn});
        for (const Seat& screw : own)
            if (!hasRoom(screw) || glm::length(screw.at) > farthest) return false;
        level.plates.push_back(plate);
        level.screws.insert(level.screws.end(), own.begin(), own.end());
        addPlate(*root, plate);
        return true;
    }

    Random& random;
    Ref<Object> root;
};

std::optional<Level> dress(const Toy& toy, const std::vector<std::vector<Seat>>& seats, Plan plan,
                           Random& random) {
    Draft draft(toy, random);
    std::vector<Seat> anywhere;
    for (const std::vector<Seat>& ofPart : seats) {
        if (!draft.addScrew(ofPart)) return {};
        anywhere.insert(anywhere.end(), ofPart.begin(), ofPart.end());
    }
    while (int(draft.level.screws.size()) < plan.screws) {
        const bool wantsPlate = int(draft.level.plates.size()) < plan.plates;
        if (!(wantsPlate && draft.coverScrew()) && !draft.addScrew(anywhere)) return {};
    }
    if (int(draft.level.screws.size()) != plan.screws || int(draft.level.plates.size()) < plan.plates)
        return {};
    return draft.level;
}

bool isFair(const std::vector<Screws>& above, const std::vector<int>& order, int colors) {
    std::vector<Screws> reordered(order.size());
    for (size_t i = 0; i < order.size(); i++)
        for (size_t j = 0; j < order.size(); j++)
            if (above[order[i]] & only(order[j])) reordered[i] |= only(int(j));
    return Puzzle(reordered, colors).alwaysWon();
}

// Begins with each plate in the colour of what it covers, and mixes as long as no luck is needed.
bool mixColors(const Toy& toy, Level& level, Random& random) {
    Ref<Object> root = buildModel(toy, level);
    const std::vector<Screws> above = screwsAbove(*root);
    destroyNow(root);

    const int count = int(above.size());
    std::vector<int> order;
    auto append = [&](Screws screws) {
        for (int screw = 0; screw < count; screw++)
            if (screws & only(screw) && !holds(order, screw)) order.push_back(screw);
    };
    for (int screw = count - 1; screw >= 0; screw--)
        if (above[screw]) append(above[screw] | only(screw));
    append(~Screws(0));
    if (!isFair(above, order, level.colors)) return false;

    for (int swap = 0; swap < count * swapsPerScrew; swap++) {
        std::vector<int> mixed = order;
        const int one = randomInt(0, count, random);
        std::swap(mixed[one], mixed[randomInt(0, count, random)]);
        if (isFair(above, mixed, level.colors)) order = mixed;
    }
    const std::vector<Seat> unmixed = level.screws;
    for (int i = 0; i < count; i++) level.screws[i] = unmixed[order[i]];
    return true;
}

Level makeLevel(const std::vector<Toy>& toys, int index) {
    // Levels 30 and 31 came out far harder than their neighbours, and are drawn from elsewhere.
    Random random(uint64_t(index) + (index == 29 || index == 30 ? 2001 : 1));
    const int number = index % int(toys.size());
    const Toy& toy = toys[number];
    std::vector<std::vector<Seat>> seats;
    Ref<Object> bare = buildModel(toy, {});
    for (Ref<Object>& part : bare->children()) seats.push_back(seatsOn(*part, index));
    destroyNow(bare);
    for (size_t part = 0; part < seats.size(); part++)
        if (seats[part].empty())
            logError("part {} of the toy {} has no spot for a screw", part + 1, toy.name);

    Plan plan = planOf(index);
    for (int attempt = 1; attempt <= mostAttempts; attempt++) {
        // A small toy has no room for all that its place in the list asks for.
        if (attempt % 100 == 0) plan.screws -= boxHoles, plan.plates = std::max(plan.plates - 1, 0);
        std::optional<Level> level = dress(toy, seats, plan, random);
        if (!level) continue;
        level->toy = number;
        level->colors = plan.colors;
        if (mixColors(toy, *level, random)) return *level;
    }
    logError("no level {} on the toy {}", index + 1, toy.name);
    return {};
}

std::string textOf(const std::vector<Seat>& seats) {
    return listText(seats, [](const Seat& seat) {
        const auto& [at, turn] = seat;
        return formatText("{{at: [{}, {}, {}], turn: [{}, {}, {}]}}", rounded(at.x, 2), rounded(at.y, 2),
                          rounded(at.z, 2), rounded(turn.x, 1), rounded(turn.y, 1), rounded(turn.z, 1));
    });
}
}  // namespace

std::vector<Screws> screwsAbove(const Object& root) {
    const auto detectors = root.getAllBelow<CSKPartDetector>();
    std::map<const Object*, Screws> holding;
    for (size_t i = 0; i < detectors.size(); i++)
        if (Ref<CSKPart> part = detectors[i]->sense()) holding[&part->object()] |= only(int(i));

    std::vector<Screws> above;
    for (const Ref<CSKPartDetector>& detector : detectors) {
        const Object& foot = detector->object();
        Screws& screws = above.emplace_back();
        for (const CastHit3D& hit :
             castRayAll(Ray{foot.position() + foot.up() * outside, -foot.up()}, outside, onlyParts))
            screws |= holding[&hit.object()];
    }
    return above;
}

std::string levelsFile(const std::vector<Toy>& toys) {
    std::string text = "# Written by level_maker.cpp.\n";
    for (int index = 0; index < levelCount; index++) {
        const Level level = makeLevel(toys, index);
        text += formatText("- toy: {}\n  colors: {}\n  plates: {}\n  screws: {}\n", level.toy, level.colors,
                           textOf(level.plates), textOf(level.screws));
    }
    return text;
}

}  // namespace sorting::screw_sorting
