#include "games/literacy/drummer/drummer.h"

#include "engine/base/text.h"

namespace literacy::drummer {
namespace {
constexpr int livesAtStart = 3, pointsForHit = 5;
constexpr float firstCardAfter = 1, cardAfterPause = 3, cardEvery = 4;
constexpr Bounds2D spawnBand{{-400, 300}, {400, 350}};
constexpr Vec3 aboveTarget{0, 100, 0};
constexpr float hitLookSeconds = 0.2f, burstSeconds = 1.5f;
constexpr size_t longestText = 2;
}  // namespace

std::vector<Word> TextDatas() {
    std::vector<Word> words = allWords();
    std::erase_if(words, [](const Word& word) { return characters(word.text).size() > longestText; });
    return words;
}

// ---- A card

void DrummerCharacter::InitData(const Word& word) {
    CharacterText->text = word.text;
    Clip = findSound(word.voice);
    _timer = _duration;
    _startPos = object().localPosition();
}

void DrummerCharacter::frame() {
    DrummerGameManager& game = *DrummerGameManager::Instance;
    if (_isHit || !game.running()) return;
    _timer -= frameTime();
    const Vec3 goal = object().parent()->toLocal(Target->position()) + aboveTarget;
    object().setLocalPosition(mix(_startPos, goal, 1 - _timer / _duration));
    if (_timer <= 0) game.RemoveCharacter(*this, false);
}

void DrummerCharacter::PlayAnim() {
    _isHit = true;
    _drum->setOn(false);
    _note->picture = pick(NoteSprites);
    _effect->setOn(true);
    destroyAfter(object(), burstSeconds);
}

// ---- The game

void DrummerGameManager::begin(int) {
    startQuiz(0, livesAtStart);
    _shuffleTextDatas = ShuffledPass(TextDatas());
    nextCardIn = firstCardAfter;
}

void DrummerGameManager::frame() {
    QuizGame::frame();
    if (!running()) {
        nextCardIn = cardAfterPause;
    } else if ((nextCardIn -= frameTime()) <= 0) {
        nextCardIn += cardEvery;
        SpawnCharacters();
    }
}

void DrummerGameManager::SpawnCharacters() {
    Ref<Object> made = copy(*Character, CharacterParent);
    const float x = randomFloat(spawnBand.min.x, spawnBand.max.x);
    made->setLocalPosition({x, randomFloat(spawnBand.min.y, spawnBand.max.y), 0});
    made->setFirst();  // never in front of a word that is being read
    made->setOn(true);
    _characters.push_back(made->get<DrummerCharacter>());
    _characters.back()->InitData(_shuffleTextDatas.next());
}

Ref<DrummerCharacter> DrummerGameManager::cardOverDrum() const {
    for (const auto& card : _characters)
        if (Drum->rectangle()->contains(card->object().position())) return card;
    return {};
}

void DrummerGameManager::HitDrum() {
    AudioSource->playOnce(HitClip);
    PlayerImage->picture = PlayerSpriteHit;
    hitLook.cancel();
    hitLook = after(hitLookSeconds, [this] { PlayerImage->picture = PlayerSpriteNormal; });
    punchScale(*drumLook, {0.03f, -0.04f, 0}, hitLookSeconds);

    if (Ref<DrummerCharacter> card = cardOverDrum()) {
        RemoveCharacter(*card, true);
        card->PlayAnim();
    }
}

void DrummerGameManager::RemoveCharacter(DrummerCharacter& character, bool isHit) {
    std::erase(_characters, Ref(character));
    if (!running()) return;
    if (isHit) {
        AudioSource->playOnce(character.Clip);
        setScore(score() + pointsForHit);
    } else {
        AudioSource->playOnce(MissClip);
        destroy(character.object());
        if (loseLife()) finish();
    }
}

}  // namespace literacy::drummer
