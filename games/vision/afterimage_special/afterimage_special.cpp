/*
 * Shows and hides a row of pictures in phases of equal length and asks for one place each time it
 * hides. begin picks the row, the pace and the pictures, and StartGameTran sets _isPlaying after
 * the opening words, which lets frame count. Each full interval calls ImageSwitch, until every
 * place was asked for.
 */
#include "games/vision/afterimage_special/afterimage_special.h"

#include "games/kit/game_shell.h"
#include "games/kit/interval.h"

namespace vision::afterimage_special {

namespace {
constexpr float phaseSeconds[] = {5, 4, 3};
constexpr int flipSounds = 4;
}  // namespace

void AS_Manager::SetDiffent(int diff) { shell().choose(diff); }

void AS_Manager::begin(int level) {
    // A stored level of 7, for example, plays as level 0.
    if (level < 0 || level >= int(std::size(phaseSeconds))) level = 0;
    _timer = phaseSeconds[level];
    group = ImagesTran[level];
    group->setOn(true);

    _skinsIndex = randomInt(0, int(Skins->size()));
    // Shuffled once for the whole run, since the child must remember the places. A skin needs at
    // least as many pictures as the row has children.
    std::vector<Picture> pictures = shuffled((*Skins)[_skinsIndex].Sprites);
    for (int i = 0; i < group->childCount(); i++) group->child(i).get<Image>()->picture = pictures[i];
    round.add(StartGameTran());
}

Routine AS_Manager::StartGameTran() {
    Sound ready = GetSoundCilp("做好准备");
    SoundSource->playOnce(ready);
    co_await seconds(ready.length());
    _isPlaying = true;
}

void AS_Manager::frame() {
    if (!running() || !_isPlaying) return;
    if (!intervalOver(_time, _timer)) return;
    ImageSwitch();
}

void AS_Manager::ImageSwitch() {
    if (group->on()) {
        group->setOn(false);
        // With three pictures the questions get 0, 1 and 2. _imageIndex is then 3, so the next
        // switch ends the game.
        round.add(PlayNumber(_imageIndex++));
    } else if (_imageIndex >= group->childCount()) {
        GameOver();
    } else {
        group->setOn(true);
        SoundSource->playOnce(GetSoundCilp("Flip" + toText(randomInt(1, flipSounds + 1))));
        // So the child sees whether the answer was right.
        round.add(punchScale(group->child(_imageIndex - 1), Vec3(0.2f), 0.6f, 4));
    }
}

Routine AS_Manager::PlayNumber(int number) {
    Sound position = GetSoundCilp(toText(number + 1));
    SoundSource->playOnce(position);
    co_await seconds(position.length());
    SoundSource->playOnce(GetSoundCilp((*Skins)[_skinsIndex].Name));
}

}  // namespace vision::afterimage_special
