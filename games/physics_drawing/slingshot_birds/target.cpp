/*
 * Decides what a knock does to a clock or block, and takes a broken one out of the game. A contact
 * is measured by its speed; Dead then adds the score, updates the manager's list of clocks, leaves
 * a boom and a score popup behind, and destroys the object.
 */
#include "games/physics_drawing/slingshot_birds/target.h"

#include "engine/world/timers.h"
#include "games/physics_drawing/slingshot_birds/slingshot_birds.h"

namespace physics_drawing::slingshot_birds {
namespace {
constexpr float boomSeconds = 0.8f, scoreSeconds = 1.5f;
constexpr float scoreAbove = 0.5f;
}  // namespace

void SlingfowlTarget::contactEnter(const Contact& contact) {
    if (object().doomed()) return;
    if (contact.other.tag == "Player") {
        playOnce(birdCollision);
        // A bird's hit goes on to the speed check below like any other knock.
        contact.other.get<SlingfowlBird>()->Hurt();
    }
    const float speed = glm::length(contact.velocity);
    if (speed > maxSpeed) Dead();
    else if (speed > minSpeed && speed < maxSpeed) {
        render->picture = hurt;
        playOnce(hurtClip);
    }
}

void SlingfowlTarget::Dead() {
    if (object().doomed()) return;  // two knocks in one step break it once
    SlingfowlUICanvas::instance->AddScore(Score);
    if (isTarget) {
        // Off the list before hushed() is called, so that the list no longer holds this clock by
        // then.
        std::erase(SlingfowlGameManager::_instance->target, Ref<SlingfowlTarget>(*this));
        SlingfowlUICanvas::instance->hushed();
    }
    destroyAfter(copy(boom, object().position()), boomSeconds);
    Ref<Object> popup = copy(score, object().position() + Vec3(0, scoreAbove, 0));
    popup->child(randomInt(0, popup->childCount())).setOn(true);
    destroyAfter(popup, scoreSeconds);
    playOnce(dead);
    destroy(Ref<Object>(object()));
}

}  // namespace physics_drawing::slingshot_birds
