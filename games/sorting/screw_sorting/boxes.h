#pragma once
// The colours of a level, and the places that screws go to.
#include "engine/draw/model.h"
#include "games/sorting/screw_sorting/screw.h"

namespace sorting::screw_sorting {

// Shown once the toy stands; colours its screws and the first boxes.
class CSKColorAssigner : public Component {
public:
    std::vector<Ref<CSKScrew>> screws;
    std::vector<Color> colors;

    void FillList();
    void AssignColors();

    void started() override;
    FIELDS(colors)
};

class CSKScrewBox : public Component {
public:
    Color color;
    std::vector<Ref<Object>> holesPos;  // those that are not given away yet
    bool holesFilled = false;
    Ref<Model> boxRenderer;
    Vec3 initialPos{0};
    int screwCollectedCount = 0;

    Ref<Object> GetHoleTarget();
    void MoveScrewBoxUp();  // a screw has arrived
    void SetColor(Color to);
    static bool IsScrewsFinished();

    void started() override { initialPos = object().position(); }
    FIELDS(holesPos, boxRenderer)
};

Ref<CSKScrewBox> openBoxOf(Color color);

class CSKScrewBoxSpawner : public Component {
public:
    Ref<CSKScrewBox> screwBoxTemplate;
    std::vector<Color> availableColors;

    void SpawnScrewBox(Vec3 spawnPos);
    Color GetBoxColor();  // black when none is needed
    void RemoveUnusedColors();

    FIELDS(screwBoxTemplate)
};

class CSKExtraScrewHole : public Component {
public:
    Ref<CSKScrew> screw;
    bool isFilled() const { return bool(screw); }
    FIELDS()
};

// Where screws wait for a box of their colour.
class CSKExtraScrewPanel : public Component {
public:
    std::vector<Ref<CSKExtraScrewHole>> holes;
    bool holesFilled = false;

    Ref<Object> GetHoleTarget(CSKScrew& screw);
    bool AreAllHolesFilled() const;
    void CheckScrews();

    FIELDS(holes)
};

}  // namespace sorting::screw_sorting
