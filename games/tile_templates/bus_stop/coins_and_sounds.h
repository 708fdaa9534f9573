#pragma once
#include "core/state/singletons.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/kit/purse.h"

namespace tile_templates::bus_stop {

inline Purse BusStopCoins() { return Purse("BusStop_Coins", 300); }

// Beside a text that shows the coins.
class BusStopCurrencyUIPanelSimple : public Component {
public:
    void RefreshCoins() { SetAmount(BusStopCoins().amount()); }
    void SetAmount(int amount) { get<Text>()->text = toText(amount); }  // only shown

    void created() override { RefreshCoins(); }
    FIELDS(RefreshCoins)
};

class BusStopSoundContorller : public ComponentSingleton<BusStopSoundContorller> {
public:
    Sound CharacterClick, LevelComplete, LevelFail, UIButton, PowerUp, refused;

    void PlayCharacterClick() { play(CharacterClick); }
    void PlayLevelComplete() { play(LevelComplete); }
    void PlayLevelFail() { play(LevelFail); }
    void PlayUIButton() { play(UIButton); }
    void PlayPowerUp() { play(PowerUp); }
    void playRefused() { play(refused); }
    FIELDS(CharacterClick, LevelComplete, LevelFail, UIButton, PowerUp, refused, PlayPowerUp)

private:
    void play(const Sound& sound) { get<SoundSource>()->playOnce(sound); }
};

}  // namespace tile_templates::bus_stop
