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

// It would vanish on white paper.
bool isWhite(const Picture& picture) {
    const std::string_view name = picture.name();
    return name.starts_with("icon/") || name == "shape/play" || name == "shape/back";
}

// A child who can't read knows a game by its place. So that stays, in middle greys: white things and black
// ones stand out from them. Where it is dim in play, it is lit here.
void layPaper(Image& background) {
    static constexpr float dimPlaceLit = 4;
    Ref<ThroughGlasses> scene = findOne<ThroughGlasses>(true);
    if (Picture place = scene ? scene->dimPlace : Picture()) {
        background.picture = place;
        background.color = Color(dimPlaceLit, dimPlaceLit, dimPlaceLit);
        background.flash = 0.5f;
    } else if (!background.picture || background.picture == findPicture("shape/meadow")) {
        background.picture = findPicture("shape/paper-land");
    } else {
        background.color = Color::hex(0x9E9E9E);
        background.flash = 0.42f;
    }
}
}  // namespace

// Of its texts and buttons.
class PaperPage::Colours {
public:
    void bringBack() {
        for (; !fields.empty(); fields.pop_back()) fields.back()();
    }

    void change(Text& text) {
        if (text.outline > 0) {
            put(text, text.outlineColor, ink);
            put(text, text.shadowColor, ink);
        } else if (text.color != Color::white) {
            put(text, text.color, ink);
        }
    }

    // The one thing to press next is the brightest on the page; the others are dark.
    void change(ButtonLook& button) {
        static const std::pair<const char*, const char*> papers[] = {
            {"shape/button", "shape/paper-button"},
            {"shape/button-second", "shape/paper-button-second"},
            {"shape/button-careful", "shape/paper-button-second"},
        };
        for (auto [coloured, paper] : papers) {
            if (button.up != findPicture(coloured)) continue;
            put(button, button.up, findPicture(paper));
            put(button, button.down, findPicture(std::string(paper) + "-down"));
            const bool bright = std::string_view(coloured) == "shape/button";
            for (auto& signs : button.face->object().getAllBelow<PictureRow>(true))
                if (bright && std::ranges::any_of(signs->pictures, isWhite)) put(*signs, signs->color, ink);
            for (auto& text : button.face->object().getAllBelow<Text>(true)) {
                put(*text, text->color, bright ? ink : Color::white);
                put(*text, text->shadowColor, Color::clear);
            }
            return;
        }
    }

private:
    template <class T>
    void put(Component& owner, T& field, const T& value) {
        fields.push_back([owner = Ref<Component>(owner), &field, old = field] {
            if (owner) field = old;
        });
        field = value;
    }

    std::vector<std::function<void()>> fields;
};

void PaperPage::turnToPaper() {
    former = std::make_shared<Colours>();
    if (!get<InGreys>()) object().add<InGreys>();
    for (auto& text : object().getAllBelow<Text>(true)) former->change(*text);
    for (auto& button : object().getAllBelow<ButtonLook>(true)) former->change(*button);
}

// A game may fill its page of levels before that is shown.
void PaperPage::fieldsWritten() {
    Ref<LevelGrid> levels = get<LevelGrid>();
    Ref<ThroughGlasses> game = object().getAbove<ThroughGlasses>();  // the scene before it may still stand
    if (!levels || !game || game->glasses == Glasses::none) return;
    LevelTile& tile = *levels->tile->get<LevelTile>();  // its number is white
    tile.done = findPicture("shape/paper-button-second");
    tile.next = findPicture("shape/paper-level-next");
}

void PaperPage::created() {
    if (!behindGlasses()) return;
    turnToPaper();
    for (auto& score : object().getAllBelow<ScoreText>(true)) score->labelColor = ink;
    for (auto& stars : object().getAllBelow<Stars>(true)) {
        stars->star = findPicture("shape/paper-star-won");
        stars->missing = findPicture("shape/paper-star-missing");
        // White stars need a ground that is a little darker.
        if (Ref<Object> panel = object().find("Panel")) panel->get<Image>()->color = Color::hex(0xC2C2C2);
    }
    if (Ref<Object> background = object().find("Background")) {
        if (!background->on()) {  // the page shows things in the world: the paper lies behind them
            backdrop = copy(loadTemplate("ui/backdrop"));
            backdrop->add<InGreys>();
            background = backdrop->find("Picture");
        }
        layPaper(*background->get<Image>());
    }
    if (Ref<Object> found = object().find("Pictures")) {
        PictureRow& row = *found->get<PictureRow>();
        if (std::ranges::any_of(row.pictures, isWhite)) row.color = ink;
    }
    if (!light.empty()) copy(loadTemplate(light), object())->setPlace(1);
    if (!confetti.empty()) cheers.emplace_back(copy(loadTemplate(confetti), object()))->setPlace(2);
    if (Ref<Object> veil = object().find("Veil"); veil && !light.empty())
        veil->get<Image>()->color = ink;  // what each eye had in the game doesn't shine through
    if (!sparks.empty()) cheers.emplace_back(copy(loadTemplate(sparks), object()));
}

void PaperPage::enabled() {
    if (behindGlasses() && !former) turnToPaper();
    else if (!behindGlasses() && former) std::exchange(former, {})->bringBack();
    if (backdrop) backdrop->setOn(true);
    Ref<Object> stars = object().find("Stars");
    for (auto& cheer : cheers) cheer->setOn(!stars || stars->on());
}

void PaperPage::disabled() {
    if (backdrop) backdrop->setOn(false);
}
