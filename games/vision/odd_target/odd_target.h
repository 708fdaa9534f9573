#pragma once
// Five stick puppets rise behind a stage: two pairs, and the one that is to be tapped.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/vision/silhouettes/silhouettes.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::odd_target {

class CDQTargetItem : public Component {
public:
    Ref<::Image> Image;
    bool IsTarget = false;

    void SetSprite(const Picture& sprite, bool isTarget, std::function<void(bool)> callback);
    void OnClick();
    FIELDS(Image, OnClick)

private:
    std::function<void(bool)> _callback;
};

class CDQGameManager : public SimultaneousVisionUI {
public:
    Ref<Object> Targets;
    std::vector<Ref<CDQTargetItem>> TargetItems;
    Data<PictureSets> TargetSprites;
    Ref<Text> AddScoreText;
    Sound AddScoreClip, FailClip;

    void GameStart() override;
    FIELDS_OF(SimultaneousVisionUI, Targets, TargetItems, TargetSprites, AddScoreText, AddScoreClip, FailClip)

private:
    void ShowTargets();
    void InitTargets();
    void AddScore(bool isAdd);
    Routine dropTargets();
    Routine showChange(int points);

    std::vector<Ref<CDQTargetItem>> _suffledTargetItems;
    bool _isClicked = false;  // this turn's tap is taken
};

// One of two strips of land that follow each other across the stage.
class CDQGroundMove : public Component {
public:
    float _moveSpeed = 1;

    void frame() override;
    FIELDS(_moveSpeed)
};

}  // namespace vision::odd_target
