/*
 * Shows pictures from a chosen set in an endless cycle of pause, small and large, in front of a
 * blurred backdrop. StartRelaxation() stores the choice, prepares the backdrop and the set, and
 * then starts the routine that runs the cycle. The routine draws from _sprites, which therefore
 * has to be filled first.
 */
#include "games/vision/flip_relax/flip_relax.h"

#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "games/kit/stored_choice.h"

namespace vision::flip_relax {

namespace {
constexpr char skinKey[] = "FlipBeatSkin";
constexpr int coarseness = 4;

// Blurring a whole backdrop would hold up the start. A small copy looks the same afterwards.
Picture outOfFocus(const Picture& picture, float blurSize) {
    // Below 4 the blur would be less than one pixel of the small copy, so the full picture is
    // blurred instead.
    if (blurSize < coarseness) return blurred(picture, blurSize);
    const Pixels& fine = picture.pixels();
    // Takes the first pixel of each 4 by 4 block and drops what is left over at the right and
    // bottom edges.
    Pixels coarse(fine.width / coarseness, fine.height / coarseness);
    // The channel values are copied as they are, so the flag that tells how to read them must go
    // along.
    coarse.premultiplied = fine.premultiplied;
    for (int y = 0; y < coarse.height; y++)
        for (int x = 0; x < coarse.width; x++)
            std::copy_n(fine.at(x * coarseness, y * coarseness), 4, coarse.at(x, y));
    // The radius shrinks with the picture: a blur of 12 becomes 3 on the small copy.
    return blurred(Picture::fromPixels(std::move(coarse), picture.name()), blurSize / coarseness);
}
}  // namespace

void FlipBeatMgr::started() {
    DropdownSkin->setOptions(namesOf(Config->Skins));
    // Without a stored choice the dropdown keeps the one it has.
    DropdownSkin->setSilently(LocalPrefs::GetInt(skinKey, DropdownSkin->chosen));
}

void FlipBeatMgr::StartRelaxation() {
    LocalPrefs::SetInt(skinKey, DropdownSkin->chosen);
    _sprites = Config->Skins[DropdownSkin->chosen].Sprites;
    backdrop->picture = outOfFocus(findPicture(pick(Bg)), Config->Stalls.at(_stallIndex).Dim);
    startPage->setOn(false);
    playPage->setOn(true);
    StartTrainImage();
}

// The large picture stays through the next pause.
Routine FlipBeatMgr::StartTrainImage() {
    while (true) {
        co_await seconds(Config->GroupWaitTime);
        // Both sizes get the same picture now, while the large one may still show the last; it is
        // hidden in the same step.
        SmarIcon->picture = BigIcon->picture = findPicture(pick(_sprites));
        SmarIcon->object().setOn(true);
        BigIcon->object().setOn(false);
        co_await seconds(Config->SmarIconTime);
        SmarIcon->object().setOn(false);
        BigIcon->object().setOn(true);
        co_await seconds(Config->BigIconTime);
    }
}

// The cycle ends with the scene.
void FlipBeatMgr::BtnBack() { UtilityTool::ScenesUtility::LoadLocalScene(); }

}  // namespace vision::flip_relax
