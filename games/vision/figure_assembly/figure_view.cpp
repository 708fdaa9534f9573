/*
 * Draws a figure as a base picture with one image for each place, which are switched on as parts
 * are put there.
 */
#include "games/vision/figure_assembly/figure_view.h"

namespace vision::figure_assembly {

void FigureView::showWhole(const Player& figure) {
    showBase(figure);
    for (const Player::Part& part : figure.Sprites) put(part, Color::white);
}

// The places keep their old pictures and are merely switched off, so put has to follow this call.
void FigureView::showBase(const Player& figure) {
    base->picture = findPicture(figure.base);
    for (auto& place : places) place->object().setOn(false);
}

Object& FigureView::put(const Player::Part& part, Color color) {
    // The order of Player::Place is the order of the images: left is places[2].
    Image& image = *places.at(size_t(part.place));
    image.picture = findPicture(part.picture);
    image.color = color;
    image.object().setOn(true);
    return image.object();
}

// Both views need the same number of places. Empty ones are copied as switched off, so an
// unfinished figure would look the same too.
void FigureView::copyLook(const FigureView& other) {
    base->picture = other.base->picture;
    for (size_t i = 0; i < places.size(); i++) {
        places[i]->picture = other.places[i]->picture;
        places[i]->color = other.places[i]->color;
        places[i]->object().setOn(other.places[i]->object().on());
    }
}

}  // namespace vision::figure_assembly
