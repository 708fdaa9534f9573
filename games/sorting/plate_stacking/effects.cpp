/*
 * Shows and sounds what happens to the plates, with numbers and smoke taken from the pool for a
 * fixed life. showCount() and puffOfSmoke() place a pooled object by the plate and hand it the
 * plate's colour, brightened. When the pool gives none, only the visual is left out. PlateSounds
 * shifts volume or pitch by a plate's number, so that a run is heard as a series.
 */
#include "games/sorting/plate_stacking/effects.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "games/sorting/sorting_kit/pool_manager.h"

namespace sorting::plate_stacking {
namespace {
constexpr Vec3 countAbove{0, 1, 0}, smokeBelow{0, 0.2f, 0};
constexpr float countLife = 0.5f, smokeLife = 2;  // seconds
constexpr float countBrightness = 1.3f, smokeBrightness = 1.5f;
}  // namespace

void showCount(const PlateStackedItem& lowestOfRun, int count) {
    if (auto info = PoolManager::Instance()->GetObjectFromPool<PlateStackedInfoText3D>(
            "InfoText", lowestOfRun.object().position() + countAbove, {}, countLife))
        info->SetText(toText(count), lowestOfRun.color());
}

void puffOfSmoke(const PlateStackedItem& plate, int number) {
    if (auto smoke = PoolManager::Instance()->GetObjectFromPool<PlateStackedParticleColorSetter>(
            "SmokeExp", plate.object().position() - smokeBelow, {}, smokeLife)) {
        smoke->MakeColor(plate.color());
        for (const Ref<Particles>& puff : smoke->particles) puff->play();
    }
    // This stands outside the test, so the sound comes even without smoke.
    PlateSounds::Instance()->PlayDestroySound(number);
}

void PlateStackedInfoText3D::SetText(const std::string& txt, std::optional<Color> bgColor) {
    text->text = txt;
    if (bgColor) Bg->color = *bgColor * countBrightness;
}

// Taking over the camera's turn each frame keeps the number facing the screen while the camera
// goes round.
void PlateStackedInfoText3D::lateFrame() { object().setTurn(mainCamera()->object().turn()); }

void PlateStackedParticleColorSetter::MakeColor(Color color) {
    for (const Ref<Particles>& one : particles) one->color = color * smokeBrightness;
}

void PlateSounds::PlayClickSound() {
    AudioManager::Instance()->PlaySound(clickSound, 1, std::clamp(randomFloat() + 0.5f, 0.7f, 1.5f));
}

void PlateSounds::PlayPopSound(int idx, float delay) {
    AudioManager& audio = *AudioManager::Instance();
    audio.PlaySound(audio.popSound, 0.5f + 0.1f * float(idx), 1, delay);
}

void PlateSounds::PlayDestroySound(int idx) {
    // The pitch falls from 2.5 by 0.1 for each plate and stays at 0.5 from number 20 on.
    AudioManager::Instance()->PlaySound(destroySound, 1, std::clamp(2.5f - 0.1f * float(idx), 0.5f, 2.5f));
}

}  // namespace sorting::plate_stacking
