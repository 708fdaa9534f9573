#pragma once
// The tool bar: what the child holds, and the colours or pictures that go with it.
#include "engine/base/curves.h"
#include "engine/draw/picture.h"
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

namespace physics_drawing::colouring_book {

enum class ToolFeature { Line, Fill, Stamp, Hand };

// On one item of the palette.
class DrawingAndColoring_ToolContent : public Component {
public:
    Gradient gradientColor;
    Picture sprite;          // what strokes are made of, or the stamp
    bool applyColor = true;  // strokes and stamps take its colour

    Color color() const { return gradientColor.keys.empty() ? Color::white : gradientColor.at(0); }
    void EnableSelection();
    void DisableSelection();
    FIELDS(gradientColor, sprite, applyColor)
};

// On the button of a tool.
class DrawingAndColoring_Tool : public Component {
public:
    ToolFeature feature = ToolFeature::Line;
    bool useAsCursor = false;       // its picture is held by the finger
    bool createPaintLines = false;  // its strokes trickle
    bool roundedEdges = true;       // and a tap leaves a dot
    bool enableContentsShadow = true;
    bool repeatedTexture = false;  // its strokes are made of the item's picture
    float lineThicknessFactor = 1;
    int colors = 0;                 // its palette offers so many of the bar's colours
    std::vector<Picture> pictures;  // or these
    Sound sound;                    // of what it does

    static inline int selectedContentIndex = 0;  // of all tools

    std::vector<Ref<DrawingAndColoring_ToolContent>> contents;

    Ref<Image> paint() const;  // on its picture, if it holds any
    void EnableSelection();
    void DisableSelection();
    FIELDS(feature, useAsCursor, createPaintLines, roundedEdges, enableContentsShadow, repeatedTexture,
           lineThicknessFactor, colors, pictures, sound)
};

class DrawingAndColoring_ThicknessSize : public Component {
public:
    float value = 0.025f;  // units
    FIELDS(value)
};

class ToolBar : public Component {
public:
    Ref<DrawingAndColoring_Tool> currentTool;
    Ref<DrawingAndColoring_ToolContent> currentToolContent;
    Ref<DrawingAndColoring_ThicknessSize> currentThickness;
    std::vector<Ref<Image>> thicknessSizeImages;
    Ref<Object> thicknessSizes, zoomButtons;  // for the tools that have a use for them
    Ref<Object> toolContentsParent, contentTemplate;
    std::vector<Color> colors;
    Signal<> changed;

    void ToolClickEvent(Ref<DrawingAndColoring_Tool> tool);
    void ThicknessSizeEvent(Ref<DrawingAndColoring_ThicknessSize> thickness);
    void SelectToolContent(Ref<DrawingAndColoring_ToolContent> content);
    bool holds(ToolFeature feature) const { return currentTool->feature == feature; }

    void started() override;
    FIELDS(currentTool, currentThickness, thicknessSizeImages, thicknessSizes, zoomButtons,
           toolContentsParent, contentTemplate, colors, changed, ToolClickEvent, ThicknessSizeEvent)

private:
    void InstantiateToolsContents(DrawingAndColoring_Tool& tool);
    void ChangeThicknessSizeColor();
    void dip() const;  // the tools into the chosen colour
};

}  // namespace physics_drawing::colouring_book
