#pragma once
// What a theme course dresses its game in: pictures, the sprites that the game draws with, and a companion
// who speaks. All of it comes from the content server and stays on the device.
#include "core/media/asset_bundle.h"
#include "core/state/game_static.h"
#include "core/state/singletons.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/world/routine.h"

namespace theme {

class ThemeAssetLoad : public ComponentSingleton<ThemeAssetLoad> {
public:
    static constexpr int startOrder = -100;  // games find it ready

    std::string GameName;  // the game's folder in each theme
    // Each shows the theme's picture of its object's name, or the companion when that contains "CpBg".
    std::vector<Ref<Image>> ThemeGameUI, ThemeCharacter;

    std::vector<Picture> GameAsset;  // the game's sprites in the theme's order; empty until they are there
    Picture GetGameSprite(std::string_view name) const;  // the first one whose name contains this
    void ThemeAssetBundleRequest();

    enum Line { win, fail, keepGoing };
    void PlayCpOverSound(int line);  // when the game is over
    void PlayCpSound(const std::string& name);
    Routine PlaySound(std::string name);  // half a second later

    void created() override;
    void started() override;
    FIELDS(GameName, ThemeGameUI, ThemeCharacter)

private:
    Routine ShowTexture(std::string name, std::string address, Ref<Image> image);
    Routine LoadSprites();
    Routine LoadSounds();

    ThemeSkin _themeName = ThemeSkin::Bears;
    std::string _cpName;  // cp1 or cp2
    std::string _assetAbName, _soundsABName;
    Ref<SoundSource> _cpSoundSource;
    Routine spriteRequest;
};

}  // namespace theme
