/*
 * Fills the panels over the training plan from the manager's results and passes the child's
 * decisions on. The summary and the theme choice use what came with the plan, so they open without
 * a request of their own. The reset card asks twice: first for price and allowance, whose answer
 * opens it, then for the reset itself, whose answer closes it. Closing after a redemption also
 * calls CourseTagSet.
 */
#include "shell/courses/training_plan/plan_panels.h"

#include "core/tools/other_tool.h"
#include "engine/ui/fill_list.h"
#include "shell/ask_server.h"
#include "shell/courses/training_plan/course_view.h"
#include "shell/panels.h"

namespace courses::training_plan {

// ---- The summary

void OverlayTrainingPlan::OpenPanel() {
    const auto& plan = OverlayManager::GetInstance().superimposingFullPupupResult;
    openPanel(object());
    // Fractions of a second are dropped before dividing, and at most one decimal is shown: 90
    // seconds read as 1.5 minutes.
    TextTrainTime->text = formatText("{0:0.#}分钟/轮", std::trunc(plan.trainTime) / 60);
    TextClassNumber->text = formatText("{0}节/轮", plan.courseNum);
    TextTrainRounds->text = formatText("{0}轮/天", plan.dayTrainRounds);
    TextTrainingFrequency->text = formatText("≥{0}天/周", plan.trainFrequency);
    fillList(*TrainingPlanContent, TrainingPlanItem, plan.trainCustomList,
             [](Object& item, const OverlayConfig::TrainCustom& custom) {
                 // The two badges are set to opposite values, so exactly one of them shows.
                 item.find("ImageSuccess/Recommend")->setOn(custom.whereRecommend);
                 item.find("ImageSuccess/NotRecommend")->setOn(!custom.whereRecommend);
                 item.get<LoadTextureUrl>()->LoadImage("定制训练列表", custom.detailedImg);
             });
}

void OverlayTrainingPlan::ClosePanel() { closePanel(object()); }

// ---- The theme

void OverlayThemeChoose::fetch() {
    // The themes are already in the plan's answer and can be shown at once.
    show(OverlayManager::GetInstance().superimposingFullPupupResult.topicGameList);
}

void OverlayThemeChoose::choose(const std::string& id) { OverlayContro::Instance->PostTopicGame(id); }

void OverlayChangeTheme::OpenChangeThemeWindow() {
    openPanel(object());
    loadAudioUrl->LoadAudio("切换主题提示",
                            HttpsConfig::ResourceUrl + "/AudioPlayer/ModelMusic/OverlayThemeTip.mp3");
}

// ---- The reset card

namespace {
std::string nameOfCourse() {
    const auto& page = OverlayManager::GetInstance().trainCoursePageResult;
    // Matches by the id that the reset will be sent for. If the page does not list that course,
    // the name stays empty.
    auto course = std::ranges::find(page.trainList, page.trainModelConfigCourseId,
                                    &OverlayConfig::TrainCourse::trainModelConfigCourseId);
    return course == page.trainList.end() ? "" : course->trainModuleName;
}
}  // namespace

void OverlayResetCard::ask(const char* name, const char* path,
                           std::function<void(const std::string& answer)> then) {
    // The ids are read at the time of each call, so both requests follow the page result as it
    // then stands.
    const auto& page = OverlayManager::GetInstance().trainCoursePageResult;
    askServer(*this, name, path,
              OverlayConfig::CardRedemptionPlugin{page.gameResourceId, page.trainModelConfigCourseId},
              std::move(then));
}

void OverlayResetCard::OpenPanel() {
    ask("重置卡校验", HttpsConfig::ValidCardRedemption, [this](const std::string& answer) {
        OverlayManager::GetInstance().InitValidCardRedemption(answer);
        const auto& card = OverlayManager::GetInstance().validCardRedemptionResult;
        // Other ways out of the panel are given ClosePanel too, so that a redemption is followed
        // up however the card closes.
        openPanel(object(), {*this, [this] { ClosePanel(); }});
        TextCourse->text = nameOfCourse();
        TextDayCanReset->text = formatText("今日还可兑换 {0} 次", card.dailyCanResetCount);
        // A price of 0 or less reads as free, which agrees with ButtonYes: no star count of 0 or
        // more falls short of it.
        TextNeedStar->text = card.needUseStarCount < 1
                                 ? "本次兑换免费"
                                 : formatText("是否使用{0}颗星星兑换", card.needUseStarCount);
        TextStarCount->text = formatText("{0}", card.useStarCount);
    });
}

void OverlayResetCard::ButtonYes() {
    const auto& card = OverlayManager::GetInstance().validCardRedemptionResult;
    if (card.dailyCanResetCount < 1) return openPanel(ExchangeLimitObj);
    if (card.useStarCount < card.needUseStarCount)
        return OtherTool::WarningTip("检测您的星星数量不足！\n请加油训练赚取吧！");
    // Set before asking. If the card closes without an answer, the reset may still have gone
    // through, and ClosePanel has to act on it.
    redeemed = true;
    ask("重置卡兑换", HttpsConfig::ResetCardRedemption, [this](const std::string&) { ClosePanel(); });
}

void OverlayResetCard::ClosePanel() {
    closePanel(object());
    // Reading the flag also clears it, so one redemption leads to one call and the next opening
    // starts afresh.
    if (std::exchange(redeemed, false)) CourseTagSet->BtnRestTrainModule();
}

}  // namespace courses::training_plan
