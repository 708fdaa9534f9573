// Whatever the server does to a claim: nothing is paid twice or shown as won that wasn't, and the screen goes
// on.
#include "shell/test_faults.h"

namespace pet {

TEST_P(server_faults, RewardsArePaidOnceAtMost) {
    struct Way {
        const char *scene, *path;
        std::vector<const char*> before;
        const char* pays;
        const char* success;  // is read only after a good answer
        int least, most;      // stars, if the server has carried it out
    };
    const char *claim = "/appUser/taskReceive", *wear = "/appUser/wearMedal";
    const Way ways[] = {
        {"StarCollection", claim, {}, "星期一", "领取成功", 2, 2},
        {"StarCollection", claim, {"每日训练"}, "完成 1 节", "领取成功", 1, 1},
        {"StarCollection", claim, {"幸运转盘"}, "Draw", "抽中", 0, 20},
        {"HonorMedal", claim, {"卡通勋章", "30"}, "Confirm", "兑换成功", -30, -30},
        {"HonorMedal", wear, {}, "戴上它", "取消佩戴", 0, 0},
        {"ExchangeAtlas", claim, {}, "点亮碎片", "1/4", -3, -3},
    };
    serveMadeFiles();
    server.train(phone);
    for (const Way& way : ways) {
        SCOPED_TRACE(way.pays);
        logIn();
        open(way.scene);
        for (const char* step : way.before) press(step);
        int before = server.stars(phone);

        spoil(way.path);
        press(way.pays);
        for (int second = 0; second < 6; second++) {
            EXPECT_FALSE(canRead(way.success));
            pass(1);
        }
        settle();
        mend();
        int paid = server.stars(phone) - before;
        EXPECT_GE(paid, carriedOut() ? way.least : 0);
        EXPECT_LE(paid, carriedOut() ? way.most : 0);

        closePanels();
        if (sceneName() == way.scene) EXPECT_TRUE(findControl("BtnBack") || findControl("Confirm"));
        server.passDays(0.002);  // until another code may be sent
    }
}

}  // namespace pet
