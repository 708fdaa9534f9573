#include "core/state/local_prefs.h"
#include "engine/base/files.h"
#include "engine/draw/animator.h"
#include "engine/media/lottie_check.h"
#include "host/training/hu_coutse_train.h"
#include "shell/pet/pet_park/pet_dress_up.h"
#include "shell/pet/pet_park/pet_park_view.h"
#include "shell/test_faults.h"

namespace pet::pet_park {

using BgSkinConfig::PetSkin;
using Sent = nlohmann::json;

namespace {
constexpr double action = 7;  // seconds; longer than any

// The park's state outlives its scene, and would reach the next test.
struct FreshPark {
    FreshPark() { reset(); }
    ~FreshPark() { reset(); }
    static void reset() {
        PetParkManager::GetInstance() = {};
        GameStatic::PetSkin = PetSkin::beckon;
        GameStatic::TimeType = "default";
        GameStatic::IsLiTi3D = false;
    }
};

PetParkView& view() { return *findAll<PetParkView>().at(0); }
}  // namespace

class PetParkTest : public ShellTest {
protected:
    PetParkTest() {
        serveMadeFiles();
        GameStatic::IsMyUserStatement = true;
    }

    void enter(bool trained = true) {
        if (trained) server.train(phone);
        logIn();
        press("宠物");
        settle();
        ASSERT_EQ(sceneName(), GameStatic::IsLiTi3D ? "PetPark3D" : "PetPark");
    }
    // Without waiting for the server.
    static void touch(const std::string& wanted) {
        Ref<Control> control = findControl(wanted);
        ASSERT_TRUE(control) << wanted;
        input.feed(FingerDown{0, fingerPlace(*control)});
        runFrame(0.02, false);
        input.feed(FingerUp{0, fingerPlace(*control)});
        runFrame(0.02, false);
    }
    static void frames(double seconds) {
        for (; seconds > 0; seconds -= oddFrame) runFrame(oddFrame, false);
    }
    std::size_t asked(const std::string& path) { return sent("/appUser/" + path).size(); }
    std::string file(const std::string& path) { return server.content() + path; }
    void slow(const std::string& path) { server.setFaults({{path, ServerFault::slow, 0.4}}); }

    FreshPark fresh;
};

TEST_F(PetParkTest, EverythingIsLockedBeforeTheTraining) {
    enter(false);
    EXPECT_TRUE(canRead("训练完来找我吧!"));
    for (std::string label : {"串门", "喂食", "清洁", "玩耍"}) {
        press(label);
        EXPECT_TRUE(canRead(label + "状态已上锁，请训练完再来呦！"));
        pass(4);
    }
    press("小课堂");
    EXPECT_TRUE(canRead("训练完才能学习课程哦!"));
    EXPECT_EQ(asked("userPetInteraction") + asked("helloContentCallOnId"), 0u);
    press("BtnHome");
    EXPECT_EQ(sceneName(), "HomePage");
}

TEST_F(PetParkTest, ADayOfCareAVisitAndANewSkin) {
    enter();
    EXPECT_TRUE(canRead("主人，我饿啦!"));
    press("喂食");
    waitFor([] { return view().pet->busy(); });
    EXPECT_EQ(GameStatic::PetSkin, PetSkin::eat);
    EXPECT_TRUE(canRead("快来找我玩耍吧!"));
    EXPECT_TRUE(findObject("Park/Stage/BowlNull")->on());
    press("清洁");
    EXPECT_TRUE(canRead("你的宠物正在忙碌中！请勿打扰呦！"));
    pass(action);
    EXPECT_EQ(GameStatic::PetSkin, PetSkin::beckon);
    press("喂食");
    EXPECT_TRUE(canRead("你今天喂食次数已经使用完了呦！"));
    for (const char* label : {"清洁", "玩耍"}) {
        press(label);
        waitFor([] { return view().pet->busy(); });
        pass(action);
    }
    EXPECT_TRUE(canRead("明天再来找我吧!"));
    EXPECT_EQ(Sent(sent("/appUser/userPetInteraction")),
              R"([{"interactionType":"eat"},{"interactionType":"clean"},{"interactionType":"play"}])"_json);

    press("串门");
    EXPECT_TRUE(canRead("欢迎来到我的乐园！") && canRead("朵朵"));
    EXPECT_FALSE(findControl("装扮") || findControl("Heart"));
    press("打招呼");
    press("喂食");
    waitFor([] { return view().pet->busy(); });
    EXPECT_EQ(asked("sayHello") - asked("sayHelloList"), 1u);
    EXPECT_EQ(sent("/appUser/goOtherUidInteract").at(0)["byCallOnUid"], "neighbour-1");
    EXPECT_EQ(sent("/VistaCoachPlus/Animation/Pet/chicken_princess_eat.json").size(), 1u);
    pass(action);
    press("回家");

    for (int i = 0; i < 5; i++) pass(0.5), press("Heart");
    pass(0.5);
    EXPECT_FALSE(findControl("Heart"));
    EXPECT_TRUE(canRead("17/20") && canRead("距升级还差<color=red>3</color>爱心"));

    press("装扮");
    EXPECT_EQ(asked("typeDefaultSkin"), 1u);
    pass(20);
    press("桃桃");
    EXPECT_TRUE(canRead("您的等级没达到"));
    press("雪球");
    press("服装");
    EXPECT_EQ(sent("/appUser/skinList").at(0), R"({"sceneType":"pet","skinType":"white"})"_json);
    press("就穿这个");
    EXPECT_TRUE(findControl("服装"));
    HostTest::press(Key::escape);
    settle();
    EXPECT_TRUE(findControl("装扮"));
    EXPECT_TRUE(
        PetParkManager::GetInstance().GetTypeToUrl(PetSkin::bathe).ends_with("chicken_white_bathe.json"));
}

TEST_F(PetParkTest, The3DPetActsKeepsItsPlaceOnAVisitAndIsReloadedForANewSkin) {
    GameStatic::IsLiTi3D = true;
    enter();
    const auto model = [] { return findAll<PetModel>().at(0)->NowChick; };
    waitFor([&] { return bool(model()); });
    for (auto [label, state] : {std::pair{"喂食", "Eat"}, {"清洁", "Wash"}, {"玩耍", "Play"}}) {
        press(label);
        pass(0.5);
        EXPECT_TRUE(model()->get<Animator>()->is(state));
        press("串门");
        pass(action);
    }
    EXPECT_EQ(asked("helloContentCallOnId"), 0u);
    EXPECT_EQ(asked("bgSkin"), asked("bgSkin3d"));
    EXPECT_EQ(GameStatic::PetSkin, PetSkin::play);

    press("换背景");
    pass(0.5);
    press("海底世界");
    press("就选它");
    EXPECT_EQ(LocalPrefs::GetString("3DSceneBG"), "Undersea");
    EXPECT_FALSE(sent("/VistaCoachPlus/VideoPlayer/PetPark/Undersea.mp4").empty());

    Ref<Object> own = model();
    press("串门");
    EXPECT_EQ(model(), own);
    EXPECT_FALSE(findControl("换背景"));
    press("回家");
    press("装扮");
    press("雪球");
    press("就穿这个");
    EXPECT_TRUE(findControl("装扮"));
    EXPECT_EQ(PetParkManager::GetInstance().Model3DResult.modelName3d, "chicken_white");
}

TEST_F(PetParkTest, TheCourseReturnsToItsParkAndIsThenClosed) {
    for (bool solid : {false, true}) {
        GameStatic::IsLiTi3D = solid;
        const std::string park = solid ? "PetPark3D" : "PetPark";
        if (solid) server.passDays(1), server.train(phone), open(park);
        else enter();
        press("小课堂");
        EXPECT_EQ(sceneName(), PetParkManager::GetInstance().ParkLevelInformation.course.value().sceneName);
        HUCoutseTrain::Instance->CourseTimeEnd();
        HUCoutseTrain::Instance->CloseEnlightenment();
        settle();
        ASSERT_EQ(sceneName(), park);
        open(park);  // the last log and the park's opening may cross
        press("小课堂");
        EXPECT_TRUE(canRead("课程已经训练完了"));
    }
}

TEST_F(PetParkTest, ADoubleTapAsksOnceAndALateHeartLeavesAVisitAlone) {
    enter();
    frames(0.6);
    slow("/appUser/userPetInteraction");
    for (const char* label : {"喂食", "喂食", "玩耍", "串门"}) touch(label);
    waitFor([] { return view().pet->busy(); });
    EXPECT_EQ(asked("userPetInteraction") + asked("helloContentCallOnId"), 1u);
    EXPECT_EQ(GameStatic::PetSkin, PetSkin::eat);
    pass(action);

    slow("/appUser/collectHearts");
    for (const char* label : {"Heart", "Heart", "串门"}) touch(label);
    settle();
    EXPECT_EQ(asked("collectHearts"), 1u);
    EXPECT_EQ(view().TopGroup->TextNickname->text, "朵朵");
}

TEST_F(PetParkTest, WithoutItsPosesTheBuiltInPetStandsIn) {
    server.setFaults({{"/VistaCoachPlus/Animation", ServerFault::error, 0, 404}});
    enter();
    press("玩耍");
    waitFor([] { return view().pet->busy(); });
    pass(action);
    EXPECT_FALSE(view().pet->busy());
    EXPECT_EQ(GameStatic::PetSkin, PetSkin::beckon);

    press("喂食");
    press("BtnHome");
    EXPECT_EQ(GameStatic::PetSkin, PetSkin::beckon) << "the next child's pet has not been fed";
}

TEST_F(PetParkTest, OnlyTheLatestDownloadShows) {
    enter();
    const std::string late = "/Texture/PetPark/coop_night.png", quick = "/Texture/Pet/chicken_sage.png";
    slow("/VistaCoachPlus" + late);
    Ref<Object> layer = findObject("Park/Stage/house");
    for (const std::string& path : {late, quick})
        layer->get<ComBgSkinItem>()->SetBgSkinItem({.img = file(path)});
    settle();
    EXPECT_EQ(layer->get<Image>()->nativeSize(), Vec2(320));

    press("装扮");
    slow("/VistaCoachPlus/Texture/PetPark");
    Ref<PetDressUpItem> card = findAll<PetDressUpItem>().at(0);
    card->InitItem({.skinPreviewImage = file("/Texture/PetPark/island_night.jpg")}, false);
    card->InitItem({.skinPreviewImage = file(quick)}, false);
    settle();
    EXPECT_EQ(card->thumbnail->nativeSize(), Vec2(320));
}

TEST_F(PetParkTest, GreetingsArePlainTextAndScrollWhenTheyAreMany) {
    enter();
    const Sent greeting = {{"sayHelloUidName", "</color>"}, {"helloContent", "<size=900>嗨"}};
    Ref<Object> lines = view().BottomGroup->Content;
    for (int count : {100, 1, 0}) {
        answerWith("/appUser/sayHelloList", {{"list", std::vector(count, greeting)}});
        PetParkController::Instance->InitParkView();
        settle();
        frames(4);
        const auto shown = lines->getAllBelow<Text>();
        ASSERT_EQ(int(shown.size()), count);
        EXPECT_EQ(lines->rectangle()->anchoredPosition().y > 0, count == 100);
        if (count) EXPECT_EQ(shown[0]->letterCount(), 8 + 1 + 10 + 1);
    }
}

TEST_F(PetParkTest, AnEmptyTabLeavesNothingToSave) {
    enter();
    press("装扮");
    answerWith("/appUser/skinList", {{"list", Sent::array()}});
    press("服装");
    EXPECT_TRUE(canRead("这里还没有装扮"));
    press("就穿这个");
    EXPECT_EQ(asked("changeSkin"), 0u);
}

TEST(PetSkins, HaveAllTheirFiles) {
    const std::string media = contentFolder() + "/../media/VistaCoachPlus";
    const Sent data = Sent::parse(readText("server/data/pet.json"), nullptr, true, true);
    for (const Sent& type : data["types"]) {
        for (const char* time : {"_default.jpg", "_night.jpg"})
            EXPECT_TRUE(fileExists(media + "/Texture/PetPark/" + type.value("place", "") + time));
        for (const Sent& skin : type["skins"]) {
            const std::string model = skin["model"];
            SCOPED_TRACE(model);
            EXPECT_TRUE(fileExists(media + "/AssetBundle/PetPark/Android/" + model));
            EXPECT_TRUE(fileExists(media + "/Texture/Pet/" + model + ".png"));
            for (const char* pose : {"beckon", "eat", "play", "bathe"})
                EXPECT_TRUE(
                    isSoundLottie(readText(formatText("{}/Animation/Pet/{}_{}.json", media, model, pose))));
        }
    }
}

TEST_P(server_faults, ThePetParkShowsNothingAsDoneThatFailed) {
    struct Way {
        const char* path;
        std::vector<const char*> presses;
        const char* success;  // is read only after a good answer
    };
    const Way ways[] = {
        {"bgSkin", {}, nullptr},
        {"parkLevelInformation", {}, "Lv."},
        {"collectHearts", {"Heart"}, "恭喜你"},
        {"userPetInteraction", {"喂食"}, "快来找我玩耍吧"},
        {"changeSkin", {"装扮", "雪球", "就穿这个"}, "使用该皮肤成功"},
        {"helloContentCallOnId", {"串门"}, "欢迎来到"},
        {"goOtherUidInteract", {"串门", "玩耍"}, nullptr},
        {"sayHello", {"串门", "打招呼"}, nullptr},
    };
    FreshPark fresh;
    serveMadeFiles();
    for (const Way& way : ways) {
        SCOPED_TRACE(way.path);
        server.passDays(1);
        server.train(phone);
        logIn();
        const std::string path = std::string("/appUser/") + way.path;
        if (way.presses.empty()) spoil(path);
        open("PetPark");
        for (const char* step : way.presses) {
            if (step == way.presses.back()) spoil(path);
            press(step);
        }
        mend();
        if (way.success) EXPECT_FALSE(canRead(way.success));
        EXPECT_EQ(GameStatic::PetSkin, PetSkin::beckon);

        closePanels();
        if (sceneName() == "PetPark") EXPECT_TRUE(findControl("BtnHome") || findControl("BtnClose"));
    }
}

}  // namespace pet::pet_park
