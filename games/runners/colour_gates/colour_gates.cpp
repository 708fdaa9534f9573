/*
 * Lays a path of pooled blocks and gates before a running piece and drops what it has passed,
 * while GateRun decides on speed, colours and gates. The count of all blocks laid, less the length
 * of their deque, is the number of the first one still there, and the same holds for gates; this
 * ties the objects to the run's numbers. layOut builds the scene for the start page and again for
 * play.
 */
#include "games/runners/colour_gates/colour_gates.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/draw/camera.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"

namespace runners::colour_gates {

namespace {
const std::string pieceKey = "RC_CurrentTemplate", colorKey = "RC_CurrentDColor";
constexpr float pathHeight = 25;
constexpr float playerHeight = pathHeight + (blockSize + 1) / 2;
constexpr int blocksToStay = 11;
constexpr float dropHeight = 6, dropTime = 0.3f;
const Vec3 cameraFrom(-13.56f, 22.03f, -13.6f);
constexpr float lowerAtStart = 3.1f, riseTime = 0.8f;  // so that the piece stands above the start button
constexpr int paintDrops = 16, foamFlecks = 7;
constexpr float tapSwell = 0.25f, tapTime = 0.3f, splatTime = 0.25f;
const Vec3 splat(1.5f, 0.25f, 1.5f);

Vec3 inWorld(Vec2 place, float height) { return {place.x, height, place.y}; }
}  // namespace

// Gives an empty Ref if no template has exactly this name.
Ref<Object> RaCa_UpdateController::GetTemplates(const std::string& name) const {
    for (const Ref<Object>& one : TemplateObj)
        if (one->name == name) return one;
    return {};
}

// ---- Start

void RaCa_UpdateController::started() {
    blocks = Pool(GetTemplates("Block"));
    gates = Pool(GetTemplates("Gate"));
    lowered = lowerAtStart;
    layOut(0);
}

void RaCa_UpdateController::StartGame(int index) {
    // Saved before play begins, because takePlayer reads the piece from there.
    LocalPrefs::SetInt(pieceKey, index);
    shell().play();
}

void RaCa_UpdateController::begin(int level) {
    begun = true;
    layOut(level);
    // This is one block more than blocksToStay, so the first block passed brings no new one, but
    // the second does.
    layBlock(true);
    round.add(change(*this, lowered, 0, shell().beganAtOnce() ? 0 : riseTime).ease(Ease::InOutQuad));
    showScore(0);
}

// The start page shows the path, too, with the colours and the piece of the last time.
void RaCa_UpdateController::layOut(int speedPreset) {
    // The run comes first, since layBlock asks it where the gates stand and paint takes its
    // colour.
    run = GateRun(speedPreset, LocalPrefs::GetInt(colorKey));
    blocks.giveAllBack();
    gates.giveAllBack();
    laid.clear();
    standing.clear();
    laidCount = gateCount = 0;
    while (laidCount < blocksToStay) layBlock(false);
    takePlayer();
    follow();
}

void RaCa_UpdateController::takePlayer() {
    if (player) destroy(player);
    const int last = int(TemplateObj.size()) - 2;  // two of them are no pieces
    // Six templates leave four pieces: a saved 9 becomes 4, and a saved 0 becomes 1.
    const int piece = std::clamp(LocalPrefs::GetInt(pieceKey, 1), 1, last);
    player = copy(GetTemplates("Player" + std::to_string(piece)), inWorld(placeAt(0), playerHeight));
    paint();
}

// ---- The path

void RaCa_UpdateController::layBlock(bool drops) {
    const int number = laidCount++;
    const Vec3 place = inWorld(placeAt(float(number) * blockSize), pathHeight);
    Ref<Object> block = blocks.take(place);
    block->getBelow<Model>()->own().picture = pick(BlockSp);
    laid.push_back(block);
    std::vector<Ref<Object>> fresh{block};

    // Gates come in the order of their blocks, so a look at the next one is enough, as long as no
    // block number is skipped.
    if (run.gate(gateCount).block == number) {
        const Quat turn = turnFromAngles({0, runsAlongX(number) ? 90.0f : 0.0f, 0});
        Ref<GateLook> gate = gates.take(place + Vec3(0, blockSize, 0), turn)->get<GateLook>();
        gate->paint(run.colorOf(run.gate(gateCount++)));
        standing.push_back(gate);
        fresh.push_back(gate->object());
    }
    // In this method drops is the parameter, not the particles of that name. The objects already
    // stand at their final height, which is read before the tween starts them 6 units above it.
    for (const Ref<Object>& one : fresh)
        if (const float height = one->position().y; drops)
            moveTo(*one, Axis::y, height, dropTime).from(height + dropHeight).ease(Ease::InQuad);
}

void RaCa_UpdateController::dropAway(Object& object) {
    // Copied now, because the object has sunk by the time the foam is placed.
    const Vec3 place = object.position();
    moveTo(object, Axis::y, place.y - dropHeight, dropTime)
        .ease(Ease::InQuad)
        .alone()
        .then(*this,
              [this, place] {
                  foam->object().setPosition({place.x, pathHeight - 0.5f, place.z});
                  foam->emit(foamFlecks);
              })
        .thenHide();
}

void RaCa_UpdateController::dropPassed() {
    // With 14 blocks laid and 11 kept, the first is number 3, and it goes once the score is 4.
    while (laidCount - int(laid.size()) < run.score()) {
        dropAway(*laid.front());
        laid.pop_front();
    }
    while (!standing.empty()) {
        const Gate& first = run.gate(gateCount - int(standing.size()));
        if (first.block >= run.score()) break;
        dropAway(standing.front()->object());
        standing.pop_front();
    }
    if (int(laid.size()) < blocksToStay) layBlock(true);
}

// ---- Play

void RaCa_UpdateController::frame() {
    // A tap counts before the step, so it can still open a gate that is reached in this frame.
    if (InputTool::TapDown()) tap();
    if (running()) {
        const GateRun::Met met = run.step(frameTime());
        player->setPosition(inWorld(placeAt(run.way()), playerHeight));
        if (run.score() != std::stoi(shell().score->text)) showScore(run.score());
        // This has to come before dropPassed, which may take the gate out of standing, where
        // passGate looks for it.
        if (met == GateRun::Met::openGate) passGate();
        if (met == GateRun::Met::closedGate) hitGate();
        dropPassed();
    }
    follow();
}

void RaCa_UpdateController::tap() {
    playOnce(SuccessSounds.at(1));
    // Until the first begin a tap makes its sound but leaves the colour of the start page alone.
    if (!begun) return;
    run.nextColor();
    paint();
}

void RaCa_UpdateController::paint() {
    player->getBelow<Model>()->own().color = run.color();
    punchScale(player->child(0), Vec3(tapSwell), tapTime, 4);
}

void RaCa_UpdateController::passGate() {
    playOnce(SuccessSounds.at(0));
    const int number = run.gatesBehind() - 1;
    // Turns the gate's number into its place in the deque: with 5 laid and 3 standing the first is
    // number 2, so gate 3 is at index 1.
    standing.at(size_t(number - (gateCount - int(standing.size()))))->pass(pick(DangbanSp));
    drops->object().setPosition(player->position());
    drops->setColor(run.color());
    drops->emit(paintDrops);
}

void RaCa_UpdateController::hitGate() {
    playOnce(pick(FailSounds));
    drops->object().setPosition(player->position());
    drops->setColor(run.color());
    drops->emit(paintDrops);
    scaleTo(player->child(0), splat, splatTime).ease(Ease::OutQuad).alone();
    end(run.score());
}

void RaCa_UpdateController::follow() {
    const Vec3 place = player->position();
    Object& camera = mainCamera()->object();
    // Lowering the camera along its own up vector shows the piece higher in the picture without
    // turning the view.
    camera.setPosition(place + cameraFrom - camera.up() * lowered);
    coast->reach({place.x, place.z});
}

}  // namespace runners::colour_gates
