#include "games/puzzle/hidden_bombs/tile.h"

#include "games/kit/glasses.h"
#include "games/kit/pops.h"

namespace puzzle::hidden_bombs {
namespace {
constexpr int redInTen = 4;  // the other eye gets the rest
// Without glasses each number has its colour; higher ones share the last.
const Color numberColors[] = {Color::hex(0x1565D8), Color::hex(0x1B8A2F), Color::hex(0xD8321E),
                              Color::hex(0x7B2CBF), Color::hex(0x5B3A1E)};
constexpr float faceGrowsFrom = 0.6f, faceGrowsFor = 0.2f;
}  // namespace

void GreateThiefTile::created() {
    if (behindGlasses()) ChangeAllChildColor();
}

// Each part draws its own eye, so a number and its frame are often seen by different ones.
void GreateThiefTile::ChangeAllChildColor() {
    for (auto& face : TileContent)
        for (auto& part : face->getAllBelow<Graphic>(true))
            part->color = eyeColor(randomInt(0, 10) < 10 - redInTen ? 1 : 0);
}

void GreateThiefTile::SetNumberOfBombs(int count) {
    if (!text) return;
    text->text = count > 0 ? toText(count) : "";
    if (count > 0 && !behindGlasses())
        text->color = numberColors[std::min(count, int(std::size(numberColors))) - 1];
}

void GreateThiefTile::OnTileStateChanged(const TileState& state) {
    using enum GreateThiefFlagState;
    if (state.revealed) ChangeActive("Content");
    else if (state.FlagState == Flag) ChangeActive("Flag");
    else if (state.FlagState == Question) ChangeActive("Question");
    else ChangeActive("Background");
}

void GreateThiefTile::ChangeActive(std::string_view name) {
    for (auto& face : TileContent) {
        face->setOn(face->name == name);
        if (face->on()) growIn(*face, faceGrowsFrom, faceGrowsFor);
    }
}

}  // namespace puzzle::hidden_bombs
