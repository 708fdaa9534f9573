#pragma once
// What is chosen before a match: its length, and how either side stands and looks.
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace action::flick_soccer {

class FSK_Canvas : public Component {
public:
    std::vector<std::string> availableFormations, availableTimes;
    std::vector<Picture> availableFormationsSkin;
    Ref<Text> Text_ConfigTime, Text_ZhenBian1, Text_ZhenBian2, Text_RenZhenBian2;
    Ref<Image> Image_SkinBian1, Image_SkinBian2;
    Ref<Object> Image_ZhenBian1, Image_ZhenBian2;  // five dots each

    void But_DanrenGame() { setMode(0); }
    void But_SuarenGame() { setMode(1); }
    void But_AvailableTimes(bool next);
    void But_AvailableFormations1(bool next);
    void But_AvailableFormations2(bool next);
    void ChooseSkin1(bool next);
    void ChooseSkin2(bool next);

    void started() override { show(); }
    FIELDS(availableFormations, availableTimes, availableFormationsSkin, Text_ConfigTime, Text_ZhenBian1,
           Text_ZhenBian2, Text_RenZhenBian2, Image_SkinBian1, Image_SkinBian2, Image_ZhenBian1,
           Image_ZhenBian2, But_DanrenGame, But_SuarenGame, But_AvailableTimes, But_AvailableFormations1,
           But_AvailableFormations2, ChooseSkin1, ChooseSkin2)

private:
    void setMode(int mode);
    void step(const char* key, size_t count, bool next);
    void show();
};

}  // namespace action::flick_soccer
