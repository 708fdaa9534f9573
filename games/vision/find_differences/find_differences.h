#pragma once
// Each eye sees one of two pictures. The child taps the five places where they differ, pair after pair.
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/vision/find_differences/picture_pair.h"

namespace vision::find_differences {

class FindingFaultManager;

// One pair on the screen: its two pictures, then a child for each difference with a mark over each picture.
class FindingFaultItem : public Component {
public:
    Ref<FindingFaultManager> Manager;
    Ref<Image> Image1, Image2;
    Ref<Image> figure;  // templates
    Ref<Object> spot;
    Picture Ture;  // the mark of a difference that was found

    int Index = differencesInPair;
    int id = 0;  // found so far

    void show(const PicturePair& pair, const Picture& backdrop);
    void ChooseTrue(Object& spot);
    void ChooseFalse();
    FIELDS(Manager, Image1, Image2, figure, spot, Ture, ChooseFalse)

private:
    void addSpot(Bounds2D area);
};

class FindingFaultManager : public KitGame {
public:
    Data<std::vector<Setting>> subjects;
    Ref<FindingFaultItem> pairTemplate;
    Ref<Object> board;
    Ref<Object> False;  // the mark of a wrong tap
    Ref<Text> TextFalse;
    Ref<ClipPlayer> bonusSign;
    std::vector<Sound> WinSound, LoseSound;
    Sound pairSound;

    std::vector<Subject> LevelTemplates;  // in this game's order
    float Timer = 180;
    int CurIevle = 0;  // pairs finished
    Ref<FindingFaultItem> Go;
    bool IDOScale = false;  // the mark of a wrong tap is growing

    void NetLevel();
    void FalseAnim();

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, subjects, pairTemplate, board, False, TextFalse, bonusSign, WinSound, LoseSound,
              pairSound, Timer)

private:
    void showPair();
};

}  // namespace vision::find_differences
