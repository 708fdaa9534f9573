#pragma once
// All tiles show one picture, a few in one eye's colour and the rest in the other's. The child taps those of
// the colour that is asked for, round after round, until the chosen time is used up. The host has no say.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "games/kit/kit_game.h"
#include "games/vision/silhouettes/silhouettes.h"

namespace vision::find_coloured {

class SC_Cell;

class SC_GameManager : public KitGame {
public:
    struct LevelConfig {
        std::string Name;
        int LevelCount = 9;   // tiles
        int Constranint = 3;  // columns, and the most targets of a round
        int CellSize = 200, Spacing = 16;
        RECORD(Name, LevelCount, Constranint, CellSize, Spacing)
    };
    struct Colour {
        std::string words;  // that end the tip
        Sound voice;
        RECORD(words, voice)
    };

    std::vector<LevelConfig> levelConfigs;
    Data<PictureSets> sprites;
    std::vector<Colour> colours;  // of the red eye and of the other one
    Ref<Dropdown> DD_Matrix, DD_Minute;
    Ref<::Grid> Grid;
    Ref<SC_Cell> CellTemplate;
    Ref<Text> TipT;
    Ref<SoundSource> voice;
    std::vector<Sound> LoseClips, SuccClipes, GuliCilps;
    bool logsTaps = false;

    void OnilckBtu(SC_Cell& cell);

    void created() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, levelConfigs, sprites, colours, DD_Matrix, DD_Minute, Grid, CellTemplate, TipT, voice,
              LoseClips, SuccClipes, GuliCilps, logsTaps)

private:
    void NetLevel();
    void showTip();
    void takeSecond();

    std::vector<Ref<SC_Cell>> _scPre;
    int _matrix = 0, _score = 0;
    int colour = -1, toFind = 0;
    int _timer = 0;   // seconds left
    float _time = 0;  // towards the next one
};

class SC_Cell : public Component {
public:
    Ref<SC_GameManager> Manager;
    Ref<::Image> Image;
    bool IsCilck = false;  // a target of this round

    void SetCellData(const Picture& sprite, Color color, bool isCilck);
    void OnClick() { Manager->OnilckBtu(*this); }
    FIELDS(Manager, Image, OnClick)
};

}  // namespace vision::find_coloured
