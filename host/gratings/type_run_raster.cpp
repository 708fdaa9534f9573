/*
 * Turns a grating's name and type into one of three layers and moves it. StartInit clears what the
 * last grating left and tries three readings in turn: changing pictures, stripes, turning. The one
 * that fits picks the layer, asks the manager for the pictures and sets the flags or starts a
 * clip. From then on frame() goes by the flags: it lets the tile size come and go, or has run()
 * shift or turn the layer.
 */
#include "host/gratings/type_run_raster.h"

#include "engine/base/random.h"
#include "host/gratings/raster_manager.h"

namespace {
// Indices into TypeTransform, so the scene has to list its layers in this order.
enum Layer { stripes, turning, changing };

// Marks at the beginning of a picture's name, and what they make of the tiles.
struct Mark {
    std::string_view text;
    float pixelsPerUnit, pulse;
};
constexpr Mark sizes[] = {{"minuteness_", 20}, {"blockette_", 40}, {"crude_", 80}, {"coarse_", 100}};
constexpr float usualSize = 60;
// A pulse of 0 keeps the size fixed; with a pulse the size is left at 0 here, as frame() sets it.
constexpr Mark changes[] = {
    {"pictureswitch_easy_", 100, 0}, {"pictureswitch_general_", 0, 10}, {"pictureswitch_different_", 0, 20}};
constexpr std::string_view turningChange = "rotationswitch_";
constexpr double finest = 20, coarsest = 170;  // while the size of changing pictures comes and goes

constexpr float farthest = 3;  // screens that the stripes run before they begin anew

bool contains(const std::string& text, std::string_view part) { return text.find(part) != text.npos; }

bool hasThreeColors(const std::string& name) {
    for (const char* colors : {"redandwhiteandgreen", "redandwhiteandblack", "redandwhiteandblue",
                               "redandblueandwhite", "redandblackandwhite"})
        if (contains(name, colors)) return true;
    return false;
}

// Turns a grating's speed into one for clips: up to 5 it passes unchanged, 250 becomes 1, 400
// becomes 2, and the rest, such as the usual 100, becomes 0.1.
float clipSpeed(float speed) {
    if (speed <= 5) return speed;
    return speed == 250 ? 1 : speed == 400 ? 2 : 0.1f;
}
}  // namespace

void TypeRunRaster::InitSet(const RasterTypeConfig::OldRaster& oldRaster) {
    _bGTypeId = oldRaster.Type;
    _textureName = oldRaster.RasterName;
    _bGSpeed = oldRaster.Speed;
    StartInit();
}

void TypeRunRaster::StartInit() {
    _isPictureswitch = _isBGTypeId = false;
    object().setOn(true);
    for (auto& layer : TypeTransform) layer->setOn(false);
    // Stops at the first that fits. IsUDLR must come before IsForwardReverse, as its call of
    // IsGrade also sets the size and cuts the name for turning ones. If none fits, the layers stay
    // off.
    IsSwitch() || IsUDLR() || IsForwardReverse();
}

void TypeRunRaster::SetColorA(float a) {
    for (auto& image : ImagePosteriors) image->color.a = a;
}

// ---- What the name asks for

bool TypeRunRaster::IsSwitch() {
    std::string name = _textureName;
    for (char& c : name)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    for (const Mark& mark : changes) {
        if (!contains(name, mark.text)) continue;
        _trageRect = TypeTransform[changing];
        _isPictureswitch = mark.pulse > 0;
        _canvasScalerSpeed = mark.pulse;
        if (mark.pixelsPerUnit > 0) RasterCanvas->pixelsPerUnit = mark.pixelsPerUnit;
        // The mark is cut from the front, so it has to begin the name: PictureSwitch_Easy_ball
        // asks for ball and ball_switch.
        PlayPictureSwitch(name.substr(mark.text.size()));
        return true;
    }
    return false;
}

bool TypeRunRaster::IsUDLR() {
    IsGrade();
    if (_bGTypeId > RasterTypeConfig::Right) return false;
    _isBGTypeId = true;
    _trageRect = TypeTransform[stripes];
    _trageRect->setOn(true);
    Manager->RasterAssetBundleRequest(_trageRect->get<Image>(), _textureName);
    // Back to the screen's size, since run() has let the layer grow.
    _trageRect->rectangle()->setOffsets({0, 0}, {0, 0});
    // The tiles begin at the edge that moves.
    _trageRect->setLocalScale({_bGTypeId == RasterTypeConfig::Right ? -1.f : 1.f,
                               _bGTypeId == RasterTypeConfig::Up ? -1.f : 1.f, 1});
    return true;
}

// crude_stripes gives 80 and leaves stripes as the picture's name. Without a mark it is 60, which
// also replaces the size that the grating before has left on the canvas.
void TypeRunRaster::IsGrade() {
    RasterCanvas->pixelsPerUnit = usualSize;
    for (const Mark& mark : sizes) {
        if (!contains(_textureName, mark.text)) continue;
        _textureName.erase(0, mark.text.size());
        RasterCanvas->pixelsPerUnit = mark.pixelsPerUnit;
    }
}

bool TypeRunRaster::IsForwardReverse() {
    if (_bGTypeId != RasterTypeConfig::Clockwise && _bGTypeId != RasterTypeConfig::InverseTime) return false;
    _isBGTypeId = true;
    _trageRect = TypeTransform[turning];
    // By the longer side, or it would leave the ends of an upright screen bare.
    const Vec2 screen = RasterUiRect->size();
    // On 1920 by 1080 this is 2304 to 2880, more than the diagonal of about 2203, so a square that
    // turns about the middle leaves no corner bare.
    _trageRect->rectangle()->setSize(Vec2(std::max(screen.x, screen.y) * randomFloat(1.2f, 1.5f)));
    if (contains(_textureName, turningChange)) {
        RasterCanvas->pixelsPerUnit = 100;
        PlayPictureSwitch(_textureName.substr(turningChange.size()));
    } else {
        show(0, _textureName);
        PlayAnimation("RotationSwitch");
    }
    return true;
}

void TypeRunRaster::PlayPictureSwitch(const std::string& textName) {
    bool three = hasThreeColors(textName);
    std::vector<std::string> others;
    if (contains(textName, "outerglowball"))
        others = RasterAllManager::GetInstance().NameFindOutergBallRaster(textName);
    else if (three) others = {textName + "_switch1", textName + "_switch2"};
    else others = {textName + "_switch"};
    show(0, textName);
    // Three colours need pictures in children 0 to 2, others in 0 and 1. If the settings name too
    // few balls, the first picture fills the gap.
    for (int i = 0; i < (three ? 2 : 1); i++) show(i + 1, size_t(i) < others.size() ? others[i] : textName);
    PlayAnimation(three ? "PictureSwitchAnimations" : "PictureSwitchAnimation");
}

void TypeRunRaster::show(int child, const std::string& textureName) {
    Manager->RasterAssetBundleRequest(_trageRect->child(child).get<Image>(), textureName);
}

void TypeRunRaster::PlayAnimation(const std::string& name) {
    _trageRect->setOn(true);
    Ref<ClipPlayer> player = _trageRect->get<ClipPlayer>();
    player->speed = clipSpeed(_bGSpeed);
    player->play("host/gratings/" + name);
}

// ---- Motion, in game time: it rests with the game

void TypeRunRaster::frame() {
    if (_isPictureswitch) {
        constexpr double way = coarsest - finest;
        // done runs from 0 to 300, and the size from 20 up to 170 at 150 and down again. With a
        // pulse of 10 that takes 30 seconds, with 20 it takes 15.
        double done = std::fmod(gameTime() * _canvasScalerSpeed, 2 * way);
        RasterCanvas->pixelsPerUnit = float(coarsest - std::abs(done - way));
    } else if (_isBGTypeId) {
        run(_bGSpeed * frameTime());
    }
}

void TypeRunRaster::run(float way) {
    if (_bGTypeId == RasterTypeConfig::Clockwise) return _trageRect->rotate({0, 0, -way});
    if (_bGTypeId == RasterTypeConfig::InverseTime) return _trageRect->rotate({0, 0, way});
    Rectangle& picture = *_trageRect->rectangle();
    Vec2 low = picture.offsetMin(), high = picture.offsetMax();
    switch (_bGTypeId) {
        case RasterTypeConfig::Up:
            high.y += 2 * way;
            break;
        case RasterTypeConfig::Down:
            low.y -= 2 * way;
            break;
        case RasterTypeConfig::Left:
            low.x -= 2 * way;
            break;
        case RasterTypeConfig::Right:
            high.x += 2 * way;
            break;
    }
    // One edge moves out while the opposite one stays, so the picture would grow without end. On a
    // screen 1920 wide it begins anew at 5760, which a speed of 100 reaches after about 29
    // seconds.
    Vec2 most = RasterUiRect->size() * farthest, reach = glm::max(glm::abs(low), glm::abs(high));
    if (reach.x >= most.x || reach.y >= most.y) low = high = Vec2(0);
    picture.setOffsets(low, high);
}
