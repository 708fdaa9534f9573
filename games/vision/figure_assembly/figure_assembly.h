#pragma once
// The child puts a figure together as a card shows it. Its parts lie on the table, each for one eye, with two
// that belong to other figures.
#include "engine/ui/slider.h"
#include "engine/world/content.h"
#include "games/kit/draggable.h"
#include "games/vision/figure_assembly/figure_view.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::figure_assembly {

// A loose part; beside a Draggable.
class ScientificBaseMove : public Component {
public:
    Ref<Image> image;
    std::optional<int> number;  // among the parts of the stage's figure; none for a decoy
    FIELDS(image)
};

class ScientificBaseManager : public SimultaneousVisionUI {
public:
    Data<std::vector<Player>> Players;
    Ref<FigureView> Reference, assembly;
    Ref<FigureView> finished;  // takes a bow while the next stage begins
    Ref<Object> zone, table, PlayerAnim;
    Ref<ProgressBar> SliderTime;
    Sound ClipTrue, ClipFalse, ClipDone;

    void Play(int figure);  // a stage

    void created() override;
    void GameStart() override;
    void frame() override;
    FIELDS_OF(SimultaneousVisionUI, Players, Reference, assembly, finished, zone, table, PlayerAnim,
              SliderTime, ClipTrue, ClipFalse, ClipDone)

private:
    const Player& figure() const { return Players->at(_levels); }
    int randomFigure() const { return randomInt(0, int(Players->size())); }
    const Player& RandomOther() const;
    void layOutParts();
    void entered(ScientificBaseMove& part);
    void celebrate();

    std::vector<Ref<ScientificBaseMove>> Part;
    int _levels = 0;  // the stage's figure
    int _true = 0;    // parts still to place
};

}  // namespace vision::figure_assembly
