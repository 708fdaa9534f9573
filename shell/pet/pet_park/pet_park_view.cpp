#include "shell/pet/pet_park/pet_park_view.h"

#include "core/tools/other_tool.h"
#include "engine/base/random.h"
#include "engine/ui/parts/takes_input.h"
#include "shell/new_day.h"
#include "shell/panels.h"
#include "shell/try_again.h"

namespace pet::pet_park {

using BgSkinConfig::PetSkin;

namespace {
struct Interaction {
    std::string_view mark;
    PetSkin pose;
    const char *type, *label;
};
constexpr Interaction interactions[] = {
    {"DropRound", PetSkin::beckon, "visit", "串门"},
    {"Feeding", PetSkin::eat, "eat", "喂食"},
    {"Clean", PetSkin::bathe, "clean", "清洁"},
    {"Play", PetSkin::play, "play", "玩耍"},
};

PetParkManager& store() { return PetParkManager::GetInstance(); }
}  // namespace

// ---- The scene

void PetParkController::started() {
    _petParkView = object().find("PetPark")->get<PetParkView>();
    InitParkView();
    openAnewEachDay(*this);
}

// Another child may be the next one here.
void PetParkController::destroyed() { GameStatic::PetSkin = PetSkin::beckon; }

void PetParkController::ButtonOpenObject(Ref<Object> panel) { openPanel(panel); }
void PetParkController::ButtonCloseObject(Ref<Object> panel) { closePanel(panel); }

// ---- The two parks that it shows

void PetParkView::InitUserParkViewPanel() {
    pet->showOwn();
    orTryAgain(*this,
               PetPortController::PostParkLevelInformation({*this, [this] { OnParkLevelInformation(); }}));
}

void PetParkView::OnParkLevelInformation() {
    TopGroup->InitTopGroupPanel();
    CenterGroup->InitCenterGroupPanel();
    RightGroup->InitButtonState();
    LeftGroup->InitLeftGroup();
    PetPortController::PostSayHelloList({*this, [this] { OnSayHelloList(); }});
    PetPortController::PostLoveList({*this, [this] { OnPostLoveList(); }});
}

void PetParkView::InitOtherParkViewPanel() {
    PetPortController::PostHelloContentCallOnId({*this, [this] { OnHelloContentCallOnId(); }});
}

void PetParkView::OnHelloContentCallOnId() {
    pet->showVisited();
    CenterGroup->InitOtherCenterGroupPanel();
    TopGroup->InitOtherTopGroupPanel();
    RightGroup->InitOtherButtonState();
    LeftGroup->InitOtherLeftGroup();
    BottomGroup->InitOtherBottomGroupPanel();
}

// ---- The interactions

void PetRightGroup::showButtons(bool own) {
    _isUser = own;
    object().setOn(true);
    DropRound->parent()->setOn(own);
    Greet->parent()->setOn(!own);
}

void PetRightGroup::InitButtonState() {
    showButtons(true);
    const auto& level = store().ParkLevelInformation;
    const bool locked = !level.todayWhetherOneRoundTrain;
    if (!locked) View->pet->showBowl(level.todayFeedCount < 1);
    DropRound->setOn(locked || level.todayVisitCount < 1);
    Feeding->setOn(locked || level.todayFeedCount < 1);
    Clean->setOn(locked || level.todayCleanCount < 1);
    Play->setOn(locked || level.todayIntimacyCount < 1);
    Greet->setOn(locked);
    // A lock before the training, a tick on what is done.
    for (const Ref<Object>& mark : {DropRound, Greet, Feeding, Clean, Play}) {
        mark->find("Locked")->setOn(locked);
        mark->find("Done")->setOn(!locked);
    }
}

void PetRightGroup::InitOtherButtonState() {
    showButtons(false);
    View->pet->showBowl(false);
    for (const Ref<Object>& mark : {DropRound, Greet, Feeding, Clean, Play}) mark->setOn(false);
}

std::string PetRightGroup::refusal(const std::string& label, const Object& mark) const {
    if (!_isUser) return View->pet->busy() ? "它的宠物正在忙碌中！请勿打扰呦！" : "";
    if (!store().ParkLevelInformation.todayWhetherOneRoundTrain)
        return label + "状态已上锁，请训练完再来呦！";
    if (mark.on()) return "你今天" + label + "次数已经使用完了呦！";
    return View->pet->busy() ? "你的宠物正在忙碌中！请勿打扰呦！" : "";
}

void PetRightGroup::ButtonOnClick(Ref<Object> go) {
    auto action = std::ranges::find(interactions, std::string_view(go->name), &Interaction::mark);
    if (action == std::end(interactions) || interacting.running()) return;
    if (std::string why = refusal(action->label, *go); !why.empty()) return OtherTool::WarningTip(why);
    if (action->pose == PetSkin::beckon) return View->InitOtherParkViewPanel();

    Callback<> done(*this, [this, pose = action->pose] { OnUserPetInteraction(pose); });
    const std::string& host = store().HelloContentCallOnId.byCallUid;
    interacting = _isUser ? PetPortController::PostUserPetInteraction(action->type, done)
                          : PetPortController::PostGoOtherUidInteract({host, action->type}, done);
}

void PetRightGroup::OnUserPetInteraction(PetSkin pose) {
    ignoreSecondTap();  // it would tell at once that this was all for today
    GameStatic::PetSkin = pose;
    if (_isUser) PetPortController::PostParkLevelInformation({*this, [this] { OnParkLevelInformation(); }});
    View->pet->act();
}

void PetRightGroup::OnParkLevelInformation() {
    InitButtonState();
    View->CenterGroup->InitCenterGroupPanel();
}

void PetRightGroup::ButtonGreet() {
    if (greeting.running()) return;
    const auto& host = store().HelloContentCallOnId;
    greeting = PetPortController::PostSayHello({host.byCallUid, host.sayHelloContentId},
                                               {*this, [this] { OnPostSayHello(); }});
}

void PetRightGroup::OnPostSayHello() { Source->playOnce(pick(Audios)); }

}  // namespace pet::pet_park
