#pragma once
#include "engine/ui/image.h"
#include "games/kit/whole_view.h"
#include "games/shooting/tank_battle/bases.h"

namespace shooting::tank_battle {

// Explains the first stage: the battle stands still, the camera goes to what is meant, and a voice says it.
class BTB_TutorialController : public Component {
public:
    Ref<WholeView> cameraMotion;
    Ref<BTB_TankPlayer> player;
    Ref<Object> UITutorial;  // the text on its panel
    Ref<Text> textGuide;
    Ref<Image> sign;             // beside the text, for those who can't read
    std::vector<Picture> signs;  // in the order of the texts, as the voices are
    Ref<Object> hud;             // hidden meanwhile
    std::vector<Sound> voices;

    void begin(bool again);  // with a stage that has it; again: all that is said first is known
    void end();              // at once, at the end of a stage

    void created() override;
    FIELDS(cameraMotion, player, UITutorial, textGuide, sign, signs, hud, voices)

private:
    Routine opening();
    Routine messages();
    Routine zoom(Vec2 place);
    void say(int text);
    void goOn();

    struct Message {
        int text;
        Ref<Object> target;  // none: the enemy base
    };
    std::vector<Message> waiting;  // one at a time
    bool showItemsCar = false, active = false;
};

}  // namespace shooting::tank_battle
