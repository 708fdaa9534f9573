/*
 * Turns a SquadRun into objects on the screen. SpawnLevel copies the templates for ground, doors,
 * hazards and stairs once; show then moves spikes and saws to where the run has them, fades
 * numbers and hands the enemies to the crowd. The run stays the source of places, and nothing
 * flows back to it. Hazard objects are matched to the run's hazards by index, so both lists must
 * keep their order, and show needs a SpawnLevel for the same run before it.
 */
#include "games/runners/crowd_runner/road_view.h"

#include "core/state/local_prefs.h"
#include "engine/world/tween.h"
#include "games/kit/pops.h"

namespace runners::crowd_runner {

namespace {
constexpr float doorMiddle = 4.75f;  // from the road's middle
constexpr float beforeStart = 24;    // units of road that lie behind the squad
constexpr float passTime = 0.35f, closeTime = 0.5f;
constexpr float readFrom = 75, hiddenFrom = 95;  // units ahead, for numbers: no fog covers them
constexpr float spin = 240, roll = 60;           // degrees a second; slow enough not to flicker
}  // namespace

// ---- Doors and stairs

void CrowdDoor::Configure(const Bonus& bonus) {
    text->text = bonus.text();
    panel->own().color = bonus.bonusType == Bonus::Type::Add ? addColor : multiplyColor;
}

void CrowdDoor::pass() { scaleTo(object(), {1.15f, 0, 1}, passTime).ease(Ease::InBack).thenHide(); }
void CrowdDoor::close() { moveBy(object(), {0, -6, 0}, closeTime).ease(Ease::InQuad).thenHide(); }

void CrowdBonusStair::Configure(Color stairColor, const std::string& bonusString) {
    stairRenderer->own().color = stairColor;
    bonusText->text = bonusString;
}

// ---- Levels

int CrowdRoadManager::level() { return std::max(LocalPrefs::GetInt(LEVELKEY), 0); }
void CrowdRoadManager::IncreaseLevelIndex() { LocalPrefs::SetInt(LEVELKEY, level() + 1); }

// Beyond the last sequence each call draws again, so two calls can give different roads; keep the
// result for the length of a run.
const LevelSequence& CrowdRoadManager::sequence() const {
    const int count = int(levelSequences->size()), now = level();
    return levelSequences->at(now < count ? now : randomInt(0, count));
}

void CrowdRoadManager::SpawnLevel(const SquadRun& run) {
    Ref<Object> here = object();
    // The length of one piece of ground is the loop's step below, so it must be above zero or the
    // loop would not end.
    const float stretch = ground->get<Model>()->mesh.bounds().size().z;
    const float end = run.finishLine() + stairsBegin;
    Material paint = places[0]->material.copy();
    paint->color = paints[level() % paints.size()];
    // Counting from the level shifts the scenery: with 3 places, level 4 begins with place 1, then
    // come 2 and 0.
    int number = level();
    for (float z = -beforeStart; z < end; z += stretch, number++) {
        copy(ground, object())->setLocalPosition({0, 0, z});
        Ref<Model> beside = copy(places[number % places.size()], here);
        beside->object().setLocalPosition({0, 0, z});
        beside->material = paint;
    }
    finishChunk->setPosition({0, 0, run.finishLine()});
    for (int i = 0; i < stairCount; i++) {
        Ref<CrowdBonusStair> stair = copy(bonusStairTemplate, finishChunk);
        // Places count from the finish chunk. Height has half a step added, so stair 0 lies at
        // half of stairHeight and stair 2 at 2.5 times it.
        stair->object().setLocalPosition(
            {0, stairHeight * (float(i) + 0.5f), stairsBegin + stairDepth * float(i)});
        stair->Configure(fromHsv({float(i) / stairCount, 0.8f, 0.8f}),
                         "x" + toText(rounded(stairBonus(i), 1)));
    }

    for (const SquadRun::DoorPair& pair : run.doorPairs()) {
        Pair made{pair.z, copy(door, here), copy(door, here)};
        made.left->object().setLocalPosition({-doorMiddle, 0, pair.z});
        made.right->object().setLocalPosition({doorMiddle, 0, pair.z});
        made.left->Configure(pair.doors.leftBonus);
        made.right->Configure(pair.doors.rightBonus);
        doors.push_back(made);
    }
    // Gathered only now that doors and stairs are copied, as labels made later would not fade.
    numbers = object().getAllBelow<WorldText>();
    for (auto& label : finishChunk->getAllBelow<WorldText>()) numbers.push_back(label);
    const auto place = [&](const std::vector<SquadRun::Hazard>& hazards, const Ref<Object>& source) {
        std::vector<Ref<Object>> made;
        for (const SquadRun::Hazard& hazard : hazards) {
            made.push_back(copy(source, object()));
            const Vec2 ends = hazard.patrol.minMaxX;
            // A hazard with equal ends stands still and gets no rail. For ends -3 and 5 the rail
            // lies at x = 1 and is stretched to 9.
            if (ends.x == ends.y) continue;
            Ref<Object> under = copy(rail, object());
            under->setLocalPosition({(ends.x + ends.y) / 2, 0, hazard.place.z});
            under->setLocalScale({std::abs(ends.y - ends.x) + 1, 1, 1});
        }
        return made;
    };
    spikes = place(run.spikes(), spike);
    saws = place(run.saws(), saw);
    // The hazard copies have no place of their own yet; this gives them their first one.
    show(run);
}

void CrowdRoadManager::show(const SquadRun& run) {
    for (auto& number : numbers)
        if (number)
            number->color.a = partOf(hiddenFrom, readFrom, number->object().position().z - run.place().z);
    for (size_t i = 0; i < spikes.size(); i++) {
        const Vec3 place = run.spikes()[i].place;
        // Taken before the object is moved, otherwise it would be 0. The ball turns by the way it
        // went, not by time: half a unit to the right makes -30 degrees.
        const float way = place.x - spikes[i]->localPosition().x;
        spikes[i]->setLocalPosition(place);
        spikes[i]->find("Ball")->rotate({0, 0, -way * roll});
    }
    for (size_t i = 0; i < saws.size(); i++) {
        saws[i]->setLocalPosition(run.saws()[i].place);
        saws[i]->find("Blade")->rotate({0, 0, spin * frameTime()});
    }
    std::vector<Crowd::Member> members;
    for (const SquadRun::Enemy& enemy : run.enemies()) {
        const bool chases = enemy.target >= 0;
        // Measured from the z axis towards x: a way along z gives 0 degrees, one along x gives 90.
        members.push_back({enemy.place, degrees(std::atan2(enemy.way.x, enemy.way.z)),
                           chases ? Crowd::Movement::run : Crowd::Movement::idle, int(members.size())});
    }
    enemies->show(members);
}

void CrowdRoadManager::pass(float z, int side) {
    for (Pair& pair : doors) {
        // Comparing floats exactly works as long as the caller hands back a z taken unchanged from
        // the run's door pairs, as the runnersAdded event does.
        if (pair.z != z) continue;
        (side > 0 ? pair.right : pair.left)->pass();
        (side > 0 ? pair.left : pair.right)->close();
    }
}

void CrowdRoadManager::PlayConfettiParticles() {
    for (auto& confetti : confettis) confetti->play();
}

}  // namespace runners::crowd_runner
