#include "games/vision/odd_plane/odd_plane.h"

#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"

namespace vision::odd_plane {
namespace {
constexpr float planeInterval = 1;  // seconds
constexpr float sideMargin = 0.2f;  // of half the view
constexpr float aboveView = 1.1f, belowView = 1;
}  // namespace

// ---- A plane

void PlaneAlliance_Item::SetItem(const Picture& sp2, bool isPlane, float drag) {
    // One picture lies over the other. An eye's colour covers nothing for the other eye, so the lower one
    // has to go: else one eye alone could play.
    const bool redOnTop = randomInt(0, 2) == 0;
    RedSprite->setOn(redOnTop);
    GreenSprite->setOn(!redOnTop);
    RedSprite->picture = GreenSprite->picture = sp2;
    giveToEye(*cheer, shown().color);

    IsPlaneAlliance = isPlane;
    get<Body>()->drag = drag;

    const Vec2 half = gameManager->PointRect;
    const float reach = half.x * (1 - sideMargin);
    object().setPosition(Vec3{randomFloat(-reach, reach), randomFloat(half.y + aboveView, 2 * half.y), 0});
}

void PlaneAlliance_Item::pointerDown(const Pointer&) {
    if (!gameManager->IsStartGame) return;
    if (IsPlaneAlliance) {
        get<Body>()->type = BodyType::fixed;
        cheer->setOn(true);
        scaleTo(*look, 1.4f, 0.35f).ease(Ease::OutBack, 3);
    } else {
        shake(*look, 0.4f, {0.2f, 0, 0});
    }
    gameManager->GameOver(IsPlaneAlliance);
}

void PlaneAlliance_Item::overlapEnter(const Overlap&) {
    if (!gameManager->IsStartGame) return;
    if (IsPlaneAlliance) gameManager->GameOver(false);
    destroy(object());
}

// ---- The waves

void PlaneAlliance_GameManager::created() {
    BgSpriteRenderer->picture = findPicture(pick(BGSprites));

    std::vector<std::string> names;
    for (const Skin& skin : SkinList) names.push_back(skin.Name);
    DropdownSkin->setOptions(std::move(names));
}

void PlaneAlliance_GameManager::begin(int level) {
    PointRect = mainCamera()->halfSize();
    DownCall->setPosition(Vec3(0, -belowView - PointRect.y, 0));

    progress = Progress::stored();
    showScore(progress.Score);
    IsStartGame = true;
    round.add(sendPlanes(progress.drag(level)));
}

Routine PlaneAlliance_GameManager::sendPlanes(float drag) {
    const int count = progress.CreatCount;
    const int oddSlot = randomInt(0, count);
    const std::vector<std::string> pictures = pickDistinct(SkinList.at(DropdownSkin->chosen).Skins, 2);

    for (int slot = 0; slot < count; slot++) {
        const bool odd = slot == oddSlot;
        Ref<PlaneAlliance_Item> plane = copy(Item, Planes);
        plane->SetItem(findPicture(pictures.at(odd)), odd, drag);
        co_await seconds(planeInterval);
    }
}

void PlaneAlliance_GameManager::GameOver(bool isOver) {
    IsStartGame = false;
    if (isOver) {
        progress.winWave();
        round.add(nextWave());
    } else {
        playOnce(pick(LoseClip));
        end(progress.Score, false);
        progress = {};
    }
    reportScore(progress.Score);
    progress.store();
}

Routine PlaneAlliance_GameManager::nextWave() {
    const Sound clip = pick(SuceClip);
    playOnce(clip);
    co_await seconds(clip.length());
    shell().leave(false);
}

}  // namespace vision::odd_plane
