#pragma once
#include "engine/ui/text.h"

// A short message that comes and goes by itself, above everything else. The next one waits for its turn.
void showToast(const std::string& text);

class Toast : public Component {
public:
    Ref<Text> label;
    Ref<OpacityGroup> fade;
    float time = 2;

    void show(std::string text);
    void frame() override;
    FIELDS(label, fade, time, show)

private:
    std::vector<std::string> waiting;
    double since = -100;
};
