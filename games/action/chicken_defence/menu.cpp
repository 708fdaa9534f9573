/*
 * Leads from the title to a chosen level. The title brings in its figures one by one and then
 * points at a road sign. The level panel makes one card per level from the stages and the stored
 * progress, and updates the wave count, lock and towers whenever another card comes to the middle.
 * Starting a level writes its number into the game controller's static before the scene is loaded.
 * The option panel switches between the places, their levels and the title.
 */
#include "games/action/chicken_defence/menu.h"

#include "engine/ui/parts/takes_input.h"
#include "games/action/chicken_defence/chicken_defence.h"
#include "games/action/chicken_defence/screens.h"
#include "games/kit/group_of.h"
#include "games/kit/hint_hand.h"
#include "games/kit/holds.h"

namespace action::chicken_defence {

namespace {
constexpr float risesBy = 50, riseTime = 0.5f;
constexpr float roadWidth = 0.5f;  // of a cell
const Color roadEdge = Color::hex(0x4E3020), road = Color::hex(0x8E6042);
}  // namespace

// ---- The title

void PeotectChickenMainPanel::started() {
    for (auto& figure : {Title, SmallChicken, Monster, Chicken, hand, Flower1, Flower2, Clouds1, Clouds2,
                         RoadSign1, RoadSign2})
        groupOf(*figure).alpha = 0;
    intro();
}

// Only starts the fade and returns, so intro decides by its own waits how far the fades overlap.
void PeotectChickenMainPanel::ShowElement(const Ref<Object>& picture, float seconds) {
    OpacityGroup& group = groupOf(*picture);
    change(group, group.alpha, 1, seconds);
}

Tween PeotectChickenMainPanel::riseIntoPlace(Object& figure) {
    // The present position is taken as the goal, so a figure must be at rest when this is called.
    // In the middle of a rise it would settle too low.
    const Vec2 place = figure.rectangle()->anchoredPosition();
    return slideTo(figure, place, riseTime).from(place - Vec2(0, risesBy)).ease(Ease::OutBounce);
}

// Counted from the start, the small chicken comes at 0.1 seconds, the monster at 0.4, the hen at
// 0.8, the signs at 1.1, flowers and clouds at 1.4, and the pointing finger at 1.9.
Routine PeotectChickenMainPanel::intro() {
    const auto startMoving = [](const Ref<Object>& figure) { figure->get<Sway>()->setOn(true); };
    ShowElement(Title, 0.5f);
    co_await seconds(0.1);
    ShowElement(SmallChicken, 0.5f);
    co_await seconds(0.3);
    startMoving(SmallChicken);
    ShowElement(Monster, 0.5f);
    riseIntoPlace(*Monster);
    co_await seconds(0.4);
    ShowElement(Chicken, 0.5f);
    ShowElement(hand, 0.5f);
    // The hand waits for the end of the rise before it sways, so that the two movements don't mix.
    riseIntoPlace(*AnimChicken).then(*this, [this, startMoving] { startMoving(hand); });
    co_await seconds(0.3);
    for (auto& sign : {RoadSign1, RoadSign2}) {
        ShowElement(sign, 0.5f);
        sign->get<Button>()->usable = true;
    }
    co_await seconds(0.3);
    for (auto& flower : {Flower1, Flower2}) ShowElement(flower, 0.4f);
    for (auto& cloud : {Clouds1, Clouds2}) ShowElement(cloud, 0.6f);
    co_await seconds(0.5);
    for (auto& cloud : {Clouds1, Clouds2}) startMoving(cloud);
    fingerAnim->get<HintHand>()->tap(*RoadSign1);
}

void PeotectChickenMainPanel::ToNormalModelScene() {
    screens().GameLoadPanel->setOn(true);
    // The pages are swapped inside the callback, so ChangeSceneState decides when that happens.
    screens().ChangeSceneState([this] {
        object().setOn(false);
        levels->setOn(true);
    });
}

void PeotectChickenMainPanel::ToMonsterNest() { TipPanel->setOn(true); }

void PeotectChickenMainPanel::CloseTip() { TipPanel->setOn(false); }

// ---- The choice of a level

void LevelMap::draw(Painter& painter, Bounds2D area) {
    // Nothing is drawn until show has been called.
    if (!stage) return;
    const Vec2 cell = area.size() / Vec2(xColumn, yRow);
    // The same rule as on the real map: whole numbers mean the middle of a cell. In an area of 240
    // by 160 a cell is 20 by 20, and (0, 0) lies 10 by 10 from the corner.
    const auto place = [&](Vec2 at) { return area.min + (at + 0.5f) * cell; };
    const auto put = [&](const Picture& picture, Vec2 at, float size) {
        painter.picture(picture, Bounds2D::around(place(at), Vec2(size * cell.x)));
    };
    painter.picture({}, area, {grounds[stage->ground()]});
    // The dark line goes first, 0.7 of a cell wide, and the road of 0.5 over it, which leaves an
    // edge of 0.1 on both sides.
    for (const auto& [width, color] : {std::pair(roadWidth * 1.4f, roadEdge), {roadWidth, road}}) {
        std::vector<Painter::LinePoint> points;
        for (Vec2 corner : stage->monsterPath)
            points.push_back({deep(place(corner), 0), width * cell.x, color});
        painter.line(points);
    }
    for (int x = 0; x < xColumn; x++)
        for (int y = 0; y < yRow; y++)
            if (const int kind = stage->cell(x, y).itemID; kind > 0)
                put((*items)[size_t(kind - 1)].picture(stage->isBlue), {x, y}, 1.1f);
    put(hole, stage->monsterPath.front(), 1.3f);
    put(nest, stage->monsterPath.back(), 2.2f);
}

void PeotectChickenGameNormalLevelPanel::created() {
    // Progress is read once, before the cards are made from it. A later win doesn't change cards
    // that exist.
    playerManager.ReadData();
    for (int level = 0; level < levelCount; level++) addCard(level);
    slideScrollView->onChange.add(*this, [this](int) { UpdateLevelUI(); });
    slideScrollView->onDragged.add(*this, [this](bool turned) {
        // A tap on a card at the side turns the page without this sound; only a drag plays it.
        if (turned) playOnce(Paging);
    });
    UpdateLevelUI();
}

void PeotectChickenGameNormalLevelPanel::addCard(int level) {
    const auto& [unLocked, mCarrotState] = playerManager.levels[size_t(level)];
    Object& card = *copy(*Img_Level, slideScrollView->get<ScrollView>()->content);
    card.get<Button>()->onClick.add(*this, [this, level] {
        // The first tap on a card at the side brings it to the middle, and only a tap there starts
        // the level.
        if (slideScrollView->chosen == level) ToGamePanel();
        else slideScrollView->set(level);
    });
    // The picture keeps a pointer to the stage and no copy, so the list of stages has to outlast
    // the cards.
    card.find("Map")->get<LevelMap>()->show((*stages)[size_t(level)]);
    card.find("Number")->get<Text>()->text = std::to_string(level + 1);
    card.find("Img_Lock")->setOn(!unLocked);
    // A state of 0 means the level hasn't been won: no stars, and the next line hides their
    // picture.
    card.find("Img_Carrot")->get<Stars>()->set(mCarrotState ? starsFor(mCarrotState) : 0);
    card.find("Img_Carrot")->setOn(mCarrotState != 0);
}

void PeotectChickenGameNormalLevelPanel::UpdateLevelUI() {
    const size_t level = size_t(slideScrollView->chosen);
    const PeotectChickenStage& stage = (*stages)[level];
    Img_LockBtn->setOn(!playerManager.levels[level].unLocked);
    tex_TotalWaves->text = "共<color=\"yellow\">" + std::to_string(stage.roundInfo.size()) + "</color>波";
    for (int i = 0; i < Emp_Tower->childCount(); i++)
        Emp_Tower->child(i).setOn(holds(stage.mTowerIDList, i + 1));
}

void PeotectChickenGameNormalLevelPanel::ToGamePanel() {
    // The lock's picture is also the record of whether the level is closed, so UpdateLevelUI must
    // have run for the chosen card. Taps on the middle card pass through here as well.
    if (Img_LockBtn->on()) return;
    PeotectChickenGameController::currentStage = slideScrollView->chosen;
    screens().GameLoadPanel->setOn(true);
    screens().ChangeSceneState([] { loadScene("ProtectChickenNormalMordelScene"); });
}

void PeotectChickenGameNormalOptionPanel::ToThisPanel() {
    bigLevels->close();
    levels->open();
}

void PeotectChickenGameNormalOptionPanel::ReturnToLastPanel() {
    if (levels->object().on()) {
        // A quick second tap would find the levels closed already and go straight on to the title.
        ignoreSecondTap();  // this button stays
        levels->close();
        return bigLevels->open();
    }
    screens().ChangeSceneState([this] {
        object().setOn(false);
        mainPanel->setOn(true);
    });
}

}  // namespace action::chicken_defence
