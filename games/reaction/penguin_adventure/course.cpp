/*
 * Builds a level from text pieces when the course is created, and answers where its ground is. The
 * pieces are joined into one grid of signs, counted from the bottom; the tile map gets a cleaned
 * copy, while the grid keeps the signs of things. Things and plants are then copied into the world
 * from that grid. The scenery layers work apart from this and follow the camera each frame.
 */
#include "games/reaction/penguin_adventure/course.h"

#include "engine/base/format.h"

namespace reaction::penguin_adventure {
namespace {
constexpr char earth = '#', grass = '^', open = ' ';
constexpr int below = 3;             // rows of earth under each piece, for high screens
constexpr float surface = -2.5f;     // where the ground of the first piece ends
constexpr int groundRows = 2;        // of it
constexpr float waterBelow = 0.55f;  // the ground

constexpr float farPart = 0.2f, nearPart = 0.5f;  // of the camera's way
constexpr float sceneryTile = 20;                 // units after which it repeats

bool isSolid(char sign) { return sign == earth || sign == grass || sign == 'B' || sign == 'L'; }

// Rows of solid signs from the bottom of a column.
int heightAt(const Piece& piece, size_t column) {
    // Only earth counts, from the bottom row up to the first other sign, so a gap in the column
    // has height 0.
    int height = 0;
    for (auto row = piece.rows.rbegin(); row != piece.rows.rend() && (*row)[column] == earth; ++row) height++;
    return height;
}
}  // namespace

const Piece& Course::piece(const std::string& name) const {
    const auto found = std::ranges::find(*library, name, &Piece::name);
    if (found == library->end()) throw std::runtime_error("no piece is called " + name);
    return *found;
}

void Course::created() {
    // This has to come first: the other two read the rows it fills and the position it gives the
    // ground.
    layGround();
    putThings();
    plant();
}

void Course::layGround() {
    int raised = 0;
    for (const std::string& name : pieces) {
        const Piece& next = piece(name);
        const size_t width = next.rows.back().size(), start = rows.empty() ? 0 : rows[0].size();
        // Lowers the piece by its own first column, so that its edge meets the one before. If that
        // ended at height 2 and this starts at 1, raised becomes 1 and the two surfaces are level.
        if (start > 0) raised -= heightAt(next, 0);
        const int bottom = below + raised;
        // New rows on top are filled with open squares to the left, which keeps all rows equally
        // long.
        const size_t top = size_t(bottom) + next.rows.size();
        while (rows.size() < top) rows.push_back(std::string(start, open));
        for (size_t y = 0; y < rows.size(); y++) {
            // Rows under the piece repeat its lowest one, so gaps go all the way down; rows above
            // it are open. With 5 rows and bottom 3, y 0 to 3 give row 4, y 7 gives row 0 and y 8
            // gives -1.
            const int row = int(next.rows.size()) - 1 - std::max(int(y) - bottom, 0);
            rows[y] += row < 0 ? std::string(width, open) : next.rows[size_t(row)];
        }
        raised += heightAt(next, width - 1);
    }
    std::vector<std::string> drawn(rows.rbegin(), rows.rend());
    // From the top now: earth with nothing solid above it becomes grass, and signs of things
    // become open squares.
    for (size_t y = 0; y < drawn.size(); y++)
        for (size_t x = 0; x < drawn[y].size(); x++)
            if (drawn[y][x] == earth && (y == 0 || !isSolid(drawn[y - 1][x]))) drawn[y][x] = grass;
            else if (!isSolid(drawn[y][x])) drawn[y][x] = open;
    ground->rows = drawn;
    // The map starts at -2.5 - 2 - 3 = -7.5, so two rows of ground above the three below end at
    // -2.5.
    ground->object().setPosition(Vec2(0, surface - groundRows - below));

    const float width = float(rows[0].size()), middle = width / 2;
    view->limitedRight = width - view->limitedLeft;
    water->size.x = width;
    water->object().setPosition(Vec2(middle, surface - waterBelow));
    waterBed->size.x = width;
    waterBed->object().setPosition(Vec2(middle, surface - waterBelow));
    for (const Ref<BoxCollider>& wide : {depth, sky}) {
        wide->size.x = width + 60;
        wide->object().setPosition(Vec2(middle, wide->object().position().y));
    }
}

Vec2 Course::middleOf(int x, int y) const {
    return flat(ground->object().position()) + Vec2(x, y) + Vec2(0.5f);
}

void Course::putThings() {
    for (int y = 0; y < int(rows.size()); y++)
        for (int x = 0; x < int(rows[y].size()); x++) {
            std::vector<Ref<Object>> choice;
            for (const Kind& kind : kinds)
                if (kind.sign[0] == rows[y][x]) choice.push_back(kind.thing);
            // The column picks the template: of two, column 4 takes the first and column 5 the
            // second.
            if (!choice.empty()) copy(choice[size_t(x) % choice.size()], deep(middleOf(x, y)));
        }
}

// On free ground, the same in every run.
void Course::plant() {
    if (plants.empty()) return;
    size_t next = pieces.size();
    // Starts at 2 and stops early so that the columns on both sides exist.
    for (int x = 2; x + 2 < int(rows[0].size()); x += plantEvery + int(next % 3)) {
        int y = 0;
        while (y + 1 < int(rows.size()) && rows[y][x] == earth) y++;
        // Wants an open square with earth under it and both neighbours at the same height, so
        // nothing grows on an edge, at a step or where a thing stands.
        const bool isFlat = y > 0 && rows[y][x] == open && rows[y - 1][x - 1] == earth &&
                            rows[y - 1][x + 1] == earth && rows[y][x + 1] != earth && rows[y][x - 1] != earth;
        next = next * 7 + 3;
        if (isFlat) copy(plants[next % plants.size()], deep(middleOf(x, y) - Vec2(0, 0.5f)));
    }
}

bool Course::isGround(Vec2 place) const {
    const Vec2 from = flat(ground->object().position());
    const TileMap::Tile* tile =
        ground->at(int(std::floor(place.x - from.x)), int(std::floor(place.y - from.y)));
    return tile && tile->solid;
}

void Scenery::lateFrame() {
    const float x = object().position().x;
    for (const auto& [layer, part] : {std::pair(far, farPart), {near, nearPart}}) {
        const Vec3 place = layer->localPosition();
        // The layer slides from 10 to -10 and then jumps back by one whole tile, which doesn't
        // show. At x 150 the far layer has 30, wrapped to 10, and stands at 0.
        layer->setLocalPosition({sceneryTile / 2 - wrapped(x * part, sceneryTile), place.y, place.z});
    }
}

}  // namespace reaction::penguin_adventure
