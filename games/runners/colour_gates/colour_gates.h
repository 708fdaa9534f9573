#pragma once
// Colour gates: a drop of paint runs over white blocks in the sea. Each tap gives it another colour, and only
// the gate of its colour lets it through.
#include <deque>

#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/world/pool.h"
#include "games/kit/kit_game.h"
#include "games/runners/colour_gates/coast.h"
#include "games/runners/colour_gates/gate.h"
#include "games/runners/colour_gates/run.h"

namespace runners::colour_gates {

class RaCa_UpdateController : public KitGame {
public:
    std::vector<Ref<Object>> TemplateObj;     // "Block", "Gate" and "Player1" to "Player4"
    std::vector<Picture> BlockSp, DangbanSp;  // for blocks, and for gates that were passed
    std::vector<Sound> SuccessSounds;         // for a gate, and for each tap
    std::vector<Sound> FailSounds;
    Ref<Coast> coast;
    Ref<Particles> drops, foam;

    void StartGame(int index);  // the button of a piece
    Ref<Object> GetTemplates(const std::string& name) const;

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, TemplateObj, BlockSp, DangbanSp, SuccessSounds, FailSounds, coast, drops, foam,
              StartGame)

    GateRun run{0, 0};  // to read

private:
    void layOut(int speedPreset);
    void layBlock(bool drops);
    void takePlayer();
    void tap();
    void paint();
    void dropPassed();
    void dropAway(Object& object);
    void passGate();
    void hitGate();
    void follow();

    Pool blocks, gates;
    std::deque<Ref<Object>> laid;  // blocks that aren't passed
    int laidCount = 0;
    std::deque<Ref<GateLook>> standing;  // gates that aren't left behind
    int gateCount = 0;
    Ref<Object> player;
    bool begun = false;
    float lowered = 0;  // of the camera
};

}  // namespace runners::colour_gates
