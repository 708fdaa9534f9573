#include "shell/pet/honour_medals/honor_medal.h"
#include "shell/pet/test_rewards.h"

namespace pet::honour_medals {

using HonorMedalTest = RewardsTest;

TEST_F(HonorMedalTest, AMedalIsBoughtOnceAndWornOnTheHomePage) {
    enter("荣誉勋章");
    int before = stars();
    press("33%");
    EXPECT_TRUE(canRead("您的训练天数不足呦"));
    press("卡通勋章");
    press("100");
    EXPECT_TRUE(canRead("本次兑换需使用<color=#FF5500>100</color>颗星星"));
    press("继续攒星星");

    press("30");
    refuseOnce("/appUser/taskReceive");
    press("Confirm");
    press("Confirm");
    EXPECT_TRUE(canRead("使用<color=#FF5500>30</color>颗星星兑换成功！"));
    EXPECT_FALSE(findControl("Confirm"));
    EXPECT_EQ(claims().back(), (nlohmann::json{{"taskId", "medal"}, {"ruleId", "Rabbit"}}));
    press("BtnClose");
    press("100");
    pass(1.1);
    EXPECT_EQ(findAll<HonorMedalView>().at(0)->TextStar->text, toText(before - 30));
    press("继续攒星星");  // the panel of another medal has stayed open

    press("戴上它");
    press("取消佩戴");  // too soon: the second tap of a double tap
    pass(0.5);
    press("取消佩戴");
    pass(0.5);
    press("戴上它");
    press("攻略");
    EXPECT_TRUE(findAll<GuidePanel>().at(0)->LoadTexture->ImgUrl().ends_with("MedalRuleCartoon.jpg"));
    press("知道了");
    go("BtnBack");
    go("BtnHome");
    EXPECT_EQ(server.reports("/VistaCoachPlus/Texture/Medal/MedalRabbit.gif").size(), 1u);
}

TEST_F(HonorMedalTest, EachStateHasItsBackground) {
    const char* backgrounds[] = {"Tourist",    "NotExchange", "CanExchange",    "ClickToWear",
                                 "CancelWear", "Tourist",     "CanNotExchange", "Tourist"};
    nlohmann::json list;
    for (int state = 0; state < 8; state++)
        list.push_back({{"statusReturn", state},
                        {"litImg", "https://127.0.0.1:1/lit"},
                        {"notLitImg", "https://127.0.0.1:1/unlit"}});
    answerWith("/appUser/activityStarMedalListGuest", {{"medalList", {{{"list", list}}}}});
    open("HonorMedal");
    auto items = findAll<HonorMedalView>().at(0)->TaskContent->getAllBelow<HonorTaskItem>();
    for (int state = 0; state < 8; state++) {
        EXPECT_EQ(items.at(state)->BGGroup->getBelow<Image>()->object().name, backgrounds[state]);
        EXPECT_TRUE(items[state]->MedalImgLoad->ImgUrl().ends_with("unlit"));
    }
    for (int state : {0, 6, 7}) items[state]->ButtonOnClick();
    settle();
    EXPECT_TRUE(findControl("BtnBack"));
    EXPECT_TRUE(sent("/appUser/wearMedal").empty());
}

}  // namespace pet::honour_medals
