#pragma once
#include "engine/ui/image.h"
#include "games/physics_drawing/slingshot_birds/bird.h"
#include "games/physics_drawing/slingshot_birds/level.h"
#include "games/physics_drawing/slingshot_birds/target.h"

namespace physics_drawing::slingshot_birds {

// Sets up a level, as its children, and leads from bird to bird to its end.
class SlingfowlGameManager : public Component {
public:
    static inline Ref<SlingfowlGameManager> _instance;

    std::vector<Ref<Object>> birdTemplates, thingTemplates;  // in the order of their kinds
    std::vector<Picture> covers, pillows;                    // each level begins with the next ones
    Ref<Sprite> wall, window;
    std::vector<Picture> walls, windows;  // the room changes now and then, and so does the hour

    std::vector<Ref<SlingfowlBird>> birds;     // in the order in which they fly
    std::vector<Ref<SlingfowlTarget>> target;  // the clocks that still tick
    Vec3 originPos{0};                         // in the sling
    int starsNum = 0;

    void lay(const Level& level, int number);
    void clear();
    void Initialized();
    void NextBird();
    int GetStarsNum();

    void created() override { _instance = *this; }
    FIELDS(birdTemplates, thingTemplates, covers, pillows, wall, window, walls, windows)

private:
    void putBird(Bird kind);
    void putThing(const Thing& one, int look);
};

}  // namespace physics_drawing::slingshot_birds
