#include "shell/courses/cartoon_channel/cartoon.h"

#include "core/state/local_prefs.h"
#include "engine/device/app.h"
#include "engine/ui/image.h"
#include "shell/courses/test_web_screen.h"

namespace courses::cartoon_channel {

using CartoonTest = WebScreenTest;

TEST_F(CartoonTest, AnEpisodeWithItsSettingsAndBack) {
    openCourse("动画剧场", "动画频道");
    press("看动画");
    press("企鹅去旅行");
    press("第2集");
    EXPECT_TRUE(canRead("企鹅去旅行-第2集"));
    awaitPage("video.src.endsWith('/Stories/Penguin/2.mp4') && video.duration > 10 && !video.paused");
    setAppPaused(true);
    awaitPage("video.paused");
    setAppPaused(false);
    awaitPage("!video.paused");

    auto control = findOne<CartoonControl>();
    press("BtnSettings");
    EXPECT_FALSE(WebView::anyShown());
    control->sizeSlider->set(0.5f);
    control->alphaSlider->set(0.6f);
    press("保存");
    awaitPage("location.search == '?vid=Stories/Penguin/2'");
    EXPECT_EQ(control->webFrame->localScale().x, 0.5f);
    EXPECT_EQ(control->page->get<Image>()->color.a, 0.6f);

    findOne<Dropdown>(true)->set(1);
    EXPECT_FALSE(LocalPrefs::HasKey("CartoonDropdownChannel")) << "not from behind a video";
    HostTest::press(Key::escape);
    EXPECT_FALSE(WebView::anyShown());
    EXPECT_TRUE(findControl("第1集")) << "one step back, not two";
    HostTest::press(Key::escape);
    findOne<Dropdown>()->set(2);
    press("频道首页");
    EXPECT_TRUE(canRead("小课堂频道"));
    awaitPage("document.querySelectorAll('nav a').length == 3");
    runInPage("document.querySelector('.back').click()");
    waitFor([] { return !WebView::anyShown(); });
    EXPECT_TRUE(findControl("数字乐园"));

    press("BtnBack");
    press("BtnBack");
    EXPECT_TRUE(findControl("看动画")) << "a double tap is one step back, too";
    pass(0.5);
    press("BtnBack");
    ASSERT_EQ(sceneName(), "Enlightenment");
    press("动画频道");
    press("看动画");
    EXPECT_TRUE(findControl("数字乐园"));
    EXPECT_EQ(findOne<CartoonControl>()->sizeSlider->value, 0.5f);
}

TEST_F(CartoonTest, OddSeriesAndAnEpisodeThatDoesNotCome) {
    open("Cartoon");
    auto view = findOne<CartoonView>();
    view->config = std::make_shared<CartoonConfig>(CartoonConfig{
        {{"坏的", "", "https://127.0.0.1:60999/", {{"一部", {}, "上,a\r\n没有逗号\n\n下,b\n"}}}, {"空的"}}});
    press("看动画");
    press("频道首页");
    EXPECT_TRUE(canRead("亲爱的小朋友！\n该动画分集无法播放!"));
    press("一部");
    EXPECT_EQ(readable(*view->episodeContent), "上 下");
    press("下");
    waitFor([] { return !WebView::anyShown(); });
    EXPECT_TRUE(findControl("上"));
    press("BtnBack");
    findOne<Dropdown>()->set(1);
    EXPECT_TRUE(canRead("这个频道还没有动画"));
    EXPECT_EQ(readable(*view->seriesContent), "");
}

TEST_F(CartoonTest, TheLocalServerHasEveryEpisode) {
    open("Cartoon");
    for (const auto& channel : findOne<CartoonView>()->config->ChannelList)
        for (const auto& series : channel.CartoonSkins)
            for (const auto& episode : CartoonConfig::InitDiversity(series.text)) {
                std::string film = split(channel.Url, "=").back() + episode.vid + ".mp4";
                EXPECT_TRUE(fileExists(folder + "/content/VistaCoachPlus/donghua/" + film)) << film;
            }
}

}  // namespace courses::cartoon_channel
