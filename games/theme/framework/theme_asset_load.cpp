/*
 * Fetches a theme's pictures, sprites and sounds, and speaks a companion's lines. started() builds
 * the addresses and bundle names from the theme and GameName, then starts downloads that finish in
 * no set order. GameAsset stays empty until the sprites have arrived, which tells callers to ask
 * again through ThemeAssetBundleRequest().
 */
#include "games/theme/framework/theme_asset_load.h"

#include "core/media/media_caches.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"
#include "games/kit/skins.h"

namespace theme {

namespace {
constexpr int companions = 2, companionPictures = 2, linesOfAKind = 5;
constexpr float greetingDelay = 0.5f;

// The upper bound is excluded, so this gives 1 to count, as the numbered file names need.
int oneOf(int count) { return randomInt(1, count + 1); }

std::string lowerCase(std::string text) {
    for (char& c : text) c = char(std::tolower(c));
    return text;
}
}  // namespace

void ThemeAssetLoad::created() {
    ComponentSingleton::created();
    _cpSoundSource = object().add<SoundSource>();
}

void ThemeAssetLoad::started() {
    _themeName = GameStatic::ThemeName;
    // Drawn once per start, because the end picture and the voice lines must belong to the same
    // companion.
    _cpName = formatText("cp{0}", oneOf(companions));
    std::string theme(enumNames<ThemeSkin>[size_t(_themeName)]);
    _assetAbName = lowerCase(theme + GameName);
    _soundsABName = lowerCase(theme + "sounds");

    std::string folder = formatText("{0}/Texture/Theme/{1}/", HttpsConfig::ResourceUrl, theme);
    for (auto& image : ThemeGameUI) {
        const std::string& name = image->object().name;
        // For the theme SunWukong, the game Test and an object Bg, the address ends in
        // SunWukong/Test/SunWukongTestBg.png.
        ShowTexture(name, formatText("{0}{1}/{2}{1}{3}.png", folder, GameName, theme, name), image);
    }
    for (auto& image : ThemeCharacter) {
        const std::string& name = image->object().name;
        bool isCompanion = name.find("CpBg") != name.npos;
        std::string file = isCompanion ? formatText("{0}End{1}", _cpName, oneOf(companionPictures)) : name;
        ShowTexture(isCompanion ? "随机CP" : name, formatText("{0}Character/{1}{2}.png", folder, theme, file),
                    image);
    }
    ThemeAssetBundleRequest();
    LoadSounds();
}

// The strings are taken by value because the routine outlives the call that passes them.
Routine ThemeAssetLoad::ShowTexture(std::string name, std::string address, Ref<Image> image) {
    auto& known = TextureDataManager::GetInstance();
    if (!known.ContainsKey(address)) {
        HttpFromConfig answer =
            co_await WebTaskClient::GetTexture({.Name = "主题游戏" + name + "\n", .Url = address}).tied();
        if (!answer.Texture2D) co_return;  // the scene's own picture stays
        // Asked again after the wait: another request for the same address may have added the
        // picture meanwhile.
        if (!known.ContainsKey(address)) known.AddTexture(address, answer.Texture2D);
    }
    // The image may have gone with its scene during the download.
    if (!image) co_return;
    image->picture = known.GetTexture(address);
    image->setNativeSize();
    image->setOn(true);  // those that have nothing to show without a theme
}

// ---- Sprites

void ThemeAssetLoad::ThemeAssetBundleRequest() {
    // One request at a time. After a failure it is no longer running, so the next call starts a
    // new one.
    if (!spriteRequest.running()) spriteRequest = LoadSprites();
}

Routine ThemeAssetLoad::LoadSprites() {
    if (co_await fetchBundle(AssetBundleText::Theme, _assetAbName, "主题游戏\n").tied())
        GameAsset = AssetBundleManager::GetInstance().LoadAllAssets<Picture>(_assetAbName);
    else OtherTool::WarningTip("非常抱歉，小主人！核心资源走丢了\n芽芽邀请您请换个主题课程玩吧！");
}

Picture ThemeAssetLoad::GetGameSprite(std::string_view name) const {
    // Part of a name is enough and case counts: "Jump" also finds "LeftJump" if that comes first.
    // Without a match the result is an empty picture.
    for (const Picture& sprite : GameAsset)
        if (sprite.name().find(name) != std::string::npos) return sprite;
    return {};
}

// ---- The companion's voice

Routine ThemeAssetLoad::LoadSounds() {
    if (!co_await fetchBundle(AssetBundleText::Theme, _soundsABName, "主题游戏音效\n").tied())
        logError("主题游戏音效资源包下载出错；检查是{}平台；加载包名:{}",
                 UtilityTool::PlatformUtility::GetPlatform(), _soundsABName);
    else if (GameStatic::IsGameMain) PlaySound(formatText("enter{0}", oneOf(linesOfAKind)));
}

void ThemeAssetLoad::PlayCpOverSound(int line) {
    constexpr const char* names[] = {"{0}win{1}", "{0}fail{1}", "{0}keep{1}"};
    if (line >= win && line <= keepGoing) PlayCpSound(formatText(names[line], _cpName, oneOf(linesOfAKind)));
}

void ThemeAssetLoad::PlayCpSound(const std::string& name) {
    AssetBundleManager& bundles = AssetBundleManager::GetInstance();
    // Until the sound bundle is there, the companion keeps silent.
    if (!name.empty() && bundles.IsAssetBundleFile(_soundsABName))
        _cpSoundSource->playOnce(bundles.LoadAssets<Sound>(_soundsABName, name));
}

Routine ThemeAssetLoad::PlaySound(std::string name) {
    co_await seconds(greetingDelay);
    PlayCpSound(name);
}

}  // namespace theme
