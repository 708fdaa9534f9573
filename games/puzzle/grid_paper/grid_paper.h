#pragma once
// The child copies a figure on grid paper, stroke by stroke.
#include "engine/draw/line.h"
#include "engine/draw/model.h"
#include "engine/world/content.h"
#include "games/kit/swipe.h"
#include "games/puzzle/grid_paper/camera_zoom.h"
#include "games/puzzle/grid_paper/paper.h"
#include "games/puzzle/grid_paper/screens.h"

namespace puzzle::grid_paper {

class DLPGameManager : public Component {
public:
    Data<std::vector<DLPLevelData>> leveldataArray;
    std::vector<Color> colors;  // the levels take them in turn
    float _cellSize = 1;

    Ref<Object> desk;  // with both cameras; hidden behind the chooser
    Ref<DLPCameraZoom> gameCamera, solutionCamera;
    Ref<Object> cellTemplate, brushTemplate, cheerTemplate;
    Ref<Line> lineTemplate;
    Ref<Line> solutionLine;  // this and the next one lie on the layer that only the second camera sees
    Ref<Object> solutionPoint;

    Ref<DLPUIManager> uIManager;
    Ref<DLPLevelManager> chooser;
    Sound ClickClip, eraseClip;

    void StartGame();
    void MoveBrush(Cell step);
    const Paper& paper() const { return sheet; }

    void started() override;
    void frame() override;
    FIELDS(leveldataArray, colors, _cellSize, desk, gameCamera, solutionCamera, cellTemplate, brushTemplate,
           cheerTemplate, lineTemplate, solutionLine, solutionPoint, uIManager, chooser, ClickClip, eraseClip,
           StartGame)

private:
    struct DLPLinePaint {
        ConnectedLine stroke;
        Ref<Line> lineRenderer;
    };

    Vec3 GetCellWorldPosition(Cell point) const;
    Color levelColor() const;
    void CreateGrid();
    void CompleteBoard();
    void paint(ConnectedLine stroke);
    void RemoveConnectLinePaint(ConnectedLine stroke);

    Paper sheet;
    CellBoard<Ref<Object>> cellCenterPaints;
    Ref<Object> currentBrush;
    std::vector<DLPLinePaint> connectedLinePaints;
    static constexpr float shortestSwipe = 24;  // pixels; a finger that only taps rolls a little too
    SwipeReader swipeControl{.threshold = shortestSwipe, .when = SwipeReader::When::released};
};

}  // namespace puzzle::grid_paper
