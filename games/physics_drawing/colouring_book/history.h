#pragma once
// What the child did on one page, to be undone and done again.
#include "engine/ui/button.h"

namespace physics_drawing::colouring_book {

class DrawingAndColoring_History : public Component {
public:
    enum class EType { Object, Color };  // a stroke or stamp, or a part that was filled
    struct Element {
        EType type = EType::Object;
        Ref<Object> transform;  // what was drawn or filled
        Color color{};
        int sortingOrder = 0;
    };

    int pointer = -1;  // the newest one that isn't undone
    std::vector<Element> pool;

    void AddToPool(Element element);  // what was undone before is gone for good
    void RemoveLastElement();
    const Element* GetLastElement() const { return pool.empty() ? nullptr : &pool.back(); }
    void UnDo();
    void Redo();
    void CleanPool();
    void CheckUnDoRedoButtonsStatus() const;

    FIELDS()

private:
    const Element* getPreviousElementOf(const Element& element, int index) const;
};

}  // namespace physics_drawing::colouring_book
