#include "games/vision/color_choice/color_choice.h"

#include "games/kit/game_shell.h"

namespace vision::color_choice {

namespace {
constexpr float boardSize = 648;
constexpr float darkest = 0.2f, lightest = 0.8f;  // of each part of a question's colour
// So far may the odd tile be from it. Nearer ones look the same to everybody.
constexpr float nearest = 0.03f, farthest = 0.2f;
}  // namespace

void ColorChoice_Manager::begin(int level) {
    int side = D_Level->chosen + 3;
    timer = 4 - level;
    pauseTime = float(timer);
    AddScore = side * (level + 1);
    showScore(Score);

    GridLayoutGroup->columns = side;
    GridLayoutGroup->cell = Vec2((boardSize - float(D_Level->chosen)) / float(side));
    for (int i = 0; i < side * side; i++)
        _Items.push_back(copy(Item, Ref<Object>(GridLayoutGroup->object())));
    Refresh();
}

void ColorChoice_Manager::Refresh() {
    int odd = randomInt(0, int(_Items.size()));
    Color base;
    for (float* part : {&base.r, &base.g, &base.b}) *part = randomFloat(darkest, lightest);
    Picture skin = pick(Skins);
    for (auto& item : _Items) {
        item->Image->picture = skin;
        item->Image->color = base;
        item->IsColor = false;
    }
    float offset = randomFloat(nearest, farthest);
    Color other = base;
    for (float* part : {&other.r, &other.g, &other.b}) *part += randomInt(0, 2) == 0 ? offset : -offset;
    _Items[odd]->Image->color = other;
    _Items[odd]->IsColor = true;
}

void ColorChoice_Manager::frame() {
    if (!running()) return;
    playTime -= frameTime();
    showTime(playTime);
    if (playTime <= 0) return end(Score, true);

    pauseTime -= frameTime();
    if (pauseTime <= 0) CooseFalse();
    TextGameCount->text = std::to_string(int(std::ceil(pauseTime)));
}

void ColorChoice_Manager::CooseTrue() {
    playOnce(pick(TrueAudioClips));
    pauseTime = float(timer);
    Score += AddScore;
    showScore(Score);
    Refresh();
}

// A wrong tile, or none in time.
void ColorChoice_Manager::CooseFalse() {
    playOnce(pick(FlaseAudioClips));
    pauseTime = float(timer);
    Score -= AddScore;
    showScore(Score);
    if (Score < 1) return end(Score, false);
    round.add(shake(GridLayoutGroup->object(), 0.3f, {14, 0, 0}));
    Refresh();
}

void ColorChoice_Manager::Init(int diff) { shell().choose(diff); }

void ColorChoice_Item::CooseButton() {
    if (!Manager->running()) return;
    if (IsColor) Manager->CooseTrue();
    else Manager->CooseFalse();
}

}  // namespace vision::color_choice
