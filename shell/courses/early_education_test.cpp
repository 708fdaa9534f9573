// The early-education hub and its players, against the local server and with its real films and narrations.
#include "core/state/local_prefs.h"
#include "engine/base/files.h"
#include "engine/media/trust.h"
#include "host/training/hu_coutse_train.h"
#include "shell/courses/animation_film/animation_film.h"
#include "shell/courses/chinese_poem/chinese_poem.h"
#include "shell/courses/enlightenment/enlightenment.h"
#include "shell/courses/picture_book/picture_book.h"
#include "shell/courses/short_video/short_video.h"
#include "shell/test_shell.h"

namespace courses {

using namespace enlightenment;

class EarlyEducationTest : public ShellTest {
protected:
    EarlyEducationTest() {
        serveMadeFiles();
        trustForMedia(folder + "/identity/certificate.pem");
    }
    ~EarlyEducationTest() override {
        Services::courses->leaveCourse();
        EnlightenmentView::TypeIndex = -1;
        GameStatic::Course = nullptr;
        GameStatic::PackageName = GameStatic::RasterCNName = "";
    }

    void logInAsRegular() {
        logIn();
        for (std::string module : {"", "0", "2", "3", "7"})
            LocalPrefs::SetInt("EnlightenmentCourse" + module, 1);
    }
    void start(const std::string& module, const std::string& course) {
        logInAsRegular();
        open("Enlightenment");
        press(module);
        press(course);
    }
    static void passUntil(const std::function<bool()>& reached, double most) {
        for (; most > 0 && !reached(); most -= 0.5) pass(0.5);
        ASSERT_TRUE(reached());
    }
    static void waitForText(const std::string& text) {
        waitFor([&] { return canRead(text); });
    }
    void serveInstead(const std::string& path, const std::string& body) {
        server.setFaults({{path, ServerFault::error, 0, 200, -1, body}});
    }
    void listCourses(const std::string& course, int count) {
        std::string list;
        for (int i = 0; i < count; i++) list += (i ? "," : "") + course;
        serveInstead("/appUser/openCourseList",
                     R"({"code": 200, "result": {"moduleList": [{"courseList": [)" + list + "]}]}}");
        EnlightenmentView::TypeIndex = 0;
        open("Enlightenment");
    }
    static void playVideoOut() {
        auto player = findOne<VideoPlayer>();
        waitFor([&] { return player->playing(); });
        player->setPosition(player->length() - 0.5);
        pass(1);
        settle();
    }

    const std::string media = contentFolder() + "/../media/VistaCoachPlus";
};

// ---- The hub

TEST_F(EarlyEducationTest, NotesAndGuidesOpenOnceAndOnlyAfterTheStatement) {
    for (auto [accepted, shown] : {std::pair{false, false}, {true, true}, {true, false}}) {
        GameStatic::IsMyUserStatement = accepted;
        EnlightenmentView::TypeIndex = -1;
        open("Enlightenment");
        EXPECT_EQ(canRead("学习须知"), shown);
        EXPECT_EQ(findOne<EnlightenmentView>()->voice->playing(), !shown);
        if (shown) press("知道了");
        press("诗词歌赋");
        EXPECT_EQ(canRead("小话筒"), shown);
        EXPECT_EQ(LocalPrefs::HasKey("EnlightenmentCourse7"), accepted);
    }
}

TEST_F(EarlyEducationTest, SixtyCoursesToAPage) {
    const std::string course =
        R"({"name": "课", "coverImg": ")" + server.content() + R"(/Texture/Education/Channel.png"})";
    for (auto [count, onLastPage] : {std::pair{0, 0}, {60, 60}, {61, 1}, {120, 60}}) {
        SCOPED_TRACE(count);
        listCourses(course, count);
        auto bar = findOne<EnligCoursePage>();
        ASSERT_EQ(bool(bar), count > 60);
        if (bar) {
            EXPECT_EQ(bar->text->text, "1/2页");
            bar->next->press();
            EXPECT_EQ(bar->text->text, "2/2页");
            EXPECT_TRUE(bar->previous->usable && !bar->next->usable);
        }
        EXPECT_EQ(int(findAll<EnligCourseItem>().size()), onLastPage);
    }
    findOne<EnlightenmentView>()->SetTypeItem(5);  // the answer has no such module
    EXPECT_TRUE(canRead("这里还没有课程"));
}

TEST_F(EarlyEducationTest, ALongNameStaysOnItsCard) {
    listCourses(R"({"name": "一个名字特别特别长的训练课程红蓝融合视进阶版"})", 1);
    const std::string& shown = findOne<EnligCourseItem>()->title->text;
    EXPECT_TRUE(shown.starts_with("一个名字特别") && shown.ends_with("…")) << shown;
}

TEST_F(EarlyEducationTest, GuestsAndLockedCoursesStartNothing) {
    listCourses(R"({"name": "春雨", "type": 5})", 1);
    press("春雨");
    EXPECT_EQ(sceneName(), "LoginRegist");

    logInAsRegular();
    listCourses(R"({"name": "春雨", "type": 5, "lockFlagStatus": 2, "video": "a", "imagesTexts": "b"})", 1);
    auto item = findOne<EnligCourseItem>();
    EXPECT_FALSE(item->lockMarker->on() || item->trainMarker->on() || item->tutorialButton->on());
    press("春雨");
    EXPECT_TRUE(canRead("明天再来"));
    EXPECT_FALSE(GameStatic::Course);
}

TEST_F(EarlyEducationTest, AThemeCourseUsesUpItsDayAndReturnsToItsModule) {
    start("主题皮肤", "快乐小狗");
    EXPECT_EQ(GameStatic::ThemeName, ThemeSkin::Dog);
    EXPECT_TRUE(sceneName().starts_with("Theme"));
    pass(301);
    press("完成课程");
    ASSERT_EQ(sceneName(), "Enlightenment");

    server.restart();
    open("Enlightenment");
    EXPECT_EQ(findOne<EnlightenmentView>()->timeText->text, "05:00");
    press("快乐小狗");
    EXPECT_TRUE(canRead("明天再来"));
    server.passDays(1);
    open("Enlightenment");
    press("快乐小狗");
    EXPECT_TRUE(HUCoutseTrain::Instance->inCourse());
}

TEST_F(EarlyEducationTest, EveryFileThatTheHubLeadsToIsOnTheServer) {
    open("Enlightenment");
    auto expectServed = [&](const std::string& url) {
        EXPECT_TRUE(fileExists(media + url.substr(HttpsConfig::ResourceUrl.size()))) << url;
    };
    auto data = loadData<AnimationData>("DataAssets/AnimationData.data");
    const auto& modules = EducationCourseMgr::GetInstance().EducationCourseResult.moduleList;
    ASSERT_EQ(modules.size(), 8);
    for (const auto& module : modules)
        for (const Course& course : module.courseList) {
            if (course.courseId.starts_with("game:") || course.courseId.starts_with("theme:")) continue;
            for (auto& url : {course.coverImg, course.video, course.imagesTexts}) expectServed(url);
            if (course.sceneName == "ShortVideo")
                for (const char* variant : {"无", "深色", "浅色"})
                    expectServed(data->shortVideos() + course.name + variant + ".mp4");
            if (course.type != EducationCourseConfig::filmCourse) continue;
            auto film = std::ranges::find(data->AnimationFilms, course.sceneName, &AnimationFilm::SceneName);
            ASSERT_NE(film, data->AnimationFilms.end()) << course.name;
            expectServed(formatText("{0}{1}{2}.mp4", data->animations(), film->FileUrl, film->EpisodeNumber));
        }

    open("PictureBook");
    for (auto& page : findAll<picture_book::PageScenery>(true))
        EXPECT_TRUE(pictureExists(page->picture)) << page->picture;
    for (auto& story : findAll<picture_book::PictureBookConfig>(true)) {
        const std::string& name = story->object().name;
        expectServed(HttpsConfig::ResourceUrl + "/VideoPlayer/PictureBook/" + name + ".mp4");
        float length = readSound(media + "/AudioPlayer/PictureBook/" + name + ".mp3").length();
        EXPECT_NEAR(length - story->TimeClipConfigs.back().timer, 8, 5) << name << ": its last page";
    }
}

// ---- Films

TEST_F(EarlyEducationTest, EpisodesFollowEachOtherToTheLast) {
    start("动画剧场", "我有好习惯");
    press("2");
    auto video = findOne<StreamedVideo>();
    EXPECT_TRUE(video->source().ends_with("/donghua/Wonders/Habits/2.mp4"));
    playVideoOut();
    EXPECT_TRUE(video->source().ends_with("/donghua/Wonders/Habits/3.mp4"));
    playVideoOut();
    EXPECT_TRUE(canRead("想看第几集"));

    press("更多动画");
    press("小课堂");
    press("数字乐园");
    server.setFaults({{"/VistaCoachPlus/donghua", ServerFault::error, 0, 404}});
    press("1");
    EXPECT_TRUE(video->source().ends_with("/donghua/Lessons/Numbers/1.mp4"));
    waitForText("动画没有打开");
    server.setFaults({});
    press("再试一次");
    waitFor([&] { return video->VideoPlayer->playing(); });
}

TEST_F(EarlyEducationTest, AShortVideoRemembersHowItIsShown) {
    LocalPrefs::SetInt("ShortVideoType", 9);
    start("动画剧场", "动物小火车");
    auto player = findOne<VideoPlayer>();
    auto gratingInFront = [] { return findOne<RasterManager>()->get<Canvas>()->order > 0; };
    EXPECT_TRUE(player->source.ends_with("/ShortVideo/动物小火车无.mp4") && gratingInFront());
    waitFor([&] { return player->playing(); });
    pass(2);
    press("Set");
    press("保存");
    EXPECT_GE(player->position(), 2) << "the same choice goes on playing";

    for (const char* button : {"Set", "光栅在四周", "浅色背景", "保存"}) press(button);
    playVideoOut();
    press("再看一遍");
    press("Set");
    press("保存");
    EXPECT_TRUE(findOne<VideoPlayer>()->source.ends_with("动物小火车浅色.mp4") && !gratingInFront());
    playVideoOut();
    press("选别的课");
    EXPECT_EQ(sceneName(), "Enlightenment");
}

// ---- Narrations

TEST_F(EarlyEducationTest, APoemTurnsItsPicturesAndWaitsForTheChild) {
    serveInstead("/VistaCoachPlus/Resources/ChinesePoem/Kite/Kite.txt", R"({"TimeClipList": [
        {"timer": 1.5, "ImageIndex": 1}, {"timer": 1.51, "ImageIndex": 2},
        {"timer": 4, "ImageIndex": 3, "IsPause": true}, {"timer": 900, "ImageIndex": 4}]})");
    start("诗词歌赋", "风筝");
    auto poem = findOne<chinese_poem::ChinesePoemCtr>();
    waitFor([&] { return bool(poem->MusicAudio->AudioSource->clip); });
    press("开始");
    pass(1.3);
    for (const char* picture : {"Kite1.png", "Kite2.png"}) {  // both have passed with the first frame
        runFrame(0.3, false);
        EXPECT_TRUE(poem->TextureGame->ImgUrl().ends_with(picture)) << poem->TextureGame->ImgUrl();
    }
    pass(20);
    EXPECT_TRUE(poem->TextureGame->ImgUrl().ends_with("Kite3.png"));
    press("继续");
    pass(10);
    EXPECT_FALSE(poem->OverObj->on());
    passUntil([&] { return poem->OverObj->on(); }, 60);
}

TEST_F(EarlyEducationTest, APoemWithoutItsTimingIsNotReadUntilItCame) {
    serveInstead("/VistaCoachPlus/Resources/ChinesePoem/Kite/Kite.txt", "<html>");
    start("诗词歌赋", "风筝");
    press("开始");
    EXPECT_TRUE(canRead("课程文件为空"));
    pass(3);
    EXPECT_FALSE(canRead("读完啦"));
    server.setFaults({});
    press("Set");
    auto poem = findOne<chinese_poem::ChinesePoemCtr>();
    waitFor([&] { return bool(poem->MusicAudio->AudioSource->clip); });
    press("开始");
    passUntil([&] { return poem->PauseObj->on(); }, 90);
}

TEST_F(EarlyEducationTest, AStoryWaitsOnItsLastPageAndEndsOnTheShelf) {
    start("绘本故事", "乌龟邮递员");
    server.setFaults({{"/VistaCoachPlus/AudioPlayer/PictureBook", ServerFault::error, 0, 404}});
    press("听故事");
    waitForText("绘本故事音频走丢了");
    server.setFaults({});
    press("乌龟邮递员");
    passUntil([] { return canRead("谢谢你"); }, 70);
    press("暂停");
    pass(20);
    press("继续");
    EXPECT_TRUE(canRead("谢谢你"));
    passUntil([] { return canRead("选一个故事"); }, 15);

    press("乌龟邮递员");
    passUntil([] { return canRead("第一次送信"); }, 6);
    press("看动画");
    waitFor([] { return findOne<VideoPlayer>()->playing(); });
    pass(10);
    press("看绘本");
    EXPECT_TRUE(canRead("第一次送信"));
    press("看动画");
    playVideoOut();
    EXPECT_TRUE(canRead("选一个故事"));
}

}  // namespace courses
