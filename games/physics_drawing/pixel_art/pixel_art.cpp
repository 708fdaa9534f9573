/*
 * Runs the wall of pictures and the change between it and the board. begin() makes one item for
 * each motif; a click copies the item's motif to the board and shows the main screen, and going
 * back opens the wall at the page of next(). Whether a picture is begun or done isn't kept in the
 * items: they read it from LocalPrefs under keys made of the motif's name.
 */
#include "games/physics_drawing/pixel_art/pixel_art.h"

#include "core/state/local_prefs.h"

namespace physics_drawing::pixel_art {

std::string statusKey(const std::string& name) { return "Pixel_Art_item_status_" + name; }
std::string progressKey(const std::string& name) { return "Pixel_Art_game_progress_" + name; }

// ---- The library

void P_A_LibraryItem::show(const Motif& motif) {
    colorImage = &motif;
    object().name = motif.name;
    enabled();
}

bool P_A_LibraryItem::isDone() const {
    return LocalPrefs::GetString(statusKey(colorImage->name), "none") == "complete";
}
bool P_A_LibraryItem::isBegun() const { return LocalPrefs::HasKey(progressKey(colorImage->name)); }

void P_A_LibraryItem::enabled() {
    // Without a motif there is no name to look up; show() sets it first and then calls this.
    if (!colorImage) return;
    image->show(Tiling(colorImage->pixels(), LocalPrefs::GetString(progressKey(colorImage->name))),
                isBegun());
    dui->setOn(isDone());
}

void P_A_LibraryItem::OnClick() { game->OnLibraryItemClicked(*this); }

void P_A_GameController::begin(int) {
    Ref<Object> group;
    for (const Motif& motif : *colorImages) {
        // With 8 to a group, items 0, 8 and 16 each start a new one.
        if (items.size() % size_t(itemsPerGroup) == 0) group = copy(groupTemplate, gridLayout);
        const auto item = copy(itemTemplate, group)->get<P_A_LibraryItem>();
        item->game = this;
        item->show(motif);
        items.push_back(item);
    }
    openLibrary();
    slider->Init();
}

// After the last picture comes the one behind it. On a new day it is one that was begun, else the first that
// isn't done.
Ref<P_A_LibraryItem> P_A_GameController::next() const {
    if (last < 0)
        for (const auto& item : items)
            if (item->isBegun()) return item;
    const size_t first = size_t(std::max(last, 0));
    // The walk wraps around and starts with the last picture itself, so one left unfinished is
    // offered again: with 10 pictures and last = 8 it looks at 8, 9, 0, 1 and so on.
    for (size_t i = 0; i < items.size(); i++)
        if (const auto& item = items[(first + i) % items.size()]; !item->isDone()) return item;
    // All are done. There has to be at least one item.
    return items[first];
}

void P_A_GameController::openLibrary() {
    // Whole division gives the page: item 17 in groups of 8 lies on page 2.
    slider->currentGroupIndex = int(std::ranges::find(items, next()) - items.begin()) / itemsPerGroup;
    canvasHome->setOn(true);
}

void P_A_GameController::OnLibraryItemClicked(const P_A_LibraryItem& item) {
    // Compares addresses, so the item must be one of those in items, not a copy.
    last = int(std::ranges::find(items, &item, &Ref<P_A_LibraryItem>::get) - items.begin());
    board->motif = *item.colorImage;
    GotoMainScreen();
}

void P_A_GameController::GotoMainScreen() {
    round.add(after(0, [this] { showMain(true); }));
}

void P_A_GameController::showMain(bool on) {
    canvasHome->setOn(!on);
    for (const auto& part : {completeDialog, dialogOverlay}) part->setOn(false);
    board->eventHandler->setOn(true);
    for (const auto& part : {canvasMain, mainButtons, mainScreenObjects}) part->setOn(on);
}

void P_A_GameController::OnMainBackClick() {
    showMain(false);
    board->ResetVariables();
    openLibrary();
    slider->GoTo(slider->currentGroupIndex);
}

void P_A_GameController::OnComplete(float delay) {
    round.add(after(delay, [this] {
        if (!mainScreenObjects->on()) return;  // the child has left
        board->mainCam->glideBack();
        mainButtons->setOn(false);
        board->bottomButtons->scrollRect->object().setOn(false);
        dialogOverlay->setOn(true);
        completeDialog->setOn(true);
        playOnce(completeSound);
    }));
}

}  // namespace physics_drawing::pixel_art
