#pragma once
// Two hands that show the way to the next star: they hold the buttons for as long as one step of it takes,
// and wait until the child has done the same, however late.
#include "games/kit/hint_hand.h"
#include "games/reaction/dungeon_explorer/dungeon_explorer.h"

namespace reaction::dungeon_explorer {

class Guide : public Component {
public:
    Ref<HintHand> walkHand, jumpHand;
    Ref<DungeonExplorerPlayerMovement> explorer;

    void begin(bool firstTime);
    Push shown() const;  // what the hands hold now
    void hide();

    void frame() override;
    FIELDS(walkHand, jumpHand, explorer)

private:
    struct Lesson {
        int way = 0;
        float walks = 0, jumps = 0;  // seconds
        float length() const { return std::max(walks, jumps); }
    };
    Lesson nextLesson() const;
    Lesson alongWay(Vec2 here) const;
    Lesson pastEnemies(Lesson lesson, Vec2 here) const;

    Lesson lesson;
    float time = 0;       // of this lesson
    float still = 0;      // seconds that the explorer hasn't moved
    float sinceStar = 0;  // seconds
    int stars = 0, learnUntil = 0;
    bool helping = false;  // until the next star
};

}  // namespace reaction::dungeon_explorer
