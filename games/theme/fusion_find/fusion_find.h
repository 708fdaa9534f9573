#pragma once
// Behind glasses: pictures drift round in rings, each drawn once for either eye. The child taps the one that
// is shown at the top, and all are dealt anew.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/kit/quiz.h"
#include "games/vision/silhouettes/silhouettes.h"

namespace theme::fusion_find {

// A picture in two copies, a little apart, that the eyes must bring together. Either may get either copy.
class FusedPicture : public Component {
public:
    Ref<Image> b, r;

    void SetPre(const Picture& sprite) { b->picture = r->picture = sprite; }
    void created() override;
    FIELDS(b, r)
};

// One piece of a layout.
class FF_Pre : public FusedPicture {
public:
    Ref<Object> Tr;        // the next piece of its ring
    bool IsImage = false;  // it shows the wanted picture
    float timer = 2;       // seconds to the next one's place

    void setLevel(int level);
    void OnClickT();
    void DOMoveEnable();

    void frame() override;
    FIELDS_OF(FusedPicture, Tr, timer, OnClickT)

private:
    Tween leg;
};

class FusionFindGame : public KitGame {
public:
    std::vector<Ref<Object>> objs;  // layouts of eight pieces or more
    Ref<Dropdown> D_Level;          // chooses among them
    Ref<FusedPicture> wanted;
    Ref<VerdictMark> verdict;
    std::vector<Sound> soundList;  // for a right tap
    Sound wrongSound;
    float Timer = 90;

    std::vector<Ref<FF_Pre>> pieces;
    int cuurScore = 100;

    void Reshing(bool right);

    void frame() override;
    FIELDS_OF(KitGame, objs, D_Level, wanted, verdict, soundList, wrongSound, Timer)

protected:
    void Init(std::vector<Picture> pool);

private:
    void ResetPer();

    std::vector<Picture> bRSprites;
    float _timer = 0;
};

// In red and blue, and in red and green.
class FF_Manager : public FusionFindGame {
public:
    Data<vision::PictureSets> pictures;

    void begin(int level) override;
    FIELDS_OF(FusionFindGame, pictures)
};

class TFFManager : public FusionFindGame {
public:
    void begin(int level) override;
    FIELDS_OF(FusionFindGame)
};

}  // namespace theme::fusion_find
