#include "engine/ui/image.h"

#include "engine/draw/camera.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(Image)
FIELDS_HERE(CameraImage)

void Image::setNativeSize() {
    if (picture) object().rectangle()->setSize(nativeSize());
}

float Image::overhang() const {
    Vec4 margin = picture.margin();
    return std::max({margin.x, margin.y, margin.z, margin.w}) * std::max(cornerScale, 1.0f);
}

void Image::draw(Painter& painter, Bounds2D area) {
    if (color.a <= 0) return;
    if ((keepAspect || cover) && picture) {
        Vec2 size = picture.size(), fits = area.size() / size;
        area = Bounds2D::around(area.center(),
                                size * (cover ? std::max(fits.x, fits.y) : std::min(fits.x, fits.y)));
    }
    PictureLook look{color, flash, flipX, flipY};
    if (kind == Kind::filled) {
        painter.filled(picture, area, {fill, std::clamp(amount, 0.0f, 1.0f), fromEnd, startAngle, clockwise},
                       look);
    } else if (kind == Kind::tiled) {
        Ref<Canvas> canvas = canvasOf(object());
        painter.tiled(picture, area, look, (canvas ? canvas->pixelsPerUnit : pixelsPerUnit) / pixelsPerUnit);
    } else if (part != Vec4(0, 0, 1, 1)) {
        painter.region(picture, area, {{part.x, part.y}, {part.x + part.z, part.y + part.w}}, look);
    } else if (picture && picture.border() != Vec4(0)) {
        painter.sliced(picture, area, look, cornerScale);
    } else {
        painter.picture(picture, area, look);
    }
}

void CameraImage::draw(Painter& painter, Bounds2D area) {
    if (camera) painter.picture(camera->picture(), area, {color});
}
