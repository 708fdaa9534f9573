/*
 * Fills the trunk with pieces for each category and keeps the doll dressed as the categories'
 * SelectionList says. Taps, the die and the broom change that list, VisualizeAllContentStatus()
 * carries it over to items and images, and dressed() then hides what is covered and makes the doll
 * bounce. The order matters, because putting a picture on an image also switches the image on
 * again.
 */
#include "games/physics_drawing/dress_up/dress_up.h"

#include "engine/base/random.h"
#include "engine/world/tween.h"
#include "games/kit/holds.h"

namespace physics_drawing::dress_up {
namespace {
constexpr float besideTrunk = 0.695f, inTheMiddle = 0.5f;  // places of the doll, across the screen
constexpr float stageSpeed = 6;
}  // namespace

void ShiningNotesManager::begin(int) {
    ButtonGameStart();
    skin->GameStart();
}

void ShiningNotesManager::ButtonGameStart() {
    for (DressUpCategory& category : CategoriesTab) {
        // The listener keeps a reference to the category, as the items' IsSelectedAction does, so
        // CategoriesTab must not grow or be reordered from here on.
        category.TargetTabBtn->onChange.add(*this, [&](bool on) {
            if (on) TabSelect(category);
        });
        category.TargetImage->color = category.SelectionColor;
        InitializeTabContent(category);
    }
    if (!CategoriesTab.empty()) TabSelect(CategoriesTab.front());
}

// ---- The trunk

void ShiningNotesManager::InitializeTabContent(DressUpCategory& category) {
    const Ref<Object>& itemTemplate =
        category.CustomItemTemplate ? category.CustomItemTemplate : ContentItems;
    for (size_t i = 0; i < category.SpriteList.size(); i++) {
        const auto item = copy(itemTemplate, ContentContainer)->get<ShiningNotesContentItem>();
        item->ContentIndex = int(i);
        item->TargetPivotImg = category.TargetImage;
        item->ContentSprite = category.SpriteList[i];
        item->NoneSprite = category.CustomNoneSprite ? category.CustomNoneSprite : NoneSprite;
        item->IsMultipleSelected = category.MultiSelectCount > 1;
        item->IsColorWheel = category.isColorWheel;
        item->PresetColors = category.PresetColors;
        item->ColorPickerObj = ColorPickerObj;
        item->IsSelectedAction = [&](int index, bool selected) { select(category, index, selected); };
        // Initialize() reads the fields set above, so it comes last. A piece without an icon of
        // its own shows its full picture.
        item->Initialize(i < category.SpriteIconList.size() ? category.SpriteIconList[i]
                                                            : category.SpriteList[i]);
        category.ContentItems.push_back(item);
    }
    // Puts on whatever SelectionList already holds at the start.
    VisualizeAllContentStatus(category);
}

void ShiningNotesManager::TabSelect(DressUpCategory& category) {
    for (const auto& item : ContentContainer->children()) item->setOn(false);
    for (const auto& item : category.ContentItems) item->object().setOn(true);
}

void ShiningNotesManager::VisualizeAllContentStatus(DressUpCategory& category) {
    // All come off before any goes on: items of a single-choice kind share one image, and a later
    // DeselectContent() would wipe the chosen picture. Putting them on in list order leaves the
    // latest on top.
    for (const auto& item : category.ContentItems) item->DeselectContent();
    for (const int index : category.SelectionList) category.ContentItems.at(size_t(index))->SelectContent();
}

void ShiningNotesManager::takeOff(DressUpCategory& category) {
    category.SelectionList.clear();
    VisualizeAllContentStatus(category);
}

void ShiningNotesManager::select(DressUpCategory& category, int contentIndex, bool selected) {
    std::vector<int>& worn = category.SelectionList;
    // A tap on a worn piece also arrives with selected true and falls through to the erase, which
    // makes the tap a toggle. With room for three, {0, 1, 2} and a tap on 3 become {1, 2, 3}.
    if (selected && !holds(worn, contentIndex)) {
        if (int(worn.size()) >= category.MultiSelectCount) worn.erase(worn.begin());
        worn.push_back(contentIndex);
    } else std::erase(worn, contentIndex);
    VisualizeAllContentStatus(category);
    dressed();
}

// ---- The buttons beside the doll

void ShiningNotesManager::ButtonRandomContent() {
    for (DressUpCategory& category : CategoriesTab) {
        if (!category.isRandom) continue;
        // Replaces the whole list, so one piece remains even in a kind that allows several.
        category.SelectionList = {randomInt(0, int(category.SpriteList.size()))};
        if (!category.PresetColors.empty()) category.TargetImage->color = pick(category.PresetColors);
        VisualizeAllContentStatus(category);
    }
    dressed();
}

void ShiningNotesManager::ButtonResetContent() {
    // Pieces come off, but the images keep their colours for whatever is put on next.
    for (DressUpCategory& category : CategoriesTab)
        if (category.isReset) takeOff(category);
    dressed();
}

void ShiningNotesManager::ToggleShow(bool toggle) {
    SetButtons->setOn(toggle);
    applause->setOn(!toggle);
    if (!toggle) playOnce(showSound);
}

void ShiningNotesManager::hideCovered() {
    const auto isWorn = [&](const Picture& picture) {
        // Compares pictures, not whether an image is switched on, so a garment counts as worn even
        // while it is itself hidden.
        return std::ranges::any_of(CategoriesTab, [&](const DressUpCategory& category) {
            return category.TargetImage->picture == picture;
        });
    };
    for (const DressUpCategory& category : CategoriesTab)
        if (!category.hiddenUnder.empty())
            category.TargetImage->object().setOn(category.TargetImage->picture &&
                                                 std::ranges::none_of(category.hiddenUnder, isWorn));
}

void ShiningNotesManager::dressed() {
    hideCovered();
    // Quick taps don't start another bounce while a tween is still running on the doll.
    if (!hasTweens(*doll)) punchScale(*doll, Vec3(0.03f, 0.05f, 0), 0.35f);
}

// Without all that lies about, the doll stands in the middle to be looked at.
void ShiningNotesManager::moveStage() {
    Rectangle& place = *stage->rectangle();
    const float goal = SetButtons->on() ? besideTrunk : inTheMiddle;
    // Goes a share of the remaining way, so it slows down near the goal: at 60 frames a second a
    // tenth, first from 0.695 to 0.6755. The limit of 1 keeps a long frame from overshooting.
    const float x = mix(place.anchorMin().x, goal, std::min(stageSpeed * frameTime(), 1.0f));
    place.setAnchors({x, 0.5f}, {x, 0.5f});
}

void ShiningNotesManager::frame() {
    if (!running()) return;
    moveStage();
}

}  // namespace physics_drawing::dress_up
