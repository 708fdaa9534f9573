#pragma once
#include "engine/draw/animator.h"
#include "engine/draw/sprite.h"

namespace vision::moving_catch {

class DT_Manager;

// The same picture on both, each for another eye; chance says which.
void showToBothEyes(Sprite& left, Sprite& right, const Picture& picture);

// One fish. It swims straight on until it comes near the edge.
class DT_Movement : public Component {
public:
    static constexpr float margin = 1;  // along the edges of the view, where it turns

    bool IsCooldown = false;       // it is one of those to catch
    Ref<ClipPlayer> ItemAnimator;  // lets the two eyes' pictures drift apart and together
    Ref<Sprite> ImageLeft, ImageRight;
    float speed = 5;  // units a second

    void SetItem(int diff, const Picture& sp2, DT_Manager& manager);

    void started() override { turn(); }
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(IsCooldown, ItemAnimator, ImageLeft, ImageRight, speed)

private:
    void turn();

    Vec2 movementDirection{0};
    Ref<DT_Manager> _manager;
};

}  // namespace vision::moving_catch
