#pragma once
// The page on which one letter or word is traced: a press on a stroke's start picks it up, and the finger
// draws the ink along it.
#include "engine/ui/parts/motions.h"
#include "games/literacy/tracing_book/catalogue.h"
#include "games/literacy/tracing_book/rating.h"

namespace literacy::tracing_book {

class ETB_Pencil : public Component {
public:
    Color value;
    Ref<Object> crayon;

    void EnableSelection();
    void DisableSelection();
    void created() override;
    FIELDS(value, crayon)
};

class ETB_GameManager : public Component {
public:
    bool isRunning = true;
    Ref<ETB_Pencil> currentPencil;
    Ref<Text> shapeOrder, writeText;
    Ref<Image> shapePicture;
    Ref<stroke_font::Sheet> shapeParent;
    Ref<Image> hand;  // follows the finger
    Ref<HintHand> tracingHand;
    Ref<ETB_Timer> timer;
    Ref<ETB_WinDialog> winDialog;
    Ref<ETB_Dialog> passDialog;
    Ref<Object> NextButton;
    Ref<SoundSource> effectsAudioSource;
    Sound completedSFX, correctSFX, lockedSFX;

    Ref<ETB_CompoundShape> compoundShape;  // a single letter is a word of one
    Ref<ETB_Shape> shape;
    Ref<ETB_Path> path;  // the one that is held

    void CreateShape();
    void NextShape();
    void PreviousShape();
    void ResetShape();
    void Spell();
    void EnableGameManager() { isRunning = true; }
    void DisableGameManager() { isRunning = false; }

    void started() override;
    void frame() override;
    FIELDS(currentPencil, shapeOrder, writeText, shapePicture, shapeParent, hand, tracingHand, timer,
           winDialog, passDialog, NextButton, effectsAudioSource, completedSFX, correctSFX, lockedSFX,
           NextShape, PreviousShape, ResetShape, EnableGameManager, DisableGameManager)

private:
    Vec2 pointerOn(const ETB_Path& some) const;
    Ref<ETB_Path> startUnderPointer() const;
    void OnStartHitCollider(Ref<ETB_Path> hit);
    void ReleasePath();
    void letGo();
    void CheckPathComplete();
    void OnShapeComplete();
    void SaveShapeStatus();
    void StartAutoTracing(Ref<ETB_Shape> next, float hintAfter);
    void beginWriting();
    void play(const Sound& sound);

    Ref<ETB_ShapesManager> shapesManager;
    float targetQuarter = PathFill::firstQuarter;
    bool penDown = false;    // since a press on the paper
    bool midStroke = false;  // a path was completed with the pen down, and its stroke goes on
};

}  // namespace literacy::tracing_book
