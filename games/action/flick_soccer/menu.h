#pragma once
// What is chosen before a match: its length, and how either side stands and looks.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace action::flick_soccer {

constexpr const char *modeKey = "FSK_GameMode", *timeKey = "FSK_intAvailableTimes";
constexpr const char *formationKeys[] = {"FSK_intAvailableFormations1", "FSK_intAvailableFormations2"},
                     *skinKeys[] = {"FSK_SkinConfig1", "FSK_SkinConfig2"};
// One of so many, the first one if none is stored.
size_t chosen(const char* key, size_t count);

class FSK_Canvas : public Component {
public:
    std::vector<std::string> availableFormations, availableTimes;
    std::vector<Picture> availableFormationsSkin;
    Ref<Text> Text_ConfigTime, Text_ZhenBian1, Text_ZhenBian2, Text_RenZhenBian2;
    Ref<Image> Image_SkinBian1, Image_SkinBian2;
    Ref<Object> Image_ZhenBian1, Image_ZhenBian2;  // five dots each

    Sound MenuTap;

    void But_AvailableTimes(bool next);
    void But_AvailableFormations1(bool next);
    void But_AvailableFormations2(bool next);
    void ChooseSkin1(bool next);
    void ChooseSkin2(bool next);

    void started() override { show(); }
    FIELDS(availableFormations, availableTimes, availableFormationsSkin, Text_ConfigTime, Text_ZhenBian1,
           Text_ZhenBian2, Text_RenZhenBian2, Image_SkinBian1, Image_SkinBian2, Image_ZhenBian1,
           Image_ZhenBian2, MenuTap, But_AvailableTimes, But_AvailableFormations1, But_AvailableFormations2,
           ChooseSkin1, ChooseSkin2)

private:
    void step(const char* key, size_t count, bool next);
    void show();
};

}  // namespace action::flick_soccer
