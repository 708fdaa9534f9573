#include "shell/courses/enlightenment/enlightenment.h"

#include "core/media/media_caches.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/local_prefs.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/base/names.h"
#include "engine/device/device.h"
#include "engine/ui/fill_list.h"
#include "host/training/hu_coutse_train.h"
#include "shell/ask_server.h"
#include "shell/courses/course_item.h"
#include "shell/new_day.h"
#include "shell/panels.h"

namespace courses::enlightenment {

namespace {
constexpr float backToTop = 0.1f;                         // seconds
constexpr float lowerEdge = 100, lowerEdgeOfPages = 280;  // with room for the page bar
constexpr int canStart = 0, locked = 1;                   // a course's lockFlagStatus

constexpr std::pair<const char*, const char*> tileGifs[] = {
    {"绘本故事", "Book.gif"},    {"启蒙教育", "Enlightenment.gif"}, {"动画剧场", "Donghua.gif"},
    {"主题皮肤", "Theme.gif"},   {"语文动画", "Language.gif"},      {"数学动画", "Math.gif"},
    {"英语动画", "English.gif"}, {"诗词歌赋", "Poetry.gif"}};

// Once on a device, and nothing is stored before the user statement is accepted.
bool isFirstVisit(const std::string& key) {
    if (LocalPrefs::HasKey(key) || !GameStatic::IsMyUserStatement) return false;
    LocalPrefs::SetInt(key, 1);
    return true;
}

const auto& answer() { return EducationCourseMgr::GetInstance().EducationCourseResult; }
}  // namespace

void EducationCourseMgr::InitEducationCourse(const std::string& text) {
    EducationCourseResult = fromJson<EducationCourseConfig::EducationCourseData>(text).result;
    GameStatic::RasterCNName = EducationCourseResult.gratingName;
}

// ---- The scene

void EnlightenmentCtr::started() {
    LoginRegistMgr::GetInstance();
    EducationCourseMgr::GetInstance().EducationCourseResult = {};  // its times and locks are out of date
    PostCourseWeb();
    openAnewEachDay(*this, view->courseList);
}

void EnlightenmentCtr::destroyed() { TextureDataManager::GetInstance().ClearTexture(); }

void EnlightenmentCtr::PostCourseWeb() {
    askServer(*this, "幼儿启蒙", HttpsConfig::EducationCourse, [this](const std::string& text) {
        EducationCourseMgr::GetInstance().InitEducationCourse(text);
        view->InitEducationCourse();
    });
}

void EnlightenmentCtr::ButBackHome() {
    EnlightenmentView::TypeIndex = -1;
    LoginRegistMgr::openHome();
}

void EnlightenmentCtr::ButTouchTeacher() { OpenURL(GameStatic::AddWeCom); }
void EnlightenmentCtr::OpenURL(std::string url) { openInBrowser(url); }
void EnlightenmentCtr::OpenObject(Ref<Object> panel) { openPanel(panel); }
void EnlightenmentCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }

// ---- The tiles

void EnlightenmentView::InitEducationCourse() {
    timeText->text = UtilityTool::TimeUtility::TimeOfMs1(answer().trainTime);
    if (TypeIndex >= 0) return SetTypeItem(TypeIndex);
    if (isFirstVisit("EnlightenmentCourse")) notesButton->press();
    else voice->restart();
    InitGifAnim();
}

Routine EnlightenmentView::InitGifAnim() {
    for (int i = 0; i < int(std::size(tileGifs)); i++)
        co_await tiles->child(i).get<LoadGifUrl>()->LoadGif(
            tileGifs[i].first, HttpsConfig::ResourceUrl + "/Texture/Gif/Enlightenment/" + tileGifs[i].second);
}

// ---- A module

void EnlightenmentView::SetTypeItem(int index) {
    TypeIndex = index;
    entrance->setOn(false);
    openPanel(courseList, {*this, [this] { closeList(); }});
    if (isFirstVisit(formatText("EnlightenmentCourse{0}", index))) guideButton->press();
    showOnly(titles, index);

    const auto& modules = answer().moduleList;
    courses = index < int(modules.size()) ? modules[index].courseList : std::vector<Course>();
    emptyNote->setOn(courses.empty());
    CourseList(0);
}

void EnlightenmentView::closeList() {
    closePanel(courseList);
    entrance->setOn(true);
}

void EnlightenmentView::ButGuide(Ref<Object> panel) {
    openPanel(panel);
    showOnly(panel->find("Panel"), TypeIndex);
}

void EnlightenmentView::CourseList(int page) {
    CoursePages pages{.perPage = CourseCount, .items = int(courses.size())};
    pages.turn(page);
    bool paged = pageBar->InitPanel(pages);
    pageBar->object().setOn(paged);
    grid->padding.y = paged ? lowerEdgeOfPages : lowerEdge;
    CreatCourseItem(std::span(courses).subspan(pages.first(), pages.shown()));
}

void EnlightenmentView::CreatCourseItem(std::span<const Course> list) {
    for (auto& old : grid->object().getAllBelow<EnligCourseItem>(true)) old->ClearTexture();
    fillList(grid->object(), item, list, [](Object& card, const Course& course) {
        card.get<EnligCourseItem>()->InitItem(course, TypeIndex);
    });
    scroll->stop();
    slideTo(grid->object(), {0, 0}, backToTop);
}

// The page bar rides in the room below the last row.
void EnlightenmentView::lateFrame() {
    if (!pageBar->active()) return;
    Vec3 place = pageBar->object().localPosition();
    place.y = grid->object().localPosition().y - grid->object().rectangle()->height();
    pageBar->object().setLocalPosition(place);
}

bool EnligCoursePage::InitPanel(const CoursePages& pages) {
    if (pages.count() <= 1) return false;
    page = pages.current;
    previous->usable = pages.hasBefore();
    next->usable = pages.hasNext();
    text->text = formatText("{0}/{1}页", page + 1, pages.count());
    return true;
}

void EnligCoursePage::ButTopPage() { view->CourseList(page - 1); }
void EnligCoursePage::ButNextPage() { view->CourseList(page + 1); }

// ---- One course

void EnligCourseItem::InitItem(const Course& newCourse, int module) {
    course = newCourse;
    bool open = course.lockFlagStatus == canStart;
    title->text = course.name;
    lockMarker->setOn(course.lockFlagStatus == locked);
    tutorialButton->setOn(open && !course.video.empty() && !course.imagesTexts.empty());
    trainMarker->setOn(open && GameStatic::IsLogin);
    showOnly(frames, module);
    cover->SuccessObj->object().setOn(false);  // without an address it would keep another course's
    cover->LoadImage(course.name, coverUrl = course.coverImg);
}

void EnligCourseItem::ClearTexture() {
    TextureDataManager::GetInstance().ClearTexture(std::exchange(coverUrl, ""));
}

void EnligCourseItem::ButOnClick() {
    using namespace EducationCourseConfig;
    if (!OtherTool::IsBackLoginRegist()) return;
    if (course.lockFlagStatus != canStart) return openPanel(overPanel);
    bool knownTheme = course.topicGameType >= 0 && course.topicGameType <= int(ThemeSkin::Tiger);
    if (course.type == themeCourse && knownTheme) GameStatic::ThemeName = ThemeSkin(course.topicGameType);
    std::string scene = course.type == filmCourse   ? "AnimationFilm"
                        : course.type == poemCourse ? "ChinesePoem"
                                                    : course.sceneName;
    HUCoutseTrain::Instance->startCourse(course, scene, "Enlightenment");
}

void EnligCourseItem::ButTutorial() {
    tutorial->OpenPanel({course.name, course.video}, {course.name, course.imagesTexts});
}

}  // namespace courses::enlightenment
