/*
 * Gives the screws and boxes their colours, takes full boxes away and brings new ones in. A box
 * hands out its holes one by one, counts the screws that arrive and rises after the last; then the
 * level is won or the spawner puts a new box in its place. Screws without an open box wait in the
 * extra panel, which is searched whenever a new box comes. Black stands for no colour, both on a
 * finished screw and as the answer that no box is needed.
 */
#include "games/sorting/screw_sorting/boxes.h"

#include "games/sorting/screw_sorting/levels.h"
#include "games/sorting/screw_sorting/screw_sorting.h"

namespace sorting::screw_sorting {
namespace {
constexpr float riseHeight = 5, riseTime = 1;
constexpr float boxSize = 0.8f;
constexpr float punchSize = 0.3f, punchTime = 0.3f;
constexpr int punchSwings = 5;
}  // namespace

void CSKColorAssigner::started() {
    FillList();
    AssignColors();
}

void CSKColorAssigner::FillList() { screws = findObject("Root")->getAllBelow<CSKScrew>(); }

void CSKColorAssigner::AssignColors() {
    colors = shuffled(colors);
    // Screws take colours in groups of boxHoles, so that a group fills one box. With three colours
    // the fourth group gets the first colour again.
    for (size_t i = 0; i < screws.size(); i++) screws[i]->SetColor(colors[i / boxHoles % colors.size()]);
    size_t screwBoxColorIndex = 0;
    // There must be at least as many colours as active boxes, or at() throws.
    for (Ref<CSKScrewBox>& box : findAll<CSKScrewBox>())
        if (box->on()) box->SetColor(colors.at(screwBoxColorIndex++));
}

// Must not be called on a box without free holes. The last hole counts as filled when it is given
// out, before its screw has arrived.
Ref<Object> CSKScrewBox::GetHoleTarget() {
    Ref<Object> hole = holesPos.front();
    holesPos.erase(holesPos.begin());
    holesFilled = holesPos.empty();
    return hole;
}

void CSKScrewBox::MoveScrewBoxUp() {
    // Hence both tests: the holes are given out and the screws have come. Comparing for equality
    // lets the box rise once.
    if (++screwCollectedCount != boxHoles || !holesFilled) return;
    CSKAudioManager::Instance->Play("BoxFilled");
    moveTo(object(), Axis::y, object().position().y + riseHeight, riseTime)
        .ease(usualEase)
        .then(*this, [this] {
            if (IsScrewsFinished()) findOne<CSKGameManager>()->Win();
            else findOne<CSKScrewBoxSpawner>()->SpawnScrewBox(initialPos);
            destroy(Ref<Object>(object()));
        });
}

void CSKScrewBox::SetColor(Color to) { boxRenderer->own().color = color = to; }

bool CSKScrewBox::IsScrewsFinished() {
    return std::ranges::all_of(findAll<CSKScrew>(), [](auto& screw) { return screw->color == Color::black; });
}

// A box that is full or rising is passed over; the result is empty when no box fits.
Ref<CSKScrewBox> openBoxOf(Color color) {
    for (Ref<CSKScrewBox>& box : findAll<CSKScrewBox>())
        if (!box->holesFilled && box->color == color) return box;
    return {};
}

void CSKScrewBoxSpawner::SpawnScrewBox(Vec3 spawnPos) {
    const Color color = GetBoxColor();
    if (color == Color::black) return;
    Ref<CSKScrewBox> box = copy(screwBoxTemplate, spawnPos);
    box->object().setLocalScale(boxSize);
    punchScale(box->object(), Vec3(punchSize), punchTime, punchSwings, 1);
    // The colour has to be set before CheckScrews, which looks for open boxes by colour.
    box->SetColor(color);
    findOne<CSKExtraScrewPanel>()->CheckScrews();
    CSKAudioManager::Instance->Play("BoxSpawned");
}

Color CSKScrewBoxSpawner::GetBoxColor() {
    availableColors = findOne<CSKColorAssigner>()->colors;
    // Leaves colours that have no open box yet, then drops those that no screw has any more.
    std::erase_if(availableColors, [](Color color) { return bool(openBoxOf(color)); });
    RemoveUnusedColors();
    return availableColors.empty() ? Color::black : pick(availableColors);
}

void CSKScrewBoxSpawner::RemoveUnusedColors() {
    const auto screws = findAll<CSKScrew>();
    std::erase_if(availableColors, [&](Color color) {
        return std::ranges::none_of(screws, [&](auto& screw) { return screw->color == color; });
    });
}

Ref<Object> CSKExtraScrewPanel::GetHoleTarget(CSKScrew& screw) {
    for (Ref<CSKExtraScrewHole>& hole : holes) {
        if (hole->isFilled()) continue;
        // The hole is taken now, so the next screw gets another one. With none free the result is
        // empty.
        hole->screw = screw;
        holesFilled = AreAllHolesFilled();
        return hole->object();
    }
    return {};
}

bool CSKExtraScrewPanel::AreAllHolesFilled() const {
    return std::ranges::all_of(holes, [](auto& hole) { return hole->isFilled(); });
}

void CSKExtraScrewPanel::CheckScrews() {
    for (Ref<CSKExtraScrewHole>& hole : holes) {
        if (!hole->isFilled()) continue;
        Ref<CSKScrewBox> box = openBoxOf(hole->screw->color);
        if (!box) continue;
        holesFilled = false;
        // Empties the hole before the screw sets off, so it can take another.
        std::exchange(hole->screw, {})->enterFromPanel(*box);
    }
}

}  // namespace sorting::screw_sorting
