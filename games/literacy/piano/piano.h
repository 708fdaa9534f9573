#pragma once
// The child plays a piano under a falling score: each note comes down above its key, to be pressed as it
// crosses the line.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/literacy/piano/melody.h"

namespace literacy::piano {

class Piano_Melody;

// A key. Its object bears the name of its pitch.
class Piano_Item : public Component {
public:
    Ref<Piano_Melody> Melody;
    float distKey = 50;  // how far it dips
    // Of white keys: the sign that their notes repeat.
    Ref<Image> sign;
    Ref<Text> number;
    Ref<Object> dot;

    void playTone();
    int octave() const { return object().name.back() - '0'; }

    void created() override;
    void pointerDown(const Pointer&) override { playTone(); }
    FIELDS(Melody, distKey, sign, number, dot, playTone)

private:
    Routine dip();

    Ref<SoundSource> audioS;
    Vec2 posInit{0};
    Routine dipping;
};

class Piano_Note : public Component {
public:
    // Units of the score a second: 96 beats a minute. Any slower, and the time is up before the last note.
    float speed = 20;
    Ref<Image> Note;
    Ref<Text> number;
    Ref<Object> dot, destroyParticles;

    Ref<Piano_Item> key;

    void dress(Piano_Item& itsKey, const Picture& skin);
    void burst(int points);  // and it is gone
    FIELDS(speed, Note, number, dot, destroyParticles)
};

// The falling score, and the points that it brings.
class Piano_Melody : public Component {
public:
    Ref<Object> keyboard, canv, note, scoringLine, missLine;
    float partitureSpeed = 25;  // from one note to the next, for each unit of duration
    float unit = 5;             // of the score, on the canvas: notes a beat apart do not overlap
    std::vector<Picture> skins;
    std::string skinKey;  // none where there is only one skin
    Sound missSound;

    int Score = 100;
    bool over = false;  // what still falls is missed in silence

    // Sets the notes out, for playing it twice. Answers how many seconds that may take.
    float Init(const Melody& melody);
    void judge(const Piano_Item& key);
    const std::vector<Ref<Piano_Note>>& notes() const { return falling; }  // in their order
    float aboveLine(const Piano_Note& one) const { return above(one, *scoringLine); }

    void created() override;
    void frame() override;
    FIELDS(keyboard, canv, note, scoringLine, missLine, partitureSpeed, unit, skins, skinKey, missSound)

private:
    float above(const Piano_Note& one, const Object& line) const;

    std::vector<Ref<Piano_Note>> falling;
    int noteSkinIndex = 0;
};

class Piano_UI : public KitGame {
public:
    Ref<Piano_Melody> Melody;
    Ref<Dropdown> D_Skin;  // chooses the melody
    Data<std::vector<piano::Melody>> melodies;

    void created() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(KitGame, Melody, D_Skin, melodies)

private:
    void GameOver(int score);

    float secondsLeft = 0;
};

}  // namespace literacy::piano
