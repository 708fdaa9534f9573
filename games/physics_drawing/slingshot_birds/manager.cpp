/*
 * Builds a level from copied templates beneath one object and leads from shot to shot. `lay`
 * empties the room, places things and birds and ends in `Initialized`, which `NextBird` calls
 * again for each later turn. `birds` and `target` carry the state between turns: whether they are
 * empty decides between a win, a loss and another shot.
 */
#include "games/physics_drawing/slingshot_birds/manager.h"

#include "core/state/local_prefs.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/physics_drawing/slingshot_birds/slingshot_birds.h"

namespace physics_drawing::slingshot_birds {
namespace {
constexpr Vec2 firstInBed{-6.8f, -3};  // then one behind the other
constexpr float bedRoom = 1;
constexpr int levelsInRoom = 15, levelsInHour = 45;
constexpr int mostStars = 3;
constexpr float massOfBook = 0.55f, massOfPillow = 0.25f;  // a square unit
}  // namespace

void SlingfowlGameManager::lay(const Level& level, int number) {
    clear();
    // `number` counts from 0 over all difficulties. Level 50 gives 50 / 15 = 3 and 50 / 45 = 1, so
    // wall 3 and window 1, wrapped when there are fewer pictures. This has to come before the loop
    // below, which counts `number` up.
    wall->picture = walls[number / levelsInRoom % walls.size()];
    window->picture = windows[number / levelsInHour % windows.size()];
    for (const Thing& one : level.things) putThing(one, number++);
    for (const Bird kind : level.birds) putBird(kind);
    if (!birds.empty()) originPos = birds[0]->object().position();
    Initialized();
}

void SlingfowlGameManager::clear() {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    birds.clear();
    target.clear();
    starsNum = 0;
}

void SlingfowlGameManager::putBird(Bird kind) {
    // The second bird finds one in the list and gets x -6.8, the third -7.8, and so on to the
    // left.
    const Vec2 place = birds.empty() ? slingPlace : firstInBed - Vec2(bedRoom * float(birds.size() - 1), 0);
    Ref<Object> made =
        copy(birdTemplates[size_t(kind)], deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
    birds.push_back(made->get<SlingfowlBird>());
}

void SlingfowlGameManager::putThing(const Thing& one, int look) {
    Ref<Object> made =
        copy(thingTemplates[size_t(one.kind)], deep(one.at), Quat(1, 0, 0, 0), Ref<Object>(object()));
    // A clock keeps the size of its template; the rest is cut to `one.size`.
    if (one.kind == Kind::clock) return target.push_back(made->get<SlingfowlTarget>());
    made->get<BoxCollider>()->size = one.size;
    Sprite& face = *made->getBelow<Sprite>(true);
    face.size = one.size;
    if (one.kind == Kind::book) {
        face.picture = covers[look % covers.size()];
        // A book of 0.5 by 2 gets a face of 2 by 0.5 that is turned upright, so the cover isn't
        // squeezed. The collider stays unturned.
        if (one.size.y > one.size.x) {
            face.size = {one.size.y, one.size.x};
            face.object().setLocalAngles({0, 0, 90});
        }
    }
    if (one.kind == Kind::pillow) face.picture = pillows[look % pillows.size()];
    if (Ref<Body> body = made->get<Body>())
        body->mass = one.size.x * one.size.y * (one.kind == Kind::pillow ? massOfPillow : massOfBook);
}

// The first one goes into the sling, the others wait.
void SlingfowlGameManager::Initialized() {
    for (size_t i = 0; i < birds.size(); i++) birds[i]->wait(i == 0);
    if (!birds.empty()) birds[0]->hopTo(originPos);
}

void SlingfowlGameManager::NextBird() {
    // The clocks are asked about first, so a last bird that hushes the last clock still wins.
    if (target.empty()) SlingfowlUICanvas::instance->GameOver(true);
    else if (birds.empty()) SlingfowlUICanvas::instance->GameOver(false);
    else Initialized();
}

int SlingfowlGameManager::GetStarsNum() {
    while (starsNum < mostStars && starsNum < int(birds.size()) + 1) starsNum++;
    // One star for winning and one for each bird left, up to three. Only a better result is
    // written.
    const std::string& key = SlingfowlUICanvas::instance->CurrentSceneLevel;
    if (LocalPrefs::GetInt(key) < starsNum) LocalPrefs::SetInt(key, starsNum);
    return starsNum;
}

}  // namespace physics_drawing::slingshot_birds
