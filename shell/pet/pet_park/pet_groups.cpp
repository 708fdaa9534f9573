#include "shell/pet/pet_park/pet_groups.h"

#include "core/session/login_regist_mgr.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_task_client.h"
#include "engine/base/random.h"
#include "engine/media/animated_picture.h"
#include "engine/ui/fill_list.h"
#include "host/training/hu_coutse_train.h"
#include "shell/home/home/home_page_manager.h"

namespace pet::pet_park {

namespace {
const Color nameByDay = Color::hex(0xFF8000);
const Color lineByDay = Color::hex(0xC26411), lineAtNight = Color::hex(0x1A226D);
constexpr float greetingMargins = 60;
constexpr float tickerTime = 8;    // seconds from the first greeting to the last
constexpr float heartStagger = 1;  // seconds within which the hearts begin to move

PetParkManager& store() { return PetParkManager::GetInstance(); }

// What another child wrote, for one line of a text with tags. Each "<" is followed by a tag that does
// nothing, so it can't begin one itself.
std::string plain(const std::string& text) { return replaced(replaced(text, "<", "<</b>"), "\n", " "); }
}  // namespace

// ---- Top

void PetTopGroup::InitTopGroupPanel() {
    const auto& level = store().ParkLevelInformation;
    showOwner(level.nickName, std::to_string(level.rank));
    ImageLove->setOn(true);
    TextLove->text = formatText("{0}/{1}", level.currentLove, level.superiorLove);
    TextShenLove->text =
        formatText("距升级还差<color=red>{0}</color>爱心", int64_t(level.superiorLove) - level.currentLove);
    progress->value = level.superiorLove > 0 ? float(level.currentLove) / float(level.superiorLove) : 1;
}

void PetTopGroup::InitOtherTopGroupPanel() {
    showOwner(store().HelloContentCallOnId.byCallName, store().HelloContentCallOnId.byCallRank);
    ImageLove->setOn(false);
}

void PetTopGroup::showOwner(const std::string& name, const std::string& rank) {
    object().setOn(true);
    TextNickname->color = GameStatic::TimeType == "default" ? nameByDay : Color::white;
    TextNickname->text = name;
    TextRank->text = formatText("Lv.{0}", rank);
}

// ---- Left

void PetLeftGroup::show(bool own) {
    GoHomeObj->setOn(!own);
    DressUpObj->setOn(own);
    ChickenDefenseObj->setOn(own);
    if (ChangeBackGroundObj) ChangeBackGroundObj->setOn(own);
}

void PetLeftGroup::ButtonBlackHome() { LoginRegistMgr::openHome(); }
void PetLeftGroup::ButtonGoHome() { UtilityTool::ScenesUtility::LoadLocalScene(false); }

void PetLeftGroup::ButChickenDefense() {
    const auto& level = store().ParkLevelInformation;
    if (!level.todayWhetherOneRoundTrain) return OtherTool::WarningTip("训练完才能学习课程哦!");
    if (!level.course || level.course->lockFlagStatus != 0)
        return OtherTool::WarningTip("课程已经训练完了\n请明天再来找我吧");
    if (HUCoutseTrain::Instance)
        HUCoutseTrain::Instance->startCourse(*level.course, level.course->sceneName, sceneName());
}

Routine PetLeftTop::SetMedalState() {
    auto home = home::home::HomePageManager::GetInstance().HomePageResult;
    if (!home || !home->isWearMedal) co_return;
    if (home->wearMedalAnimation.empty()) {
        logWarning("{}", home->wearMedal);
        if (home->wearMedal.empty()) co_return;
        MedalIcon->object().setOn(true);
        co_return MedalIcon->LoadImage("首页乐园勋章", home->wearMedal, false, true);
    }
    HttpFromConfig answer =
        co_await WebTaskClient::GetTextureGif({.Name = "佩戴动画文件\n", .Url = home->wearMedalAnimation});
    if (answer.Byte.empty()) co_return;
    bool plays = co_await ImageGif->get<AnimatedPicture>()->open(std::move(answer.Byte));
    ImageGif->object().setOn(plays);
}

// ---- Bottom

void PetGreetItem::SetGreetItem(const PetParkConfig::SayHelloList& say, float widest) {
    TextGreet->text = "<color=#FF5733>" + plain(say.sayHelloUidName) + "：</color>" + plain(say.helloContent);
    object().rectangle()->setWidth(std::min(TextGreet->preferredWidth() + greetingMargins, widest));
}

void PetBottomGroup::InitBottomGroupPanel() {
    object().setOn(true);
    const Vec2 room = object().rectangle()->size();
    fillList(*Content, Item, store().SayHelloList, [&](Object& line, const PetParkConfig::SayHelloList& say) {
        line.get<PetGreetItem>()->SetGreetItem(say, room.x);
    });
    endTweens(*Content);
    Content->rectangle()->setAnchoredPosition({0, 0});
    layOutNow(*Content);
    const float overflow = Content->rectangle()->size().y - room.y;
    if (overflow > 0) slideTo(*Content, Axis::y, overflow, tickerTime).loop();
}

// ---- Centre

void PetLoveItem::SetLoveIte(const PetParkConfig::LoveList& love) {
    _love = love;
    worth->text = std::to_string(love.loveNum);
    object().setOn(true);
    WaitAnimatoe();
}

Routine PetLoveItem::WaitAnimatoe() {
    animator->setOn(false);
    co_await seconds(randomFloat(0, heartStagger));
    animator->setOn(true);
}

void PetLoveItem::ButtonOnClick() {
    if (collecting.running()) return;
    collecting = PetPortController::PostCollectHearts({_love.id}, {*this, [this] { OnCollectHearts(); }});
}

void PetLoveItem::OnCollectHearts() {
    OtherTool::WarningTip(formatText("恭喜你收集到{0}点爱心!", _love.loveNum));
    collected->restart();
    object().setOn(false);
    PetPortController::PostParkLevelInformation({*this, [this] { OnParkLevelInformation(); }});
}

// By now the child may be on a visit, where the top bar is another's.
void PetLoveItem::OnParkLevelInformation() {
    if (TopGroup->ImageLove->on()) TopGroup->InitTopGroupPanel();
}

void PetCenterGroup::InitCenterGroupPanel() {
    const auto& level = store().ParkLevelInformation;
    if (!level.todayWhetherOneRoundTrain) say(trainFirst);
    else if (level.todayFeedCount >= 1) say(hungry);
    else if (level.todayCleanCount >= 1 || level.todayIntimacyCount >= 1) say(comeAndPlay);
    else say(comeTomorrow);
}

void PetCenterGroup::InitOtherCenterGroupPanel() {
    say(welcome);
    Loves->setOn(false);
}

void PetCenterGroup::say(Line line) {
    constexpr const char* lines[] = {"欢迎来到我的乐园！", "主人，我饿啦!", "快来找我玩耍吧!",
                                     "明天再来找我吧!", "训练完来找我吧!"};
    TextDialogue->color = GameStatic::TimeType == "night" ? lineAtNight : lineByDay;
    TextDialogue->text = lines[line];
    bubble->setOn(true);
    Source->playOnce(Audios[line]);
}

void PetCenterGroup::InitLoveLestPanel() {
    const auto& hearts = store().LoveList;
    for (int i = 0; i < Loves->childCount(); i++) {
        if (i < int(hearts.size())) Loves->child(i).get<PetLoveItem>()->SetLoveIte(hearts[i]);
        else Loves->child(i).setOn(false);  // it may still hold one that has moved up
    }
}

}  // namespace pet::pet_park
