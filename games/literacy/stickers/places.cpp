#include "games/literacy/stickers/places.h"

#include <algorithm>
#include <limits>

#include "engine/base/random.h"
#include "games/kit/random_place.h"

namespace literacy::stickers {
namespace {
constexpr int mostDraws = 200;  // for one place
constexpr int mostSheets = 30;  // the first places may leave no room for the last
constexpr float endless = std::numeric_limits<float>::infinity();

struct Sheet {
    std::vector<Vec2> places;
    float room = endless;  // the least that any has; negative when two are too close
};

Sheet drawSheet(const std::vector<Vec2>& sizes, Bounds2D area, float apart) {
    Sheet sheet;
    auto roomAt = [&](Vec2 place, Vec2 size) {
        float room = endless;
        for (size_t i = 0; i < sheet.places.size(); i++) {
            const Vec2 gap = glm::abs(place - sheet.places[i]) - (size + sizes[i]) / 2.0f;
            room = std::min({room, glm::distance(place, sheet.places[i]) - apart, std::max(gap.x, gap.y)});
        }
        return room;
    };
    for (Vec2 size : sizes) {
        Vec2 freest{0};
        float most = -endless;
        for (int draw = 0; draw < mostDraws && most < 0; draw++) {
            const Vec2 place = randomIn(area);
            if (const float room = roomAt(place, size); room > most) {
                most = room;
                freest = place;
            }
        }
        sheet.places.push_back(freest);
        sheet.room = std::min(sheet.room, most);
    }
    return sheet;
}
}  // namespace

std::vector<Vec2> scatter(const std::vector<Vec2>& sizes, Bounds2D area, float apart) {
    Sheet best = drawSheet(sizes, area, apart);
    for (int i = 1; i < mostSheets && best.room < 0; i++)
        if (Sheet other = drawSheet(sizes, area, apart); other.room > best.room) best = std::move(other);
    return best.places;
}

}  // namespace literacy::stickers
