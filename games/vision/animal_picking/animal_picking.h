#pragma once
// One animal is shown in colour; the child taps all its silhouettes on a board that is dealt to both eyes.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::animal_picking {

class AnCityAnswer;

class AnCityManager : public SimultaneousVisionUI {
public:
    struct DropdownMessage {
        std::string Name;
        int GridCount = 3;  // columns
        int GridSize = 200;
        int GenerateCount = 9;
        RECORD(Name, GridCount, GridSize, GenerateCount)
    };
    struct Animals {
        std::vector<Picture> ColorAnimal;
        std::vector<Picture> WhiteAnimal;  // made from those, so that the outlines are the very same
        RECORD(ColorAnimal)
    };

    std::vector<DropdownMessage> Message;
    Animals Animal;
    Ref<::Dropdown> Dropdown;
    Ref<AnCityAnswer> Answer;
    Ref<Grid> GridLayoutGroup;
    Ref<Image> ImageRight, ImageHint;
    Ref<Object> hintWindow;
    int RightCount = 0;  // still to find

    void created() override;
    void GameStart() override;
    void playFrame() override;
    void ended(bool won) override;
    FIELDS_OF(SimultaneousVisionUI, Message, Animal, Dropdown, Answer, GridLayoutGroup, ImageRight, ImageHint,
              hintWindow)

private:
    void deal();
    void announce(const Picture& target);

    DropdownMessage _nowMessage;
    std::vector<Ref<AnCityAnswer>> Answers;
    Timer hintShown;
};

// A place on the board. It stays when its picture is found, so the others keep theirs.
class AnCityAnswer : public Component {
public:
    Ref<AnCityManager> Manager;
    Ref<Image> picture, farewell;  // the second one flies off when the first is found
    Sound ClipError, ClipChick;
    bool IsRight = false;

    void show(const Picture& animal, bool isRight);
    void Chick();
    FIELDS(Manager, picture, farewell, ClipError, ClipChick, Chick)
};

}  // namespace vision::animal_picking
