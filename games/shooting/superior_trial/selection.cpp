/*
 * Lets the child leaf through the roster and shows how the animals shoot. The spin at the start,
 * the arrow handlers and the swipes all end in step(), which moves CharacterID and has UpdateUI
 * switch names, figures and stats together. Two further components fire to either side in turn:
 * one by counting frame time, the other in a routine that steers a real player object.
 */
#include "games/shooting/superior_trial/selection.h"

#include "core/state/local_prefs.h"
#include "engine/base/text.h"
#include "engine/device/pointer.h"
#include "games/kit/in_world.h"

namespace shooting::superior_trial {
namespace {
constexpr float firstStep = 1.15f, stepPause = 0.2f, spinEnds = 2.2f;  // seconds
constexpr float startShownAfter = 2.15f;
constexpr float farAway = 100;
constexpr float firstShot = 2.3f, shotPause = 1.2f;
}  // namespace

// ---- The choice

void SuperiorTrialPlayerSelectCharacter::StartGame() {
    ButtonStart->setOn(false);
    UpdateUI();
    // Steps fall at 1.15, 1.35, 1.55, 1.75, 1.95 and 2.15 seconds, six in all, which brings a
    // roster of six back to where it began. The end at 2.2 leaves room for rounding in the sum.
    for (float time = firstStep; time < spinEnds; time += stepPause) after(time, "ChangeCharacterRight");
    after(startShownAfter, "ActivateChangeButtons");
}

void SuperiorTrialPlayerSelectCharacter::step(int by) {
    const int count = int(Characters.size());
    // Adding count keeps the dividend from going negative: one step left from 0 gives (0 - 1 + 6)
    // % 6 = 5. Characters must not be empty, or this divides by zero.
    CharacterID = (CharacterID + by + count) % count;
    UpdateUI();
}

void SuperiorTrialPlayerSelectCharacter::ChangeCharacterRight() { step(1); }
void SuperiorTrialPlayerSelectCharacter::ChangeCharacterLeft() { step(-1); }

void SuperiorTrialPlayerSelectCharacter::UpdateUI() {
    for (int i = 0; i < int(Names.size()); i++) {
        Names[i]->setOn(i == CharacterID);
        Characters[i]->setOn(i == CharacterID);
    }
    CharacterSelectStats->ChangeTexts(CharacterID);
}

void SuperiorTrialPlayerSelectCharacter::SelectCharacterButton() {
    // Leafing changes only CharacterID. The choice is stored here, under the key that
    // chosenCharacter() reads.
    LocalPrefs::SetInt(characterKey, CharacterID);
}

void SuperiorTrialPlayerSelectCharacter::LoadLevel(const std::string& levelName) {
    findOne<SuperiorTrialPlayerLoadingManager>()->Load(levelName);
}

void SuperiorTrialPlayerSelectCharacter::ActivateChangeButtons() { ButtonStart->setOn(true); }

void SuperiorTrialPlayerCharacterSelectStats::ChangeTexts(int index) {
    const SuperiorTrialPlayerCharacter& one = settings().scriptableCharacters[index];
    auto show = [](Text& text, Slider& slider, float value) {
        text.text = toText(value);
        slider.set(value);
    };
    show(*healthText, *healthSlider, one.maxHealth);
    show(*damageText, *damageSlider, one.bulletDamage);
    show(*speedText, *speedSlider, one.speed);
    show(*bulSpeedText, *bulSpeedSlider, one.bulletSpeed);
}

void SuperiorTrialPlayerCharacterSelectSwipe::dragBegin(const Pointer& pointer) {
    StartPos = deep(pointInWorld(pointer.pressPosition));
}

void SuperiorTrialPlayerCharacterSelectSwipe::dragEnd(const Pointer& pointer) {
    EndPos = deep(pointInWorld(pointer.position));
    const float way = EndPos.x - StartPos.x;
    // A drag of no more than threshold either way changes nothing, so a tap that slips a little is
    // not taken for a swipe.
    if (way > threshold) cs->ChangeCharacterRight();
    else if (way < -threshold) cs->ChangeCharacterLeft();
}

// ---- How they shoot

void SuperiorTrialPlayerCharacterSelectTemplates::started() {
    anim = get<Animator>();
    const Vec2 place = flat(object().position());
    // The points lie so far out that the aim is almost level: a fire point 0.1 higher tilts it by
    // only about 0.06 degrees. left is the one on the side of greater x.
    left = place + Vec2(farAway, 0);
    right = place - Vec2(farAway, 0);
}

void SuperiorTrialPlayerCharacterSelectTemplates::frame() {
    time += frameTime();
    // The first wait also sets time back to zero, so the first shot needs 1.2 seconds more and
    // comes about 3.5 seconds after the start.
    if (!canSwitchCharacters) {
        if (time <= firstShot) return;
        canSwitchCharacters = true;
        time = 0;
    }
    if (time <= shotPause) return;
    time = 0;
    current = count == 1 ? left : right;
    // count flips between 0 and 1, so the sides alternate, beginning with right.
    count = count == 1 ? 0 : count + 1;
    RotateToShoot(current);
}

void SuperiorTrialPlayerCharacterSelectTemplates::RotateToShoot(Vec2 mouseWorldPos) {
    aim(object(), mouseWorldPos - flat(firePoint->position()));
    anim->trigger("Shoot");
}

void SuperiorTrialPlayerCharacterSelectTemplates::Shoot() {
    ShootCallback(current, flat(firePoint->position()));
}

void SuperiorTrialPlayerCharacterSelectTemplates::ShootCallback(Vec2 shootDirection, Vec2 from) {
    Ref<SuperiorTrialPlayerBullet> bullet =
        copyInLevel(bulletTemplate, from)->get<SuperiorTrialPlayerBullet>();
    bullet->object().tag = object().tag;
    bullet->fly(normalized(shootDirection), bulletSpeed);
}

void SuperiorTrialPlayerCharacterSelectShooting::started() {
    const Vec2 place = flat(object().position());
    left = place + Vec2(farAway, 0);
    right = place - Vec2(farAway, 0);
    pl = get<SuperiorTrialPlayerPlayer>();
    ShootIt({object().root()});
}

Routine SuperiorTrialPlayerCharacterSelectShooting::ShootIt(On) {
    while (true) {
        co_await seconds(shotPause);
        pl->RotateToShoot(current);
        current = current == right ? left : right;
    }
}

}  // namespace shooting::superior_trial
