/*
 * Turns the wheel to a prize that is known beforehand and claims it, and starts the tasks listed
 * beside it. ButStartDraw() checks the login and the draws left, then gives a copy of the answer
 * to StartDraw(). That routine is tied to the scene's object and holds the flag spinning until the
 * claim is answered; meanwhile the button is locked and a fresh answer leaves the wheel alone.
 */
#include "shell/pet/star_collection/lucky_draw.h"

#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "engine/base/random.h"
#include "shell/pet/star_collection/star_collection.h"

namespace pet::star_collection {
namespace {

constexpr int mostTurns = 2;
constexpr float shortestSpin = 1.5f, longestSpin = 3.5f;
constexpr float lookAtPrize = 1;  // seconds

}  // namespace

void StarLuckyDraw::PanelSet() {
    StarPanel::PanelSet();
    // The tasks are filled even during a spin, but turning the wheel back or freeing the button
    // would spoil the draw under way.
    if (spinning) return;
    DrawConent->setLocalAngles({0, 0, 0});
    setSpinning(false);
}

void StarLuckyDraw::setSpinning(bool on) {
    spinning = on;
    ButtonFrame->usable = !on;
    TextFrame->text = on ? "抽奖中..." : formatText("{0}次机会", result().luckDrawCount);
}

void StarLuckyDraw::ButStartDraw() {
    if (!OtherTool::IsBackLoginRegist()) return;
    if (result().luckDrawCount < 1) return OtherTool::WarningTip("您的抽奖次数已用完！");
    StartDraw(On{StarCollectionCtr::Instance->object()},
              result());  // it goes on behind another group's panel
}

Routine StarLuckyDraw::StartDraw(On, StarCollectionConfig::PanelResult prize) {
    setSpinning(true);
    playOnce(findSound("fx/spin"));
    DrawConent->setLocalAngles({0, 0, 0});
    // Whole turns don't change where the wheel stops: with select 90 and one turn it goes to 450
    // degrees, which looks like 90. This holds only from angle 0, hence the reset above.
    float angle = prize.select + 360 * randomInt(1, mostTurns + 1);
    co_await turnBy(*DrawConent, {0, 0, angle}, randomFloat(shortestSpin, longestSpin)).ease(Ease::OutQuad);
    co_await seconds(lookAtPrize);

    auto won = [this, text = "抽中<color=red>" + prize.ruleDesc + "</color>"] {
        // The button is freed by the claim's answer, not by the end of the turn, so no second draw
        // starts while the first is unpaid.
        setSpinning(false);
        StarCollectionCtr::Instance->OpenAcceptTipe(text);
    };
    auto failed = [this] { setSpinning(false); };
    StarCollectionCtr::Instance->PostTaskReceive(prize.taskId, prize.ruleId, {*this, won}, {*this, failed});
}

void StarLuckyItem::OnBtnClick() {
    if (GameStatic::IsLogin) logInfo("领取任务：{}", toJson(_task));
    StarItem::OnBtnClick();
}

void StarLuckyItem::claim() {
    StarCollectionCtr& scene = *StarCollectionCtr::Instance;
    // The row may show another task by the time the child is back.
    Callback<> PostTaskReceive{scene,
                               [&scene, task = _task] { scene.PostTaskReceive(task.taskId, task.ruleId); }};
    // The task's text decides: one that has "直播间" or "官网" in it opens a page and leaves its claim
    // waiting, and the rest are claimed at once.
    auto names = [&](const char* word) { return _task.ruleDesc.find(word) != std::string::npos; };
    if (names("直播间")) scene.OpenURL(PostTaskReceive, HttpsConfig::OffOpenDouYInUrl);
    else if (names("官网")) scene.OpenURL(PostTaskReceive, HttpsConfig::OfficialWebsiteUrl);
    else PostTaskReceive();
}

}  // namespace pet::star_collection
