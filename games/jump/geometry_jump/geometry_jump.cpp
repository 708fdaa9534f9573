/*
 * Ties the game to its shell: begin() sets the edge's pace and the player's skin for the level,
 * landings and diamonds add to the score, and the end of a game over hands that score to end().
 * The sound part plays one effect at a time. The tutorial texts answer the same touch signals that
 * make the player jump.
 */
#include "games/jump/geometry_jump/geometry_jump.h"

#include "core/tools/utility_tool.h"
#include "engine/device/window.h"
#include "games/jump/geometry_jump/chase.h"
#include "games/jump/geometry_jump/player.h"
#include "games/kit/game_shell.h"

namespace jump::geometry_jump {

namespace {
constexpr float edgeSpeeds[] = {0.1f, 0.6f, 1};  // by level
constexpr float textsStay = 2, slideTime = 1;
constexpr float textOvershoot = 0.6f;
}  // namespace

// ---- Score and looks

void GJ_CanvasManager::created() {
    if (!BgGameList.empty()) BGChild->picture = pick(BgGameList);
    std::vector<std::string> names;
    // A name without a slash stays whole, because rfind then gives npos and adding 1 wraps to 0.
    for (const Picture& skin : SkinListMask) names.push_back(skin.name().substr(skin.name().rfind('/') + 1));
    UtilityTool::UIUtility::SetDropdown(DropdownSkin, names);
    GJ_GameManager::OnGameOverEnded.add(*this, [this] { end(_score); });
}

void GJ_CanvasManager::StartGame(int index) { shell().choose(index); }

void GJ_CanvasManager::begin(int level) {
    // Level 0 gives 1, so a jump of two steps scores 2 + 1 = 3 and a diamond 1.
    _diff = level + 1;
    findOne<GJ_InputTouch>()->IsGame = true;
    findOne<GJ_ContinuousMove>()->MoveSpeed = edgeSpeeds[std::clamp(level, 0, 2)];
    // The dropdown's options were made in the order of SkinListMask, so its index fits here; at()
    // throws for one outside the list.
    findOne<GJ_PlayerManager>()->mask->picture = SkinListMask.at(DropdownSkin->chosen);
}

void GJ_CanvasManager::SetPointText(int point) { AddScore(point + _diff); }
void GJ_CanvasManager::SetDiamondText() { AddScore(_diff); }

void GJ_CanvasManager::AddScore(int points) {
    _score += points;
    showScore(_score);
}

// ---- Sounds

void GJ_SoundManager::PlayFX(const Sound& clip, float volumeScale) {
    if (fx->clip) fx->stop();
    fx->playOnce(clip, volumeScale);
}

// ---- What to do

void GJ_AnimationTextTuto::enabled() {
    listen(GJ_InputTouch::OnTouchLeft, [this] { OnTouch(textLeft); });
    listen(GJ_InputTouch::OnTouchRight, [this] { OnTouch(textRight); });
}

void GJ_AnimationTextTuto::OnTouch(const Ref<Object>& text) {
    // Half for growing and half for shrinking, so that a pulse lasts as long as a jump: 0.06 +
    // 0.06 seconds at the default.
    float time = PlayerManager()->animTime / 2;
    sequence(*this)
        .add(scaleTo(*text, {0.8f, 0.8f, 1}, time).ease(Ease::OutBack, textOvershoot))
        .add(scaleTo(*text, 1, time).ease(Ease::InBack, textOvershoot));
    // The exchange gives the old value and sets the flag, so later touches start no second slide.
    if (!std::exchange(firstTouchDone, true)) after(textsStay, [this] { DoAnimOut(); });
}

// The first one to the right, the next one to the left.
void GJ_AnimationTextTuto::DoAnimOut() {
    float way = screenSize().x * 2;
    for (auto& text : object().children()) {
        Vec2 home = text->rectangle()->anchoredPosition();
        // Each pass takes the current way and flips it for the next text: on a screen 800 wide,
        // 1600 and then -1600.
        moveLocalTo(*text, Axis::x, std::exchange(way, -way), slideTime)
            .delay(delay)
            .ease(Ease::InBack, textOvershoot)
            .then(*this, [this, text, home] {
                object().setOn(false);
                // Put back while hidden, so that the texts stand in their places when the object
                // is shown again.
                text->rectangle()->setAnchoredPosition(home);
            });
    }
}

void GJ_AnimationTextTuto::DoAnimIn() {
    float way = screenSize().x * 2;
    for (auto& text : object().children()) {
        // Must be read before the text is moved out, as it is where the slide ends.
        Vec3 home = text->localPosition();
        text->setLocalPosition({std::exchange(way, -way), home.y, home.z});
        moveLocalTo(*text, home, slideTime).delay(delay).ease(Ease::OutBack, textOvershoot);
    }
}

}  // namespace jump::geometry_jump
