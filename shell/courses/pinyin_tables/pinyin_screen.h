#pragma once
// What all pinyin screens are made of.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/courses/pinyin_tables/lessons.h"

namespace courses::pinyin_tables {

inline int wrapped(int index, int count) { return (index % count + count) % count; }

// An overview, and pages that open in its place.
class PinyinScreen : public Component {
public:
    Ref<Object> MainPanelObj;

    void OpenOrCloseMainPanel(bool open) { MainPanelObj->setOn(open); }
    void BackBtnOnClick();
    FIELDS(MainPanelObj, BackBtnOnClick)
};

// A page with one voice. Whatever it is told to say ends what it was saying.
class SpeakingPage : public Component {
public:
    Ref<PinyinScreen> Screen;
    Ref<SoundSource> Source;

    void BackOnClick();
    void disabled() override { hush(); }
    FIELDS(Screen, Source, BackOnClick)

protected:
    struct Line {
        Sound clip;
        Ref<Object> button;  // its child "Selected", if it has one, shows meanwhile
    };
    void open();
    void say(std::vector<Line> lines, float pause = 0);
    void hush();
    virtual void saidAll() {}

private:
    Routine speak(std::vector<Line> lines, float pause);
    void light(Ref<Object> highlight);

    Routine speaking;
    Ref<Object> lit;
};

// A picture and its word, each character below its syllable.
class WordCard : public Component {
public:
    Ref<Image> picture;
    Ref<Object> characters, character;  // the row, and the template of its columns
    float widest = 560;                 // of the row

    void show(const Example& example);
    FIELDS(picture, characters, character, widest)
};

}  // namespace courses::pinyin_tables
