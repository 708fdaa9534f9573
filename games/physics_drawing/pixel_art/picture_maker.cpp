/*
 * Reduces a picture to a square of tiles in a few paints. The filled part of the source is sampled
 * on a fine grid, the samples are grouped into colours that look different, and each colour gets a
 * paint from the fixed list. The samples of a tile then vote for its colour, and tiles that are
 * too empty stay blank. The lists of colours, paints and votes share one index, so their order
 * must not change between these steps. At the end stands the list of pictures with the size and
 * number of colours for each.
 */
#include "games/physics_drawing/pixel_art/picture_maker.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

#include "engine/base/text.h"

namespace physics_drawing::pixel_art {
namespace {
constexpr int sharpness = 8;           // samples along the side of a tile
// Of the 8 * 8 = 64 samples in a tile, 32 must hit the picture.
constexpr float covered = 0.5f;        // so much of a tile must be filled
constexpr float shadeWeight = 0.62f;   // light and dark of one colour count as nearer than they are
constexpr float tellApart = 0.12f;     // the least difference between two colours
constexpr float oddOnes = 0.008f;      // so many of the samples make no colour of their own
constexpr float takenAlready = 0.08f;  // so much farther a paint counts that stands for another colour
constexpr int rounds = 24;

// All colours there are: bright, and far enough apart for weak eyes. None is white, which stays empty.
constexpr std::array<unsigned, 36> paints{
    0xE0302C, 0x9C1F30, 0xFF7A66, 0xF5871F, 0xFFB552, 0xC4621C, 0xFFD23A, 0xFFEC98, 0xD8A21C,
    0x4DB03C, 0x98D654, 0x28753E, 0xD0EA74, 0x1FA798, 0x94E2D2, 0x2E80E2, 0x80C8FA, 0x1E4C9C,
    0x7C50D2, 0xBC9EF2, 0x482C7E, 0xF67CB0, 0xFFC4D8, 0xD23E8A, 0x8C5A36, 0xC28C5A, 0x583822,
    0xF0CCA2, 0x34343F, 0x7A8494, 0xB4BECB, 0xFFF3DC, 0xE2E9F2, 0x5C6B3A, 0x12667A, 0xA85A78};

// Lightness, green to red, blue to yellow: equal steps look equally large.
using Shade = std::array<float, 3>;

// Undoes the sRGB curve, because the mixing in shadeOf is only right for linear light.
float linear(float value) {
    return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
}
// Converts to Oklab: linear light is mixed into three responses, their cube roots are taken, and
// these are mixed into lightness and two colour axes.
Shade shadeOf(Color color) {
    const float r = linear(color.r), g = linear(color.g), b = linear(color.b);
    const float l = std::cbrt(0.41222147f * r + 0.53633254f * g + 0.05144599f * b);
    const float m = std::cbrt(0.21190350f * r + 0.68069955f * g + 0.10739696f * b);
    const float s = std::cbrt(0.08830246f * r + 0.28171884f * g + 0.62997870f * b);
    return {0.21045426f * l + 0.79361779f * m - 0.00407205f * s,
            1.97799850f * l - 2.42859221f * m + 0.45059371f * s,
            0.02590404f * l + 0.78277177f * m - 0.80867577f * s};
}

float difference(const Shade& a, const Shade& b) {
    return std::hypot((a[0] - b[0]) * shadeWeight, a[1] - b[1], a[2] - b[2]);
}

// On a tie the first wins. The list must not be empty, or the index would point past its end.
int nearest(const std::vector<Shade>& among, const Shade& shade) {
    return int(std::ranges::min_element(among, {}, [&](const Shade& one) { return difference(one, shade); }) -
               among.begin());
}

// The colours that stand for all samples: the first is their mean, each next one the sample that is farthest
// from those before; then all settle.
std::vector<Shade> palette(const std::vector<Shade>& samples, int colours) {
    // Mean of the samples that the test accepts, with their count. With none accepted the division
    // is by 1, and the count of 0 tells the caller not to use the mean.
    const auto meanOf = [&](auto counts) {
        Shade sum{};
        int count = 0;
        for (size_t i = 0; i < samples.size(); i++)
            if (counts(i)) {
                for (int part = 0; part < 3; part++) sum[part] += samples[i][part];
                count++;
            }
        for (float& part : sum) part /= float(std::max(count, 1));
        return std::pair(sum, count);
    };
    std::vector<Shade> chosen{meanOf([](size_t) { return true; }).first};
    std::vector<int> group(samples.size());
    // Repeats two steps: each sample joins its nearest colour, then each colour moves to the mean
    // of its group. A colour without samples stays where it is.
    const auto settle = [&] {
        for (int round = 0; round < rounds; round++) {
            for (size_t i = 0; i < samples.size(); i++) group[i] = nearest(chosen, samples[i]);
            for (int one = 0; one < int(chosen.size()); one++)
                if (const auto [mean, count] = meanOf([&](size_t i) { return group[i] == one; }); count > 0)
                    chosen[one] = mean;
        }
    };
    while (int(chosen.size()) < colours) {
        // A few odd samples make no colour: the farthest counts by what lies around it.
        std::vector<float> distances;
        for (const Shade& sample : samples)
            distances.push_back(difference(sample, chosen[nearest(chosen, sample)]));
        std::vector<float> sorted = distances;
        // The distance that only the odd ones exceed. Of 1000 samples about 8 lie beyond it, so a
        // few stray pixels cannot call for a colour. At least one sample is needed, since the
        // value at this place is read.
        const size_t place = size_t(float(sorted.size()) * (1 - oddOnes));
        std::ranges::nth_element(sorted, sorted.begin() + long(place));
        // Nearly all samples are close to a colour already, so the picture gets fewer colours than
        // it may have.
        if (sorted[place] < tellApart / 2) break;
        const auto [mean, count] = meanOf([&](size_t i) { return distances[i] >= sorted[place]; });
        const size_t far = size_t(
            std::ranges::find_if(distances, [&](float d) { return d >= sorted[place]; }) - distances.begin());
        // If the far samples are much alike, their mean is the better colour. If they are of
        // several kinds, the mean could be a mixture that occurs nowhere, so one real sample is
        // taken.
        chosen.push_back(difference(mean, samples[far]) < tellApart ? mean : samples[far]);
        settle();
    }
    // What looks alike becomes one.
    for (size_t a = 0; a < chosen.size(); a++)
        for (size_t b = chosen.size() - 1; b > a; b--)
            if (difference(chosen[a], chosen[b]) < tellApart) chosen.erase(chosen.begin() + long(b));
    // Samples of the colours just removed join those that are left, which shifts their means.
    settle();
    return chosen;
}

Color colourAt(const Pixels& source, int x, int y) {
    const uint8_t* pixel = source.at(x, y);
    return Color::hex(unsigned(pixel[0]) << 16 | unsigned(pixel[1]) << 8 | pixel[2]);
}

// The nearest paint for each; two that differ clearly take two.
std::vector<unsigned> paintsFor(const std::vector<Shade>& colours) {
    std::vector<unsigned> result;
    for (size_t i = 0; i < colours.size(); i++) {
        const unsigned* best = nullptr;
        float least = 0;
        for (const unsigned& paint : paints) {
            float far = difference(colours[i], shadeOf(Color::hex(paint)));
            // A handicap, not a ban: a taken paint at 0.03 counts as 0.11, so it loses to a free
            // one at 0.10 but wins over one at 0.12. Two colours may thus still get the same
            // paint.
            if (std::ranges::count(result, paint)) far += takenAlready;
            if (!best || far < least) best = &paint, least = far;
        }
        result.push_back(*best);
    }
    return result;
}
}  // namespace

Motif reduced(const Recipe& recipe, const Pixels& source) {
    const int side = recipe.side;
    const auto filled = [&](int x, int y) { return source.at(x, y)[3] > 127; };
    // The bounds start inside out, so the first filled pixel sets all four. Right and bottom lie
    // one past the last filled pixel.
    int left = source.width, top = source.height, right = 0, bottom = 0;
    for (int y = 0; y < source.height; y++)
        for (int x = 0; x < source.width; x++)
            if (filled(x, y)) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
    // The longer side fills the square, the shorter one is centred. A filled part of 480 by 360
    // pixels with side 12 gives tiles of 40 pixels; its height covers 9 of them, which leaves 1.5
    // free above and below.
    const float tile = float(std::max(right - left, bottom - top)) / float(side);
    const float startX = float(left + right) / 2 - tile * float(side) / 2;
    const float startY = float(top + bottom) / 2 - tile * float(side) / 2;

    std::vector<Shade> samples;
    std::vector<int> tileOf;
    for (int y = 0; y < side * sharpness; y++)
        for (int x = 0; x < side * sharpness; x++) {
            // The half takes the middle of each sample's cell: with tiles of 40 pixels the samples
            // lie 2.5, 7.5, 12.5 pixels from the start.
            const int fromX = int(startX + (float(x) + 0.5f) * tile / sharpness);
            const int fromY = int(startY + (float(y) + 0.5f) * tile / sharpness);
            // The square can reach beyond the source, where there is no pixel to read.
            if (fromX < 0 || fromY < 0 || fromX >= source.width || fromY >= source.height ||
                !filled(fromX, fromY))
                continue;
            samples.push_back(shadeOf(colourAt(source, fromX, fromY)));
            // Whole division finds the tile: sample x 17, y 9 with side 12 belongs to 1 * 12 + 2 =
            // 14.
            tileOf.push_back(y / sharpness * side + x / sharpness);
        }

    const std::vector<Shade> chosen = palette(samples, recipe.colours);
    const std::vector<unsigned> found = paintsFor(chosen);
    // Votes are counted for each tile, shares over the whole picture; the shares must be complete
    // before any tile is decided.
    std::vector<std::vector<int>> votes(size_t(side * side), std::vector<int>(chosen.size()));
    std::vector<int> shares(chosen.size());
    for (size_t i = 0; i < samples.size(); i++) {
        const int colour = nearest(chosen, samples[i]);
        votes[size_t(tileOf[i])][colour]++;
        shares[colour]++;
    }
    Motif motif{recipe.picture, {}, std::vector(size_t(side), std::string(size_t(side), '.'))};
    std::vector<unsigned> used;
    for (int i = 0; i < side * side; i++) {
        const auto& vote = votes[size_t(i)];
        const int count = std::accumulate(vote.begin(), vote.end(), 0);
        if (float(count) < covered * sharpness * sharpness) continue;
        // Small things, like eyes, count more than large areas.
        int best = 0;
        float most = 0;
        // 12 votes for a colour with 100 samples weigh about 3.0, 40 votes for one with 10000 only
        // about 2.5, so the small thing wins. A colour without samples gives 0 / 0, which is
        // greater than nothing and so never wins.
        for (int colour = 0; colour < int(vote.size()); colour++)
            if (const float weight = float(vote[colour]) / std::pow(float(shares[colour]), 0.3f);
                weight > most)
                best = colour, most = weight;
        // Letters follow the order in which paints first appear, row by row: 'a' is the first
        // entry of motif.colors. Colours that share a paint share a letter, and paints that win no
        // tile are left out.
        const auto place = std::ranges::find(used, found[best]) - used.begin();
        if (place == long(used.size())) {
            used.push_back(found[best]);
            motif.colors.push_back(Color::hex(found[best]));
        }
        motif.rows[size_t(i / side)][size_t(i % side)] = char('a' + place);
    }
    return motif;
}

std::vector<Recipe> recipes() {
    struct Size {
        // The number of colours is an upper limit, since alike ones are merged and the search may
        // stop early.
        int side, colours;
        const char* pictures;
    };
    // Adjacent strings are joined without a gap, so a piece that is followed by another must end
    // in a space, or two names would become one.
    constexpr std::array sizes{
        Size{
            12, 5,
            "strawberry frog tulip fish pig-face cherries penguin cow-face rabbit-face watermelon mouse-face "
            "doughnut jack-o-lantern snowman lollipop lady-beetle"},
        Size{16, 6,
             "house butterfly tractor crown turtle wrapped-gift rainbow crab automobile cupcake castle "
             "honeybee "
             "delivery-truck blossom robot rocket trophy owl helicopter potted-plant flamingo hibiscus "
             "lobster "
             "rose"},
        Size{20, 7,
             "hamburger unicorn sailboat parrot pizza flying-saucer tiger-face teapot locomotive peacock "
             "airplane "
             "dragon-face mermaid motor-boat rooster lion"},
        Size{24, 8,
             "sunflower fire-engine t-rex beach-with-umbrella taxi carousel-horse tent dragon nesting-dolls "
             "tropical-fish desert-island popcorn minibus sauropod bento-box dolphin"},
        Size{28, 9, "camping clown-face motor-scooter panda accordion santa-claus guitar kangaroo"},
        Size{
            32, 10,
            "circus-tent house-with-garden ferris-wheel japanese-castle pinata volcano carp-streamer zebra"}};
    std::vector<Recipe> all;
    for (const Size& size : sizes)
        for (const std::string& name : split(size.pictures, " "))
            all.push_back({name, size.side, size.colours});
    return all;
}

}  // namespace physics_drawing::pixel_art
