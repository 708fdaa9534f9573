/*
 * Shows cases in two lists, one for each type, with pages and a filter panel. A tab or a confirmed
 * filter sends its choice through ClassicCaseCtr; the answer is stored in ClassicCaseMgr, and the
 * view then switches to the list of that type, which takes its own copy and deals it out in pages.
 * The lists change only when an answer comes, so a failed request leaves the former one with its
 * filters. The scene is held upright from its start and turned back when it is left.
 */
#include "shell/home/service/classic_case.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/web/pooled_http_web.h"
#include "engine/ui/fill_list.h"
#include "shell/panels.h"
#include "shell/try_again.h"

namespace home::service {

using namespace ClassicCaseConfig;

namespace {
constexpr float turnTime = 0.1f;
constexpr float backToTop = 1;
constexpr float nearTheEnd = 600;  // of the list that is still below the screen

// The toggle's name is the value: a checked one named "3" gives 3. With none checked the result is
// 0, which filters nothing.
int chosenOf(const Ref<Object>& group) {
    for (auto& toggle : group->getAllBelow<Toggle>(true))
        if (toggle->checked) return std::atoi(toggle->object().name.c_str());
    return 0;
}
}  // namespace

// ---- The scene

void ClassicCaseCtr::started() {
    // The former orientation is noted only if it has to change, so turnBack does nothing for a
    // screen that was upright already.
    if (orientation() != Orientation::portrait) {
        before = orientation();
        setOrientation(Orientation::portrait);
    }
    view = object().find("ClassicCase")->get<ClassicCaseView>();
    // The first request has no earlier list to fall back on, hence the offer to try again.
    orTryAgain(*this, PostClassicCase({.type = amblyopia}), "ClassicCase/Blank");
}

Task<HttpFromConfig> ClassicCaseCtr::PostClassicCase(const ClassicCasePlugin& plugin) {
    // The type is copied because the plugin is only a reference, which may be gone when the answer
    // comes.
    auto show = [this, type = plugin.type](HttpFromConfig& answer) {
        // Stored before InitPanel, which reads the cases from there.
        ClassicCaseMgr::GetInstance().ClassicCases = fromJson<ClassicCaseData>(answer.TextContent).data;
        view->InitPanel(type);
    };
    return PooledHttpWeb::PostJson({.Name = "经典视力案例",
                                    .Url = HttpsConfig::ComFormalUrl + HttpsConfig::ClassicCase,
                                    .ToJson = toJson(plugin),
                                    .Success = {*this, show}});
}

Routine ClassicCaseCtr::ButBack() {
    // A second press during the wait ends here, so the scene is opened once.
    if (std::exchange(leaving, true)) co_return;
    turnBack();
    // Gives the screen a tenth of a second to turn before the next scene opens.
    co_await realSeconds(turnTime);
    PackageRequest::openScene("SpecialTeam");
    leaving = false;
}

void ClassicCaseCtr::turnBack() {
    // Emptied as it is read: after ButBack has turned the screen, the call from destroyed does
    // nothing.
    if (auto former = std::exchange(before, std::nullopt)) setOrientation(*former);
}

void ClassicCaseCtr::OpenObject(Ref<Object> go) { openPanel(go); }
void ClassicCaseCtr::CloseObject(Ref<Object> go) { closePanel(go); }

void ClassicCaseCtr::destroyed() {
    turnBack();  // an expired login leaves without the button
    forgetPanels();
}

// ---- The two lists

void ClassicCaseView::ButSetClassicCaseType(int wanted) {
    ClassicCaseCtr::Instance->PostClassicCase({.type = wanted});
}

// Goes by the type of the last answer, not of the last tab pressed, so the filters fit the list on
// screen.
void ClassicCaseView::ButScreening() {
    (type == strabismus ? StrabismusScreen : AmblyopiaScreen)->SetActivePanel(type);
}

void ClassicCaseView::InitPanel(int answered) {
    type = answered;
    Blank->setOn(false);
    StrabismusTab->set(type == strabismus);
    AmblyopiaTab->set(type == amblyopia);
    StrabismusList->object().setOn(type == strabismus);
    AmblyopiaList->object().setOn(type == amblyopia);
    (type == strabismus ? StrabismusList : AmblyopiaList)->InitPanel();
}

void ClassicCaseList::InitPanel() {
    cases = ClassicCaseMgr::GetInstance().ClassicCases;
    // With 70 on a page, 150 cases make pages of 70, 70 and 10.
    pages = {.perPage = ClassCount, .items = int(cases.size())};
    NullObj->setOn(cases.empty());
    Scroll->content->setOn(!cases.empty());
    ClassList();
}

void ClassicCaseList::ClassList() {
    TextureDataManager::GetInstance().ClearTexture();
    TopObj->setOn(pages.hasBefore());
    fillList(*Scroll->content, CaseItem, pages.shown(), [this](Object& card, int number) {
        // Cards are numbered within their page: card 3 of the second page is case 73, counted from
        // 0.
        card.get<ClassicCaseItem>()->InitItem(cases[pages.first() + number]);
    });
    // Movement left from the user's finger would work against the slide to the top.
    Scroll->stop();
    slideTo(*Scroll->content, {0, 0}, backToTop).alone();
}

void ClassicCaseList::ButTopPage() {
    pages.current = 0;
    ClassList();
}

void ClassicCaseList::ButNextPage() {
    if (!pages.hasNext()) return;
    pages.turn(1);
    ClassList();
}

void ClassicCaseList::frame() {
    const Rectangle& content = *Scroll->content->rectangle();
    // The lowest point of the content that is on screen. With a content of 5000 and a window of
    // 1000, the button appears once more than 3400 is scrolled away.
    float seen = content.anchoredPosition().y + Scroll->object().rectangle()->height();
    MoreObj->setOn(pages.hasNext() && seen > content.height() - nearTheEnd);
}

void ClassicCaseItem::InitItem(const ClassicCase& one) {
    shown = one;
    TextName->text = one.name;
    TextAge->text = one.age + "岁";
    Picture->replaceImage(one.name + "病例", one.img);
}

void ClassicCaseItem::ButPictureDetail(Ref<LoadTextureUrl> loader) {
    loader->replaceImage(shown.name + "病例", shown.img, true);
}

// ---- The filters

void ClassicCaseScreen::SetActivePanel(int newType) {
    type = newType;
    if (object().on()) closePanel(object());
    else openPanel(object());
}

void ClassicCaseScreen::BtnConfirm() {
    ClassicCasePlugin plugin{.type = type,
                             .age = chosenOf(TogglesAge),
                             .typesOfAmblyopia = chosenOf(TogglesType),
                             .singleDoubleEyes = chosenOf(TogglesEye),
                             .trainTime = chosenOf(TogglesTime),
                             .severity = chosenOf(TogglesDegree),
                             .progress = chosenOf(TogglesProgress)};
    // The panel is open while it is being confirmed, so this call closes it.
    SetActivePanel(type);
    ClassicCaseCtr::Instance->PostClassicCase(plugin);
}

void ClassicCaseScreen::BtnReset() {
    // The first toggle of each group has to be the one that stands for no filter. No request is
    // sent until BtnConfirm.
    for (auto& group : {TogglesType, TogglesAge, TogglesEye, TogglesTime, TogglesDegree, TogglesProgress})
        group->getBelow<Toggle>()->set(true);  // the others of its group go off
}

}  // namespace home::service
