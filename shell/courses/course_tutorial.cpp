#include "shell/courses/course_tutorial.h"

#include "core/media/media_caches.h"
#include "shell/panels.h"

namespace courses {

void CourseTutorial::created() {
    videoTab->onChange.add(*this, [this](bool on) {
        if (on) ButVideo();
    });
    pictureTab->onChange.add(*this, [this](bool on) {
        if (on) ButImage();
    });
}

void CourseTutorial::OpenPanel(Medium newVideo, Medium newPicture) {
    if (picture.url != newPicture.url) TextureDataManager::GetInstance().ClearTexture(picture.url);
    video = std::move(newVideo);
    picture = std::move(newPicture);
    openPanel(object());
    ButVideo();
}

void CourseTutorial::ButVideo() {
    turnTo(true);
    videoLoader->VideoPlayer->stop();  // without an address, the last course's video must not go on
    videoLoader->VideoPlayer->clearPicture();
    videoLoader->VideoLoading(video.name, video.url);
}

void CourseTutorial::ButImage() {
    turnTo(false);
    pictureLoader->SuccessObj->object().setOn(false);
    pictureLoader->LoadImage(picture.name, picture.url);
}

void CourseTutorial::turnTo(bool isVideo) {
    (isVideo ? videoTab : pictureTab)->setSilently(true);
    videoLoader->object().setOn(isVideo);
    pictureLoader->object().setOn(!isVideo);
}

void CourseTutorial::ClosePanel() { closePanel(object()); }

}  // namespace courses
