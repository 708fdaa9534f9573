/*
 * Shows one page of the plan as a grid of cards and lets the child start courses or mark them as
 * favourites or disliked. InitTrainCoursePage reads the answer from OverlayManager, so that has to
 * be parsed before the call; the courses then go through FilterCourses to CreateCourseList, which
 * makes cards for those on the screen. The mode isn't kept in a variable: the tag set shows one
 * way back, and the cards tell from it which button they need. Taps become requests of
 * OverlayContro.
 */
#include "shell/courses/training_plan/course_view.h"

#include "core/media/media_caches.h"
#include "core/tools/utility_tool.h"
#include "engine/ui/fill_list.h"
#include "shell/ask_server.h"
#include "shell/courses/course_item.h"

namespace courses::training_plan {

namespace {
constexpr float backToTop = 1;                           // seconds
constexpr float lowerEdge = 30, lowerEdgeOfPages = 300;  // with room for the page control
}  // namespace

// ---- The page

void OverlayCourseView::InitTrainCoursePage(const OverlayConfig::TrainModule& module) {
    const auto& page = OverlayManager::GetInstance().trainCoursePageResult;
    object().setOn(true);
    // Has to come before the cards are made: it hides the ways back of the two modes, and a new
    // card takes its state from them.
    CourseTagSet->InitCourseTagSet(module);
    ResetCardObj->setOn(page.isCanRedemption);
    trainModule = page.trainList;
    FilterCourses();
    loadGifs();
}

Routine OverlayCourseView::loadGifs() {
    const std::string folder = HttpsConfig::ResourceUrl + "/Texture/Gif/";
    co_await DislikeGif->LoadGif("不喜欢动效", folder + "DislikeGif.gif");
    co_await FavoritGif->LoadGif("收藏动效", folder + "FavoritGif.gif");
}

void OverlayCourseView::FilterCourses() {
    // Built anew rather than changed, so that the page number of an earlier list doesn't carry
    // over.
    pages = {.items = int(trainModule.size())};
    PageObj->setOn(pages.count() > 1);
    CreateCourseList();
}

void OverlayCourseView::CreateCourseList() {
    PreviousPageBtn->usable = pages.hasBefore();
    NextPageBtn->usable = pages.hasNext();
    GridLayout->padding.y = pages.count() > 1 ? lowerEdgeOfPages : lowerEdge;
    TextPageData->text = formatText("{0} / {1} 页", pages.current + 1, pages.count());
    // The covers of the outgoing cards are cleared while creatlist still knows their names; the
    // next assignment replaces it. At the first call the list is empty and nothing happens.
    for (const auto& course : creatlist) TextureDataManager::GetInstance().ClearTexture(course.cover);
    auto from = trainModule.begin() + pages.first();
    creatlist = {from, from + pages.shown()};
    fillList(*CourseContent, CourseItem, creatlist,
             [](Object& item, const OverlayConfig::TrainCourse& course) {
                 item.get<OverlayCourseItem>()->InitCourseItem(course);
             });
    // A scroll still under way would work against the slide to the top, so it is stopped first.
    Scroll->stop();
    slideTo(*CourseContent, {0, 0}, backToTop);
}

void OverlayCourseView::ButtonPreviousPage(bool isTop) {
    pages.turn(isTop ? -1 : 1);
    CreateCourseList();
}

// The page control rides under the last row.
void OverlayCourseView::lateFrame() {
    if (!PageObj->on()) return;
    Vec3 list = CourseContent->localPosition();
    // While the control is shown the padding is 300, so it sits 150 above the lower end of the
    // list, in the middle of the room kept free there. It is set every frame because the list
    // moves as the child scrolls.
    PageObj->setLocalPosition(
        {0, list.y - CourseContent->rectangle()->height() + std::floor(GridLayout->padding.y / 2), list.z});
}

// ---- One course

void OverlayCourseItem::InitCourseItem(const OverlayConfig::TrainCourse& course) {
    config = course;
    object().setOn(true);
    Cover->replaceImage(config.trainModuleName + "封面", config.cover);
    TextName->text = config.trainModuleName;
    RecommendBG->setOn(config.whetherRecommend);
    FavoriteBG->setOn(config.whetherCollection);
    NoLikeBG->setOn(config.isLike);
    SetCourseStatus();
}

void OverlayCourseItem::SetCourseStatus() {
    // Runs when a card is filled and again when the child enters a mode; without one of the two
    // ways back the card offers its training button.
    if (FavorBackObj->on()) OpenItemFavoritesState();
    else if (DislikeBackObj->on()) OpenItemDislikeState();
    else OpenItemTrainState();

    bool completed = config.trainStatus == courseCompleted,
         relaxation = config.courseType == relaxationCourse;
    showOnly(TagGroup, completed ? childFor(config.trainLevel, 0) : -1);
    // InstructionsBtn is itself a child of TagGroup, so showOnly has just changed it, and its own
    // setting must come afterwards.
    TagGroup->find("InstructionsBtn")->setOn(!completed && !relaxation);
    TimeObj->setOn(!completed && !relaxation);
    // A course under way shows what is left of it, any other its full length.
    int time = config.trainStatus == courseUnderWay ? config.timeRemaining : config.courseTime;
    TextTime->text = TimeObj->on() ? UtilityTool::TimeUtility::TimeOfMs1(float(time)) : "";
}

void OverlayCourseItem::OpenItemTrainState() {
    showOnly(ButtonGroup, childFor(config.trainStatus, courseLocked - 1));
}
void OverlayCourseItem::OpenItemFavoritesState() {
    showOnly(ButtonGroup, config.whetherCollection ? "CancelFavorBtn" : "FavorBtn");
}
void OverlayCourseItem::OpenItemDislikeState() {
    showOnly(ButtonGroup, config.isLike ? "LikeBtn" : "DislikeBtn");
}

void OverlayCourseItem::ButtonStatusOnClick() {
    // A course that may not start ignores the tap.
    if (mayStart(config.trainStatus, config.isVr))
        OverlayContro::Instance->PostCheckCurrentGameResource(
            {config.gameResourceId, config.trainModelConfigCourseId});
}

void OverlayCourseItem::ButtonGameTutorial() { OverlayContro::Instance->PostGameDescription(config.id); }

void OverlayCourseItem::FavorStateOnClick(int type) {
    flip(type, &OverlayConfig::TrainCourse::whetherCollection, &OverlayCourseItem::OpenItemFavoritesState);
}
void OverlayCourseItem::LikeStateOnClick(int type) {
    flip(type, &OverlayConfig::TrainCourse::isLike, &OverlayCourseItem::OpenItemDislikeState);
}

// The badges follow when the page is next shown.
void OverlayCourseItem::flip(int type, bool OverlayConfig::TrainCourse::*mark,
                             void (OverlayCourseItem::*redraw)()) {
    // The mark turns when the callback runs, not at the tap. With isLike set, for example, it
    // becomes false and the redraw offers DislikeBtn instead of LikeBtn. Only the card's own copy
    // of the course changes.
    OverlayContro::Instance->PostCourseCollections(config.belongModuleId, config.gameResourceId, type,
                                                   {*this, [this, mark, redraw] {
                                                        config.*mark = !(config.*mark);
                                                        (this->*redraw)();
                                                    }});
}

// ---- The bars above

void OverlayCourseTagSet::InitCourseTagSet(const OverlayConfig::TrainModule& module) {
    // Kept because BtnRestTrainModule later asks for the same page with it.
    config = module;
    TextTrainModule->text = config.name;
    RightTopGroupObj->setOn(true);
    showOnly(LeftTopGroup, "BackLevelBtu");
}

void OverlayCourseTagSet::enter(const char* wayBack, const char* voice, const char* file) {
    RightTopGroupObj->setOn(false);
    showOnly(LeftTopGroup, wayBack);
    // Must follow showOnly, since each card reads the mode from the way back that is now shown.
    for (auto& item : CourseContent->getAllBelow<OverlayCourseItem>(true)) item->SetCourseStatus();
    AudioUrl->LoadAudio(voice, HttpsConfig::ResourceUrl + "/AudioPlayer/ModelMusic/" + file);
}

void OverlayCourseTagSet::BtnFavorit() { enter("FavorBackBtn", "收藏音乐", "OverlayFavoriteAuto.mp3"); }
void OverlayCourseTagSet::BtnDislikeBack() {
    enter("DislikeBackBtn", "不喜欢音乐", "OverlayDislikeAuto.mp3");
}

// Leaves a mode by asking for the page again instead of turning the cards back. The answer goes
// through InitTrainCoursePage, which brings back BackLevelBtu and the marks as the server has
// them. The voice stops at once, without waiting for that answer.
void OverlayCourseTagSet::BtnRestTrainModule() {
    AudioUrl->AudioSource->stop();
    OverlayContro::Instance->PostTrainCoursePage(config);
}

}  // namespace courses::training_plan
