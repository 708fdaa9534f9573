/*
 * Runs the Overlay scene in the test shell and checks what the child sees and what reaches the
 * server. Most tests put JSON or plain values into OverlayManager and then have a view or panel
 * act on them; the order matters, because the views draw from the manager. Others press controls
 * and count the requests sent. Time passes through settle, pass, runSeconds and runFrame, so
 * whatever is animated or awaits an answer needs one of them before it is checked.
 */
#include "shell/courses/training_plan/course_view.h"
#include "shell/courses/training_plan/level_view.h"
#include "shell/courses/training_plan/plan_panels.h"
#include "shell/panels.h"
#include "shell/test_shell.h"

namespace courses::training_plan {

class OverlayTest : public ShellTest {
protected:
    // The scene opens before anyone has logged in. The guest test relies on that, and a test that
    // needs an account logs in and opens the scene again.
    OverlayTest() { open("Overlay"); }

    // Builds a JSON array of equal records: "{}" three times gives [{},{},{}], and a count of 0
    // gives [].
    static std::string repeated(const std::string& record, int count) {
        std::string list;
        for (int i = 0; i < count; i++) list += (i ? "," : "") + record;
        return "[" + list + "]";
    }
    // What is passed as more lands inside "result" right behind the list, so it has to bring its
    // own leading comma.
    void showPage(const std::string& courses, const std::string& more = "") {
        OverlayManager::GetInstance().InitTrainCoursePage(R"({"result": {"trainList": )" + courses + more +
                                                          "}}");
        OverlayContro::Instance->courseView->InitTrainCoursePage({.name = "第1天"});
        settle();
    }
    // Looks at direct children and keeps their order, so comparing the whole list also proves that
    // no other button or tag is on.
    static std::vector<std::string> shownChildren(const Ref<Object>& group) {
        std::vector<std::string> names;
        for (auto& child : group->children())
            if (child->on()) names.push_back(child->name);
        return names;
    }
};

TEST_F(OverlayTest, GuestsGetNoPlan) { EXPECT_TRUE(sent("/appUser/training").empty()); }

TEST_F(OverlayTest, EightPagesToALevel) {
    // Each expected list holds the number of pages per child of LevelParent. 17 pages make 8, 8
    // and 1, while 8 pages still come with a second, empty level.
    const std::vector<std::pair<int, std::vector<int>>> cases = {
        {8, {8, 0}}, {9, {8, 1}}, {16, {8, 8}}, {17, {8, 8, 1}}};
    for (auto& [pages, levels] : cases) {
        // A fresh scene for each case keeps the levels of the one before out of the count.
        open("Overlay");
        OverlayManager::GetInstance().InitSuperimposingFullPupup(R"({"result": {"trainModuleList": )" +
                                                                 repeated(R"({"page": 7})", pages) + "}}");
        OverlayContro::Instance->levelView->InitSuperimposingFullPupup();
        std::vector<int> found;
        for (auto& level : OverlayContro::Instance->levelView->LevelParent->children())
            found.push_back(int(level->getAllBelow<OverlayPageItem>().size()));
        EXPECT_EQ(found, levels) << pages;
        // The number comes from the record and not from the position, and is padded to two digits.
        EXPECT_EQ(findOne<OverlayPageItem>()->TextNum->text, "07");
    }
}

// It pops in while the page scrolls to it.
TEST_F(OverlayTest, TodayStandsInFullSightWithTheWayAhead) {
    // Two arrays become one: the first loses its closing bracket, the second its opening one, and
    // a comma joins them. That makes 30 pages with 0 to 14 trained, so today is page 15.
    const std::string done = repeated(R"({"whetherTrainStatus": true})", 15), open = repeated("{}", 15);
    OverlayManager::GetInstance().InitSuperimposingFullPupup(
        R"({"result": {"trainModuleList": )" + done.substr(0, done.size() - 1) + "," + open.substr(1) + "}}");
    OverlayContro::Instance->levelView->InitSuperimposingFullPupup();
    settle();
    pass(2);
    const auto pages = findAll<OverlayPageItem>();
    ASSERT_TRUE(pages.at(15)->NextObj->on());
    // Today and the page two further on must both lie left of 1831.
    for (size_t page : {15, 17})
        EXPECT_LT(fingerPlace(*pages[page]->object().get<Control>()).x, 1920 - 89) << page;
}

TEST_F(OverlayTest, ThirtyCoursesToAScreen) {
    auto& view = *OverlayContro::Instance->courseView;
    auto shown = [&] { return int(view.CourseContent->getAllBelow<OverlayCourseItem>().size()); };
    // 30 courses just fill a screen, so there is nothing to turn to; the 31st brings the page
    // buttons.
    showPage(repeated("{}", 30));
    EXPECT_EQ(shown(), 30);
    EXPECT_FALSE(view.PageObj->on());
    showPage(repeated("{}", 31));
    EXPECT_TRUE(view.PageObj->on());
    EXPECT_FALSE(view.PreviousPageBtn->usable);
    // With false the button goes forward. The first call reaches page 2 and the second must stay
    // there, as there is no third.
    for (int i = 0; i < 2; i++) view.ButtonPreviousPage(false);
    EXPECT_EQ(view.TextPageData->text, "2 / 2 页");
    EXPECT_EQ(shown(), 1);
    EXPECT_FALSE(view.NextPageBtn->usable);
    // An empty answer after a page turn must leave none of the former items behind.
    showPage("[]");
    EXPECT_EQ(shown(), 0);
}

TEST_F(OverlayTest, ACourseShowsHowItStands) {
    struct Case {
        const char* record;
        std::string button, tag, time;
    };
    // State 1 shows the full time, 300 seconds as 05:00, and state 2 the 9 seconds that remain.
    // State 3 swaps the time for a tag by level, 3 giving TagC and 5 TagA. The unlisted state 7
    // falls back to NoStartBtn, and a relaxation course has neither tag nor time.
    for (const Case& one : std::vector<Case>{
             {R"({"trainStatus": 1, "courseTime": 300, "timeRemaining": 9})", "StartBtn", "InstructionsBtn",
              "05:00"},
             {R"({"trainStatus": 2, "courseTime": 300, "timeRemaining": 9})", "ContinueBtn",
              "InstructionsBtn", "00:09"},
             {R"({"trainStatus": 3, "trainLevel": 3})", "CompletedBtn", "TagC", ""},
             {R"({"trainStatus": 3, "trainLevel": 5})", "CompletedBtn", "TagA", ""},
             {R"({"trainStatus": 7})", "NoStartBtn", "InstructionsBtn", "00:00"},
             {R"({"trainStatus": 1, "courseType": 2, "courseTime": 300})", "StartBtn", "", ""},
         }) {
        SCOPED_TRACE(one.record);
        showPage(std::string("[") + one.record + "]");
        auto item = findOne<OverlayCourseItem>();
        EXPECT_EQ(shownChildren(item->ButtonGroup), std::vector{one.button});
        EXPECT_EQ(shownChildren(item->TagGroup),
                  one.tag.empty() ? std::vector<std::string>() : std::vector{one.tag});
        EXPECT_EQ(item->TextTime->text, one.time);
    }
}

TEST_F(OverlayTest, MarksFavouritesUntilThePageIsFresh) {
    logIn();
    // Opened again so that the scene starts with the account logged in.
    open("Overlay");
    press("01");
    press("收藏");
    press("FavorBtn", 2);
    EXPECT_TRUE(findControl("取消收藏"));
    // Marking a favourite is sent as type 1.
    EXPECT_EQ(sent("/appUser/course_collections_operator").at(0)["type"], 1);
    press("FavorBackBtn");
    EXPECT_TRUE(findControl("开始"));
    // Back on the page, the second item, index 1, must carry the mark.
    EXPECT_TRUE(findAll<OverlayCourseItem>()[1]->FavoriteBG->on());
}

TEST_F(OverlayTest, ResetCardsCostStarsAndAreFew) {
    auto card = findOne<OverlayResetCard>(true);
    auto confirm = [&](int left, int cost, int stars) {
        // The record's order is cost, resets left, stars owned, which differs from the order of
        // the lambda's parameters.
        OverlayManager::GetInstance().validCardRedemptionResult = {cost, left, stars};
        // A limit notice left on by an earlier call would otherwise be read as this call's result.
        card->ExchangeLimitObj->setOn(false);
        // The requests add up over the test, so a purchase shows as growth against this count.
        size_t before = sent("/appUser/resetCardRedemption").size();
        card->ButtonYes();
        settle();
        bool bought = sent("/appUser/resetCardRedemption").size() > before;
        return std::string(card->ExchangeLimitObj->on() ? "limit" : bought ? "bought" : "too dear");
    };
    // The daily limit comes before the stars: 100 stars do not help when no reset is left. Having
    // exactly the price, 10 of 10, is enough, and a free reset needs no stars.
    EXPECT_EQ(confirm(0, 10, 100), "limit");
    EXPECT_EQ(confirm(1, 10, 9), "too dear");
    EXPECT_TRUE(canRead("检测您的星星数量不足"));
    EXPECT_EQ(confirm(1, 10, 10), "bought");
    EXPECT_EQ(confirm(1, 0, 0), "bought");
}

TEST_F(OverlayTest, WhoIsAskedForAThemeChoosesOneOrLeaves) {
    auto themes = findOne<OverlayThemeChoose>(true);
    themes->OpenPanel();
    themes->ClosePanel();
    settle();
    EXPECT_EQ(sceneName(), "Overlay");
    // Opened this way the choice cannot just be dismissed: escape leads out to the home page,
    // whereas the plain opening above stays in the scene.
    themes->FirstOpenPanel();
    HostTest::press(Key::escape);
    settle();
    EXPECT_EQ(sceneName(), "HomePage");
}

TEST_F(OverlayTest, ADoubleTapPaysOnce) {
    auto card = findOne<OverlayResetCard>(true);
    OverlayManager::GetInstance().validCardRedemptionResult = {10, 5, 100};
    openPanel(card->object());
    runSeconds(0.5);
    // The slow answer keeps the first request pending while the other taps arrive; the four frames
    // below take only 0.04 seconds.
    server.setFaults({{"/appUser/resetCardRedemption", ServerFault::slow, 0.5}});
    Vec2 yes = fingerPlace(*findControl("好的"));
    for (int i = 0; i < 2; i++) {  // two fingers at once, twice
        input.feed(FingerDown{0, yes}, FingerDown{1, yes});
        runFrame(0.01, false);
        input.feed(FingerUp{0, yes}, FingerUp{1, yes});
        runFrame(0.01, false);
    }
    // Escape during the pending payment must not close the card.
    HostTest::press(Key::escape);
    EXPECT_TRUE(card->object().on());
    settle();
    EXPECT_EQ(sent("/appUser/resetCardRedemption").size(), 1u);
    // Once the answer is in, something must react to touch again, so the block may not outlast the
    // request.
    EXPECT_FALSE(reachable().empty());
}

TEST_F(OverlayTest, TheLastOfFifteenThemesCanBeReached) {
    OverlayManager::GetInstance().InitSuperimposingFullPupup(R"({"result": {"topicGameList": )" +
                                                             repeated(R"({"name": "海洋"})", 15) + "}}");
    findOne<OverlayThemeChoose>(true)->OpenPanel();
    runSeconds(0.5);
    Ref<Control> last = findAll<ThemeCoverItem>().at(14)->get<Button>();
    // Each swipe drags from 300 to 800 in steps of 50 and then gets a second to come to rest.
    for (int swipe = 0; swipe < 4; swipe++) {
        input.feed(FingerDown{0, {960, 300}});
        for (float y = 300; y <= 800; y += 50) input.feed(FingerMoved{0, {960, y}}), runFrame(0.02, false);
        input.feed(FingerUp{0, {960, 800}});
        runSeconds(1);
    }
    EXPECT_EQ(std::ranges::count(reachable(), last), 1);
}

}  // namespace courses::training_plan
