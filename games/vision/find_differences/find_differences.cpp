/*
 * Shows pairs of pictures that differ in a few spots and lets the child tap these against the
 * clock. The manager copies an item for each pair; the item builds both pictures and their marks,
 * counts the finds and calls NetLevel after the last, which destroys it and shows the next. Timer
 * is shared: frame runs it down, wrong taps shorten it and finished pairs extend it.
 */
#include "games/vision/find_differences/find_differences.h"

#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"

namespace vision::find_differences {

namespace {
constexpr float pairBonus = 7.5f, wrongTapCost = 1;  // seconds
constexpr float wrongMarkTime = 0.5f;
}  // namespace

// ---- One pair

void FindingFaultItem::show(const PicturePair& pair, const Picture& backdrop) {
    const std::array<Color, 2> colors = eyeColorPair();
    for (int side = 0; side < 2; side++) {
        Image& picture = *(side ? Image2 : Image1);
        picture.picture = backdrop;
        picture.color = colors[side];
        for (const Figure& one : pair.versions[side]) {
            // The copy is made below its picture, so the figure's position counts from there.
            Ref<Image> made = copy(figure, Ref<Object>(picture.object()));
            made->picture = one.picture;
            made->flipX = one.flipX;
            made->flipY = one.flipY;
            made->object().rectangle()->setSize(Vec2(one.size));
            made->object().rectangle()->setAnchoredPosition(one.at);
        }
    }
    for (Bounds2D area : pair.spots) addSpot(area);
}

void FindingFaultItem::addSpot(Bounds2D area) {
    Ref<Object> made = copy(spot, object());
    for (int side = 0; side < 2; side++) {
        // The template needs two children, the first for Image1 and the second for Image2.
        Object& mark = made->child(side);
        const Image& picture = *(side ? Image2 : Image1);
        mark.rectangle()->setSize(area.size());
        // The mark is no child of the picture, so the picture's own position is added: a picture
        // at x 400 and an area centred at -50 put the mark at 350.
        mark.rectangle()->setAnchoredPosition(picture.object().rectangle()->anchoredPosition() +
                                              area.center());
        mark.get<Image>()->picture = Ture;
        // Both marks hand over the same object, so a tap on either picture finds the difference in
        // both.
        mark.get<Button>()->onClick.add(*this, [this, made] { ChooseTrue(*made); });
    }
}

void FindingFaultItem::ChooseTrue(Object& found) {
    if (!Manager->running()) return;
    playOnce(pick(Manager->WinSound));
    for (auto& mark : found.children()) {
        mark->get<ClipPlayer>()->setOn(true);
        mark->get<Image>()->color = Color::white;
        // Without this a second tap on the same difference would count again and finish the pair
        // too early.
        mark->get<Button>()->usable = false;
    }
    // The count rises before it is subtracted, so the first of 5 finds shows 4.
    Manager->TextFalse->text = toText(Index - ++id);
    // This destroys the item, so nothing may follow that still needs it.
    if (id >= Index) Manager->NetLevel();
}

void FindingFaultItem::ChooseFalse() {
    if (!Manager->running()) return;
    // Timer may fall below zero here; the end is left to the next frame.
    Manager->Timer -= wrongTapCost;
    Manager->FalseAnim();
}

// ---- The game

void FindingFaultManager::begin(int) {
    LevelTemplates = shuffled(subjectsOf(*subjects));
    showScore(CurIevle);
    showPair();
}

void FindingFaultManager::showPair() {
    const Subject& subject = LevelTemplates[CurIevle];
    Go = copy(pairTemplate, board);
    Go->show(makePair(subject, CurIevle), findPicture(subject.setting->backdrop));
    TextFalse->text = toText(Go->Index);
}

void FindingFaultManager::NetLevel() {
    Timer += pairBonus;
    destroy(Go->object());
    showScore(++CurIevle);
    reportScore(CurIevle);
    // The check must come before showPair, which uses CurIevle as an index: after the last of 12
    // subjects it is 12, one past the end.
    if (CurIevle == std::ssize(LevelTemplates)) return end(CurIevle);
    playOnce(pairSound);
    bonusSign->play("");
    showPair();
}

void FindingFaultManager::FalseAnim() {
    playOnce(pick(LoseSound));
    // There is one mark for all wrong taps. Another tap within its half second is heard and costs
    // time but does not move it.
    if (IDOScale) return;
    IDOScale = true;
    False->setLocalPosition(deep(localPoint(*False->parent(), input.pointer.position)));
    scaleTo(*False, 1, wrongMarkTime).ease(Ease::OutQuad).then(*this, [this] {
        // Scale 0 hides the mark and is also where the next growth starts.
        False->setLocalScale(0);
        IDOScale = false;
    });
}

void FindingFaultManager::frame() {
    if (!running()) return;
    Timer -= frameTime();
    // Rounding up shows 0.2 as 1, so 0 appears only when the time is used up. A wrong tap may
    // leave -1.3, which must not read -1.
    shell().time->text = toText(std::max(int(std::ceil(Timer)), 0));
    if (Timer <= 0) end(CurIevle);
}

}  // namespace vision::find_differences
