/*
 * Lets the players page through match length, formations and looks, and shows the current choices.
 * Each button goes through step(), which stores the new index in LocalPrefs and calls show() to
 * redraw everything from there. The match reads the same keys through chosen(), so the two share
 * no other state.
 */
#include "games/action/flick_soccer/menu.h"

#include "core/state/local_prefs.h"
#include "games/action/flick_soccer/flick_soccer.h"

namespace action::flick_soccer {

namespace {
constexpr float dotsEach = 20.6f;  // pixels for a unit of the pitch
}  // namespace

size_t chosen(const char* key, size_t count) {
    // Clamping keeps a stored index inside its list even if the list has become shorter. count
    // must be at least 1.
    return size_t(std::clamp(LocalPrefs::GetInt(key), 0, int(count) - 1));
}

void FSK_Canvas::step(const char* key, size_t count, bool next) {
    playOnce(MenuTap);
    // Going back adds count - 1, since an unsigned index cannot go below 0: from 0 of 5, (0 + 4) %
    // 5 = 4.
    LocalPrefs::SetInt(key, int((chosen(key, count) + (next ? 1 : count - 1)) % count));
    show();
}

void FSK_Canvas::But_AvailableTimes(bool next) { step(timeKey, availableTimes.size(), next); }
void FSK_Canvas::But_AvailableFormations1(bool next) { step(formationKeys[0], formations, next); }
void FSK_Canvas::But_AvailableFormations2(bool next) { step(formationKeys[1], formations, next); }
void FSK_Canvas::ChooseSkin1(bool next) { step(skinKeys[0], availableFormationsSkin.size(), next); }
void FSK_Canvas::ChooseSkin2(bool next) { step(skinKeys[1], availableFormationsSkin.size(), next); }

void FSK_Canvas::show() {
    Text_RenZhenBian2->text = chosen(modeKey, 2) == 1 ? "玩家二编队" : "智能人机编队";
    Text_ConfigTime->text = availableTimes[chosen(timeKey, availableTimes.size())];
    for (size_t side : {0, 1}) {
        const size_t formation = chosen(formationKeys[side], formations);
        (side == 0 ? Text_ZhenBian1 : Text_ZhenBian2)->text = availableFormations[formation];
        (side == 0 ? Image_SkinBian1 : Image_SkinBian2)->picture =
            availableFormationsSkin[chosen(skinKeys[side], availableFormationsSkin.size())];
        const auto dots = (side == 0 ? Image_ZhenBian1 : Image_ZhenBian2)->children();
        for (int i = 0; i < teamSize; i++) {
            // Centres the left half of the pitch on the picture and undoes the shift of the
            // middle: x = -15 becomes -6.5, or -133.9 pixels.
            const Vec2 place = getPositionInFormation(int(formation), i) + Vec2(8.5f, 0.75f);
            dots[size_t(i)]->setLocalPosition(Vec3(side == 0 ? place.x : -place.x, place.y, 0) * dotsEach);
        }
    }
}

}  // namespace action::flick_soccer
