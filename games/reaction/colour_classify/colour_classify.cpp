#include "games/reaction/colour_classify/colour_classify.h"

#include "core/tools/input_tool.h"
#include "games/kit/game_shell.h"
#include "games/kit/played_with.h"
#include "games/kit/pops.h"

namespace reaction::colour_classify {

namespace {
constexpr float waitBeforeRelease = 0.25f, gravity = 10;
constexpr float aboveBranch = 0.75f;  // where they bounce off
constexpr float tumbleTime = 0.7f;
constexpr float flippingTime = 0.1f, decayTime = 0.5f;
constexpr float autoPlayAfter = 0.7f;  // falling
constexpr float armAngles[] = {135, 45};
}  // namespace

// ---- A door

void Classify_Gate::addColor(Picture owlet) {
    if (colorsCount >= ColorsIndicators.size()) return;
    Sprite& sign = *ColorsIndicators[colorsCount++];
    sign.picture = owlet;
    sign.object().setOn(true);
    growIn(sign.object(), 0.2f, 0.4f);
}

void Classify_Gate::showEffect(Color color) {
    gradient->color = color.withAlpha(0);
    change(*gradient, gradient->color, color, 0.1f).alone();
    change(*gradient, gradient->color, color.withAlpha(0), 0.35f).delay(0.1f);
    particles->setColor(color);
    particles->emit(16);
    punchScale(object(), Vec3(0.08f), 0.3f, 4);
}

// ---- A game

void Classify_ColorsGameplayManager::created() { arm->setLocalAngles({0, 0, armAngles[opened]}); }

void Classify_ColorsGameplayManager::begin(int) {
    notYet = itemsTemplates;
    showScore(0);
    showLives();
    if (!inHeadset()) {
        growIn(*livesBar.front()->parent(), 0, 0.5f);
        growIn(shell().score->object(), 0, 0.4f);
    }
    moveTo(*view, Axis::y, 0, 0.5f).ease(Ease::OutQuad);
}

void Classify_ColorsGameplayManager::frame() {
    if (!running()) return;
    const float seconds = frameTime();
    if (InputTool::TapDown()) ToggleGate();
    if (!waitsForFlip) generate(seconds);
    for (size_t i = 0; i < owlets.size() && running();) {
        if (moves(owlets[i], seconds)) i++;
        else owlets.erase(owlets.begin() + std::ptrdiff_t(i));
    }
}

// ---- Who comes next

bool Classify_ColorsGameplayManager::shouldIntroduce() const {
    return introduced.size() < levelsThresholds.size() && !notYet.empty() &&
           generated >= levelsThresholds[introduced.size()];
}

float Classify_ColorsGameplayManager::timeBetweenItems() const {
    const float part = std::clamp(float(points) / float(maxDifficultyScore), 0.0f, 1.0f);
    return 1 / std::lerp(initialGenerationRate, maximumGenerationRate, part);
}

void Classify_ColorsGameplayManager::generate(float seconds) {
    if ((delay -= seconds) > 0) return;
    if (shouldIntroduce()) {
        if (owlets.empty()) AddNewItemType();  // the last one is at home
        return;
    }
    Owlet& owlet = drop(pick(introduced));
    highlighter->color = owlet.is.kind.color;
    change(*highlighter, highlighter->color, owlet.is.kind.color.withAlpha(0), 0.6f).alone();
    delay = timeBetweenItems() + (shouldIntroduce() ? delayBeforeNewItem : 0);
}

// It waits until the branch, which leads to the other door, has been swung over.
void Classify_ColorsGameplayManager::AddNewItemType() {
    const size_t drawn = size_t(randomInt(0, int(notYet.size())));
    const int gate = introduced.empty() ? 0 : (introduced.back().gate + 1) % int(gates.size());
    introduced.push_back({notYet[drawn], gate});
    notYet.erase(notYet.begin() + std::ptrdiff_t(drawn));
    gates[size_t(gate)]->addColor(introduced.back().kind.picture);
    livesLeft++;
    showLives();
    drop(introduced.back()).time = INFINITY;
    openGate((gate + 1) % int(gates.size()));
    waitsForFlip = true;
    finger->tap(*tapSpot);
    playOnce(newcomer);
}

Classify_ColorsGameplayManager::Owlet& Classify_ColorsGameplayManager::drop(const Introduced& kind) {
    generated++;
    Ref<Object> made = copy(*item);
    made->setPosition(Vec2(generator->position()));
    made->get<Sprite>()->picture = kind.kind.picture;
    growIn(*made, 0.3f, waitBeforeRelease);
    owlets.push_back({.object = made, .is = kind, .time = waitBeforeRelease});
    return owlets.back();
}

// ---- The branch

void Classify_ColorsGameplayManager::openGate(int gate) {
    opened = gate;
    turnTo(*arm, {0, 0, armAngles[gate]}, flippingTime).alone();
}

void Classify_ColorsGameplayManager::ToggleGate() {
    openGate((opened + 1) % int(gates.size()));
    playOnce(flip);
    if (!std::exchange(waitsForFlip, false)) return;
    finger->hide();
    owlets.back().time = 0;
    delay = timeBetweenItems();
}

// ---- On their way

bool Classify_ColorsGameplayManager::moves(Owlet& owlet, float seconds) {
    Object& object = *owlet.object;
    if (owlet.state == Owlet::held) {
        if ((owlet.time -= seconds) <= 0) owlet.state = Owlet::falling;
        return true;
    }
    if (AutoPlay && owlet.state == Owlet::falling && owlet.time > autoPlayAfter && opened != owlet.is.gate)
        openGate(owlet.is.gate);
    const float branch = arm->position().y + aboveBranch;
    owlet.speed.y -= gravity * seconds;
    object.setPosition(Vec2(object.position()) + owlet.speed * seconds);
    owlet.time += seconds;
    if (owlet.state == Owlet::falling && object.position().y < branch) {
        owlet.state = Owlet::tumbling;
        owlet.time = 0;
        owlet.gate = opened;
        const Vec2 way = Vec2(gates[size_t(opened)]->object().position()) - Vec2(object.position());
        owlet.speed = way / tumbleTime + Vec2(0, gravity * tumbleTime / 2);
        turnBy(object, {0, 0, way.x > 0 ? -360.0f : 360.0f}, tumbleTime);
    }
    if (owlet.state != Owlet::tumbling || owlet.time < tumbleTime) return true;
    OnItemEnteredGate(owlet);
    return false;
}

void Classify_ColorsGameplayManager::OnItemEnteredGate(const Owlet& owlet) {
    Classify_Gate& gate = *gates[size_t(owlet.gate)];
    gate.showEffect(owlet.is.kind.color);
    playOnce(pick(SoundClips));
    if (owlet.gate == owlet.is.gate) {
        scaleTo(*owlet.object, 0.2f, 0.2f).thenDestroy();
        showScore(++points);
        return;
    }
    playOnce(wrongItemSoundEffect);
    shake(gate.object(), 0.4f, {0.15f, 0, 0});
    livesLeft--;
    livesUsed++;
    showLives();
    if (livesUsed <= int(livesBar.size())) punchScale(*livesBar[size_t(livesUsed - 1)], Vec3(1.25f), 0.25f);
    if (livesLeft < 1) return end(points);
    change(*owlet.object->get<Sprite>(), owlet.object->get<Sprite>()->color, Color::white.withAlpha(0),
           decayTime)
        .ease(Ease::OutQuad)
        .thenDestroy();
}

// Those that are used up stay in view, grey.
void Classify_ColorsGameplayManager::showLives() {
    for (int i = 0; i < int(livesBar.size()); i++) {
        livesBar[size_t(i)]->setOn(i < livesLeft + livesUsed);
        livesBar[size_t(i)]->find("Full")->setOn(i >= livesUsed);
    }
}

}  // namespace reaction::colour_classify
