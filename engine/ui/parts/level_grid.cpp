/*
 * Shows levels page by page by filling copies of one tile. show() stores the function that tells
 * how a level stands and picks the page to open; showPage() asks it again for each tile, so what
 * it captures must live as long as pages are turned. LevelTile turns the answer into pictures,
 * text and stars.
 */
#include "engine/ui/parts/level_grid.h"

#include "engine/ui/fill_list.h"

namespace {
constexpr float starRoom = 56;         // below the number
constexpr float crowdedStars = 0.82f;  // their size, where five must fit
constexpr float slideTime = 0.4f;
}  // namespace

void LevelGrid::show(int count, std::function<LevelState(int)> how) {
    levels = count;
    state = std::move(how);
    if (opensAtFirstPage) return showPage(0);
    // Walks past played levels to the first that is unplayed or followed by a locked one. With 18
    // open, 17 of them played and 15 to a page, it stops at 18, and (18 - 1) / 15 opens page 1,
    // the second.
    int next = 1;
    while (next < count && state(next).open && state(next).stars >= 0 && state(next + 1).open) next++;
    showPage((next - 1) / std::max(perPage, 1));
}

void LevelGrid::created() {
    if (!state)
        show(levels, [this](int level) {
            return LevelState{level <= reached, level < reached ? stars : -1};
        });
}

void LevelGrid::showPage(int number) {
    page = std::clamp(number, 0, pages() - 1);
    int first = page * perPage + 1;
    // Of 40 levels at 15 a page, the last page starts at 31 and fills min(15, 10) tiles.
    fillList(*tiles, tile, std::min(perPage, levels - first + 1), [&](Object& one, int i) {
        int level = first + i;
        LevelState how = state(level);
        one.get<LevelTile>()->show(level, how, stars);
        Ref<Button> button = one.get<Button>();
        button->usable = how.open;
        // A tile that is filled again would otherwise also choose the level it held before.
        button->onClick.removeAllOf(*this);
        button->onClick.add(*this, [this, level] {
            if (!slides()) onChoose(level);
        });
    });
    if (before) before->setOn(wraps ? pages() > 1 : page > 0);
    if (after) after->setOn(wraps ? pages() > 1 : page + 1 < pages());
    if (pageText) pageText->text = std::to_string(page + 1) + "/" + std::to_string(pages());
}

void LevelGrid::turnPage(int by) {
    if (slides()) return;
    const int before = page;
    showPage(wraps ? ((page + by) % pages() + pages()) % pages() : page + by);
    if (slidesFrom == 0 || page == before) return;
    slideTo(*tiles, Axis::x, 0, slideTime)
        .from(by > 0 ? slidesFrom : -slidesFrom)
        .ease(Ease::InOutQuad)
        .alone();
}

void LevelTile::show(int level, const LevelState& state, int mostStars) {
    bool played = state.open && state.stars >= 0;
    // All three looks get the same picture, so a press doesn't change it.
    look->up = look->down = look->unusable = !state.open ? locked : played ? done : next;
    number->text = state.name.empty() ? std::to_string(level) : state.name;
    number->object().setOn(state.open);
    number->padding.y = played && mostStars > 0 ? starRoom : 0;
    lock->setOn(!state.open);
    if (mark) mark->setOn(state.marked);
    if (Ref<Sway> breath = get<Sway>()) breath->setOn(state.open && !played);
    stars->setOn(played);
    stars->setLocalScale(mostStars > 3 ? crowdedStars : 1);
    for (int i = 0; i < stars->childCount(); i++) {
        stars->child(i).setOn(i < mostStars);
        stars->child(i).get<Image>()->color = i < state.stars ? Color::white : starOff;
    }
}

void LevelTile::showPointed(bool pointed) {
    if (pointedSign) pointedSign->setOn(pointed);
}
