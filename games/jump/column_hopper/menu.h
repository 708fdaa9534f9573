#pragma once
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace jump::column_hopper {

struct VAPlayerUnlock {
    Ref<Object> playerIcon;
    int tokensToUnlock = 5;  // ever collected; they are never spent
    RECORD(playerIcon, tokensToUnlock)
};

// Leafs through the animals. One that is still locked is dim, and the game takes the last one that wasn't.
// A gamepad and the keyboard work as well as the buttons.
class VAPlayerSelection : public Component {
public:
    std::vector<VAPlayerUnlock> playerList;
    int currentPlayer = 0;
    int TextCharacters = 0;  // how many are unlocked
    int tokens = 0;
    Ref<Object> tokenIcon;  // a lock, with the number of tokens that are missing
    Ref<Button> start;

    void ChangePlayer(int change);
    void SetPlayer(int index);

    void started() override;
    void frame() override;
    FIELDS(playerList, currentPlayer, tokenIcon, start, ChangePlayer, SetPlayer)
};

// Fills in its numbers whenever it is shown.
class VAStatistics : public Component {
public:
    void enabled() override;
    FIELDS()
};

class VALoadLevel : public Component {
public:
    void LoadLevel(std::string sceneName) { loadScene(sceneName); }
    FIELDS(LoadLevel)
};

// One sound of its list, by chance.
class VAPlaySound : public Component {
public:
    std::vector<Sound> audioList;
    bool playOnStart = true;

    void PlaySound() {
        if (!audioList.empty()) playOnce(pick(audioList));
    }
    void started() override {
        if (playOnStart) PlaySound();
    }
    FIELDS(audioList, playOnStart, PlaySound)
};

}  // namespace jump::column_hopper
