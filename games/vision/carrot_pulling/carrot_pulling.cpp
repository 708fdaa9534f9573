#include "games/vision/carrot_pulling/carrot_pulling.h"

#include "games/kit/glasses.h"

namespace vision::carrot_pulling {

namespace {
using Kind = PRadishManager::ItemState;

constexpr float firstItemsAt[] = {0.5f, 1, 1.5f};  // seconds
constexpr Vec3 aboveHole{0, 45, 0};
constexpr int holeDraws = 9;
constexpr float tapSeconds = 0.5f;  // so long the shovel shows, and a tapped item stays
constexpr int rabbitCost = 2;
constexpr float pullOfATap = 0.05f;
constexpr float flattestCarrot = 0.2f;  // a quick child would turn it upside down
constexpr float blastSeconds = 0.25f;
}  // namespace

void PRadishManager::GameStart() {
    for (float moment : firstItemsAt) round.add(after(moment, [this] { SetPlayer(); }));
}

void PRadishManager::SetPlayer() {
    Ref<PRadishPlayer> item = RandomObj();
    const std::optional<int> hole = RandomPos();
    if (!item || !hole) return;
    OccupyHoles.insert(*hole);
    item->HoleId = *hole;
    item->object().setLocalPosition(HolesObj->child(*hole).localPosition() + aboveHole);
    item->object().setOn(true);
}

Ref<PRadishPlayer> PRadishManager::RandomObj() const {
    auto waiting = Players;
    std::erase_if(waiting, [](auto& item) { return item->object().on(); });
    return pick(waiting);
}

std::optional<int> PRadishManager::RandomPos() const {
    for (int draw = 0; draw < holeDraws; draw++)
        if (int hole = randomInt(0, HolesObj->childCount()); !OccupyHoles.contains(hole)) return hole;
    return {};
}

void PRadishManager::replace(PRadishPlayer& item) {
    item.object().setOn(false);
    OccupyHoles.erase(std::exchange(item.HoleId, -1));
    if (inPlay()) SetPlayer();
}

void PRadishManager::ended(bool) { playOnce(ClipBomb); }

void PRadishPlayer::enabled() {
    _currentTime = _countdownTime;
    leaving = false;
    giveToEye(object(), randomEyeColor());
    Image->picture = NormalSprite;
    Image->object().setLocalScale(1);
    _slider->value = 1;
    _slider->object().setOn(hasSlider);
    _explode->object().setOn(false);
    CarrotShovelSet();
}

void PRadishPlayer::frame() {
    if (leaving || Manager->IsPause()) return;
    _currentTime -= frameTime();
    _slider->value = _currentTime / _countdownTime;
    if (_currentTime > 0) return;
    if (ItemState != Kind::Bomb) return Inactivation();
    explode();
    Manager->GameOver();
}

void PRadishPlayer::ButtonChick() {
    if (leaving || Manager->IsPause()) return;
    Image->picture = CheckSprite;
    playOnce(Manager->ClipScore);
    playOnce(cry);
    dig();
    if (ItemState == Kind::Carrot) return pull();

    // Its clock stands from here on: a bomb that was tapped in time does no harm.
    leaving = true;
    after(tapSeconds, [this] { Inactivation(); });
    if (ItemState == Kind::Bomb) return explode();
    if (ItemState == Kind::Burrowkin) return Manager->setScore(Manager->Score() + 1);
    punchTurn(Image->object(), {0, 0, 10}, tapSeconds);
    Manager->setScore(std::max(Manager->Score() - rabbitCost, 0));
}

void PRadishPlayer::dig() {
    _shovel->color = randomEyeColor();
    _shovel->object().setOn(true);
    punchTurn(_shovel->object(), {0, 0, -30}, tapSeconds / 2, 4);
    shovelShown.cancel();
    shovelShown = after(tapSeconds, [this] { CarrotShovelSet(); });
}

// The picture hangs by its leaves, so the tip comes out of the ground.
void PRadishPlayer::pull() {
    Object& carrot = Image->object();
    carrot.setLocalScale({1, std::max(carrot.localScale().y - pullOfATap, flattestCarrot), 1});
    Manager->setScore(Manager->Score() + 1);
}

void PRadishPlayer::explode() {
    _slider->object().setOn(false);
    _explode->object().setOn(true);
    scaleTo(_explode->object(), 1.0f, blastSeconds).from(0.3f).ease(Ease::OutBack);
}

}  // namespace vision::carrot_pulling
