#include "games/theme/fusion_find/fusion_find.h"

#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/theme/framework/theme_asset_load.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme::fusion_find {

namespace {
constexpr int pointsOfTap = 10;
constexpr int wantedAmongFirst = 8;
constexpr float verdictSeconds = 0.5f;
constexpr int picturesInGame = 32;  // each game draws others

constexpr float legOfLevel[] = {2, 1, 0.5f, 1};
constexpr int fadingLevel = 3;
constexpr float fadeSeconds = 1.5f;
}  // namespace

// ---- The pieces

void FusedPicture::created() {
    auto [one, other] = eyeColorPair();
    b->color = one;
    r->color = other;
}

void FF_Pre::setLevel(int level) {
    if (size_t(level) < std::size(legOfLevel)) timer = legOfLevel[level];
    if (level != fadingLevel) return;
    for (auto& image : {b, r}) change(*image, image->color.a, 0, fadeSeconds).loop();
}

// Not from the tween's own end: by the next frame the whole ring has arrived, so it keeps its shape.
void FF_Pre::frame() {
    if (!leg.running()) DOMoveEnable();
}

void FF_Pre::DOMoveEnable() { leg = moveLocalTo(object(), Tr->localPosition(), timer); }

void FF_Pre::OnClickT() { object().getAbove<FusionFindGame>()->Reshing(IsImage); }

// ---- The game

void FF_Manager::begin(int level) {
    Init(vision::pickPictures(*pictures, picturesInGame));
    for (auto& piece : pieces) piece->setLevel(level);
}

void TFFManager::begin(int) { Init(ThemeAssetLoad::Instance->GameAsset); }

void FusionFindGame::Init(std::vector<Picture> pool) {
    bRSprites = std::move(pool);
    const Ref<Object>& layout = objs[D_Level->chosen];
    layout->setOn(true);
    pieces = layout->getAllBelow<FF_Pre>();
    showScore(cuurScore);
    ResetPer();
}

void FusionFindGame::ResetPer() {
    bRSprites = shuffled(std::move(bRSprites));
    // A theme from the server may bring too few pictures; none is dealt twice.
    const int dealt = int(std::min(pieces.size(), bRSprites.size()));
    const int target = randomInt(0, std::min(wantedAmongFirst, dealt));
    wanted->SetPre(bRSprites[target]);
    for (int i = 0; i < int(pieces.size()); i++) {
        pieces[i]->SetPre(i < dealt ? bRSprites[i] : Picture());
        pieces[i]->IsImage = i == target;
    }
}

void FusionFindGame::Reshing(bool right) {
    if (!running()) return;
    playOnce(right ? pick(soundList) : wrongSound);
    cuurScore += right ? pointsOfTap : -pointsOfTap;
    if (cuurScore <= 0) return end(cuurScore, inThemes(false));

    verdict->show(right, verdictSeconds);
    showScore(cuurScore);
    ResetPer();
    punchScale(wanted->object(), Vec3(0.2f), 0.3f);
}

void FusionFindGame::frame() {
    if (!running()) return;
    _timer += frameTime();
    shell().time->text = std::to_string(std::max(0, int(std::ceil(Timer - _timer))));
    if (Timer - _timer <= 0) end(cuurScore, inThemes(true));
}

}  // namespace theme::fusion_find
