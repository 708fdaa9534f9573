/*
 * Draws numbers from a 64-bit state and builds chances, points, directions, turns and weighted
 * picks on them. While scripted values wait, wholeNumber() and number() take those and leave the
 * state alone. The order and number of draws in a function therefore matter: changing them changes
 * what a seed or a script leads to.
 */
#include "engine/base/random.h"

#include <cmath>
#include <random>
#include <stdexcept>

#include "engine/base/format.h"

Random::Random() : state(uint64_t(std::random_device()()) << 32 | std::random_device()()) {}

// SplitMix64: the same numbers on every machine, from any seed.
uint64_t Random::next() {
    uint64_t z = state += 0x9E3779B97F4A7C15u;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
    return z ^ (z >> 31);
}

int Random::wholeNumber(int from, int to) {
    if (from == to) return from;
    // Reversed bounds leave out `to` as well: (5, 2) gives lowest 3 and count 3, so 3 to 5. In 64
    // bits even INT32_MIN to INT32_MAX doesn't overflow.
    int64_t lowest = from < to ? from : int64_t(to) + 1;
    uint64_t count = from < to ? int64_t(to) - from : int64_t(from) - to;
    if (!waiting.empty())
        return static_cast<int>(scripted(double(lowest), double(lowest + int64_t(count) - 1)));
    return static_cast<int>(lowest + int64_t((next() >> 32) * count >> 32));
}

float Random::number(float from, float to) {
    if (!waiting.empty()) return static_cast<float>(scripted(std::min(from, to), std::max(from, to)));
    // Keeps 24 bits and divides by the largest 24-bit value, so that `to` itself can be drawn.
    double part = double(next() >> 40) / 0xFFFFFF;
    return static_cast<float>(from * (1 - part) + to * part);
}

void Random::script(std::initializer_list<double> values) {
    // Stored backwards, so that scripted() can take the next value off the end.
    waiting.assign(std::rbegin(values), std::rend(values));
}

double Random::scripted(double lowest, double highest) {
    double value = waiting.back();
    waiting.pop_back();
    if (value < lowest || value > highest)
        throw std::logic_error(formatText("scripted draw {} is not in {}..{}", value, lowest, highest));
    return value;
}

Random& sharedRandom() {
    static Random source;
    return source;
}

// Replaces the whole source, so scripted values that still wait are dropped too.
void seedRandom(uint64_t seed) { sharedRandom() = Random(seed); }

bool randomChance(float chance, Random& source) {
    // Drawn even for chances of 0 and 1, so the draws that follow don't depend on the chance. The
    // draw can be 1 itself, hence the separate test for a chance of 1.
    float drawn = source.number(0, 1);
    return chance >= 1 || drawn < chance;
}

Vec2 randomInCircle(Random& source) {
    // The square root makes up for the larger area further out: a quarter of the points fall
    // within half the radius.
    float angle = source.number(0, 2 * pi), radius = std::sqrt(source.number(0, 1));
    return Vec2(std::cos(angle), std::sin(angle)) * radius;
}

Vec3 randomInBall(Random& source) {
    Vec3 direction = randomDirection(source);
    return direction * std::cbrt(source.number(0, 1));
}

Vec3 randomDirection(Random& source) {
    float angle = source.number(0, 2 * pi), z = source.number(-1, 1), radius = std::sqrt(1 - z * z);
    return {std::cos(angle) * radius, std::sin(angle) * radius, z};
}

Quat randomTurn(Random& source) {
    float part = source.number(0, 1), first = source.number(0, 2 * pi), second = source.number(0, 2 * pi);
    float a = std::sqrt(1 - part), b = std::sqrt(part);
    return {b * std::cos(second), a * std::sin(first), a * std::cos(first), b * std::sin(second)};
}

int pickWeightedPlace(const std::vector<float>& weights, Random& source) {
    double total = 0;
    int last = -1;
    for (size_t i = 0; i < weights.size(); i++)
        if (weights[i] > 0) total += weights[i], last = static_cast<int>(i);
    if (last < 0) return -1;
    double left = source.number(0, static_cast<float>(total));
    // The last positive weight is the answer when no earlier one is, so rounding can't lead past
    // the end. With weights 1, 0, 3 and a draw of 2, place 0 leaves 1, place 1 is skipped, and the
    // answer is 2.
    for (int i = 0; i < last; i++) {
        if (weights[i] > 0 && left < weights[i]) return i;
        left -= std::max(weights[i], 0.0f);
    }
    return last;
}
