#pragma once
// Food catch: a pelican opens its beak below what falls, but not for what pricks.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"

namespace reaction::food_catch {

class FoodGameManager : public KitGame {
public:
    struct Kind {
        Picture picture;
        int points = 1;  // 0: whoever catches it has lost
        float size = 1.8f;
        RECORD(picture, points, size)
    };
    std::vector<Kind> objects;  // one as likely as another
    Ref<Object> thing, splash;  // templates
    Ref<Object> pelican;
    Ref<Object> pouch;  // what comes near it is caught
    Ref<Text> LostFoodText;
    std::vector<Sound> catches;
    Sound feast, prick, missed;

    int lostFood() const { return lives; }
    float interval() const { return speed; }  // until the next thing

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, objects, thing, splash, pelican, pouch, LostFoodText, catches, feast, prick, missed)

private:
    struct Thing {
        Ref<Object> object;
        int points;
    };
    void CreateObjects();
    void steer();
    bool isFree(Vec2 screenPoint) const;  // of the pelican and of what falls
    bool isDone(const Thing& one);        // caught or fallen into the water
    void eat(const Thing& one);
    void setLostFood(int left);

    std::vector<Thing> things;
    int lives = 8, points = 0;
    float speed = 2.5f, untilNext = 0;  // seconds
};

}  // namespace reaction::food_catch
