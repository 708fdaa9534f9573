#pragma once
// A row of pictures shows and hides in turn. Each time it is hidden a voice asks for the next one of them,
// and the child says it from memory.
#include "engine/base/json.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"
#include "games/vision/exercise.h"

namespace vision::afterimage_special {

class AS_Manager : public Exercise {
public:
    struct Skin {
        std::string Name;  // also that of the clip which says it
        std::vector<Picture> Sprites;
        RECORD(Name, Sprites)
    };
    Data<std::vector<Skin>> Skins;
    Ref<::SoundSource> SoundSource;
    std::vector<Ref<Object>> ImagesTran;  // a row for each level

    void SetDiffent(int diff);

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(Exercise, Skins, SoundSource, ImagesTran, SetDiffent)

private:
    Routine StartGameTran();
    Routine PlayNumber(int number);
    void ImageSwitch();

    Ref<Object> group;
    int _skinsIndex = 0;
    int _imageIndex = 0;          // how many were asked for
    float _timer = 0, _time = 0;  // of a phase: its length, and what has passed
    bool _isPlaying = false;      // once the opening words are said
};

}  // namespace vision::afterimage_special
