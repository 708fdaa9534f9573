#include "games/vision/simultaneous/back_cake_blink.h"

#include "engine/draw/sprite.h"
#include "games/kit/glasses.h"
#include "games/vision/simultaneous/simu_train_set.h"

namespace vision {

namespace {
constexpr float beatsPerSpeed = 0.25f;  // the top speed of 5 stays below three changes a second
constexpr float faintest = 0.12f;       // the child never quite loses what it steers
constexpr float fadeShare = 0.3f;       // of a beat, each way; for the rest it is at its full brightness

// A beat begins and ends at the faintest.
float brightnessAt(float partOfBeat) {
    float fromFaintest = std::min(partOfBeat, 1 - partOfBeat);
    return glm::mix(faintest, 1.0f, glm::smoothstep(0.0f, fadeShare, fromFaintest));
}
}  // namespace

bool BackCakeBlink::blinks() const {
    if (!settings) settings = findOne<SimuTrainSet>(true);
    return settings && settings->speed() > 0 &&
           (side == Side::player ? settings->PlayerSet : settings->OtherSet);
}

void BackCakeBlink::lateFrame() {
    if (!blinks()) return disabled();
    if (parts.empty()) gather(object());
    const double beats = gameTime() * settings->speed() * beatsPerSpeed;
    const int beat = int(beats);
    dim(brightnessAt(float(beats - beat)));

    if (std::exchange(lastBeat, beat).value_or(beat) == beat || !changesEyes || settings->OneColorSet) return;
    for (Part& part : parts)
        if (Eye eye = eyeOf(*part.color); isOneEye(eye))
            *part.color = eyeColor(eye == Eye::red ? 1 : 0).withAlpha(part.color->a);
}

void BackCakeBlink::disabled() {
    dim(1);
    parts.clear();
}

// What has a BackCakeBlink of its own blinks with its own side.
void BackCakeBlink::gather(Object& from) {
    auto add = [this](auto& visible) {
        parts.push_back({visible, &visible->color, visible->color.a, visible->color.a});
    };
    for (auto& sprite : from.getAll<Sprite>()) add(sprite);
    for (auto& image : from.getAll<Image>()) add(image);
    for (Object* child : from.childList())
        if (!child->get<BackCakeBlink>()) gather(*child);
}

void BackCakeBlink::dim(float brightness) {
    std::erase_if(parts, [](const Part& part) { return !part.visible; });
    for (Part& part : parts) {
        if (part.color->a != part.written) part.given = part.color->a;
        part.color->a = part.written = part.given * brightness;
    }
}

}  // namespace vision
