#include "games/sorting/clear_path/paths.h"

#include "engine/physics/search3d.h"
#include "games/sorting/clear_path/clear_path.h"
#include "games/sorting/sorting_kit/managers.h"
#include "games/sorting/sorting_kit/visual_manager.h"

namespace sorting::clear_path {
namespace {
constexpr float firstOpening = 0.25f, testAfter = 0.05f, drawingTime = 0.2f;
constexpr float waitingScale = 0.7f;
// By colour, for children who mix colours up.
constexpr const char* animals[] = {"panda", "fox", "bear",  "lion", "monkey", "cat",   "rabbit", "dog",
                                   "bear",  "pig", "mouse", "cat",  "dog",    "panda", "mouse",  "lion"};
}  // namespace

// ---- A line

void CommandExpertPathLine::created() { CommandExpertGameLoop::Instance()->_paths.push_back(*this); }

void CommandExpertPathLine::lay(Vec3 first, Vec3 end) {
    FirstPoint->setPosition(first);
    EndPoint->setPosition(end);
    track->points = {first, end};
}

void CommandExpertPathLine::started() {
    CheckEnd();
    CheckParent();
}

void CommandExpertPathLine::CheckEnd() {
    for (auto& collider : collidersInSphere(EndPoint->position(), CHECK_RADIUS))
        if (Ref<CommandExpertItem> item = collider->get<CommandExpertItem>()) {
            MyItem = item;
            item->MyPaths.push_back(*this);
        }
}

void CommandExpertPathLine::CheckParent() {
    for (auto& collider : collidersInSphere(FirstPoint->position(), CHECK_RADIUS)) {
        if (collider->object().name == "End") {
            Parents.push_back(collider->object().getAbove<CommandExpertPathLine>());
            Parents.back()->Childs.push_back(*this);
            CheckConnectionStatus();
        } else if (collider->object().name == "FirstArea") {
            after(firstOpening, [this] { OpenThePath(); });
        }
    }
}

void CommandExpertPathLine::CheckConnectionStatus() {
    if (!ConnectedToFirstPoint) CheckConnectionStatusEnum();
}

Routine CommandExpertPathLine::CheckConnectionStatusEnum() {
    co_await seconds(testAfter);
    auto passable = [](auto& line) { return line->letsThrough(); };
    if (std::ranges::any_of(Parents, passable) || std::ranges::any_of(Childs, passable)) OpenThePath();
}

void CommandExpertPathLine::OpenThePath() {
    if (std::exchange(ConnectedToFirstPoint, true)) return;
    myLineRenderer->setOn(true);
    count(*this, 0, 1, drawingTime, [this](float part) {
        myLineRenderer->points = {FirstPoint->position(),
                                  mix(FirstPoint->position(), EndPoint->position(), part)};
    }).then(*this, [] { CommandExpertGameLoop::Instance()->ControlAllPathWays(); });
    if (MyItem && !MyItem->used) MyItem->wake();
}

void CommandExpertPathLine::PathCleared() {
    MyItem = {};
    for (Ref<CommandExpertPathLine> line : Childs) {
        line->CheckConnectionStatus();
        for (; !line->Childs.empty() && line->letsThrough(); line = line->Childs.back())
            for (auto& child : line->Childs) child->CheckConnectionStatus();
    }
}

Path CommandExpertPathLine::GetPath() {
    if (!ConnectedToFirstPoint) return {};
    for (Path path{*this};;) {
        // Where two ways meet, the free one: nobody walks through somebody else.
        const Path& parents = path.back()->Parents;
        auto next = std::ranges::find_if(parents, [](auto& line) { return line->letsThrough(); });
        if (next == parents.end())
            next = std::ranges::find_if(parents, [](auto& line) { return line->ConnectedToFirstPoint; });
        if (next == parents.end()) return path;
        path.push_back(*next);
    }
}

// ---- An animal

void CommandExpertItem::started() {
    figure->setAnimal(animals[size_t(Color)]);
    figure->setColor(VisualManager::Instance()->GetMaterialByItemColor(Color)->color);
    object().setLocalScale(waitingScale);
}

Ref<CommandExpertPathLine> CommandExpertItem::openLine() const {
    auto open = std::ranges::find_if(MyPaths, [](auto& line) { return line->ConnectedToFirstPoint; });
    return open == MyPaths.end() ? Ref<CommandExpertPathLine>() : *open;
}

void CommandExpertItem::wake() {
    figure->setPose(Figure::Pose::wave);
    motion.add(sequence(*this).add(scaleTo(object(), 1.25f, 0.2f)).add(scaleTo(object(), 1, 0.1f)));
}

void CommandExpertItem::Click() {
    if (!GameManager::Instance()->IsPlaying() || used) return;
    const CommandExpertAudioManager& sounds = *CommandExpertAudioManager::Instance();
    const Ref<CommandExpertPathLine> line = openLine();
    if (!line) {
        shake(object().child(0), 0.15f, {0.1f, 0, 0.1f});
        return AudioManager::Instance()->PlaySound(sounds.noWaySound);
    }
    line->PathCleared();
    CommandExpertSlotManager::Instance()->SetToSlot(*this, line->GetPath(), true);
    used = true;
    get<BoxCollider3D>()->setOn(false);  // on its way it takes no tap from those it passes
    AudioManager::Instance()->PlaySound(sounds.wayFindedSound);
    particle->setOn(true);
}

}  // namespace sorting::clear_path
