#include "games/literacy/texts/text_game.h"

namespace literacy::texts {
namespace {
constexpr float hopTime = 0.45f, hopDelay = 0.05f, hopSize = 0.18f;
}  // namespace

void TextGame::created() {
    std::vector<std::string> kinds;
    for (const TL_Item::Skins& kind : tL_Item->Skin) kinds.push_back(kind.name);
    page->Dropdown_Word->setOptions(kinds);
}

void TextGame::begin(int level) {
    skin = page->Dropdown_Word->chosen;
    const TL_Item::Skins& kind = tL_Item->Skin[skin];
    diff = std::clamp(level, 0, int(kind.Difficulty.size()) - 1);
    page->title->text = kind.name + "~" + kind.Difficulty[diff].name;
    items = kind.Difficulty[diff].item;
    Outoforder(items);
    startQuiz(0);
    GameStart();
    deal();
}

void TextGame::deal() {
    Item = skin == arithmetic ? *GetShuXueJieDuan(diff) : items[index];
    page->count->text = skin == arithmetic ? formatText("第{0}关/无限关", index + 1)
                                           : formatText("第{0}关/总{1}关", index + 1, int(items.size()));
    page->connet->text = explanationLine(skin, Item);
    page->provenance->text = sourceLine(skin, Item);
    page->stars->setOn(false);
    TextSet();
}

float TextGame::celebrate(const std::vector<Ref<Object>>& faces) {
    page->stars->setOn(true);
    for (size_t i = 0; i < faces.size(); i++)
        punchScale(*faces[i], Vec3(hopSize), hopTime, 4).delay(float(i) * hopDelay);
    playOnce(findSound("fx/correct"), 0.6f);
    return praise({ACs.begin(), ACs.end() - 1});
}

void TextGame::TrueTextNext(float wait) {
    busyFor(wait, [this] {
        if (++index < int(items.size()) || skin == arithmetic) deal();
        else loadScene(sceneName());
    });
}

}  // namespace literacy::texts
