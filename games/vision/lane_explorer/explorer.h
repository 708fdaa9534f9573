#pragma once
#include "engine/draw/sprite.h"

namespace vision::lane_explorer {

class WobbletarnManager;

class WobbletarnPlayer : public Component {
public:
    Ref<WobbletarnManager> Manager;
    Ref<Object> Attack;  // the template of a shot, which flies by itself
    Ref<Sprite> look;

    void UpArrow() { goTo(_index - 1); }
    void DownArrow() { goTo(_index + 1); }
    void AttackItyem();

    void started() override;
    void frame() override;
    FIELDS(Manager, Attack, look, UpArrow, DownArrow, AttackItyem)

private:
    void goTo(int lane);

    int _index = 2;  // of his lane
};

}  // namespace vision::lane_explorer
