#include "shell/home/login/login_regist.h"

#include "shell/test_shell.h"

namespace home::login {

class LoginTest : public ShellTest {
protected:
    LoginTest() { open("LoginRegist"); }
};

TEST_F(LoginTest, TellsWhatIsMissing) {
    press("获取验证码");
    EXPECT_TRUE(canRead("检测手机号为空！")) << "the code asks for the phone before the agreement";
    press("BtnLogin");
    EXPECT_TRUE(canRead("小提示")) << "the login asks for the agreement first";
    press("同意");
    EXPECT_TRUE(GameStatic::IsMyUserStatement);
    write("Phone", phone);
    press("BtnLogin");
    EXPECT_TRUE(canRead("检测验证码为空！"));
    press("用密码登录");
    press("BtnLogin");
    EXPECT_TRUE(canRead("检测密码为空！"));
    EXPECT_TRUE(sent("/center").empty());
}

TEST_F(LoginTest, ByCodeAndByNewPassword) {
    press("Agreed");
    write("Phone", phone);
    press("获取验证码");
    EXPECT_FALSE(findControl("Obtain")) << "the next code has to wait";
    write("Code", server.smsCode(phone, 3));
    press("BtnLogin");
    EXPECT_EQ(sceneName(), "HomePage");
    EXPECT_TRUE(GameStatic::IsLogin);
    EXPECT_EQ(sent("/center/unlogin/captchaLogin").at(0)["channel"], "星瞳乐园");
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    settle();

    open("LoginRegist");
    press("Agreed");
    press("用密码登录");
    press("忘记密码");
    write("Phone", phone);
    press("获取验证码");
    write("Code", server.smsCode(phone, 5));
    write("Password", "opensesame");
    press("确定");
    EXPECT_TRUE(canRead("设置密码成功，请重新登录!"));
    write("Phone", phone);
    write("Password", "wrong");
    press("BtnLogin");
    EXPECT_FALSE(GameStatic::IsLogin);
    findOne<LoginRegistView>()->InputFieldPassword->set("opensesame");
    press("BtnLogin");
    EXPECT_TRUE(GameStatic::IsLogin);
}

TEST_F(LoginTest, ShowsAgreements) {
    for (auto& [index, file] :
         {std::pair{0, "agreement"}, {1, "privacy"}, {2, "member"}, {3, "logout"}, {4, "agreement"}}) {
        serve(std::string("/TextAsset/AgreementPolicy/") + file + ".txt", std::string("text of ") + file);
        findOne<LoginProtocolPolicy>(true)->OpenPanel(index);
        settle();
        EXPECT_TRUE(canRead(std::string("text of ") + file)) << index;
    }
}

}  // namespace home::login
