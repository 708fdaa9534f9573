#include "engine/media/trust.h"
#include "shell/courses/relaxation/audio_video.h"
#include "shell/courses/test_course.h"

namespace courses::relaxation {

class RelaxationTest : public CourseTest {
protected:
    static constexpr const char* child = "13800000006";

    void begin(bool withFiles = true) {
        for (const char* file :
             {"/VideoPlayer/Relaxation/RelaxMeadow.mp4", "/AudioPlayer/Relaxation/RelaxMeadow.mp3"}) {
            Bytes made = withFiles ? readBytes(contentFolder() + "/../media/VistaCoachPlus" + file) : Bytes();
            if (withFiles) serve(file, {reinterpret_cast<const char*>(made.data()), made.size()});
        }
        trustForMedia(folder + "/identity/certificate.pem");
        server.train(child, 5);
        enterMode(child, "CustomMode");
        pass(2);
        press("ButtonPlay");
        press("Start");
        ASSERT_EQ(sceneName(), "AudioVideo");
    }
};

TEST_F(RelaxationTest, TheFilmStartsByItselfAndTheChildEndsTheCourse) {
    begin();
    auto film = AudioVideoController::Instance->Video->VideoPlayer;
    waitFor([&] { return film->playing() && film->length() > 0; });
    press("闭眼听");
    EXPECT_FALSE(film->playing());
    HostTest::press(Key::escape);
    EXPECT_FALSE(findControl("完成啦")) << "nothing was watched yet";
    film->setPosition(film->length() - 1);
    film->play();
    waitFor([] { return bool(findControl("完成啦")); });
    press("完成啦");
    EXPECT_TRUE(canRead("休息一下"));
    pass(21);
    settle();
    EXPECT_EQ(sceneName(), "CustomMode");
    EXPECT_TRUE(sent("/appUser/keepTime").empty());
    EXPECT_EQ(server.ask(child, "/appUser/homeNew")["result"]["trainingStats"], 3);
}

TEST_F(RelaxationTest, TheVoiceFollowsToggleAndSlider) {
    begin();
    press("闭眼听");
    auto view = findOne<AudioViewType>();
    waitFor([&] { return bool(view->AudioPlayer->clip); });
    EXPECT_FALSE(view->AudioPlayer->playing());
    view->SliderAudio->set(10);
    press("Pause");
    pass(2.5);
    EXPECT_TRUE(view->TextTime->text.starts_with("00:12/")) << view->TextTime->text;

    view->SliderAudio->set(view->SliderAudio->to - 1);
    pass(2);
    EXPECT_TRUE(findControl("完成啦")) << "it has played out";
    press("闭眼听");
    EXPECT_TRUE(view->AudioToggle->checked);
    press("Pause");
    pass(1.5);
    EXPECT_TRUE(view->TextTime->text.starts_with("00:01/")) << view->TextTime->text;
    press("BtnCloseAudio");
    EXPECT_TRUE(view->AudioToggle->checked);
    EXPECT_FALSE(view->AudioPlayer->playing());
}

TEST_F(RelaxationTest, WithoutItsFilesItCanBeEndedOrLeft) {
    begin(false);
    settle();
    EXPECT_FALSE(findControl("完成啦")) << "there may still be the voice";
    press("闭眼听");
    press("Pause");
    pass(1);
    press("BtnCloseAudio");
    EXPECT_TRUE(findControl("完成啦"));
    pass(0.5);  // or it would be a second tap at the same place
    press("BtnBack");
    EXPECT_EQ(sceneName(), "CustomMode");
    EXPECT_TRUE(sent("/appUser/endTrain").empty());
    EXPECT_TRUE(findControl("继续"));
}

}  // namespace courses::relaxation
