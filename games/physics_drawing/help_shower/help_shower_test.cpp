#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/help_shower/level_maker.h"
#include "games/physics_drawing/help_shower/shower_test.h"

namespace physics_drawing::help_shower {
namespace {
class HelpShower : public ShowerTest {};

std::string textOf(const Level& level) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto piece = [&](const Piece& one) {
        return "{kind: " + std::string(enumNames<Kind>[size_t(one.kind)]) + ", at: " + point(one.at) +
               (one.size != Vec2(0) ? ", size: " + point(one.size) : "") +
               (one.turn != 0 ? ", turn: " + toText(one.turn) : "") +
               (one.power != 0 ? ", power: " + toText(one.power) : "") + "}";
    };
    return "- {pieces: " + listText(level.pieces, piece) + ", way: " + listText(level.way, point) + ", view: " + toText(level.view) + (level.shown ? ", shown: true}\n" : "}\n");
}
}  // namespace

TEST_F(HelpShower, DISABLED_WriteLevels) {
    constexpr int spare = 2;  // drawn for each that is kept, so that they can rise evenly
    struct Drawn {
        Level level;
        std::vector<Part> road;
        float effort;
    };
    Random chance(1);
    std::string file = "# Made by level_maker.cpp.\n";
    for (int first = 1; first <= levelCount; first += levelsInChapter) {
        std::vector<Drawn> later;
        auto draw = [&](int number) {
            Drawn drawn;
            drawn.level = drawnLevel(
                [&](int) { return drawLevel(drawn.road = roadFor(number, chance), chance); },
                [&](const Level& level) {
                    const LevelProof proof = proofOf(level);
                    drawn.effort = proof.effort() - 5 * proof.stars();
                    return proof.won() >= 0.8f;
                });
            return drawn;
        };
        for (int number = first; number < first + levelsInChapter; number++) {
            if (!isNew(number)) {
                for (int i = 0; i < spare; i++) later.push_back(draw(number));
                continue;
            }
            Level level = draw(number).level;
            level.shown = true;
            file += textOf(level);
        }
        std::ranges::sort(later, {}, &Drawn::effort);
        for (size_t i = 0; i < later.size(); i += spare) {
            const bool again = i > 0 && later[i].road == later[i - spare].road;
            file += textOf(later[i + again].level);
        }
    }
    writeFile("games/physics_drawing/help_shower/levels.data", file);
}

TEST_F(HelpShower, DISABLED_Try) {
    const int number = std::atoi(getenv("LEVEL") ? getenv("LEVEL") : "1");
    Random chance(std::atoi(getenv("SEED") ? getenv("SEED") : "1"));
    std::string file;
    for (int i = 0; i < 3;) {
        auto level = drawLevel(roadFor(number, chance), chance);
        if (!level) continue;
        i++;
        std::cout << proofOf(*level);
        file += textOf(*level);
    }
    writeFile("games/physics_drawing/help_shower/levels.data", file);
}

}  // namespace physics_drawing::help_shower
