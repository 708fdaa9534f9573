/*
 * Keeps the choice of what blinks and its speed in LocalPrefs, and turns them into flags for a
 * game. The panel writes each change at once, and TrainSetting reads the store again. A new step
 * therefore changes speed() immediately, while a new choice waits for the next TrainSetting.
 */
#include "games/vision/simultaneous/simu_train_set.h"

#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "engine/world/world.h"

namespace vision {

namespace {
constexpr char choiceKey[] = "NowChoice", stepKey[] = "SliderValue";
constexpr int usualStep = 5, lastStep = 10;

int storedChoice() { return LocalPrefs::GetInt(choiceKey, SimuTrainSet::atRandom); }
// However the file was damaged, nothing flashes faster than the slider allows.
int storedStep() { return std::clamp(LocalPrefs::GetInt(stepKey, usualStep), 0, lastStep); }
}  // namespace

void SimuTrainSet::created() {
    if (factor <= 0) return object().setOn(false);
    const Vec2 place = object().rectangle()->anchoredPosition();
    neighbour->rectangle()->setAnchoredPosition({-place.x, place.y});
    // They must lie in the order of Choice, because a toggle's index is what gets stored.
    toggles = ToggleGroup->object().getAllBelow<Toggle>(true);
    for (auto& toggle : toggles)
        toggle->onChange.add(*this, [this](bool on) {
            if (on) OnToggleClicked();
        });
}

// Silently: opening the panel stores nothing.
void SimuTrainSet::AboutStored() {
    NowChoice = storedChoice();
    // A stored number that is no choice, such as 9, leaves them all unchecked.
    for (int i = 0; i < std::ssize(toggles); i++) toggles[i]->checked = i == NowChoice;
    step = storedStep();
    Slider->setSilently(float(step) / lastStep);
    TextSlider->text = std::to_string(step);
}

void SimuTrainSet::OnSliderValueChanged(float value) {
    step = int(value * float(lastStep));  // as a double, 0.7 would give 6
    LocalPrefs::SetInt(stepKey, step);
    TextSlider->text = std::to_string(step);
}

void SimuTrainSet::OnToggleClicked() {
    for (int i = 0; i < std::ssize(toggles); i++)
        if (toggles[i]->checked) NowChoice = i;
    LocalPrefs::SetInt(choiceKey, NowChoice);
}

void SimuTrainSet::TrainSetting() {
    if (factor <= 0) return;
    step = storedStep();
    int choice = storedChoice();
    // The upper end is left out, so this gives one of the three real choices. It comes before the
    // clamp, which would turn atRandom into oneColor.
    if (choice == atRandom) choice = randomInt(player, atRandom);
    if (takesNearest) choice = std::clamp<int>(choice, player, oneColor);
    if (choice < player || choice > oneColor) return;
    // For oneColor both sides blink.
    PlayerSet = choice != other;
    OtherSet = choice != player;
    OneColorSet = choice == oneColor;
}

}  // namespace vision
