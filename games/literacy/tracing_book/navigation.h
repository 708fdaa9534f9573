#pragma once
// The ways between the book's three scenes: categories, album and game page.
#include "engine/ui/dropdown.h"
#include "engine/ui/toggle.h"
#include "games/literacy/tracing_book/album.h"
#include "games/literacy/tracing_book/tracing_book.h"

namespace literacy::tracing_book {

class ETB_UIEvents : public Component {
public:
    // Only on the main screen.
    Ref<Dropdown> DropdownSkin;
    Ref<Object> examples;  // a child for each category, for those who cannot read its name
    Ref<Toggle> sound;

    void Init();  // opens the album of the chosen category
    void LoadGameScene() { loadScene("ETB_Game"); }
    void LoadMainScene() { loadScene("ETB_Main"); }
    void AlbumShapeEvent(Ref<ETB_TableShape> cell);
    void NextClickEvent();
    void PreviousClickEvent();
    void PencilClickEvent(Ref<ETB_Pencil> pencil);
    void Toggle_Music(bool toggle) { setAppVolume(toggle ? 1 : 0); }
    void showExample(int category);

    void started() override;
    FIELDS(DropdownSkin, examples, sound, Init, NextClickEvent, PreviousClickEvent, Toggle_Music, showExample)
};

// The back key, and the button that stands for it.
class ETB_EscapeEvent : public Component {
public:
    std::string sceneName;
    bool leaveTheApplication = false;         // asks in the dialog named ExitConfirmDialog instead
    bool loadShapesManagerSceneName = false;  // the catalogue names the scene

    void OnEscapeClick();
    void started() override;
    void frame() override;
    FIELDS(sceneName, leaveTheApplication, loadShapesManagerSceneName, OnEscapeClick)
};

}  // namespace literacy::tracing_book
