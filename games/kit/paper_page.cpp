#include "games/kit/paper_page.h"

#include "engine/draw/greys.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/picture_row.h"
#include "engine/ui/parts/score_text.h"
#include "engine/ui/parts/stars.h"
#include "games/kit/glasses.h"

FIELDS_HERE(PaperPage)

namespace {
const Color ink = Color::hex(0x2E2E2E);

// The one thing to press next is the brightest on the page; the others are dark.
void paint(ButtonLook& button) {
    static const std::pair<const char*, const char*> papers[] = {
        {"shape/button", "shape/paper-button"},
        {"shape/button-second", "shape/paper-button-second"},
        {"shape/button-careful", "shape/paper-button-second"},
    };
    for (auto [coloured, paper] : papers) {
        if (button.up != findPicture(coloured)) continue;
        button.up = findPicture(paper);
        button.down = findPicture(std::string(paper) + "-down");
        const bool bright = std::string_view(coloured) == "shape/button";
        for (auto& text : button.face->object().getAllBelow<Text>(true)) {
            text->color = bright ? ink : Color::white;
            text->shadowColor = Color::clear;
        }
        return;
    }
}

// They are white, and would vanish on white paper.
void darkenSilhouettes(PictureRow& row) {
    auto isWhite = [](const Picture& picture) { return picture.name().starts_with("icon/"); };
    if (std::ranges::any_of(row.pictures, isWhite)) row.color = ink;
}
}  // namespace

void PaperPage::created() {
    if (!behindGlasses()) return;
    object().add<InGreys>();
    for (auto& text : object().getAllBelow<Text>(true)) {
        if (text->outline > 0) text->outlineColor = text->shadowColor = ink;
        else if (text->color != Color::white) text->color = ink;
    }
    for (auto& score : object().getAllBelow<ScoreText>(true)) score->labelColor = ink;
    for (auto& stars : object().getAllBelow<Stars>(true)) {
        stars->star = findPicture("shape/paper-star-won");
        stars->missing = findPicture("shape/paper-star-missing");
        // White stars need a ground that is a little darker.
        if (Ref<Object> panel = object().find("Panel")) panel->get<Image>()->color = Color::hex(0xC2C2C2);
    }
    if (Ref<LevelGrid> levels = get<LevelGrid>())
        levels->tile->get<LevelTile>()->next = findPicture("shape/paper-level-next");
    for (auto& button : object().getAllBelow<ButtonLook>(true)) paint(*button);
    Ref<Object> background = object().find("Background");
    if (background) background->get<Image>()->picture = findPicture("shape/paper-land");
    if (Ref<Object> row = object().find("Pictures")) darkenSilhouettes(*row->get<PictureRow>());
    if (!light.empty()) copy(loadTemplate(light), object())->setPlace(1);
    if (Ref<Object> veil = object().find("Veil"); veil && !light.empty())
        veil->get<Image>()->color = ink;  // what each eye had in the game doesn't shine through
    if (!sparks.empty()) copy(loadTemplate(sparks), object());
}
