#pragma once
#include "engine/draw/camera.h"
#include "engine/ui/image.h"

namespace action::restaurant {

// A guest on a page. Its camera, with the guest below it, is there only as long as the page is.
class GuestPicture : public CameraImage {
public:
    void enabled() override;
    void disabled() override;
    FIELDS_OF(CameraImage)
};

}  // namespace action::restaurant
