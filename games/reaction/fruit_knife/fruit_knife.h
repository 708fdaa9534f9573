#pragma once
// Fruit knife: fruit rides past on a belt, and a tap brings the knife down.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "games/kit/kit_game.h"
#include "games/kit/quiz.h"

namespace reaction::fruit_knife {

// Comes down, stays for a moment and goes up again.
class CFFKnife : public Component {
public:
    float rise = 2.5f;   // units above the belt
    float width = 0.5f;  // of its blade

    void OpenAnimator() { time = 0; }
    bool isDown() const;

    void created() override { rest = object().localPosition(); }
    void frame() override;
    FIELDS(rise, width, OpenAnimator)

private:
    Vec3 rest{0};  // on the belt
    float time = 10;
};

class CFFManager : public KitGame {
public:
    struct Difficulty {
        std::string Name;
        float Speed = 0.005f;  // a tenth of the units that it moves in a sixtieth of a second
        float Size = 1;
        float RandomTime = 2.4f;  // seconds between two fruits
        float Countdown = 60;     // seconds
        RECORD(Name, Speed, Size, RandomTime, Countdown)
    };
    struct Skin {
        std::string Name;
        std::vector<Picture> ZhengSprites;
        RECORD(Name, ZhengSprites)
    };
    std::vector<Difficulty> Difficultys;
    std::vector<Skin> Skins;
    Ref<Dropdown> DropdownSkin;
    Ref<QuizLives> HpTran;
    Ref<Object> FruitObj, splash;  // templates
    Ref<CFFKnife> knife;
    Ref<Object> belt;               // its pattern comes again every two units
    Ref<Object> pot;                // takes the halves
    std::vector<Ref<Object>> jars;  // fill up with jam
    Sound RespawnClips, WinClips, LoseClips, CountdownClips, DianClips;
    std::vector<Sound> SoundClips;  // of a cut

    int lives() const { return hp + 1; }

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Difficultys, Skins, DropdownSkin, HpTran, FruitObj, splash, knife, belt, pot, jars,
              RespawnClips, WinClips, LoseClips, CountdownClips, DianClips, SoundClips)

private:
    void CreatItem();
    bool judge(Object& fruit);
    void ScoreSui(Object& fruit);
    void HPSui(Object& fruit);
    void advance(float way);

    std::vector<Ref<Object>> fruits;  // the first one is the furthest
    Difficulty rules;
    int difficulty = 0, points = 0, cuts = 0, hp = 2;
    float timer = 0, countdown = 0, travelled = 0;
};

}  // namespace reaction::fruit_knife
