#include "games/vision/find_differences/picture_pair.h"

namespace vision::find_differences {

namespace {
constexpr float border = 16;      // of the picture, that stays free
constexpr float spotMargin = 10;  // around a thing, where a tap still finds it
constexpr float shrunk = 0.55f;
constexpr float leastUnlike = 0.4f;  // a mirrored sun is no difference

enum class Change { missing, another, smaller, upsideDown, mirrored };  // from easy to hard
constexpr int changes = 5, changesAtFirst = 2;

struct Place {
    Figure figure;
    bool stands;
    std::string spare;  // what else might be there; empty when its band has nothing left
};

bool covers(const Figure& figure, Vec2 part) {
    if (figure.flipX) part.x = 1 - part.x;
    if (figure.flipY) part.y = 1 - part.y;
    const Vec2 pixel = part * figure.picture.size();
    return figure.picture.pixel(int(pixel.x), int(pixel.y)).a > 0.5f;
}

// How differently two equally large figures fill their square, from 0 to 1. It is judged in coarse blocks, as
// a weak eye would: fine lines that miss each other don't count.
float unlike(const Figure& a, const Figure& b) {
    constexpr int blocks = 5, steps = 5 * blocks;
    std::array<int, blocks * blocks> inA{}, inB{};
    for (int y = 0; y < steps; y++)
        for (int x = 0; x < steps; x++) {
            const Vec2 part = (Vec2(x, y) + 0.5f) / float(steps);
            const int block = int(part.y * blocks) * blocks + int(part.x * blocks);
            inA[block] += covers(a, part);
            inB[block] += covers(b, part);
        }
    int apart = 0, all = 0;
    for (size_t i = 0; i < inA.size(); i++) {
        apart += std::abs(inA[i] - inB[i]);
        all += std::max(inA[i], inB[i]);
    }
    return all ? float(apart) / float(all) : 0;
}

// Nothing where this change would be too hard to see.
std::optional<Figure> changed(const Place& place, Change change) {
    Figure other = place.figure;
    switch (change) {
        case Change::missing:
            return Figure{};
        case Change::smaller:
            other.size *= shrunk;
            if (place.stands) other.at.y -= (place.figure.size - other.size) / 2;
            return other;
        case Change::another:
            if (!place.spare.empty()) other.picture = findPicture(place.spare);
            break;
        case Change::upsideDown:
            other.flipY = true;
            break;
        case Change::mirrored:
            other.flipX = !other.flipX;
            break;
    }
    return unlike(place.figure, other) >= leastUnlike ? std::optional(other) : std::nullopt;
}

void fillBand(std::vector<Place>& places, const Band& band, const std::vector<std::string>& things) {
    const std::vector<std::string> order = shuffled(things);
    const float width = pictureSize.x - 2 * border, pitch = width / float(band.count);
    const float play = (pitch - band.size) / 2 - spotMargin;
    const std::vector<std::string> spares(order.begin() + band.count, order.end());
    for (int i = 0; i < band.count; i++) {
        const Vec2 at(pitch * (float(i) + 0.5f) - width / 2 + randomFloat(-play, play),
                      band.y + randomFloat(-band.drift, band.drift));
        places.push_back(
            {{findPicture(order[i]), at, band.size, randomChance(0.5f)}, band.drift == 0, pick(spares)});
    }
}
}  // namespace

std::vector<Subject> subjectsOf(const std::vector<Setting>& settings) {
    std::vector<Subject> all;
    for (const Setting& setting : settings)
        for (const Things& things : setting.subjects) all.push_back({&setting, &things});
    return all;
}

PicturePair makePair(const Subject& subject, int pairsFinished) {
    std::vector<Place> places;
    for (size_t i = 0; i < subject.setting->bands.size(); i++)
        fillBand(places, subject.setting->bands[i], subject.things->at(i));

    const int kinds = std::min(changesAtFirst + pairsFinished, changes);
    int kind = randomInt(0, kinds);  // they take turns, or a picture might be half empty
    PicturePair pair;
    for (const Place& place : shuffled(std::move(places))) {
        Figure other = place.figure;
        if (pair.spots.size() < differencesInPair) {
            std::optional<Figure> made = changed(place, Change(kind++ % kinds));
            if (!made) made = changed(place, Change::another);
            other = made.value_or(Figure{});
            pair.spots.push_back(Bounds2D::around(place.figure.at, Vec2(place.figure.size + 2 * spotMargin)));
        }
        const int side = randomInt(0, 2);
        pair.versions[side].push_back(place.figure);
        if (other.picture) pair.versions[1 - side].push_back(other);
    }
    return pair;
}

}  // namespace vision::find_differences
