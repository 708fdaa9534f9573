#pragma once
// What levels are built of. Each thing knows its place, turn and size, and can be resized and turned by its
// edges while a level is built.
#include "engine/draw/world_text.h"
#include "engine/physics/collider.h"

namespace physics_drawing::help_shower {

// The size that a thing starts with, and whether it stays as high as it is wide.
class HelpShowerEditObjData : public Component {
public:
    enum class SizeTransform { Asymmetrical, Symmetrical };

    Vec3 DefaultScale{1};
    SizeTransform sizeTransform = SizeTransform::Asymmetrical;
    FIELDS(DefaultScale, sizeTransform)
};

class HelpShowerPrimitives : public Component {
public:
    Vec3 OriginalPos{0}, OriginalRotation{0}, OriginalScale{1};
    float minScale = 1;

    void SetOriginalPos(Vec3 place);
    void CopyDeserialization(Vec3 place, Vec3 scale, Vec3 angles);
    virtual void SetTransform();  // shows what is stored
    virtual void Sleep();         // it stands still for good

    // Wider or higher by so much, while the opposite edge stays where it is.
    void DragLeft(float by) { resize(0, -1, by); }
    void DragRight(float by) { resize(0, 1, by); }
    void DragUp(float by) { resize(1, 1, by); }
    void DragDown(float by) { resize(1, -1, by); }
    // Turned by a point of the screen that is dragged around it.
    void StartRotate(Vec2 point);
    void OnRotate(Vec2 point);

    void created() override;
    FIELDS(OriginalPos, OriginalRotation, OriginalScale, minScale)

protected:
    bool isSleep = false;

private:
    void resize(int axis, float edge, float by);
    Vec2 towards(Vec2 point) const;

    float startAngle = 0;
    Vec2 startVector{0};
};

// A board that tips over its hinge.
class HelpShowerTeeterboard : public HelpShowerPrimitives {
public:
    enum class Achor { Left, Mid, Right };
    Achor achor = Achor::Mid;

    void SetAchor(Achor place);
    void SetTransform() override;
    FIELDS_OF(HelpShowerPrimitives, achor)
};

class HelpShowerHintObj : public HelpShowerPrimitives {
public:
    Ref<WorldText> textMesh;

    void SetTransform() override;
    void Sleep() override;
    FIELDS_OF(HelpShowerPrimitives, textMesh)
};

}  // namespace physics_drawing::help_shower
