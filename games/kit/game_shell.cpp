#include "games/kit/game_shell.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/ui/canvas.h"
#include "games/kit/host_level.h"
#include "games/kit/page_fade.h"
#include "games/kit/per_scene.h"
#include "games/kit/played_with.h"
#include "games/kit/stored_choice.h"
#include "host/headset/vr_camera_control.h"

FIELDS_HERE(GameShell)

namespace {
constexpr float tagSeconds = 3;
constexpr float overInHeadset = 1.1f;  // an end page's size there, for an eye's picture is narrow and tall
constexpr int noHostLevel = 3;         // some games store that, too

// What a scene's own restart leaves for the scene that follows.
struct Restarted {
    std::string scene;
    std::optional<GameShell::Carried> carried;
    int level = 0;
};
Restarted restarted;

// For games that play at once until the child goes home. Each set keeps this while the app runs.
bool& playsOn() {
    static PerScene<bool> kept(false);
    return kept.here();
}

void show(const Ref<Object>& page, bool on) {
    if (!page) return;
    if (Ref<PageFade> fade = page->get<PageFade>()) on ? fade->open() : fade->close();
    else page->setOn(on);
}
bool isOpen(const Ref<Object>& page) {
    if (!page || !page->on()) return false;
    Ref<PageFade> fade = page->get<PageFade>();
    return !fade || fade->isOpen();
}
void write(const Ref<Text>& label, const std::string& pattern, double number) {
    if (!label) return;
    // A float's 0.1 has many more digits as a double.
    label->text = float(number) == number ? formatText(pattern, float(number)) : formatText(pattern, number);
}
void putBehindWorld(Image& place) {
    Canvas& canvas = makeObject("Backdrop")->add<Canvas>();
    canvas.kind = Canvas::Kind::camera;
    canvas.layer = "Background";
    place.object().setParent(canvas.object(), false);
    place.touchable = false;
}
}  // namespace

void GameShell::created() {
    game = findOne<KitGame>(true);
    if (place && !place->picture) place->object().setOn(false);
    else if (place && inWorld) putBehindWorld(*place);
    if (inHeadset() && overPage)
        overPage->setLocalScale(
            Vec3(overInHeadset / VRCameraControl::scaleOf(canvasOf(*overPage)->object())));
    for (auto& page : {levelPage, playPage, settings, overPage}) show(page, false);
    show(startPage, true);
}

void GameShell::started() {
    showLevelTag(badge);
    if (storesHostLevel && hostLevel()) storeLevel(*hostLevel());
    if (levelChoice) levelChoice->object().setOn(!hostLevel());
    if (levelCards)
        for (int i = 0; i < levelCards->childCount(); i++) levelCards->child(i).setOn(i < levels);
    if (!soundKey.empty()) setAppVolume(LocalPrefs::GetInt(sceneKey(soundKey), 1) == 1 ? 1 : 0);
    if (sound) sound->setSilently((appVolume() == 0) == toggleMutes);
    if (sound && toggleMutes) {
        Ref<Object> row = sound->object().parent();
        row->find("Text")->get<Text>()->text = "静音";
        row->find("Picture")->get<Image>()->picture = findPicture("emoji/muted-speaker");
    }

    Restarted before = std::exchange(restarted, {});
    bool own = before.scene == sceneName();
    if (own) brought = before.carried;
    atOnce = brought || playsAtOnce(own);
    if (brought) beginning = begin(before.level);
    else if (atOnce) beginning = begin(levelAtOnce(), inHeadset() ? 0 : startDelay);
}

// Held anew in each frame: a rest that ends meanwhile lets time run again.
void GameShell::frame() {
    bool hold = settingsHoldTime && isOpen(settings);
    if (hold) setTimeScale(0);
    else if (holdsTime) setTimeScale(1);
    holdsTime = hold;
}

// ---- Levels

std::optional<int> GameShell::hostLevel() const {
    int given = GameStatic::GameTrainDifficulty;
    return levels > 0 && hostGivesLevel() && given < hostLevels ? std::optional(given) : std::nullopt;
}

void GameShell::showLevelTag(const Ref<Text>& tag) const {
    if (!tag) return;
    if (hostLevel()) showHostLevel(*tag);
    else tag->object().setOn(false);
}

void GameShell::storeLevel(int level) const {
    if (!levelKey.empty()) LocalPrefs::SetInt(sceneKey(levelKey), level);
}

int GameShell::levelAtOnce() {
    std::optional<int> given = std::exchange(levelAsked, {});
    if (levels == 0) return 0;
    if (!given && hostLevelUnattended && unattended()) given = GameStatic::GameTrainDifficulty;
    if (given) {
        storeLevel(*given);
        return *given;
    }
    if (hostLevel() && (hostLevelFirst || levelKey.empty())) return *hostLevel();
    if (levelChoice) return levelChoice->chosen;
    const int stored = levelKey.empty() ? 0 : LocalPrefs::GetInt(sceneKey(levelKey));
    return stored >= 0 && stored <= std::max(levels, noHostLevel) ? stored : 0;  // else it is damaged
}

// ---- The way into play

bool GameShell::unattended() const { return inHeadset() || (padStarts && withPad()); }

bool GameShell::playsAtOnce(bool restartedItself) const {
    if (unattended() || startsAtOnce == Start::always) return true;
    if (startsAtOnce == Start::afterOwnRestart) return restartedItself;
    if (startsAtOnce == Start::untilHome) return playsOn();
    return startsAtOnce == Start::afterRestart && !GameStatic::IsGameMain;
}

void GameShell::play() {
    if (levels == 0) choose(0);
    else if (hostLevel()) choose(*hostLevel());
    else if (levelChoice) choose(levelChoice->chosen);
    else show(levelPage, true);
}

void GameShell::choose(int level) {
    if (beginning.running() || inPlay) return;
    storeLevel(level);
    for (auto& choice : object().getAllBelow<StoredChoice>()) choice->store();
    atOnce = false;
    beginning = begin(level);
}

Routine GameShell::begin(int level, float delay) {
    chosen = level;
    afterEnd.end();
    if (delay > 0) {
        show(startPage, false);
        co_await seconds(delay);
    }
    bool ready = co_await prepare().tied();
    show(levelPage, false);
    show(startPage, !ready);
    if (!ready) co_return;
    co_await game->intro().tied();
    show(overPage, false);
    show(playPage, true);
    showLevelTag(playBadge);
    tagShown.cancel();
    if (playBadge) tagShown = after(tagSeconds, [this] { playBadge->object().setOn(false); });
    if (levels > 0) levelPlayed = level;
    game->round.end();
    inPlay = true;
    shownPoints = 0;
    startPoints.reset();
    game->begin(level);
    startPoints = brought ? 0 : shownPoints;
}

// ---- The end

void GameShell::showScore(int points) {
    if (inPlay && reportsScore && startPoints && points > std::max(shownPoints, *startPoints))
        reportProgress(points);
    shownPoints = points;
    score->text = toText(points);
}

bool GameShell::running() const { return inPlay && !isOpen(settings); }

double GameShell::best() const {
    if (bestKey.empty()) return 0;
    if (floatBest) return LocalPrefs::GetFloat(sceneKey(bestKey));
    return LocalPrefs::GetInt(sceneKey(bestKey));
}

void GameShell::end(double points, std::optional<bool> won) {
    if (!inPlay) return;
    inPlay = false;
    game->round.end();
    if (reportsScore) reportScore(points);
    write(overScore, scoreText, points);

    double former = best();
    if (!bestKey.empty() && floatBest) keepBest(sceneKey(bestKey), float(points));
    else if (!bestKey.empty()) keepBest(sceneKey(bestKey), int(points));
    write(overBest, bestKey.empty() ? "" : bestText, showsFormerBest ? former : best());
    show(newBestSign, best() > former);

    show(wonSign, won == true);
    show(lostSign, won == false);
    show(plainSign, !won);
    afterEnd.add(openOverPage(!won ? overSound : *won ? wonSound : lostSound));
    afterEnd.add(beginAgain());
    game->ended(won == true);
}

Routine GameShell::openOverPage(Sound sound) {
    show(settings, false);
    if (overAfter > 0) co_await seconds(overAfter);
    playOnce(sound);
    show(settings, false);
    show(overPage, true);
}

Routine GameShell::beginAgain() {
    bool byItself = again == Again::always ||
                    (inHeadset() && (again == Again::inHeadset || again == Again::inHeadsetOrWithPad)) ||
                    (withPad() && (again == Again::withPad || again == Again::inHeadsetOrWithPad));
    if (!byItself) co_return;
    if (inHeadset() && overPage) show(overPage->find("Ways"), false);  // nobody could press them
    const float wait = overAfter + againAfter;                         // the end page comes first
    if (againInRealTime) co_await realSeconds(wait);
    else co_await seconds(wait);
    co_await until([] { return !GameStatic::IsGameVRPause; });    // or it would stand still after the break
    afterEnd.add(after(0, [this] { leave(againAtStartPage); }));  // leaving ends this routine
}

// ---- The ways out

void GameShell::clear() {
    inPlay = false;
    beginning.stop();
    afterEnd.end();
    game->round.end();
    startPoints.reset();
}

void GameShell::resume() {
    if (inPlay || !startPoints) return;
    afterEnd.end();
    show(overPage, false);
    inPlay = true;
}

void GameShell::leave(bool toStartPage) {
    Restart way = toStartPage ? home.value_or(restart) : restart;
    if (way != Restart::inPlace && !reopenScene(toStartPage, way, toStartPage ? homeScene : "")) return;
    playsOn() = !toStartPage;
    if (way != Restart::inPlace) {
        restarted = {};
        if (!toStartPage) restarted.scene = sceneName();
        return game->leaving(toStartPage);
    }
    GameStatic::IsGameMain = toStartPage;
    // After half time the other eye may train.
    if (VRCameraControl::Instance) VRCameraControl::Instance->SetCameraModel(GameStatic::VRCameraModel);
    clear();
    brought.reset();
    for (auto& page : {levelPage, playPage, settings, overPage}) show(page, false);
    game->leaving(toStartPage);
    atOnce = !toStartPage;
    if (toStartPage) show(startPage, true);
    else beginning = begin(chosen);
}

void GameShell::nextStage(Carried carry) {
    clear();
    reopenScene(false, Restart::byName);  // also in a rest, or the finished board would stay for ever
    restarted = {sceneName(), carry, chosen};
    playsOn() = true;
}

// ---- Settings

void GameShell::openSettings() {
    // Also before the first move, but not once it is over: some games would begin the next level.
    show(settingsWays, inPlay || (isOpen(playPage) && !startPoints));
    show(settings, true);
}

void GameShell::setSound(bool toggle) {
    bool heard = toggle != toggleMutes;
    setAppVolume(heard ? 1 : 0);
    if (!soundKey.empty()) LocalPrefs::SetInt(sceneKey(soundKey), heard);
}
