#pragma once
#include "core/media/url_loaders.h"
#include "core/session/module_config.h"
#include "engine/ui/text.h"

namespace courses {

// One course of the catalogue, the teacher's plan or the theme courses, on shell/course-item.
class CourseCard : public Component {
public:
    ModuleConfig::Course config;
    Ref<LoadTextureUrl> Cover;
    Ref<Object> ImageTime, ButtonManager, TagManager;
    Ref<Text> TextTime, TextTitle;

    void ButtonGameTutorial();
    FIELDS(Cover, ImageTime, ButtonManager, TagManager, TextTime, TextTitle, ButtonGameTutorial)

protected:
    // Which child of its group stands for a number that the app doesn't know; -1: none.
    struct Otherwise {
        int button, grade;
    };
    void show(const ModuleConfig::Course& course, const std::string& coverName, Otherwise otherwise);
    void start(const std::string& gameResourceId);  // if it may
};

}  // namespace courses
