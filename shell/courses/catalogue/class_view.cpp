#include "shell/courses/catalogue/class_view.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/session/module_manager.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "engine/ui/fill_list.h"
#include "shell/courses/catalogue/fully_open.h"
#include "shell/courses/course_item.h"
#include "shell/panels.h"
#include "shell/teacher.h"

namespace courses::catalogue {

namespace {
constexpr int difficulties = 4;
constexpr const char* difficultyTexts[difficulties] = {"综合 {0}", "容易 {0}", "适中 {0}", "挑战 {0}"};
constexpr Color notChosen{0.7607843f, 0.39215687f, 0.06666667f, 1};
constexpr float backToTop = 1;                           // seconds
constexpr float lowerEdge = 50, lowerEdgeOfPages = 280;  // with room for the page control
constexpr float pageControlAbove = 200;                  // the last row's lower edge; its bar hangs below

const ModuleConfig::CourseResult& answer() { return ModuleManager::GetInstance().CourseResult; }
}  // namespace

// ---- One course

void FullClassItem::InitItem(const ModuleConfig::Course& course) {
    show(course, course.trainModuleName + "封面", {.button = courseLocked - 1, .grade = 0});
    GameLock->setOn(!course.whetherItCanBeTrained);
}

void FullClassItem::ButtonStatusOnClick() {
    if (config.whetherItCanBeTrained) start(config.id);
    else OtherTool::WarningTip("课程已上锁\n不推荐训练");
}

void FullClassItem::ClearTexture() {
    if (!config.cover.empty()) TextureDataManager::GetInstance().ClearTexture(config.cover);
}

// ---- Difficulties

void FullClassTop::created() {
    for (int i = 0; i < difficulties; i++)
        TogglesDifficulty[i]->onChange.add(*this, [this, i](bool on) {
            if (on) TogglesSelectDifficulty(i);
        });
}

void FullClassTop::OpenPanel(const ModuleConfig::Module& opened) {
    module = opened;
    listed = 0;
    TextModule->text = module.moduleName;
    const int counts[difficulties] = {answer().difficulty0Count, answer().difficulty1Count,
                                      answer().difficulty2Count, answer().difficulty3Count};
    int offered = 0;
    for (int i = 0; i < difficulties; i++) {
        TogglesDifficulty[i]->object().setOn(counts[i] > 0);
        DifficultyCount[i]->text = formatText(difficultyTexts[i], counts[i]);
        offered += counts[i] > 0;
    }
    ImageTitle->setOn(offered > 1);
    if (offered > 1) TogglesDifficulty[0]->set(true);
    mark(listed);
}

// The mark moves only when the courses have come, so a failed request leaves tab and list together.
void FullClassTop::TogglesSelectDifficulty(int difficulty) {
    mark(listed);
    if (difficulty == diffent && difficulty == listed) return;
    FullyOpenCtr::Instance->PostCourse({module.moduleId, difficulty},
                                       {*this, [this, difficulty] { OnCourse(difficulty); }});
}

void FullClassTop::OnCourse(int difficulty) {
    diffent = listed = difficulty;
    mark(listed);
    OpenClass->ClassList(0);
}

void FullClassTop::mark(int difficulty) {
    TogglesDifficulty[difficulty]->setSilently(true);
    for (int i = 0; i < difficulties; i++)
        DifficultyCount[i]->color = i == difficulty ? Color::white : notChosen;
}

// ---- Pages

bool FullClassPage::InitPanel(int page) {
    pages = {.items = int(answer().course.size())};
    pages.turn(page);
    TopPageBut->usable = pages.hasBefore();
    NextPageBut->usable = pages.hasNext();
    TextPageData->text = formatText("当前{0}/{1}页，共{2}节", pages.current + 1, pages.count(), pages.items);
    return pages.count() > 1;
}

void FullClassPage::ButtonTopPage() { OpenClass->ClassList(pages.current - 1); }
void FullClassPage::ButtonNextPage() { OpenClass->ClassList(pages.current + 1); }

// ---- The list

void FullOpenClass::OpenPanel(const ModuleConfig::Module& module) {
    ModulePanel->setOn(false);
    openPanel(ClassPanel, {*this, [this] { ClosePanel(); }});
    ClassTop->OpenPanel(module);
    ClassList(0);
}

void FullOpenClass::ClassList(int page) {
    isPage = ClassPage->InitPanel(page);
    ClassPage->object().setOn(isPage);
    GridLayout->padding.y = isPage ? lowerEdgeOfPages : lowerEdge;
    auto from = answer().course.begin() + ClassPage->pages.first();
    RestClassList({from, from + ClassPage->pages.shown()});
}

void FullOpenClass::RestClassList(const std::vector<ModuleConfig::Course>& list) {
    fillList(*Content, ClassItem, list, [](Object& item, const ModuleConfig::Course& course) {
        item.get<FullClassItem>()->InitItem(course);
    });
    NoDataObj->setOn(list.empty());
    Scroll->stop();
    slideTo(*Content, {0, 0}, backToTop);
}

void FullOpenClass::lateFrame() {
    if (!isPage) return;
    Vec3 list = Content->localPosition();
    ClassPage->object().setLocalPosition(
        {0, list.y - Content->rectangle()->height() + GridLayout->padding.y + pageControlAbove, list.z});
}

void FullOpenClass::ClosePanel() {
    ModulePanel->setOn(true);
    closePanel(ClassPanel);
    for (auto& item : Content->getAllBelow<FullClassItem>(true)) item->ClearTexture();
}

void FullOpenClass::ButtonSpecialTeam() { openServicePage("FullyOpenMode"); }

}  // namespace courses::catalogue
