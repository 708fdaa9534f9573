/*
 * Runs the cycle of light and dark that two exercises share. StartGame resets the clock and adds
 * the ShowPic routine to the round; frame counts time while the exercise runs, and the routine
 * looks at that time before each light. What is lit comes from DisplayPic, which one class fills
 * from its own groups of pictures and the other from a chosen skin.
 */
#include "games/vision/afterimage_flash/afterimage_flash.h"

#include "core/state/local_prefs.h"
#include "games/kit/skins.h"
#include "games/vision/afterimage_flash/skin_choice.h"

namespace vision::afterimage_flash {

namespace {
constexpr float exerciseSeconds = 120;
constexpr char roundKey[] = "AERound", skinKey[] = "AImproveSkin";
}  // namespace

void FlashCycle::StartGame() {
    _time = 0;
    round.add(ShowPic());
}

void FlashCycle::frame() {
    if (running()) _time += frameTime();
}

// A phase that has begun always runs out: settings and the end wait for the next light.
Routine FlashCycle::ShowPic() {
    while (true) {
        while (!running()) co_await nextFrame();
        // At 5 s of light and 3 s of dark this is reached at about 0, 8, 16 and so on, so the 15th
        // light begins near 112 and the run ends near 120.
        if (_time >= exerciseSeconds) co_return GameOver();

        DisplayPic();
        SoundSource->playOnce(Clip);
        BlackMask->setOn(false);
        co_await seconds(IntervalLight);

        BlackMask->setOn(true);
        co_await seconds(IntervalDark);
    }
}

// ---- With its own pictures

void AEManager::begin(int) {
    Round = LocalPrefs::GetInt(roundKey);
    Number = 0;
    StartGame();
}

void AEManager::DisplayPic() {
    // With 24 groups a stored 24 becomes 0 here: the wrap happens on use, not where the number is
    // saved.
    if (Round < 0 || Round >= int(Skins->size())) Round = 0;
    const std::vector<std::string>& group = (*Skins)[Round].Sprites;
    for (int slot = 0; slot < int(Imgs.size()); slot++) Imgs[slot]->object().setOn(slot == Number);
    Imgs[Number]->picture = findPicture(group[Number % group.size()]);

    // Only the last slot moves Round on and saves it, so a run that stops inside a group begins
    // with that group next time.
    if (++Number < int(Imgs.size())) return;
    Number = 0;
    LocalPrefs::SetInt(roundKey, ++Round);
}

// ---- With a skin

void AImproveManager::created() { listSkins(*SkinDropdown); }

Task<bool> AImproveManager::prepare() {
    // This call is no coroutine: it settles the choice before it returns its task, so chosen is
    // final on the next line even if the pictures are still on their way.
    Task<bool> fetching = fetchChosenSkin(*SkinDropdown);
    LocalPrefs::SetInt(skinKey, SkinDropdown->chosen);  // also the one that a headset drew
    return fetching;
}

void AImproveManager::begin(int) {
    Skin = skinPictures(SkinDropdown->chosen);
    StartGame();
}

void AImproveManager::DisplayPic() {
    // Each light takes the front of a fresh shuffle, so no entry of the skin fills two slots at
    // once.
    Skin = shuffled(Skin);
    for (size_t slot = 0; slot < Pic.size(); slot++) {
        Pic[slot]->object().setOn(slot < Skin.size());
        if (slot < Skin.size()) Pic[slot]->picture = Skin[slot];
    }
}

}  // namespace vision::afterimage_flash
