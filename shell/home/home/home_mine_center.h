#pragma once
#include "core/media/url_loaders.h"
#include "engine/ui/text.h"

namespace home::home {

// The personal centre: who is logged in, and how they train.
class HomeMineCenter : public Component {
public:
    Ref<LoadTextureUrl> HeadIcon;
    Ref<Text> TextName, TextModel;

    void OpenPanel();
    FIELDS(HeadIcon, TextName, TextModel, OpenPanel)
};

}  // namespace home::home
