#pragma once
// A picture lies scattered in nine turned fragments. The child drags each into its slot, and taps it upright.
#include <set>

#include "engine/world/content.h"
#include "games/kit/draggable.h"
#include "games/vision/rotating_jigsaw/picture_view.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::rotating_jigsaw {

class JigsawPuzzleFargmentMove;

class JigsawPuzzleManager : public SimultaneousVisionUI {
public:
    Data<std::vector<Map>> Maps;
    Ref<PictureView> HintImage;
    Ref<PictureView> finished;  // is admired while the next one is scattered
    Ref<Object> board, table;
    Ref<Object> slot;  // to be copied
    Ref<JigsawPuzzleFargmentMove> fragment;
    Sound Clip;

    std::vector<Ref<Object>> slots;  // both row by row from the top left
    std::vector<Ref<JigsawPuzzleFargmentMove>> MapFragments;

    std::optional<int> freeSlotUnder(Vec3 point) const;
    void JudgeIsComplete(int number, bool isRight);

    void GameStart() override;
    FIELDS_OF(SimultaneousVisionUI, Maps, HintImage, finished, board, table, slot, fragment, Clip)

private:
    void InitializationMap();
    void SetFragments();
    void celebrate();

    int _nowMap = 0;
    std::set<int> FMap;  // the fragments that are not right yet
};

// Beside a Draggable.
class JigsawPuzzleFargmentMove : public Component {
public:
    Ref<JigsawPuzzleManager> Manager;
    Ref<PictureView> Image;  // it is this that turns
    Sound Clip, slotSound, turnSound;

    int FargmentNumber = 0;
    int quarterTurns = 0;
    std::optional<int> slot;  // that it lies in

    bool IsRight() const { return slot == FargmentNumber && quarterTurns == 0; }
    void SetFragment(const Map& map, Vec2 place);

    void created() override;
    FIELDS(Manager, Image, Clip, slotSound, turnSound)

private:
    void putDown(bool tapped);
    void AbsorbMapFragments();
    void RotatingFragments();
};

}  // namespace vision::rotating_jigsaw
