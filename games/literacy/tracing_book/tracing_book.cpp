/*
 * Runs the tracing page. CreateShape() builds the chosen entry, and StartAutoTracing() makes one
 * of its letters the current one and schedules the hint hand. From then on frame() drives
 * everything: a press near an open start picks up a path, the pointer's place sets its ink, and
 * CheckPathComplete() goes on to the next path, the next letter or the final dialogs. The members
 * path, midStroke and targetQuarter describe the piece under the pen and are cleared together by
 * ReleasePath().
 */
#include "games/literacy/tracing_book/tracing_book.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "games/literacy/tracing_book/album.h"
#include "games/literacy/tracing_book/navigation.h"

namespace literacy::tracing_book {
using namespace stroke_font;

namespace {
constexpr float startReach = 40;  // around a start point, in the font's units
// Seconds until the hint hand appears: the first is for a newly opened single letter, the last for
// a newly opened word, a reset and each further letter of a word.
constexpr float firstHintAfter = 0.2f, hintAfterRelease = 1, hintAfterRestart = 2;
constexpr float panelShare = 0.3f;  // of the paper, which the pass panel covers
constexpr float pencilOut = 26, pencilScale = 1.15f, pencilTime = 0.15f;
}  // namespace

// ---- ETB_Pencil

void ETB_Pencil::created() {
    crayon->get<Image>()->color = value;
    get<Button>()->onClick.add(*this, [this] { findOne<ETB_UIEvents>()->PencilClickEvent(*this); });
}

void ETB_Pencil::EnableSelection() {
    slideTo(*crayon, Axis::x, pencilOut, pencilTime).alone();
    scaleTo(*crayon, pencilScale, pencilTime).alone();
}

void ETB_Pencil::DisableSelection() {
    slideTo(*crayon, Axis::x, 0, pencilTime).alone();
    scaleTo(*crayon, 1, pencilTime).alone();
}

// ---- From shape to shape

void ETB_GameManager::started() {
    shapesManager = ETB_SingletonManager::ShapeReference;
    currentPencil->EnableSelection();
    CreateShape();
}

// IDs count from 1, so 0 or a number beyond the catalogue builds nothing.
void ETB_GameManager::CreateShape() {
    if (compoundShape) destroyNow(compoundShape->object());
    const int ID = ETB_TableShape::selectedShape;
    if (!shapesManager || ID < 1 || ID > shapesManager->count()) return;
    const auto& entry = shapesManager->withID(ID);

    shapeOrder->text = formatText("{}/{}", ID, shapesManager->count());
    shapePicture->object().setOn(!entry.picture.empty());
    if (!entry.picture.empty()) shapePicture->picture = findPicture(entry.picture);
    std::string label = shapesManager->shapeLabel;
    // Lowers ASCII capitals and leaves the other bytes alone, so a label in Chinese passes through
    // unchanged.
    for (char& sign : label)
        if (sign >= 'A' && sign <= 'Z') sign += 'a' - 'A';
    if (writeText) writeText->text = "请书写" + label + " '" + entry.gameTemplate + "'";

    compoundShape = addPart(entry.gameTemplate, shapeParent->object())->add<ETB_CompoundShape>();
    compoundShape->shapes = ETB_Shape::write(entry.gameTemplate, compoundShape->object());
    for (auto& letter : compoundShape->shapes) letter->tracingHand = tracingHand;
    // The first letter carries the sound of the whole word, because Spell() plays it from there.
    if (!entry.clip.empty()) compoundShape->shapes[0]->clip = findSound(entry.clip);
    shapeParent->open(entry.gameTemplate);

    isRunning = true;
    // Must come after the clip is set, since it also speaks the word.
    beginWriting();
    StartAutoTracing(compoundShape->shapes[0],
                     compoundShape->shapes.size() > 1 ? hintAfterRestart : firstHintAfter);
}

void ETB_GameManager::ResetShape() {
    if (!compoundShape) return;
    // The completed flags have to be cleared before StartAutoTracing() looks for the first open
    // path, or it would find none and leave the numbers off.
    for (auto& letter : compoundShape->shapes) {
        letter->completed = false;
        letter->cancelTimers();
        for (auto& one : letter->paths) one->Reset();
    }
    beginWriting();
    StartAutoTracing(compoundShape->shapes[0], hintAfterRestart);
}

void ETB_GameManager::beginWriting() {
    ReleasePath();
    tracingHand->hide();
    passDialog->Hide();
    winDialog->Hide();
    // After a finished word the button pulses in an endless loop, which would overwrite the scale
    // set next.
    endTweens(*NextButton);
    NextButton->setLocalScale(1);
    timer->Reset();
    Spell();
}

void ETB_GameManager::StartAutoTracing(Ref<ETB_Shape> next, float hintAfter) {
    shape = timer->progress->shape = next;
    // Switches off the numbers of the whole word first, so that the single start opened on the
    // next line stays open.
    for (auto& letter : compoundShape->shapes) letter->ShowPathNumbers(-1);
    shape->ShowPathNumbers(shape->GetCurrentPathIndex());
    shape->after(hintAfter, "EnableTracingHand");
    // A letter's origin is at its left edge: at x = 100 with a width of 60, the sheet is shown
    // around 130.
    shapeParent->showAround(shape->object().localPosition().x + shape->width / 2);
}

void ETB_GameManager::NextShape() {
    // A reference to the shared selection, so counting it up here is what CreateShape() reads. The
    // last ID is handled before the lock is asked about, as no entry follows it.
    int& ID = ETB_TableShape::selectedShape;
    if (!shapesManager) return;
    if (ID == shapesManager->count()) return findOne<ETB_UIEvents>()->LoadMainScene();
    if (ETB_DataManager(*shapesManager).IsShapeLocked(ID + 1)) return play(lockedSFX);
    ID++;
    CreateShape();
}

void ETB_GameManager::PreviousShape() {
    int& ID = ETB_TableShape::selectedShape;
    if (ID <= 1) return play(lockedSFX);
    ID--;
    CreateShape();
}

void ETB_GameManager::Spell() {
    if (compoundShape) compoundShape->shapes[0]->Spell();
}

void ETB_GameManager::play(const Sound& sound) {
    if (effectsAudioSource) effectsAudioSource->playOnce(sound);
}

// ---- Tracing

void ETB_GameManager::frame() {
    // A completed shape takes no more presses or releases, which is why OnShapeComplete() lifts
    // the pen itself.
    if (shape && !shape->completed) {
        if (shapeParent->pressed()) {
            penDown = true;
            shape->cancelTimers();
            shape->DisableTracingHand();
            OnStartHitCollider(startUnderPointer());
        } else if (penDown && !input.pointer.held) {
            letGo();
        } else if (midStroke) {
            // The pen is down already, so the next piece's start is looked for in each frame until
            // the finger comes near enough.
            OnStartHitCollider(startUnderPointer());
        }
    }
    if (isRunning && path) {
        const std::optional<float> amount = path->fill.amountAt(pointerOn(*path), targetQuarter);
        // Without an amount the ink falls to nothing, but the path stays held and fills again once
        // the finger is back on its way.
        path->fillAmount = amount.value_or(0);
        if (amount) CheckPathComplete();
    }

    shapeParent->still = penDown;
    hand->object().setOn(penDown);
    hand->object().setPosition(worldPoint(*hand->object().parent(), input.pointer.position));
    hand->color = currentPencil->value;
}

Vec2 ETB_GameManager::pointerOn(const ETB_Path& some) const {
    return localPoint(some.object(), input.pointer.position);
}

// Picks the nearest open start that is less than startReach away, or none. With starts at 30 and
// 12 units the second wins; at equal distance the earlier one stays.
Ref<ETB_Path> ETB_GameManager::startUnderPointer() const {
    Ref<ETB_Path> nearest;
    float reach = startReach;
    for (auto& letter : compoundShape->shapes)
        for (auto& one : letter->paths) {
            if (!one->startOpen || one->completed) continue;
            const float distance = glm::distance(pointerOn(*one), one->piece.at(0));
            if (distance < reach) nearest = one, reach = distance;
        }
    return nearest;
}

void ETB_GameManager::OnStartHitCollider(Ref<ETB_Path> hit) {
    if (!hit || !shape->IsCurrentPath(hit)) return;
    ReleasePath();
    path = hit;
    // The path may still be draining from the last try, and that routine would work against the
    // finger.
    path->stopRoutines();
    path->color = currentPencil->value;
    // In free order the finger may start in another letter, which then becomes the current one.
    if (!path->shape->enablePriorityOrder) shape = path->shape;
    shape->cancelTimers();
}

void ETB_GameManager::ReleasePath() {
    path = {};
    midStroke = false;
    // The limit belongs to the path that was held; a new ring has to begin at its first quarter
    // again.
    targetQuarter = PathFill::firstQuarter;
}

void ETB_GameManager::letGo() {
    penDown = false;
    shape->DisableTracingHand();  // the sheet may slide on now
    shape->cancelTimers();
    shape->after(hintAfterRelease, "EnableTracingHand");
    // Drains the unfinished path, and must come before ReleasePath() forgets it. A completed path
    // was released earlier and keeps its ink.
    if (path) path->Reset();
    ReleasePath();
}

void ETB_GameManager::CheckPathComplete() {
    if (path->fillAmount < path->fill.completeOffset) return;
    path->completed = true;
    path->AutoFill();
    path->SetNumbersVisibility(false);
    ReleasePath();

    // Set before OnShapeComplete(), which looks for the word's first letter without this flag.
    shape->completed = shape->GetCurrentPathIndex() < 0;
    if (shape->completed) OnShapeComplete();
    else play(correctSFX);
    // Within a word, shape is by now the next letter and the code below goes on with that one.
    // After the last letter it is still the finished one, whose next index would be -1.
    if (shape->completed) return;

    const int next = shape->GetCurrentPathIndex();
    shape->ShowPathNumbers(next);
    // A path is done a little before its end, so the finger may still be on its way to the next one.
    midStroke = shape->paths[next]->goesOn;
    // The finger may already be at the next start. Picking it up clears midStroke, so this has to
    // follow the line that sets it.
    OnStartHitCollider(startUnderPointer());
}

void ETB_GameManager::OnShapeComplete() {
    if (!compoundShape->IsCompleted()) {
        StartAutoTracing(compoundShape->shapes[compoundShape->GetCurrentShapeIndex()], hintAfterRestart);
        return play(correctSFX);
    }
    SaveShapeStatus();
    // letGo() isn't reached for a completed shape, so without this the drawn hand would stay on
    // the page.
    penDown = false;
    shapeParent->showWhole(panelShare);
    for (size_t i = 0; i < compoundShape->shapes.size(); i++)
        punch(compoundShape->shapes[i]->object(), {0, 24, 0}, 0.6f, 3).delay(0.3f + 0.08f * float(i));
    timer->Stop();
    passDialog->Show();
    winDialog->Show();
    scaleTo(*NextButton, 1.15f, 0.45f).ease(Ease::InOutSine).loop(-1, true);
    play(completedSFX);
}

void ETB_GameManager::SaveShapeStatus() {
    const int ID = ETB_TableShape::selectedShape;
    const ETB_DataManager data(*shapesManager);
    // The stars of this round replace the stored ones, even if they are fewer.
    data.SaveShapeStars(ID, timer->progress->starsNumber);
    if (ID < shapesManager->count()) data.SaveShapeLockedStatus(ID + 1, false);
    for (int letter = 0; letter < int(compoundShape->shapes.size()); letter++) {
        // Letters count from 0 but paths from 1: the first path of the first letter is stored
        // under 0, 1, 2, its second under 0, 2, 3.
        const auto& paths = compoundShape->shapes[letter]->paths;
        for (int i = 0; i < int(paths.size()); i++)
            data.SaveShapePathColor({ID, letter, i + 1, i + 2}, paths[i]->color);
    }
}

}  // namespace literacy::tracing_book
