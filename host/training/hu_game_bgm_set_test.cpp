#include "host/training/hu_game_bgm_set.h"

#include "core/media/asset_bundle.h"
#include "core/state/game_const.h"
#include "core/state/local_prefs.h"
#include "host/host_test.h"
#include "host/hot_update_controller.h"

class MusicTest : public HostTest {
protected:
    MusicTest() {
        LocalPrefs::SetInt(GameConst::BgmSelectDropdownBgm, 3);
        HotUpdateController::Instance->ResetGameTypeView();
        panel = findOne<HUGameBgmSet>();
    }
    int playing() {  // the track's number
        auto& bundles = AssetBundleManager::GetInstance();
        for (int track = 1; panel->GameBgmSource->playing() && track <= 5; track++) {
            std::string name = "bgm" + std::to_string(track);
            if (bundles.IsAssetBundleFile(name) &&
                bundles.SingLoadAB<Sound>(name).name() == panel->GameBgmSource->clip.name())
                return track;
        }
        return 0;
    }
    Ref<HUGameBgmSet> panel;
};

// Until the child has looked at the list in this run, any track may come.
TEST_F(MusicTest, TheChosenTrackPlaysOnceThePanelWasOpen) {
    HttpsConfig::ResourceUrl = "file://" + contentFolder() + "/../media/VistaCoachPlus";
    std::set<int> heard;
    for (int i = 0; i < 40; i++) {
        panel->GameBgmSource->stop();
        HotUpdateController::Instance->PlayGameBgm();
        waitFor([&] { return playing() > 0; });
        heard.insert(playing());
    }
    EXPECT_EQ(heard.size(), 5u);

    HotUpdateController::Instance->OpenGameBgmSetPanel(true);
    EXPECT_EQ(panel->DropdownBgm->chosen, 3);
    waitFor([&] { return playing() == 3; });
    panel->DropdownBgm->set(5);
    waitFor([&] { return playing() == 5; });
    EXPECT_EQ(LocalPrefs::GetInt(GameConst::BgmSelectDropdownBgm), 5);
    HotUpdateController::Instance->PauseGameBgm();
    EXPECT_EQ(playing(), 0);
}

TEST_F(MusicTest, TheGamesOwnSwitchShowsTheSame) {
    openScene("  - Canvas: {Canvas: {}, children: [{Settings: {use: ui/settings}}]}");
    findObject("Canvas")->child(0).setOn(true);
    runFrame(0.01, false);
    const Ref<Toggle> own = findObject("Canvas/Settings/Panel/Sound/Toggle")->get<Toggle>();
    for (bool mutes : {false, true}) {
        own->onChange.clear();
        own->onChange.add(*own, [=](bool on) { setAppVolume(on != mutes ? 1 : 0); });
        own->setSilently(!mutes);
        own->flip();
        EXPECT_EQ(appVolume(), 0);
        HotUpdateController::Instance->OpenGameBgmSetPanel(true);
        for (bool heard : {true, false, true}) {
            panel->ToggleMusic->flip();
            EXPECT_EQ(appVolume() > 0, heard);
            EXPECT_EQ(own->checked, heard != mutes);
        }
        HotUpdateController::Instance->OpenGameBgmSetPanel(false);
    }
}

TEST_F(MusicTest, StaysSilentWhenNoTrackCanBeFetched) {
    setLogPrinted(LogLevel::exception);
    HotUpdateController::Instance->PlayGameBgm();
    constexpr size_t requests = 3 * 2;  // each track is asked for twice
    waitFor([&] { return server.reports("/VistaCoachPlus/AssetBundle").size() >= requests; });
    for (int i = 0; i < 100; i++)
        runFrame(0.1, false), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(server.reports("/VistaCoachPlus/AssetBundle").size(), requests);
    EXPECT_EQ(playing(), 0);
}
