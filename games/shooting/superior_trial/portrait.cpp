/*
 * Dresses a page's portrait from a roster entry: its avatar, and the picture and tint of its hat.
 */
#include "games/shooting/superior_trial/portrait.h"

namespace shooting::superior_trial {

void Portrait::show(const SuperiorTrialPlayerCharacter& one) {
    face->picture = one.avatar;
    const Sprite& worn = *one.additionalStuff->find("Hat")->get<Sprite>();
    hat->picture = worn.picture;
    hat->color = worn.color;
}

}  // namespace shooting::superior_trial
