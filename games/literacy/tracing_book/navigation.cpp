/*
 * Carries out the clicks and the back key that lead between the scenes. What the next scene needs
 * is put into static members before it is loaded: Init names the catalogue for the album, and
 * AlbumShapeEvent the shape for the game page. Clicks meant for the game page do nothing where
 * there is no game manager.
 */
#include "games/literacy/tracing_book/navigation.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "host/overlays/set_active_request.h"

namespace literacy::tracing_book {
namespace {
constexpr char categoryKey[] = "ETB_MainSkinsDropdown";
// In the order of the dropdown's entries. The stored category is an index into this list, so
// reordering it would change what an earlier choice means.
constexpr const char* catalogues[] = {"UShapesManager",     "LShapesManager",     "NShapesManager",
                                      "NumShapesManager",   "MonthShapesManager", "FruitShapesManager",
                                      "AnimalShapesManager"};
}  // namespace

void ETB_UIEvents::started() {
    // Silently, since Toggle_Music would turn a volume of 0.4 into 1.
    if (sound) sound->setSilently(appVolume() > 0);
    if (!DropdownSkin) return;
    DropdownSkin->setSilently(LocalPrefs::GetInt(categoryKey));
    // The silent restoring above doesn't show the example, so it is done here.
    showExample(DropdownSkin->chosen);
}

void ETB_UIEvents::showExample(int category) {
    for (int i = 0; i < examples->childCount(); i++) examples->child(i).setOn(i == category);
}

void ETB_UIEvents::Init() {
    const int category = DropdownSkin->chosen;
    // An index outside the list keeps the catalogue that was in use.
    if (category >= 0 && category < int(std::size(catalogues)))
        ETB_ShapesManager::shapesManagerReference = catalogues[category];
    LocalPrefs::SetInt(categoryKey, category);
    loadScene("ETB_Album");
}

void ETB_UIEvents::AlbumShapeEvent(Ref<ETB_TableShape> cell) {
    if (!cell || cell->isLocked) return;
    ETB_TableShape::selectedShape = cell->ID;
    LoadGameScene();
}

void ETB_UIEvents::NextClickEvent() {
    if (auto game = findOne<ETB_GameManager>()) game->NextShape();
}

void ETB_UIEvents::PreviousClickEvent() {
    if (auto game = findOne<ETB_GameManager>()) game->PreviousShape();
}

void ETB_UIEvents::PencilClickEvent(Ref<ETB_Pencil> pencil) {
    auto game = findOne<ETB_GameManager>();
    if (!pencil || !game) return;
    // The old pencil is released first, so that a click on the pencil already in use leaves it
    // selected.
    game->currentPencil->DisableSelection();
    game->currentPencil = pencil;
    pencil->EnableSelection();
}

// Where there is a host the key comes through it, or it would also ask whether to quit the app.
void ETB_EscapeEvent::started() {
    if (SetActiveRequest::Instance)
        SetActiveRequest::Instance->OpenWithBack(object(), {*this, [this] { OnEscapeClick(); }});
}

void ETB_EscapeEvent::frame() {
    // Only without a host, or one press would be answered twice.
    if (!SetActiveRequest::Instance && input.key(Key::escape).down) OnEscapeClick();
}

void ETB_EscapeEvent::OnEscapeClick() {
    if (leaveTheApplication) {
        if (auto dialog = findObject("ExitConfirmDialog")) dialog->get<ETB_Dialog>()->Show();
        return;
    }
    const auto catalogue = ETB_SingletonManager::ShapeReference;
    // The scene is either the fixed one or the one that the catalogue names. Without a catalogue
    // the name is empty and the key does nothing.
    const std::string target = !loadShapesManagerSceneName ? sceneName
                               : catalogue                 ? catalogue->sceneName
                                                           : "";
    if (!target.empty()) loadScene(target);
}

}  // namespace literacy::tracing_book
