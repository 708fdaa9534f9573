#pragma once
// The title, and the way from there into a level.
#include "engine/media/sound.h"
#include "engine/ui/parts/carousel.h"
#include "engine/ui/parts/motions.h"
#include "engine/ui/parts/page.h"
#include "engine/ui/parts/stars.h"
#include "engine/world/content.h"
#include "engine/world/tween.h"
#include "games/action/chicken_defence/progress.h"
#include "games/action/chicken_defence/stages.h"

namespace action::chicken_defence {

// Its figures come one after the other.
class PeotectChickenMainPanel : public Component {
public:
    Ref<Object> Title, SmallChicken, Monster, Chicken, hand, Flower1, Flower2, Clouds1, Clouds2;
    Ref<Object> AnimChicken;  // the hen with her wing
    Ref<Object> RoadSign1, RoadSign2;
    Ref<Object> fingerAnim, TipPanel;
    Ref<Object> levels;

    void ToNormalModelScene();
    void ToMonsterNest();
    void CloseTip();

    void started() override;
    FIELDS(Title, SmallChicken, Monster, Chicken, hand, Flower1, Flower2, Clouds1, Clouds2, AnimChicken,
           RoadSign1, RoadSign2, fingerAnim, TipPanel, levels, ToNormalModelScene, ToMonsterNest, CloseTip)

private:
    Routine intro();
    void ShowElement(const Ref<Object>& picture, float seconds);
    Tween riseIntoPlace(Object& figure);
};

// A small picture of a level's map.
class LevelMap : public Graphic {
public:
    std::vector<Color> grounds;
    Picture hole, nest;
    Data<std::vector<ItemLook>> items;

    void show(const PeotectChickenStage& level) { stage = &level; }

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic, grounds, hole, nest, items)

private:
    const PeotectChickenStage* stage = nullptr;
};

// A card for each level; what is in the middle can be played.
class PeotectChickenGameNormalLevelPanel : public Component {
public:
    Data<std::vector<PeotectChickenStage>> stages;
    Ref<Carousel> slideScrollView;
    Ref<Object> Img_Level;    // the template of a card
    Ref<Object> Img_LockBtn;  // over the start button of a closed level
    Ref<Object> Emp_Tower;    // its children are pictures of all towers
    Ref<Text> tex_TotalWaves;
    Sound Paging;

    void ToGamePanel();
    void UpdateLevelUI();

    void created() override;
    void enabled() override { slideScrollView->set(0); }  // it always begins at the first level
    FIELDS(stages, slideScrollView, Img_Level, Img_LockBtn, Emp_Tower, tex_TotalWaves, Paging, ToGamePanel)

private:
    void addCard(int level);

    PeotectChickenPlayerManager playerManager;
};

// The places with their levels, and the levels of one; so far there is one place.
class PeotectChickenGameNormalOptionPanel : public Component {
public:
    Ref<Page> bigLevels, levels;
    Ref<Object> mainPanel;

    void ToThisPanel();
    void ReturnToLastPanel();

    FIELDS(bigLevels, levels, mainPanel, ToThisPanel, ReturnToLastPanel)
};

}  // namespace action::chicken_defence
