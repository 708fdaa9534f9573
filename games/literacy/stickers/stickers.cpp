#include "games/literacy/stickers/stickers.h"

#include "engine/draw/camera.h"
#include "engine/physics/collider3d.h"
#include "engine/ui/canvas.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/on_screen.h"
#include "games/literacy/stickers/outline.h"
#include "games/literacy/stickers/places.h"

namespace literacy::stickers {
namespace {
// In world units.
constexpr float hitDistance = 0.05f;
constexpr float trayHeight = 1;  // at the top, free of targets
constexpr float letterGap = 0.1f, letterHeight = 0.34f, wordGap = 0.3f;

constexpr float wordScale = 1.5f;
constexpr float letterRim = 0.9f;  // white: the dark colours would be lost on the black ground
constexpr int placedClip = 0, missedClip = 1, firstVictoryClip = 2;
constexpr float hopTime = 0.4f, hopSize = 0.15f;

// The green has a little white in it: neither glass would let a pure one through.
constexpr Color colors[]{{0.3f, 1, 0.3f, 1}, {1, 0.921569f, 0.015686f, 1},
                         {0, 1, 1, 1},       {0.5f, 0.5f, 0.5f, 1},
                         {1, 0.5f, 0, 1},    {0.5f, 0, 1, 1},
                         {0, 0.5f, 1, 1},    {0.6f, 0.3f, 0.1f, 1}};

struct MarkedWord {
    std::string word;
    int marked;  // never its first or last letter
};

// A wanted letter stands nowhere else, or a sticker on a place that looks right could be a miss.
std::vector<MarkedWord> drawWords(const std::vector<std::string>& list, size_t count) {
    std::vector<MarkedWord> words;
    std::string wanted, shown;
    for (const std::string& word : shuffled(list)) {
        const int marked = randomInt(1, int(word.size()) - 1);
        if (std::ranges::count(shown + word, word[marked]) > 1 || word.find_first_of(wanted) != word.npos)
            continue;
        words.push_back({word, marked});
        if (words.size() == count) return words;
        wanted += word[marked];
        shown += word;
    }
    return drawWords(list, count);  // seldom: one word in the way of all others
}
}  // namespace

// ---- Stickers and their places

void StickerFace::tint(Color color) { (letter->text.empty() ? sprite->color : letter->color) = color; }

void StickerFace::reveal(const Picture& coloured) {
    object().add<TrueColors>();
    if (coloured) sprite->picture = coloured;
    else plate->setOn(true);
    tint(coloured ? Color::white : Color::black);
}

bool StickersMove::placed() const { return !get<Collider3D>()->on(); }

void StickersMove::DistanceMove() {
    OtherSprite->reveal(GetSprite);
    get<StickerFace>()->reveal(GetSprite);
    get<Collider3D>()->setOn(false);
    punchScale(OtherSprite->object(), Vec3(hopSize), hopTime, 4);
}

// ---- A word

std::string StickersWordConfig::GetSprite(char s) {
    if (s == std::toupper(s)) logInfo("字母{0}大写了！", std::string{s});
    return {char(std::tolower(s))};
}

Ref<StickerFace> StickersWordConfig::SetWordCreat(const std::string& Word, int marked) {
    std::vector<Ref<Object>> letters{Perfab};
    while (letters.size() < Word.size()) letters.push_back(copy(Perfab, Ref<Object>(object())));

    float x = 0, widthBefore = 0;
    for (size_t i = 0; i < letters.size(); i++) {
        WorldText& sign = *letters[i]->get<StickerFace>()->letter;
        letters[i]->name = Word[i];
        sign.text = GetSprite(Word[i]);
        sign.color = pick(colors);
        sign.outline = int(i) == marked ? 0 : letterRim;
        const float width = sign.localBounds().size().x;
        if (i > 0) x += (widthBefore + width) / 2 + letterGap;
        letters[i]->setLocalPosition({x, 0, 0});
        widthBefore = width;
    }
    for (const Ref<Object>& letter : letters)
        letter->setLocalPosition(letter->localPosition() - Vec3(x / 2, 0, 0));
    object().setLocalScale(wordScale);
    extent = Vec2(x + widthBefore + wordGap, letterHeight) * wordScale;
    return letters[marked]->get<StickerFace>();
}

// ---- Dealing

void StickersManager::StartGame(int inde) { shell().choose(inde); }

void StickersManager::begin(int mode) {
    InGame2D->setOn(true);
    tray->setPosition(Vec2(0, mainCamera()->halfSize().y - trayHeight / 2));
    if (mode == wordMode) CreatWord();
    else RandomNUmber();
}

std::vector<Vec2> StickersManager::SetRandomPosition(const std::vector<Vec2>& sizes) const {
    const Vec2 corner = mainCamera()->halfSize() - imageSize / 2.0f;
    return scatter(sizes, {-corner, corner - Vec2(0, trayHeight)}, imageSize.y);
}

void StickersManager::RandomNUmber() {
    InstantiateTran->setOn(true);
    const auto subjects = pickDistinct(*ColoeSprites, int(TspriteList.size()));
    const auto places =
        SetRandomPosition(std::vector(subjects.size(), TspriteList[0]->OtherSprite->sprite->size));
    for (size_t i = 0; i < subjects.size(); i++) {
        StickersMove& sticker = *TspriteList[i];
        sticker.GetSprite = findPicture(subjects[i]);
        const Picture white = outlineOf(sticker.GetSprite);
        for (const Ref<StickerFace>& face : {sticker.get<StickerFace>(), sticker.OtherSprite}) {
            face->sprite->picture = white;
            face->sprite->object().setOn(true);
        }
        sticker.OtherSprite->object().setPosition(places[i]);
        handOut(sticker);
    }
}

void StickersManager::CreatWord() {
    Word->setOn(true);
    std::vector<Vec2> sizes;
    for (const auto& [word, marked] : drawWords(*WordList, TspriteList.size())) {
        StickersMove& sticker = *TspriteList[sizes.size()];
        Ref<StickersWordConfig> made = copy(Letter, Word)->get<StickersWordConfig>();
        made->object().name = word;
        sticker.OtherSprite = made->SetWordCreat(word, marked);
        sticker.get<StickerFace>()->letter->text = sticker.OtherSprite->letter->text;
        // A letter lies in the tray as large as in its word, and is caught within the same circle as a
        // picture.
        sticker.get<SphereCollider3D>()->radius *= sticker.object().localScale().x / wordScale;
        sticker.object().setLocalScale(wordScale);
        sizes.push_back(made->size());
        handOut(sticker);
    }
    const auto places = SetRandomPosition(sizes);
    for (size_t i = 0; i < places.size(); i++) Word->child(int(i)).setPosition(places[i]);
}

void StickersManager::SetRedBuleSprite(StickerFace& s1, StickerFace& s2) {
    const auto [one, other] = eyeColorPair();
    s1.tint(one);
    s2.tint(other);
}

// ---- Playing

void StickersManager::handOut(StickersMove& sticker) {
    SetRedBuleSprite(*sticker.OtherSprite, *sticker.get<StickerFace>());
    Ref<Draggable> piece = sticker.get<Draggable>();
    // Beside its target and unscaled, it is just as large.
    piece->carrier = sticker.OtherSprite->object().parent();
    piece->onLift.add(*this, [piece] { piece->object().setLocalScale(1); });
    piece->onDrop.add(*this, [this, piece](Ref<Object>) { drop(*piece->get<StickersMove>()); });
}

void StickersManager::drop(StickersMove& sticker) {
    const Vec3 off = sticker.object().position() - sticker.OtherSprite->object().position();
    if (glm::length(flat(off)) < hitDistance) IsGameSuccen(sticker);
    else playOnce(ClipList[missedClip]);
}

void StickersManager::IsGameSuccen(StickersMove& sticker) {
    sticker.DistanceMove();
    stars->setOn(false);
    stars->setPosition(worldPoint(*stars, placeOnScreen(sticker.OtherSprite->object())));
    stars->setOn(true);
    if (!std::ranges::all_of(TspriteList, [](const auto& one) { return one->placed(); }))
        return playOnce(ClipList[placedClip]);

    const Sound victory = ClipList[randomInt(firstVictoryClip, int(ClipList.size()))];
    playOnce(victory);
    round.add(after(victory.length(), [this] { LoadScene(true); }));
}

}  // namespace literacy::stickers
