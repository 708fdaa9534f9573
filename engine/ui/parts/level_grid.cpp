#include "engine/ui/parts/level_grid.h"

#include "engine/ui/fill_list.h"

namespace {
constexpr float starRoom = 56;  // below the number
}

void LevelGrid::show(int count, std::function<LevelState(int)> how) {
    levels = count;
    state = std::move(how);
    // Opens where the player goes on.
    int next = 1;
    while (next < count && state(next).open && state(next).stars >= 0 && state(next + 1).open) next++;
    showPage((next - 1) / std::max(perPage, 1));
}

void LevelGrid::created() {
    if (!state)
        show(levels, [this](int level) { return LevelState{level <= reached, level < reached ? 3 : -1}; });
}

void LevelGrid::showPage(int number) {
    page = std::clamp(number, 0, pages() - 1);
    int first = page * perPage + 1;
    fillList(*tiles, tile, std::min(perPage, levels - first + 1), [&](Object& one, int i) {
        int level = first + i;
        LevelState how = state(level);
        one.get<LevelTile>()->show(level, how);
        Ref<Button> button = one.get<Button>();
        button->usable = how.open;
        button->onClick.removeAllOf(*this);
        button->onClick.add(*this, [this, level] { onChoose(level); });
    });
    if (before) before->setOn(page > 0);
    if (after) after->setOn(page + 1 < pages());
    if (pageText) pageText->text = std::to_string(page + 1) + "/" + std::to_string(pages());
}

void LevelTile::show(int level, const LevelState& state) {
    bool played = state.open && state.stars >= 0;
    look->up = look->down = look->unusable = !state.open ? locked : played ? done : next;
    number->text = state.name.empty() ? std::to_string(level) : state.name;
    number->object().setOn(state.open);
    number->padding.y = played ? starRoom : 0;
    lock->setOn(!state.open);
    stars->setOn(played);
    for (int i = 0; i < stars->childCount(); i++)
        stars->child(i).get<Image>()->color = i < state.stars ? Color::white : starOff;
}
