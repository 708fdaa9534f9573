#pragma once
// The item to place now, the one after it, and two that were put by.
#include "games/match/triple_merge/game_data.h"
#include "games/match/triple_merge/pieces.h"

namespace match::triple_merge {

class ItemSlots : public Component {
public:
    Ref<TF_Resources> resources;
    Ref<Object> Ready0, Preview, Ready1, Ready2;

    ItemCodes codes;

    void restore(const ItemCodes& stored, const Farm& farm);
    void ClearCreateNew(const Farm& farm);  // the current one is used up
    void TouchReady(int type,
                    const Farm& farm);   // 0: puts the current one by; 1, 2: into that slot, or swaps
    void GenerateSpecial(int tool);      // in place of the current one, which is lost
    void hold(int code, TF_Jew& piece);  // the same with a piece from the board
    FIELDS(resources, Ready0, Preview, Ready1, Ready2)

private:
    Ref<TF_Jew> make(int code, Object& slot, float size);
    Object& storage(size_t number) const { return number == 0 ? *Ready1 : *Ready2; }
    void drawPreview(const Farm& farm);

    Ref<TF_Jew> current, next;
    std::array<Ref<TF_Jew>, 2> putBy;
};

}  // namespace match::triple_merge
