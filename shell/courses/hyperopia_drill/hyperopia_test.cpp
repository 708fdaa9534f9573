#include "core/state/local_prefs.h"
#include "shell/courses/hyperopia_drill/panels.h"
#include "shell/test_shell.h"

namespace courses::hyperopia_drill {

namespace {
constexpr const char* upload = "/appUser/addHyperopiaQuantitativeData";

QH_Data at(const std::string& level, const std::string& distance = "") { return {"", distance, level}; }
}  // namespace

class HyperopiaTest : public ShellTest {
protected:
    HyperopiaTest() {
        LocalPrefs::DeleteKey("QH_HistoryData");
        logIn();
        open("VisionTest");
        config = findOne<QH_ConfigPanel>();
    }
    void serveSkin(const std::string& name) {
        const std::string path = "/AssetBundle/Common/Android/" + name;
        serve(path, readText(contentFolder() + "/../media/VistaCoachPlus" + path));
    }
    float side() const { return config->DrillPanel->OnlyImage->object().rectangle()->size().x; }

    Ref<QH_ConfigPanel> config;
};

TEST(HyperopiaRules, PicturesHaveTheSizesOfAnEyeChart) {
    EXPECT_NEAR(QH_Tool::GetEyeSizeTexture(at("0.1（4.0）", "三米（大）")), 1300, 0.01);
    EXPECT_NEAR(QH_Tool::GetEyeSizeTexture(at("0.5（4.7）", "二米（中）")), 173.33, 0.01);
    EXPECT_NEAR(QH_Tool::GetEyeSizeTexture(at("1.0（5.0）", "一米（小）")), 43.33, 0.01);
    EXPECT_NEAR(QH_Tool::GetEyeSizeTexture(at("1.5（5.2）")), 28.89, 0.01);
}

TEST(HyperopiaRules, StepsGoRoundAndALevelKeepsItsRecord) {
    Drill drill(at("0.15（4.2）"), {"0.15（4.2）", "0.2（4.3）", "0.6（4.8）"}, 4);
    drill.data().trueCount = 1;
    drill.step(false);
    EXPECT_EQ(drill.data().planDropdown, "0.6（4.8）");
    EXPECT_EQ(drill.index(), 3) << "the level has five, but the skin only four";
    EXPECT_EQ(drill.data().trueCount, 0);
    drill.step(true);
    EXPECT_EQ(drill.data().trueCount, 1);
    EXPECT_EQ(drill.records().size(), 2u);

    Drill single(at("0.1（4.0）"), {"0.1（4.0）"}, 8);
    for (int wanted : {1, 0, 1}) {
        single.step(true);
        EXPECT_EQ(single.index(), wanted);
    }
    EXPECT_EQ(single.records().size(), 1u);
}

TEST_F(HyperopiaTest, ADrillIsCountedSentAndListed) {
    serveSkin("standard");
    press("Skin");
    HostTest::press(Key::escape);
    EXPECT_FALSE(config->VersionDropdown->isOpen() || canRead("要走了吗"))
        << "the back key closes a list first";
    pass(0.5);
    press("EyeDistance");
    press("3米");
    press("BtnAffirm");
    waitFor([] { return canRead("请保持3米距离"); });
    EXPECT_NEAR(side(), 1300, 0.01);
    EXPECT_FALSE(findControl("BtnRight"));
    pass(6.5);
    EXPECT_TRUE(canRead("图片序号：1       目前视力：0.12（4.1）"));
    EXPECT_NEAR(side(), 1083.33, 0.01);

    press("自动");
    pass(10);
    for (const char* button : {"BtnRight", "BtnWrong", "上一张", "BtnRight"}) press(button);
    HostTest::press(Key::escape);
    settle();
    ASSERT_EQ(sent(upload).size(), 1u);
    std::string counts;
    for (const QH_Data& level : fromJson<QH_Response>(sent(upload)[0].dump()).datas)
        counts += formatText("{0} {1} {2} {3};", level.planDropdown, level.textureCount, level.trueCount,
                             level.falseCount);
    EXPECT_EQ(counts, "0.1（4.0） 0 0 0;0.12（4.1） 3 2 1;0.15（4.2） 1 0 0;");

    press("BtnHistory");
    EXPECT_EQ(readable(findOne<QH_HistoryPanel>()->Content->child(1)),
              "2 标准E字 三米（大） 0.12（4.1） 双眼 3米 3 2 1 06/01 09:00 ");
}

TEST_F(HyperopiaTest, AReversedRangeOnlyWarns) {
    config->StartPlanDropdown->set(7);
    config->EndPlanDropdown->set(6);
    press("BtnAffirm");
    EXPECT_TRUE(config->Text_Tip->on());
    pass(1.1);
    EXPECT_FALSE(config->Text_Tip->on() || config->DrillPanel->active());
    config->EndPlanDropdown->set(5);
    press("BtnAffirm");
    EXPECT_TRUE(config->DrillPanel->active());
}

TEST_F(HyperopiaTest, WithoutItsOwnPicturesNothingCounts) {
    serveSkin("ctable");
    config->VersionDropdown->set(4);
    press("BtnAffirm");
    waitFor([] { return canRead("图片序号"); });
    server.setFaults({{upload, ServerFault::error, 0, 500, 1, R"({"code":500,"message":"忙"})"}});
    config->CloseObject(config->DrillPanel->object());
    settle();
    EXPECT_EQ(QH_Tool::GetLocalPrefsData().size(), 1u) << "whatever the server says";

    config->VersionDropdown->set(1);
    config->But_Affirm();
    waitFor([] { return canRead("该皮肤走丢了"); });
    pass(6);
    config->DrillPanel->ButtonSelfOnClick();
    config->DrillPanel->TrueOrFalseOnClick(true);
    EXPECT_FALSE(config->DrillPanel->OnlyImage->active());
    config->CloseObject(config->DrillPanel->object());
    EXPECT_EQ(QH_Tool::GetLocalPrefsData().size(), 1u);
}

TEST_F(HyperopiaTest, EachChildSeesItsOwnHistory) {
    LocalPrefs::SetString("QH_HistoryData", toJson(QH_Response{{at("from before there were names")}}));
    QH_Tool::SetLocalPrefsData({at("0.8")});  // while the home page had no answer
    LoginRegistMgr::uid.clear();              // the login is from before, too
    open("HomePage");
    auto records = [](const std::string& newest = "") {
        if (!newest.empty()) QH_Tool::SetLocalPrefsData({at(newest)});
        std::string all;
        for (const QH_Data& record : QH_Tool::GetLocalPrefsData()) all += record.planDropdown + ";";
        return all;
    };
    logIn("13900000000");
    EXPECT_EQ(records("0.2"), "0.2;");
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    EXPECT_EQ(records(), "");
    logIn();
    EXPECT_EQ(records("1.0"), "1.0;0.8;from before there were names;");
}

TEST_F(HyperopiaTest, TheHistoryKeepsTheNewest200) {
    LocalPrefs::SetString("QH_HistoryData" + LoginRegistMgr::uid, "{\"datas\":[{");
    press("BtnHistory");
    EXPECT_TRUE(canRead("还没有记录"));
    press("BtnClose");

    std::vector<QH_Data> older;
    for (int i = 0; i < 195; i++) older.push_back(at(std::to_string(i)));
    QH_Tool::SetLocalPrefsData(older);
    QH_Tool::SetLocalPrefsData(std::vector(8, at("new")));
    const auto history = QH_Tool::GetLocalPrefsData();
    ASSERT_EQ(history.size(), 200u);
    EXPECT_EQ(history[7].planDropdown + history[8].planDropdown + history[199].planDropdown, "new0191");
    press("BtnHistory");
    EXPECT_EQ(findOne<QH_HistoryPanel>()->Content->childCount(), 200);
}

}  // namespace courses::hyperopia_drill
