// What holds for all pages that show what the server tells.
#include "shell/test_faults.h"

namespace courses {

TEST_P(server_faults, LeaveNoPageWithoutAnotherTry) {
    const struct {
        const char *phone, *scene, *path, *shows, *again = "再试一次";
    } pages[] = {{"13800000000", "Overlay", HttpsConfig::SuperimposingFullPupup, "01"},
                 {"13800000002", "FullyOpenMode", HttpsConfig::Module, "小哪吒", "刷新"},
                 {"13800000003", "CustomMode", HttpsConfig::Course, "开始", "刷新"},
                 {"13800000007", "ThemeModel", HttpsConfig::TopicGameList, "竹林熊猫", "刷新"},
                 {"13800000007", "ClassRoom", HttpsConfig::PetCoursePark, "解锁"},
                 {"13800000007", "PetPark", HttpsConfig::ParkLevelInformation, "装扮"},
                 {"13800000007", "StarCollection", HttpsConfig::PetAllTask, "每日签到"},
                 {"13800000007", "HonorMedal", HttpsConfig::PetMarketMedal, "卡通勋章"},
                 {"13800000007", "ExchangeAtlas", HttpsConfig::PetImgCollection, "去旅行"}};
    for (const auto& page : pages) {
        SCOPED_TRACE(page.scene);
        if (!GameStatic::IsLogin || GameStatic::User_phone != page.phone) logIn(page.phone);
        spoil(page.path);
        open(page.scene);
        closePanels();
        mend();
        if (!GameStatic::IsLogin) continue;
        press(page.again);
        EXPECT_TRUE(findControl(page.shows));
    }
}

class OpenPageTest : public ShellTest {};

// Many a tablet sleeps with a page open.
TEST_F(OpenPageTest, InTheMorningItIsOfToday) {
    logIn();
    for (const char* scene : {"HomePage", "Overlay", "FullyOpenMode", "PetPark", "ClassRoom"}) {
        SCOPED_TRACE(scene);
        open(scene);
        const size_t before = server.reports("/appUser").size();
        http().setOffline(true);
        moveVirtualClock(24 * 3600);
        pass(2);
        EXPECT_FALSE(findControl("知道了")) << "the network wakes later";
        http().setOffline(false);
        pass(2);
        settle();
        EXPECT_GT(server.reports("/appUser").size(), before);
    }

    open("PetPark");
    press("装扮");
    moveVirtualClock(24 * 3600);
    pass(2);
    EXPECT_TRUE(findControl("就穿这个")) << "what is open stays";
    const size_t before = sent("/appUser/parkLevelInformation").size();
    HostTest::press(Key::escape);
    pass(2);
    settle();
    EXPECT_EQ(sent("/appUser/parkLevelInformation").size(), before + 1);
}

}  // namespace courses
