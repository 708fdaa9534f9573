#include "games/kit/winner_page.h"

void WinnerPage::show(bool lostToComputer) {
    stars->setOn(!lostToComputer);
    for (auto& part : afterLoss) part->setOn(lostToComputer);
    object().setOn(true);
}

void WinnerPage::hide() { object().setOn(false); }
