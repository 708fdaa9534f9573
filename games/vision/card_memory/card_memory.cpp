#include "games/vision/card_memory/card_memory.h"

#include "core/state/local_data.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/per_scene.h"
#include "games/kit/skins.h"
#include "games/kit/stored_choice.h"

namespace vision::card_memory {

namespace {
constexpr int startScore = 10;
constexpr float timeFactors[] = {3, 2, 1};  // by difficulty
constexpr float turnSeconds = 0.5f;

// The score that a round starts with. Each set keeps its own while the app runs.
int& PassLevel() {
    static PerScene<int> kept(startScore);
    return kept.here();
}
}  // namespace

void CardGame_GameManager::created() {
    DropdownSkin->setOptions(SkinList ? namesOf(*SkinList) : LocalDataManager::GetInstance().SkinListNames);
    DropdownLevel->setOptions(namesOf(*LevelDataList));
}

Task<bool> CardGame_GameManager::prepare() {
    return SkinList ? KitGame::prepare() : fetchSkin(DropdownSkin->chosen);
}

void CardGame_GameManager::begin(int level) {
    const Config& config = LevelDataList->at(DropdownLevel->chosen);
    const int pairs = config.Height * config.Width / 2, skin = DropdownSkin->chosen;
    RandomCards(SkinList ? pickPictures(SkinList->at(skin), pairs) : skinPictures(skin, pairs));
    GridGroup->cell = Vec2(float(config.CellSize));
    GridGroup->spacing = Vec2(float(config.Spacing));
    GridGroup->rows = config.Height;

    const float factor = level >= 0 && level < 3 ? timeFactors[level] : 1;
    _totalTime = factor * config.CountDownTime;
    _gamePlayTime = factor * config.GamePlayTime;
    _diffent = level + 1;
    _score = PassLevel();
    showScore(_score);
    phase = Phase::preview;
}

void CardGame_GameManager::RandomCards(const std::vector<Picture>& pictures) {
    std::vector<int> ids;
    for (int i = 0; i < 2 * int(pictures.size()); i++) ids.push_back(i / 2);
    for (int id : shuffled(ids)) {
        _cardList.push_back(copy(TileTemplate, Ref<Object>(GridGroup->object())));
        _cardList.back()->SetSpriteOrIndex(id, pictures[id]);
    }
}

void CardGame_GameManager::frame() {
    if (!running()) return;
    _timer += frameTime();
    const int left = std::max(int(std::ceil(_totalTime - _timer)), 0);
    shell().time->text = std::to_string(left);
    if (left > 0) return;
    if (phase == Phase::preview) closeCards();
    else end(_score, false);
}

void CardGame_GameManager::closeCards() {
    for (auto& card : _cardList) card->CloseCard();
    phase = Phase::play;
    _timer = 0;
    _totalTime = _gamePlayTime;
    playOnce(closeSound);
}

void CardGame_GameManager::CardRevealed(CardGame_Card& card) {
    if (phase != Phase::play) return;  // it was still turning when the round ended
    Ref<CardGame_Card> first = std::exchange(_firstPick, {});
    if (!first) {
        _firstPick = card;
        playOnce(firstSound);
    } else if (first->Id == card.Id) {
        YesCardMatching(*first, card);
    } else {
        NoCardMatching(*first, card);
    }
}

void CardGame_GameManager::YesCardMatching(CardGame_Card& first, CardGame_Card& second) {
    _score += _diffent;
    showScore(_score);
    playOnce(pick(pairSounds));
    for (CardGame_Card* card : {&first, &second}) {
        std::erase(_cardList, Ref<CardGame_Card>(card));
        card->star->setOn(true);
        punchScale(card->object(), Vec3(0.12f), 0.4f, 5);
    }
    if (_cardList.empty()) end(_score, true);
}

void CardGame_GameManager::NoCardMatching(CardGame_Card& first, CardGame_Card& second) {
    _score = std::max(_score - _diffent, 0);
    showScore(_score);
    playOnce(missSound);
    for (CardGame_Card* card : {&first, &second}) {
        card->CloseCard();
        punchTurn(card->object(), {0, 0, 5}, 0.3f);
    }
    if (_score == 0) end(_score, false);
}

void CardGame_GameManager::ended(bool won) {
    phase = Phase::none;
    BtnNext->setOn(won);
    BtnAfresh->setOn(won);
    BtnAgain->setOn(!won);
}

void CardGame_GameManager::NextLevel() {
    goesOn = true;
    LoadScene(false);
    goesOn = false;
}

void CardGame_GameManager::leaving(bool) { PassLevel() = goesOn ? _score : startScore; }

void CardGame_Card::SetSpriteOrIndex(int index, const Picture& sprite) {
    Id = index;
    ImageMain->picture = sprite;
    ImageMain->color = eyeColor(Id);
    face->setLocalScale(1);
    ButtonCard->usable = false;
}

void CardGame_Card::OnClickCardBtu() {
    if (GameManager->running()) ShowCard().then(*this, [this] { GameManager->CardRevealed(*this); });
}

Tween CardGame_Card::ShowCard() {
    ButtonCard->usable = false;
    return scaleTo(*face, 1.0f, turnSeconds).from(0.0f).ease(Ease::OutQuad);
}

void CardGame_Card::CloseCard() {
    scaleTo(*face, 0.0f, turnSeconds).ease(Ease::InQuad).then(*this, [this] { ButtonCard->usable = true; });
}

}  // namespace vision::card_memory
