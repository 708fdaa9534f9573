#include "shell/home/home/home_3d_page.h"

#include "core/state/local_prefs.h"
#include "engine/draw/animator.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/pet/scenery/home_3d_bg_view.h"
#include "shell/test_faults.h"

namespace home::home {

class Home3DTest : public ShellTest {
protected:
    Home3DTest() {
        GameStatic::IsLiTi3D = true;
        serveMadeFiles();
    }

    static Ref<pet::PetModel> spot() { return findOne<pet::PetModel>(); }
    static bool wearsCrown() { return bool(spot()->NowChick->find("Rig/Body/Head/Hat")->get<Model>()); }
    static void answer(const nlohmann::json& result) {
        HomePageManager::GetInstance().InitHomePage(nlohmann::json{{"result", result}}.dump());
        findOne<Home3DPage>()->InitHomePageView();
        settle();
    }
    void choose(const std::string& background) {
        press("背景");
        pass(0.3);
        for (auto& preview : findAll<pet::BackgroundPreview>())
            EXPECT_TRUE(pictureExists(preview->picture) && preview->get<Image>()->picture)
                << preview->picture;
        press(background);
        press("就选它");
    }
};

TEST_F(Home3DTest, OnlyAUserWithAPlanGetsIntoTheTraining) {
    open("HomePage3D");
    EXPECT_TRUE(spot()->NowChick) << "a guest has the built-in pet";
    press("BtnLocked");
    EXPECT_TRUE(canRead("训练已上锁哟"));
    EXPECT_EQ(sceneName(), "HomePage3D");

    answer({{"trainingModeType", 5}});
    press("BtnLocked");
    EXPECT_TRUE(canRead("方案定制中"));

    logIn();
    ASSERT_EQ(sceneName(), "HomePage3D");
    EXPECT_TRUE(findObject("CustomMode0"));
    press("开始训练");
    EXPECT_EQ(sceneName(), "Overlay");
}

TEST_F(Home3DTest, ThePetIsFetchedInLowerCaseOrTheBuiltInOneStandsIn) {
    logIn();
    struct {
        const char* name;
        bool crown, told;
    } pets[] = {{"Chicken_Princess", true, false},
                {"", false, false},
                {"chicken_princess", true, false},
                {"gone", false, true}};
    for (auto [name, crown, told] : pets) {
        answer({{"modelName3d", name}});
        EXPECT_EQ(spot()->object().childCount(), 1) << name;
        EXPECT_EQ(wearsCrown(), crown) << name;
        EXPECT_EQ(canRead("核心资源走丢了"), told) << name;
        EXPECT_EQ(spot()->NowChick->find("Rig/Body")->get<Model>()->material->shading, Shading::cartoon);
    }
}

TEST_F(Home3DTest, ThePetDoesOneThingAtATimeAndClearsItAway) {
    open("HomePage3D");
    Ref<Object> chick = spot()->NowChick;
    for (auto [action, thing] : {std::pair{"Eat", "Bowl"}, {"Play", "Ball"}, {"Wash", "Tub"}}) {
        spot()->act(action);
        spot()->act("Eat");
        pass(1);
        spot()->act("Wash");
        EXPECT_TRUE(spot()->busy());
        EXPECT_TRUE(chick->find(thing)->on()) << action;
        pass(4);
        EXPECT_TRUE(chick->get<Animator>()->is("Wave")) << action;
        EXPECT_FALSE(spot()->busy() || chick->find(thing)->on()) << action;
    }
}

TEST_F(Home3DTest, TheBackgroundIsKeptAndAMissingVideoGivesWayToThePicture) {
    auto view = [] { return findOne<pet::Home3DBGView>(); };
    open("HomePage3D");
    choose("雪地");
    EXPECT_EQ(LocalPrefs::GetString("3DSceneBG"), "Normal5");
    EXPECT_FALSE(view()->ChangeBackgroundPanel->on());
    open("HomePage3D");
    EXPECT_EQ(view()->BGNormalImage->picture, findPicture("shape/winter"));

    choose("海底世界");
    open("HomePage3D");
    waitFor([&] { return !view()->NormalBG->on(); });
    EXPECT_FALSE(view()->GroundObject->on());
    EXPECT_TRUE(view()->LoadVideo->VideoPlayer->playing());
    choose("农场");
    EXPECT_TRUE(view()->GroundObject->on() && view()->NormalBG->on() && !view()->VideoObject->on());

    LocalPrefs::SetString("3DSceneBG", "Gone");
    open("HomePage3D");
    waitFor([&] { return !view()->VideoObject->on(); });
    EXPECT_TRUE(view()->GroundObject->on() && view()->NormalBG->on());
    EXPECT_EQ(LocalPrefs::GetString("3DSceneBG"), "Gone") << "the next start tries it again";
}

TEST_F(Home3DTest, ASlowPetHoldsNothingUpAndMayComeTooLate) {
    server.setFaults({{"/VistaCoachPlus/AssetBundle/PetPark/Android/chicken", ServerFault::slow, 1}});
    HostTest::logIn(phone);
    waitFor([] { return findControl("BtnTrain") && findControl("Activity"); });
    EXPECT_FALSE(spot()->NowChick);
    findOne<Home3DRightMottonGroup>()->ButtonLoadModel();
    settle();
    EXPECT_EQ(sceneName(), "Overlay");
    EXPECT_FALSE(canRead("核心资源走丢了"));
}

TEST_P(server_faults, KeepThe3DHomeLockedButUsable) {
    mend();
    GameStatic::IsLiTi3D = true;
    logIn();
    spoil(HttpsConfig::HomePage, GetParam().fault.kind == ServerFault::expired ? 1 : -1);
    open("HomePage3D");
    EXPECT_FALSE(findOne<Home3DRightMottonGroup>()->CanTrain);
    mend();
    closePanels();
    EXPECT_FALSE(reachable().empty());
    EXPECT_EQ(GameStatic::IsLogin, GetParam().fault.kind != ServerFault::expired);
}

}  // namespace home::home
