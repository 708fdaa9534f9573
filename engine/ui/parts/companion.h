#pragma once
#include "engine/ui/text.h"

// An animal at the edge of the screen that says few words in a bubble.
class Companion : public Component {
public:
    Ref<Object> bubble;
    Ref<Text> words;
    float time = 0;  // seconds until the bubble closes; 0: it stays

    void say(std::string text);
    void hush();
    void created() override;
    FIELDS(bubble, words, time, say, hush)
};
