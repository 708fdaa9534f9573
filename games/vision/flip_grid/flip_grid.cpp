/*
 * Shows a chart of 40 small pictures, either to be read freely or with a marker that moves from
 * cell to cell. ButtonHand() fills and opens the chart; ButtonSelf() does the same and then starts
 * the marker. After the start sound frame() moves it on at a fixed interval, until WaitGameEnd()
 * plays the end sound and loads the scene again. That reload also resets the marker, as _index is
 * not set back here.
 */
#include "games/vision/flip_grid/flip_grid.h"

#include "core/state/local_prefs.h"
#include "games/kit/interval.h"
#include "games/kit/stored_choice.h"

namespace vision::flip_grid {

namespace {
constexpr int cellCount = 40;
constexpr float secondsPerCell = 5;
constexpr Vec2 pitch{104, 90};  // from one picture's middle to the next, whatever their size
constexpr char levelKey[] = "FlipBeatDropdownLevel", skinKey[] = "FlipBeatDropdownSkin";

// Seeing pictures this small is the exercise: they must not be made larger.
struct Acuity {
    const char* line;
    float size;
};
// The place in this list is the dropdown's choice and the stored value, so its order has to match
// the options.
constexpr Acuity acuities[] = {{"20/30", 5}, {"20/40", 10}, {"20/50", 15}};
// A value outside the list, such as -1 or 3, gives 20/40.
Acuity acuityOf(int level) { return acuities[level >= 0 && level < int(std::size(acuities)) ? level : 1]; }
}  // namespace

void FlipBeatManager::started() {
    InitDropdownSkin();
    // The options have to be there before a stored choice is set.
    DropdownLevel->setSilently(LocalPrefs::GetInt(levelKey));
    DropdownSkin->setSilently(LocalPrefs::GetInt(skinKey));
    for (int i = 0; i < cellCount; i++) copy(cell, Ref<Object>(SkinManager->object()));
}

void FlipBeatManager::InitDropdownSkin() { DropdownSkin->setOptions(namesOf(*Skins)); }

// ---- The chart

void FlipBeatManager::ButtonHand() {
    SetGameText();
    SetListSprites();
    PanelMain->setOn(false);
    PanelGame->setOn(true);
    // Places the cells at once, so that their positions are right before the marker copies one.
    layOutNow(*PanelGame);
    LocalPrefs::SetInt(levelKey, DropdownLevel->chosen);
    LocalPrefs::SetInt(skinKey, DropdownSkin->chosen);
}

void FlipBeatManager::SetGameText() {
    TextScale->text = acuityOf(DropdownLevel->chosen).line;
    TextTitle->text = (*Skins)[DropdownSkin->chosen].Name;
}

// Every picture comes as often as any other, or once more.
void FlipBeatManager::SetListSprites() {
    // Shuffled first, so that chance decides which pictures come once more. With 7 pictures, 40
    // cells make five of them come six times and two five times. The set must not be empty, as its
    // size is the divisor.
    std::vector<Picture> pictures = shuffled((*Skins)[DropdownSkin->chosen].Sprites);
    _currentSprites.clear();
    for (int i = 0; i < cellCount; i++) _currentSprites.push_back(pictures[i % pictures.size()]);
    RandomTransform();
}

void FlipBeatManager::RandomTransform() {
    // Without this second shuffle the pictures would repeat in the same sequence along the chart.
    _currentSprites = shuffled(_currentSprites);
    SkinManager->cell = Vec2(acuityOf(DropdownLevel->chosen).size);
    // Size 10 leaves gaps of 94 and 80, so the middles stay 104 and 90 apart.
    SkinManager->spacing = pitch - SkinManager->cell;
    for (int i = 0; i < cellCount; i++)
        SkinManager->object().child(i).get<Image>()->picture = _currentSprites[i];
}

// ---- The marker

void FlipBeatManager::ButtonSelf() {
    ButtonHand();
    WaitStartGame();
}

Routine FlipBeatManager::WaitStartGame() {
    AudioSource->playOnce(StartClips);
    co_await seconds(StartClips.length());
    // Set only after the sound, so frame() doesn't count the wait towards the first cell. That
    // cell is marked right away, not after an interval.
    _isSelf = true;
    ImageTip->setOn(true);
    NextSelfSprite();
}

void FlipBeatManager::NextSelfSprite() {
    ImageTip->setPosition(SkinManager->object().child(_index).position());
    punchScale(*ImageTip, Vec3(0.25f), 0.4f, 3);
    AudioSource->playOnce(pick(ClickClips));
}

void FlipBeatManager::frame() {
    if (!_isSelf) return;
    if (!intervalOver(_timer, secondsPerCell)) return;
    // Cell 39 keeps the marker for its full 5 seconds too; then the index reaches 40 and the round
    // ends after 200 seconds.
    if (++_index < cellCount) NextSelfSprite();
    else WaitGameEnd();
}

Routine FlipBeatManager::WaitGameEnd() {
    // Cleared before the wait, or frame() would go on counting and could start the ending a second
    // time.
    _isSelf = false;
    ImageTip->setOn(false);
    AudioSource->playOnce(EndClips);
    co_await seconds(EndClips.length());
    LoadScene();
}

void FlipBeatManager::LoadScene() { loadScene("FlipBeat"); }

}  // namespace vision::flip_grid
