/*
 * Runs a tiny game inside the theme shell, with pictures and sprites served by the fixture, to
 * check the loader and the shell together. The tests cover a start without sprites, the display of
 * each kind of end, and downloads that finish after their scene was left. Scenes are opened
 * repeatedly within one test, so caches and stored values carry over between them while the game's
 * counter starts afresh.
 */
#include <gmock/gmock.h>

#include "core/media/asset_bundle.h"
#include "core/media/media_caches.h"
#include "core/state/local_prefs.h"
#include "core/test_host.h"
#include "games/theme/framework/theme_asset_load.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme {

namespace {
class ThemeTestGame : public KitGame {
public:
    // Tells whether the shell really let the game begin, and how often.
    int begun = 0;
    void begin(int) override { begun++; }
    FIELDS_OF(KitGame)
};
}  // namespace

class ThemeTest : public WebTest {
protected:
    ThemeTest() {
        GameStatic::ThemeName = ThemeSkin::SunWukong;
        GameStatic::IsGameMain = false;
        // Companion and end picture are drawn by chance, so all four combinations must be served.
        for (const char* part :
             {"Test/SunWukongTestBg", "Character/SunWukongcp1End1", "Character/SunWukongcp1End2",
              "Character/SunWukongcp2End1", "Character/SunWukongcp2End2"})
            serve("/Texture/Theme/SunWukong/" + std::string(part) + ".png", text(png(40)));
    }
    // Theme, main flag and both caches are shared by the whole process and would otherwise leak
    // into the next test.
    ~ThemeTest() override {
        GameStatic::ThemeName = ThemeSkin::Bears;
        GameStatic::IsGameMain = true;
        AssetBundleManager::GetInstance().UnloadAssetBundle();
        TextureDataManager::GetInstance().ClearTexture();
    }
    static Bytes png(int size) { return encodePng(Pixels(size, size)); }
    static std::string text(const Bytes& bytes) { return {bytes.begin(), bytes.end()}; }
    void serveSprites() {
        // The sizes tell the sprites apart, and LeftJump comes first so that a search for "Jump"
        // meets it before the exact name. The bundle's name is theme and GameName in lower case.
        serve("/AssetBundle/Theme/Android/sunwukongtest",
              text(packBundle({{"LeftJump.png", png(8)}, {"Jump.png", png(9)}})));
    }

    void open() {
        // The children of Types must stand in this order, since the kind of end picks a banner by
        // position. GameName also supplies the "Test" in the stored keys checked below.
        openScene(R"(
  - Game:
      Canvas: {}
      ThemeTestGame: {}
      ThemeAssetLoad: {GameName: Test, ThemeGameUI: [Bg], ThemeCharacter: [OverCpBg]}
      ThemeCanvasCtr: {startPage: Start, playPage: Play, overPage: Over, OverType: Types}
      children:
        - Bg: {Image: {}}
        - Start: {children: [Size: {Dropdown: {options: [a, b, c]}, StoredChoice: {key: "{0}PullDown"}}]}
        - Play: {}
        - Over: {children: [OverCpBg: {Image: {}}, Types: {children: [Win: {}, Fail: {}, Keep: {}]}]}
)");
    }
    Ref<ThemeTestGame> game() { return findOne<ThemeTestGame>(); }
    Ref<ThemeCanvasCtr> canvas() { return findOne<ThemeCanvasCtr>(); }
};

TEST_F(ThemeTest, NoGameStartsWithoutItsPictures) {
    open();
    // The bundle is not served yet, so the loader's first request fails and gives its warning.
    waitFor([&] { return host->said.find("核心资源走丢了") != std::string::npos; });
    runSeconds(0.3);
    EXPECT_EQ(game()->begun, 0);

    serveSprites();
    waitFor([&] {
        if (!ThemeAssetLoad::Instance->GameAsset.empty()) return true;
        // Taps only when no request is under way, so that each one can start a new download.
        if (!http().busy()) canvas()->ButtonStart();  // each tap tries again
        return false;
    });
    // The tap that found no sprites only asked for them; their arrival does not start the game.
    EXPECT_EQ(game()->begun, 0) << "it waits for the next tap";
    findOne<Dropdown>()->set(2);
    canvas()->ButtonStart();
    runSeconds(0.1);
    EXPECT_EQ(game()->begun, 1);
    EXPECT_EQ(LocalPrefs::GetInt("TestPullDown"), 2);
    EXPECT_EQ(ThemeAssetLoad::Instance->GetGameSprite("Jump").size(), Vec2(8))
        << "the first one whose name contains it";
    // The search respects case.
    EXPECT_FALSE(ThemeAssetLoad::Instance->GetGameSprite("jump"));

    open();  // a restart finds everything on the device, and shows no start page
    runFrame(1.0 / 60, false);
    // This is the new scene's game, whose count began at 0, so it started without a tap.
    EXPECT_EQ(game()->begun, 1);
}

TEST_F(ThemeTest, ShowsTheThemeAndHowTheGameEnded) {
    serveSprites();
    struct Case {
        int kind, score;
        const char* banner;
        int best;
    };
    // The best score carries over from case to case: 12 survives two zeros, rises to 30, and is
    // not lowered by the last 12. Kind 5 has no banner, yet its score still counts.
    for (const Case& one : {Case{2, 12, "Keep", 12},
                            {1, 0, "Fail", 12},
                            {0, 0, "Win", 12},
                            {0, 30, "Win", 30},
                            {5, 12, "", 30}}) {
        open();
        waitFor([] { return !ThemeAssetLoad::Instance->GameAsset.empty(); });
        canvas()->ButtonStart();
        waitFor([&] { return game()->begun == 1; });
        canvas()->GameOver(one.kind, one.score);
        // Were this second end accepted, 99 would turn up in the checks of score and history, and
        // Win would join the other banners.
        canvas()->GameOver(0, 99);  // the first end counts
        std::string banners;
        for (auto& banner : canvas()->OverType->children())
            if (banner->on()) banners += banner->name;
        EXPECT_EQ(banners, one.banner);
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(one.score));
        EXPECT_EQ(LocalPrefs::GetInt("TestHistory"), one.best);
        for (const char* name : {"Bg", "OverCpBg"}) {
            Ref<Image> image = findObject(name)->get<Image>();
            waitFor([&] { return bool(image->picture); });
            // The served pictures measure 40 by 40, so this shows that the image took its
            // picture's own size.
            EXPECT_EQ(image->object().rectangle()->size(), Vec2(40));
        }
    }
}

TEST_F(ThemeTest, AnswersThatComeTooLateDoNoHarm) {
    serveSprites();
    // Answers take 0.2 seconds, but the scene is replaced after 0.05, so they arrive when the
    // objects that asked are gone.
    server.setFaults({{"/VistaCoachPlus", ServerFault::slow, 0.2}});
    open();
    runSeconds(0.05);
    openScene("  - Other: {}");
    // The bundle still reaches the device although its scene has been left.
    waitFor([] { return fileExists(PathStatic::PersistentDataPath::ASSETBUNDLE() + "/sunwukongtest"); });
    runSeconds(0.2);
    open();
    runSeconds(0.2);
    // The bundle is now on the device, so the reopened scene begins by itself.
    EXPECT_EQ(game()->begun, 1);
}

}  // namespace theme
