/*
 * Builds the palettes of the tool bar and keeps track of the chosen tool, item and thickness.
 * started() makes the items and hooks up the buttons, then picks the first tool as a click would,
 * so currentTool must be set before. A click on a tool swaps the palettes and goes on to choose an
 * item, which in turn colours the thickness buttons and the tools. The index of the chosen item is
 * shared by the tools, so a choice carries over from one to the next.
 */
#include "games/physics_drawing/colouring_book/tools.h"

#include "engine/ui/layout.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr float picked = 1.14f;  // as large as the one in use becomes

void showPicked(const Component& choice, bool isPicked) {
    const Object& object = choice.object();
    scaleTo(*object.find("Face"), Vec3(isPicked ? picked : 1), 0.15f).ease(Ease::OutBack);
    object.find("Chosen")->setOn(isPicked);
}
}  // namespace

void DrawingAndColoring_ToolContent::EnableSelection() { showPicked(*this, true); }
void DrawingAndColoring_ToolContent::DisableSelection() { showPicked(*this, false); }
void DrawingAndColoring_Tool::EnableSelection() { showPicked(*this, true); }
void DrawingAndColoring_Tool::DisableSelection() { showPicked(*this, false); }

// Null if the image holds no picture, which started() and dip() use to tell tools that show no
// colour.
Ref<Image> DrawingAndColoring_Tool::paint() const {
    const Ref<Image> paint = object().find("Face/Paint")->get<Image>();
    return paint->picture ? paint : nullptr;
}

void ToolBar::started() {
    for (const auto& tool : object().getAllBelow<DrawingAndColoring_Tool>()) {
        tool->object().find("Face/Paint")->setOn(bool(tool->paint()));
        // The items must exist before ToolClickEvent() below, which shows them and selects one.
        InstantiateToolsContents(*tool);
        tool->get<Button>()->onClick.add(*this, [this, tool] { ToolClickEvent(tool); });
    }
    for (const Ref<Image>& size : thicknessSizeImages) {
        const auto thickness = size->object().getAbove<DrawingAndColoring_ThicknessSize>();
        thickness->get<Button>()->onClick.add(*this, [this, thickness] { ThicknessSizeEvent(thickness); });
    }
    ToolClickEvent(currentTool);
}

void ToolBar::InstantiateToolsContents(DrawingAndColoring_Tool& tool) {
    // A tool has either a number of colours or a list of pictures, as i counts from 0 into the one
    // it uses. With colors = 3 and no pictures it gets Content 1 to 3, from the bar's first three
    // colours; the bar needs at least that many.
    for (size_t i = 0; i < size_t(tool.colors) + tool.pictures.size(); i++) {
        const auto content = copy(contentTemplate, toolContentsParent)->get<DrawingAndColoring_ToolContent>();
        content->object().name = "Content " + toText(int(i) + 1);
        content->applyColor = tool.pictures.empty();
        if (content->applyColor) content->gradientColor.keys = {{0, colors.at(i)}};
        else content->sprite = tool.pictures[i];
        const Object& face = *content->object().find("Face");
        face.find("Paint")->setOn(content->applyColor);
        face.find("Paint")->get<Image>()->color = content->color();
        face.find("Rim")->setOn(content->applyColor);
        face.find("Picture")->get<Image>()->picture = content->sprite;
        face.find("Picture")->setOn(bool(content->sprite));
        face.find("Shadow")->setOn(tool.enableContentsShadow);
        content->get<Button>()->onClick.add(*this, [this, content] { SelectToolContent(content); });
        // Hidden until its tool is picked.
        content->object().setOn(false);
        tool.contents.push_back(content);
    }
}

// ---- Choices

void ToolBar::ToolClickEvent(Ref<DrawingAndColoring_Tool> tool) {
    // The old palette goes before the new one comes, so a click on the tool already in hand leaves
    // its palette showing.
    currentTool->DisableSelection();
    for (const auto& content : currentTool->contents) content->object().setOn(false);
    currentTool = tool;
    tool->EnableSelection();
    for (const auto& content : tool->contents) content->object().setOn(true);
    // holds() asks currentTool, so these two wait until it has changed.
    thicknessSizes->setOn(holds(ToolFeature::Line));
    zoomButtons->setOn(holds(ToolFeature::Hand));
    // A shorter palette falls back to its last item: index 7 with five items gives 4, and 4 is
    // then remembered for the next tool as well. A tool without items leaves the former item and
    // index as they were.
    if (!tool->contents.empty())
        SelectToolContent(tool->contents[std::min(size_t(DrawingAndColoring_Tool::selectedContentIndex),
                                                  tool->contents.size() - 1)]);
    changed();
}

void ToolBar::SelectToolContent(Ref<DrawingAndColoring_ToolContent> content) {
    // There is none before the first choice.
    if (currentToolContent) currentToolContent->DisableSelection();
    currentToolContent = content;
    content->EnableSelection();
    const auto& all = currentTool->contents;
    // Looked up in the current tool's palette, so the item has to be one of its own; the third
    // gives 2.
    DrawingAndColoring_Tool::selectedContentIndex = int(std::ranges::find(all, content) - all.begin());
    ChangeThicknessSizeColor();
    dip();
    changed();
}

void ToolBar::dip() const {
    // An item with a picture leaves the tools in the colour they last had.
    if (!currentToolContent->applyColor) return;
    for (const auto& tool : object().getAllBelow<DrawingAndColoring_Tool>())
        if (const Ref<Image> paint = tool->paint()) paint->color = currentToolContent->color();
}

void ToolBar::ThicknessSizeEvent(Ref<DrawingAndColoring_ThicknessSize> thickness) {
    if (!holds(ToolFeature::Line)) return;
    currentThickness = thickness;
    ChangeThicknessSizeColor();
}

// Run after a new item as well as a new thickness, since the buttons wear the item's colour. The
// chosen one is half transparent and marked.
void ToolBar::ChangeThicknessSizeColor() {
    for (const Ref<Image>& size : thicknessSizeImages) {
        const auto thickness = size->object().getAbove<DrawingAndColoring_ThicknessSize>();
        const bool isChosen = thickness == currentThickness;
        size->color = currentToolContent->color().withAlpha(isChosen ? 0.5f : 1);
        thickness->object().find("Chosen")->setOn(isChosen);
    }
}

}  // namespace physics_drawing::colouring_book
