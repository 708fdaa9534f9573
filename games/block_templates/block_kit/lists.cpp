/*
 * Scrolls long lists with few items: every entry has a placeholder that keeps its room, while
 * pooled items move to the placeholders in view. Setup() and Reset() lay the placeholders out, and
 * from then on scrolling calls update(), which takes items back and hands them out. A subclass
 * fills an item through showEntry(). ExpandingList changes the height of placeholders in a tween
 * and runs the same update() at each step. Being a child of its placeholder is all that ties an
 * item to an entry.
 */
#include "games/block_templates/block_kit/lists.h"

#include "engine/ui/button.h"
#include "games/block_templates/block_kit/edition.h"

namespace block_templates {

void BlockPuzzleClickableListItem::created() {
    Ref<Button> button = get<Button>();
    if (!button) return edition().itemWithoutButton(object().name);
    button->onClick.add(*this, [this] {
        if (auto clicked = OnListItemClicked) clicked(Index);  // a copy: the call may set this item up anew
        else
            logWarning("[ClickableListItem] OnListItemClicked has not been set on object {0}", object().name);
    });
}

// ---- Placeholders

PlaceholderList::PlaceholderList(Ref<Object> itemTemplate, Ref<Object> listContainer,
                                 Ref<ScrollView> scrollView)
    : itemTemplate(itemTemplate),
      listContainer(listContainer),
      scrollView(scrollView),
      listItemPool(makePool(itemTemplate, 0, CreatePoolContainer(*listContainer))) {}

void PlaceholderList::Setup() {
    // The handle is kept for the destructor, as the scroll view can outlive the list and would
    // call into it.
    scrolling = scrollView->onScroll.add(*scrollView, [this](Vec2) { update(); });
    Reset();
}

void PlaceholderList::Reset() {
    // Placeholders are only added; after a change to fewer entries the surplus ones are turned
    // off.
    while (int(listItemPlaceholders.size()) < entryCount())
        listItemPlaceholders.push_back(makeRectangle("list_item", *listContainer));
    for (int index = 0; index < int(listItemPlaceholders.size()); index++) {
        removeItem(index);
        listItemPlaceholders[index]->rectangle()->setSize(ListItemSize());
        listItemPlaceholders[index]->setOn(index < entryCount());
    }
    scrollView->stop();
    listContainer->rectangle()->setAnchoredPosition({0, 0});
    // update() reads the placeholders' positions, so they must be laid out by now.
    layOutNow(*listContainer);
    topItemIndex = bottomItemIndex = 0;
    update();
}

void PlaceholderList::Refresh() {
    for (int index = 0; index < entryCount(); index++)
        if (Ref<Object> item = itemAt(index)) showEntry(*item, index);
}

Ref<Object> PlaceholderList::itemAt(int index) const {
    if (index < 0 || index >= int(listItemPlaceholders.size())) return {};
    const Object& placeholder = *listItemPlaceholders[index];
    return placeholder.childCount() ? &placeholder.child(0) : nullptr;
}

// The placeholder's upper edge, in the container's own coordinates, is its position plus the top
// of its area. With the container's top at 0, a position of -150 and an area up to 50, the depth
// is 0 + 150 - 50 = 100.
float PlaceholderList::depthOf(int index) const {
    const Object& placeholder = *listItemPlaceholders[index];
    return listContainer->rectangle()->area().max.y - placeholder.localPosition().y -
           placeholder.rectangle()->area().max.y;
}

bool PlaceholderList::isVisible(int index) const {
    const float top = depthOf(index), bottom = top + listItemPlaceholders[index]->rectangle()->height();
    return top < scrolled() + viewHeight() && scrolled() < bottom;
}

void PlaceholderList::removeItem(int index) {
    Ref<Object> item = itemAt(index);
    if (!item) return;
    listItemPool.giveBack(item);
    itemRemoved(*item);
}

// What has left the view goes first, so that its items serve what has come into it.
void PlaceholderList::update() {
    std::vector<int> visible;
    for (int index = 0; index < entryCount(); index++) {
        if (isVisible(index)) visible.push_back(index);
        else removeItem(index);
    }
    if (visible.empty()) return;
    topItemIndex = visible.front();
    bottomItemIndex = visible.back();
    for (int index : visible) {
        if (itemAt(index)) continue;
        Ref<Object> item = listItemPool.takeUnder(listItemPlaceholders[index]);
        stretchOverParent(*item);
        if (listItemPool.lastWasNew()) itemMade(*item, index);
        showEntry(*item, index);
    }
}

// ---- Expanding

void ExpandingItem::Expand(float extraHeight) { ExpandableListHandler->ExpandListItem(Index, extraHeight); }

void ExpandingItem::Collapse() { ExpandableListHandler->CollapseListItem(Index); }

void ExpandingList::attach(ExpandingItem& item, int index) {
    item.Index = index;
    item.ExpandableListHandler = this;
    item.IsExpanded = index == expandedItemIndex;
}

void ExpandingList::Reset() {
    moving.end();
    // moveTo() turns it off, and a move that is cut short may not get to turn it on. The index
    // below is cleared before the base call, which attaches items by it.
    scrollView->setOn(true);
    expandedItemIndex = -1;
    PlaceholderList::Reset();
}

void ExpandingList::ExpandListItem(int index, float extraHeight) {
    if (!IsExpandingOrCollapsing()) moveTo(index, index, ListItemSize().y + extraHeight);
}

void ExpandingList::CollapseListItem(int index) {
    if (!IsExpandingOrCollapsing() && index >= 0 && index == expandedItemIndex)
        moveTo(-1, index, ListItemSize().y);
}

// Where the list stands once this entry has that height and all others their usual one.
float ExpandingList::scrollToMiddle(int index, float height) const {
    // Take ten rows of 100 in a view of 400, with row 2 grown to 300. Row 5 lies at 700, or at 500
    // once row 2 has shrunk; grown to 300 itself, it is centred at 500 + 150 - 200 = 450. A row
    // higher than the view stops at its top, the last rows at the end of the list, and the first
    // at 0.
    const float usual = ListItemSize().y, givenBack = expandedItemIndex < 0 ? 0 : expandedHeight - usual;
    const float top = depthOf(index) - (expandedItemIndex < index ? givenBack : 0);
    const float length = listContainer->rectangle()->height() - givenBack + height - usual;
    const float centred = top + height / 2 - viewHeight() / 2;
    return std::max(std::min({centred, top, length - viewHeight()}), 0.0f);
}

void ExpandingList::moveTo(int newExpanded, int centred, float height) {
    const float scrollFrom = scrolled(), scrollTo = scrollToMiddle(centred, height);
    const float usual = ListItemSize().y, shrinkFrom = expandedHeight;
    const float growFrom = listItemPlaceholders[centred]->rectangle()->height();
    // -1 if the same entry only changes its height. An entry that collapses is also the centred
    // one, and both height steps below then give it the same value.
    const int collapsing = expandedItemIndex == newExpanded ? -1 : expandedItemIndex;
    // Set before the tween, since update() may attach items on the way.
    expandedItemIndex = newExpanded;
    expandedHeight = height;
    for (int index : {collapsing, newExpanded})
        if (Ref<Object> item = itemAt(index)) item->get<ExpandingItem>()->IsExpanded = index == newExpanded;

    scrollView->setOn(false);
    moving = count(*scrollView, 0, 1, expandAnimDuration, [=, this](float part) {
        if (collapsing >= 0)
            listItemPlaceholders[collapsing]->rectangle()->setHeight(mix(shrinkFrom, usual, part));
        listItemPlaceholders[centred]->rectangle()->setHeight(mix(growFrom, height, part));
        listContainer->rectangle()->setAnchoredPosition({0, mix(scrollFrom, scrollTo, part)});
        layOutNow(*listContainer);
        update();
    });
    moving.ease(Ease::OutCubic).then(*scrollView, [=, this] {
        scrollView->setOn(true);
        // There is none if nothing collapsed or the entry is out of sight; then Collapsed() isn't
        // called.
        if (Ref<Object> item = itemAt(collapsing)) item->get<ExpandingItem>()->Collapsed();
    });
}

}  // namespace block_templates
