#include "shell/home/home/activities.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/ui/fill_list.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/home/home/last_time.h"
#include "shell/panels.h"

namespace home::home {

using HomePageConfig::LimitedActivity;

namespace {
constexpr Color chosenTitle{1, 0, 0, 1}, otherTitle{0, 0, 0, 1};

std::vector<LimitedActivity> activities() {
    auto home = HomePageManager::GetInstance().HomePageResult;
    return home ? home->limitedActivityList : std::vector<LimitedActivity>();
}
}  // namespace

// ---- The list

void HomeActivitiesItem::InitItem(const LimitedActivity& config, bool isActive) {
    activity = config;
    Texttitle->text = activity.title;
    RestItem(false);
    if (isActive) ActivitiesCenter->ShowActivity(this, activity);
}

void HomeActivitiesItem::RestItem(bool isActive) {
    Togglg->set(isActive);
    Texttitle->color = isActive ? chosenTitle : otherTitle;
}

void HomeActivitiesItem::ButtonClick() {
    if (!Togglg->checked) ActivitiesCenter->ShowActivity(this, activity);
}

void HomeActivitiesCenter::OpenPanel() {
    openPanel(object());
    fillList(*Content, ActivitiesItem, activities(),
             [](Object& row, const LimitedActivity& activity, int number) {
                 row.get<HomeActivitiesItem>()->InitItem(activity, number == 0);
             });
    titles->toTop();
}

void HomeActivitiesCenter::ShowActivity(Ref<HomeActivitiesItem> item, const LimitedActivity& config) {
    if (selectedItem) selectedItem->RestItem(false);
    selectedItem = item;
    item->RestItem(true);
    TextureDataManager::GetInstance().ClearTexture(selected.titleImg);
    selected = config;
    poster->stop();
    poster->toTop();
    LoadTextureUrl->SuccessObj->object().setOn(false);  // it must not stand for an activity without a picture
    LoadTextureUrl->LoadImage(selected.title, selected.titleImg);
}

// A poster is as wide as its window, and as high as it likes.
void HomeActivitiesCenter::frame() {
    Vec2 picture = LoadTextureUrl->SuccessObj->nativeSize();
    Rectangle& shown = *LoadTextureUrl->SuccessObj->object().rectangle();
    if (picture.x > 0) shown.setSizeDelta({0, shown.size().x * picture.y / picture.x});
}

void HomeActivitiesCenter::ButTextrueSet(const LimitedActivity& config) {
    const std::string& jump = config.jumpUrl;
    if (jump.empty()) return;
    // A web address may hold any of the words by chance.
    bool web = jump.starts_with("http://") || jump.starts_with("https://");
    auto says = [&](const char* word) { return !web && jump.find(word) != jump.npos; };
    if (says("Scene") || says("WarningTip")) {
        std::vector<std::string> pieces = split(jump, ":");
        if (pieces.size() < 2) logWarning("An activity's jump names nothing: {}", jump);
        else if (!says("Scene")) OtherTool::WarningTip(pieces[1]);
        else PackageRequest::openScene(pieces[1]);
    } else if (says("Null")) {
        logWarning("广告不做任何处理{}", jump);
    } else {
        openInBrowser(jump);
    }
}

// ---- The pop-ups

void HomeFullScreenPop::InitFullScreenPop() {
    if (!GameStatic::IsMyUserStatement) return;
    openPanel(object());
    for (const LimitedActivity& activity : activities()) {
        std::string name = "ads" + activity.id;
        if (activity.whetherPopup == 1 && OpenAdverti(name, activity.popupType)) popUp(name, activity);
    }
}

void HomeFullScreenPop::popUp(const std::string& name, const LimitedActivity& activity) {
    Ref<Object> go = copy(Item, Content);
    go->setOn(true);
    go->find("PopUp")->get<LoadTextureUrl>()->LoadImage("", activity.popupImg);
    auto close = [name, type = activity.popupType, go] { ButtonBack(name, type, go); };
    go->find("ButtonClose")->get<Button>()->onClick.add(*this, close);
    go->find("PopUp")->get<Button>()->onClick.add(*this, [close, activity] {
        close();
        HomeActivitiesCenter::ButTextrueSet(activity);
    });
}

bool HomeFullScreenPop::OpenAdverti(const std::string& name, int type) {
    switch (AdvertiType(type)) {
        case AdvertiType::OpenSoftware:
            return !GameStatic::IsAdvertisement;
        case AdvertiType::FirstTime:
            return lastTime(name) == 0;
        case AdvertiType::SevenDay:
            return DaySet(name, 7);
        case AdvertiType::ThreeDay:
            return DaySet(name, 3);
        case AdvertiType::EveryDay:
            return DaySet(name, 1);
    }
    return false;
}

bool HomeFullScreenPop::DaySet(const std::string& name, int day) { return daysSince(name) >= day; }

void HomeFullScreenPop::ButtonBack(const std::string& name, int type, Ref<Object> go) {
    if (AdvertiType(type) == AdvertiType::OpenSoftware) GameStatic::IsAdvertisement = true;
    else rememberNow(name);
    destroy(go);
}

}  // namespace home::home
