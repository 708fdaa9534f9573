#pragma once
// For theme games' tests: the real scene, dressed from the build's own files.
#include "core/media/media_caches.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme {

class ThemeGameTest : public GameTest {
protected:
    static constexpr int themes = 15;

    ~ThemeGameTest() override {
        GameStatic::ThemeName = ThemeSkin::Bears;
        TextureDataManager::GetInstance().ClearTexture();
    }

    // At its start page, with the theme's sprites there.
    void openInTheme(const std::string& scene, int theme) {
        GameStatic::ThemeName = ThemeSkin(theme);
        open(scene, 3, true);
        for (int i = 0; i < 600 && ThemeAssetLoad::Instance->GameAsset.empty(); i++)
            runFrame(1.0 / 60, false);
        ASSERT_FALSE(ThemeAssetLoad::Instance->GameAsset.empty()) << "theme " << theme;
    }
    void playInTheme(const std::string& scene, int theme = 0) {
        openInTheme(scene, theme);
        tapButton("开始");
        ASSERT_TRUE(shell()->running()) << "theme " << theme;
    }

private:
    ServedSkins served;
};

}  // namespace theme
