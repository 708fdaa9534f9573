#pragma once
// The globe shows the upper half of one snowflake to one eye and the lower half of another to the other. The
// child drags both of them in.
#include "engine/ui/image.h"
#include "games/kit/draggable.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::snowflake_match {

class SFCenterItem;
class SFMoveItem;

class SFGameManager : public SimultaneousVisionUI {
public:
    Ref<SFCenterItem> CenterItem;
    std::vector<Picture> SnowSprites;  // in the order of the deal
    Sound ClipRight, ClipWin, ClipWrong;

    void created() override;
    void GameStart() override { InitGameItem(); }
    FIELDS_OF(SimultaneousVisionUI, CenterItem, SnowSprites, ClipRight, ClipWin, ClipWrong)

private:
    void InitGameItem();
    void entered(int place);
    void ScoreSet(int delta) { setScore(Score() + delta); }

    std::vector<Ref<SFMoveItem>> SFMoveItems;
};

class SFCenterItem : public Component {
public:
    Ref<Image> TopSprite, DownSprite;
    Ref<Object> globe;

    void show(const Picture& top, const Picture& down);
    void accept();
    void refuse();
    FIELDS(TopSprite, DownSprite, globe)
};

// A snowflake; beside a Draggable.
class SFMoveItem : public Component {
public:
    Ref<Image> Sprite;
    bool IsRange = false;  // it is one of the two wanted ones

    void show(const Picture& flake, bool wanted);
    FIELDS(Sprite)
};

}  // namespace vision::snowflake_match
