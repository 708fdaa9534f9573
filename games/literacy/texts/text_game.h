#pragma once
// What the two text games share: the choice of a kind, the way through a level's texts, and all that stands
// around the text. Their screen is texts/game.
#include "engine/ui/dropdown.h"
#include "engine/world/content.h"
#include "games/kit/quiz.h"
#include "games/literacy/texts/texts.h"

namespace literacy::texts {

// The title, the counter and the two lines.
class TextPage : public Component {
public:
    Ref<Text> connet, provenance, count, title;
    Ref<Object> stars;
    Ref<Dropdown> Dropdown_Word;

    FIELDS(connet, provenance, count, title, stars, Dropdown_Word)
};

class TextGame : public QuizGame {
public:
    Data<TL_Item> tL_Item;
    std::vector<Sound> ACs;  // all but the last one are for a success
    Ref<TextPage> page;

    TL_Item::Item Item;  // in play
    int index = 0, skin = 0, diff = 0;

    void created() override;
    void begin(int level) override;
    FIELDS_OF(QuizGame, tL_Item, ACs, page)

protected:
    virtual void GameStart() = 0;
    virtual void TextSet() = 0;  // deals `Item`

    float celebrate(const std::vector<Ref<Object>>& faces);  // tells how long its sound lasts
    void TrueTextNext(float wait);

private:
    void deal();

    std::vector<TL_Item::Item> items;  // of the level, in the order of play
};

}  // namespace literacy::texts
