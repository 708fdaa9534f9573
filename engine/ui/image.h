#pragma once
#include "engine/ui/graphic.h"

class Camera;

// A picture, or a plain area of one colour. A picture with borders keeps its corners at any size.
class Image : public Graphic {
public:
    enum class Kind { plain, tiled, filled };

    Picture picture;
    Kind kind = Kind::plain;
    bool keepAspect = false;  // as large as fits into the rectangle
    bool cover = false;       // as small as covers it: backgrounds
    bool flipX = false, flipY = false;
    float flash = 0;        // 1: all white
    float cornerScale = 1;  // of a picture with borders
    Vec4 part{0, 0, 1, 1};  // x, y, width and height of what is shown of it; a height of −1 turns it over

    // For a filled one: how much of it is seen, and where it begins.
    float amount = 1;
    FillKind fill = FillKind::horizontal;
    bool fromEnd = false;   // from the right or the top
    float startAngle = 90;  // of a circle: counter-clockwise from the right
    bool clockwise = true;

    Vec2 nativeSize() const { return picture.size(); }
    void setNativeSize();

    void draw(Painter& painter, Bounds2D area) override;
    float overhang() const override;
    FIELDS_OF(Graphic, picture, kind, keepAspect, cover, flipX, flipY, flash, cornerScale, part, amount, fill,
              fromEnd, startAngle, clockwise, setNativeSize)
};
FIELDS_IN_SOURCE(Image)

// What a camera draws on a picture of its own: a turning model on a card.
class CameraImage : public Graphic {
public:
    Ref<Camera> camera;  // one with a pictureSize

    void draw(Painter& painter, Bounds2D area) override;
    FIELDS_OF(Graphic, camera)
};
FIELDS_IN_SOURCE(CameraImage)
