// Whatever the server does: nothing about the account is told as saved that wasn't.
#include "shell/test_faults.h"

namespace home {

TEST_P(server_faults, TellNoPasswordAsSet) {
    open("LoginRegist");
    for (const char* step : {"Agreed", "用密码登录", "忘记密码"}) press(step);
    write("Phone", phone);
    press("获取验证码");
    write("Code", server.smsCode(phone, 5));
    write("Password", "opensesame");
    spoil(HttpsConfig::ModifyPassword);
    press("确定");
    EXPECT_FALSE(canRead("设置密码成功"));
    closePanels();
    // The user must be left with something to press, whatever the fault was.
    EXPECT_FALSE(reachable().empty());
}

TEST_P(server_faults, ThankForNoVisionReportThatWasLost) {
    // A week with one training on each day comes before the login, so that the report is offered.
    for (int day = 0; day < 7; day++) server.passDays(1), server.train(phone, 1);
    GameStatic::IsMyUserStatement = true;
    logIn();
    spoil(HttpsConfig::VisionQwSend);
    press("告诉老师");
    EXPECT_FALSE(canRead("感谢您的视力上报"));
    mend();
    closePanels();
    // Some faults end the login, and then there is no report button to look for.
    if (!GameStatic::IsLogin) return;
    server.passDays(1);
    open("HomePage");
    // The next day the report is offered again only if the server did not carry it out.
    EXPECT_EQ(bool(findControl("告诉老师")), !carriedOut());
}

}  // namespace home
