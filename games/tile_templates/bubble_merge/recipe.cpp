/*
 * Shows what the recipe still wants and flies the icon of a delivered bubble to its line.
 * MCPFlyingObjects picks a pool by ingredient and lends out an object, which travels to the line,
 * makes it bounce, rests a moment and then reports back through onCompleted. The lines read their
 * counts from the controller's level targets by ID, so they keep no tally themselves. Initialise()
 * has to come before the first flight, as it makes the pools.
 */
#include "games/tile_templates/bubble_merge/recipe.h"

#include "games/tile_templates/bubble_merge/bubble_merge.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float restAtGoal = 0.1f;
}

void MCPRequirementBehavior::Init(const Requirement& shown, int id) {
    ID = id;
    IsSetCompleted = shown.stageId == Requirement::doneStage;
    // A finished line arrives with doneStage in place of its real stage, so the stage shown before
    // is kept to find the icon. The line must therefore have been shown unfinished first.
    requirement = IsSetCompleted ? Requirement{shown.branch, requirement.stageId, 0} : shown;

    const auto data = controller().database.CreateBubbleData(requirement.branch, requirement.stageId);
    // With no data for this branch and stage, the icon is hidden rather than left with an old
    // picture.
    iconImage->setOn(data.has_value());
    if (data) {
        iconImage->picture = data->icon;
        bubbleImage->color = data->color;
    }
    checkmarkObject->setOn(IsSetCompleted);
    totalAmountText->object().setOn(!IsSetCompleted);
    totalAmountText->text =
        formatText("{0}", controller().GeneralLevelTargets().GetRequirementsLeftAmount(id));
}

bool MCPRequirementBehavior::IsDone() const {
    // An icon in flight counts as one: with 1 left and one on its way the line is done, with 2
    // left it is not.
    return controller().GeneralLevelTargets().GetRequirementsLeftAmount(ID) <= int(iconInFlight);
}

void MCPRequirementBehavior::OnFlyingObjectHitted() {
    juicyBounce.Bounce(*this);
    ParticlesController::PlayParticle("Requirement Hit").SetPosition(iconImage->object().position());
}

// It swings through the middle of the board, where the child is looking.
void MCPFlyingObjectBehavior::Activate(const Picture& icon, MCPRequirementBehavior& requirementBehavior,
                                       std::function<void()> onCompleted) {
    // A pooled object still has the small scale of its last flight.
    object().setLocalScale(1);
    iconImage->picture = icon;
    juicyBounce.Bounce(*this);
    flight.add(scaleTo(object(), scale, scaleDuration).delay(delay).ease(scaleCurve));

    // Read once at the start, so a line that moves during the flight is not followed.
    const Vec3 goal = requirementBehavior.iconImage->object().position();
    Tween path = flight.add(moveAlong(object(), {object().position(), Vec3(0), Vec3(0), goal}, duration));
    path.delay(delay).ease(Ease::InOutSine).then(*this, [this, line = Ref(requirementBehavior), onCompleted] {
        juicyBounce.Bounce(*this);
        line->OnFlyingObjectHitted();
        // onCompleted waits for the landing and a short rest, and runs after the icon is hidden.
        flight.add(after(restAtGoal, [this, onCompleted] {
            object().setOn(false);
            onCompleted();
        }));
    });
}

void MCPFlyingObjects::Initialise() {
    auto prepare = [this](MCPObjectData& data) {
        // Written into the entry itself, hence the reference; each pool starts with one object.
        data.pool = ObjectPool({.source = data.source, .size = 1, .objectsContainer = containerTransform});
    };
    prepare(defaultCase);
    std::ranges::for_each(customCases, prepare);
}

// The first entry for the branch wins, and a branch without one gets the default.
MCPObjectData& MCPFlyingObjects::GetObjectData(MCPBranch branch) {
    for (MCPObjectData& data : customCases)
        if (data.branch == branch) return data;
    return defaultCase;
}

void MCPFlyingObjects::Activate(Vec3 position, const Picture& icon,
                                MCPRequirementBehavior& requirementBehavior,
                                std::function<void()> onCompleted) {
    GetObjectData(requirementBehavior.requirement.branch)
        .pool.GetPooledComponent<MCPFlyingObjectBehavior>({.position = position})
        ->Activate(icon, requirementBehavior, std::move(onCompleted));
}

void MCPFlyingObjects::Clear() {
    defaultCase.pool.ReturnToPoolEverything();
    for (MCPObjectData& data : customCases) data.pool.ReturnToPoolEverything();
}

}  // namespace tile_templates::bubble_merge
