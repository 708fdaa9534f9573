#pragma once
// The child moves a basket under gifts and shields that slide down three paths. It goes on until a spiked
// ball is caught without a shield; every thirty points a monster comes, which five bombs drive away.
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/world/pool.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::gift_catcher {

enum Kind { shield, gift, obstacle, bomb };
constexpr const char* kindNames[] = {"Shield", "Gift", "Obstacle", "Bomb"};

// On the catcher.
class SNSManager : public SimultaneousVisionUI {
public:
    Ref<Object> ImageGo;
    Ref<Object> Left, Right;
    Ref<Object> Product, sky;      // its copies go below the second
    std::vector<Picture> Sprites;  // one for each kind
    Ref<Object> Shield, Monster;
    Ref<ProgressBar> Blood;  // the monster's
    Ref<Image> BombAnim, sparkle;
    Sound ClipScore, goSound, shieldSound, absorbSound, bombSound, monsterSound, defeatSound;

    Task<> intro() override;
    void GameStart() override;
    void playFrame() override;
    void frame() override;
    void ended(bool won) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(SimultaneousVisionUI, ImageGo, Left, Right, Product, sky, Sprites, Shield, Monster, Blood,
              BombAnim, sparkle, ClipScore, goSound, shieldSound, absorbSound, bombSound, monsterSound,
              defeatSound)

private:
    void GetProduct();
    void ButtonSet(bool set);
    void addScore(int points);
    void raiseShield();
    void meetObstacle();
    void hitMonster();

    Pool Products;
    float _shieldTime = 0;  // seconds of play since it was taken
    bool moving = true;
};

class SNAProduct : public Component {
public:
    Ref<SNSManager> Manager;
    std::vector<NamedClip> paths;

    void SetProduct(bool hasMonster);
    void ProductClose() { object().setOn(false); }  // at the end of its path
    FIELDS(Manager, paths, ProductClose)
};

}  // namespace vision::gift_catcher
