#pragma once
// Colour split: two gulls perch on a mast while the rigging comes down past them. A tap sends both off to the
// sides; only flags of their own colour let them through.
#include "engine/ui/text.h"
#include "games/jump/colour_split/balls.h"
#include "games/jump/colour_split/save.h"
#include "games/kit/kit_game.h"

namespace jump::colour_split {

// On each section: what comes down together.
class CS_SectionItem : public Component {
public:
    float sectionGap = 5;     // free space below it
    int difficultLevel = 1;   // 1 to 3
    int spawnChance = 1;      // 1 to 3: how often it comes
    bool isObstacle = false;  // never comes by chance
    float radial = 1;         // half its height; only stars may lie beyond
    std::vector<float> out;   // heights at which the gulls had better be off the mast

    FIELDS(sectionGap, difficultLevel, spawnChance, isObstacle, radial, out)
};

class CS_GameController : public KitGame {
public:
    static inline Ref<CS_GameController> Instance;  // for the pieces

    Ref<CS_PlayerController> player, player2;
    Ref<Object> firstSection;  // hangs there from the start; then the last one that was placed
    Ref<Object> sections;      // holds all others, to be copied
    Ref<Object> sectionFinished;
    std::vector<Color> colorList;
    bool randomizeColors = true;
    Ref<Object> obstacleBG;       // sinks with all that hangs in it
    Ref<Object> rigging;          // seems to sink as well
    std::vector<Picture> places;  // behind it, another one for each level
    Ref<Particles> sparks;
    Ref<Text> againText;  // on the end page
    Sound crashed, finished;

    Color colorOf(int index) const { return colorList[index % colorList.size()]; }

    // What the pieces do.
    void recolor(const std::vector<int>& possible);
    void collect(Object& star);
    void crash();
    void gameOver();
    void finish();

    int placed() const { return levelCount; }
    void created() override { Instance = *this; }
    void begin(int) override;
    void frame() override;
    void ended(bool won) override;
    void lateFrame() override;
    FIELDS_OF(KitGame, player, player2, firstSection, sections, sectionFinished, colorList, randomizeColors,
              obstacleBG, rigging, places, sparks, againText, crashed, finished)

private:
    void placeNext();
    void sparkle(const Object& at, int count);
    void over(bool won);

    int score = 0;
    int maxLevel = 0, levelCount = 0;  // sections of this level, and those placed so far
};

// Both last until the app is closed. The next level begins with the points of the one before.
int& currentLevel();
int& carriedScore();

}  // namespace jump::colour_split
