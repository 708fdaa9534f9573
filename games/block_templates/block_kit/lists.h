#pragma once
// Long lists that scroll downward. Every entry has an empty placeholder, laid out by the container's Column
// or Grid; only those in sight hold an item.
//
//     list.emplace(levels, itemTemplate, container, scrollView);
//     list->OnListItemClicked = [this](const Level& level) { start(level); };
//     list->Setup();
#include "engine/ui/scroll_view.h"
#include "games/block_templates/block_kit/pools.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates {

// On a Button.
class BlockPuzzleClickableListItem : public BlockPuzzleUIBehaviour {
public:
    int Index = 0;
    std::function<void(int index)> OnListItemClicked;

    void created() override;
    FIELDS_OF(BlockPuzzleUIBehaviour)
};

// What both kinds of list do, whatever their entries are.
class PlaceholderList {
public:
    PlaceholderList(Ref<Object> itemTemplate, Ref<Object> listContainer, Ref<ScrollView> scrollView);
    PlaceholderList(const PlaceholderList&) = delete;
    virtual ~PlaceholderList() { scrolling.end(); }

    void Setup();          // once
    virtual void Reset();  // back to the top, with fresh items
    void Refresh();        // the items in sight get their entries again

    Vec2 ListItemSize() const { return itemTemplate->rectangle()->size(); }
    Ref<Object> itemAt(int index) const;  // none while it is out of sight
    int topItemIndex = 0, bottomItemIndex = 0;

protected:
    virtual int entryCount() const = 0;
    virtual void itemMade(Object& item, int index) = 0;
    virtual void showEntry(Object& item, int index) = 0;
    virtual void itemRemoved(Object& item) = 0;

    void update();
    float scrolled() const { return listContainer->rectangle()->anchoredPosition().y; }
    float viewHeight() const { return listContainer->parent()->rectangle()->height(); }
    float depthOf(int index) const;  // of its upper edge, below that of the container

    Ref<Object> itemTemplate, listContainer;
    Ref<ScrollView> scrollView;
    std::vector<Ref<Object>> listItemPlaceholders;

private:
    bool isVisible(int index) const;
    void removeItem(int index);

    Pool listItemPool;
    Signal<Vec2>::Handle scrolling;
};

template <class T>
class BlockPuzzleRecyclableListItem : public BlockPuzzleClickableListItem {
public:
    virtual void Initialize(const T& data) {}  // once for each copy
    virtual void Setup(const T& data) = 0;     // whenever it gets an entry
    virtual void Removed() {}
};

template <class T>
class BlockPuzzleRecyclableListHandler : public PlaceholderList {
public:
    using Item = BlockPuzzleRecyclableListItem<T>;

    BlockPuzzleRecyclableListHandler(std::vector<T> entries, Ref<Object> itemTemplate,
                                     Ref<Object> listContainer, Ref<ScrollView> scrollView)
        : PlaceholderList(itemTemplate, listContainer, scrollView), dataObjects(std::move(entries)) {}

    std::function<void(Item&)> OnListItemCreated;
    std::function<void(const T&)> OnListItemClicked;

    void UpdateDataObjects(std::vector<T> newDataObjects) {
        dataObjects = std::move(newDataObjects);
        Reset();
    }

private:
    int entryCount() const override { return int(dataObjects.size()); }
    void itemMade(Object& item, int index) override {
        if (OnListItemCreated) OnListItemCreated(*item.get<Item>());
        item.get<Item>()->Initialize(dataObjects[index]);
    }
    void showEntry(Object& object, int index) override {
        Item& item = *object.get<Item>();
        item.Index = index;
        if (OnListItemClicked)
            item.OnListItemClicked = [this](int at) { OnListItemClicked(dataObjects[at]); };
        item.Setup(dataObjects[index]);
    }
    void itemRemoved(Object& item) override { item.get<Item>()->Removed(); }

    std::vector<T> dataObjects;
};

// ---- A list in which one entry at a time grows, and moves to the middle of the view

class ExpandingList;

class ExpandingItem : public BlockPuzzleUIBehaviour {
public:
    int Index = 0;
    bool IsExpanded = false;
    ExpandingList* ExpandableListHandler = nullptr;

    void Expand(float extraHeight);
    void Collapse();
    virtual void Collapsed() {}  // when it has its usual height again
    virtual void Removed() {}
};

class ExpandingList : public PlaceholderList {
public:
    ExpandingList(Ref<Object> itemTemplate, Ref<Object> listContainer, Ref<ScrollView> scrollView,
                  float expandAnimDuration)
        : PlaceholderList(itemTemplate, listContainer, scrollView), expandAnimDuration(expandAnimDuration) {}
    ~ExpandingList() override { moving.end(); }

    void Reset() override;
    void ExpandListItem(int index, float extraHeight);
    void CollapseListItem(int index);
    bool IsExpandingOrCollapsing() const { return moving.running(); }

protected:
    void attach(ExpandingItem& item, int index);
    void itemRemoved(Object& item) override { item.get<ExpandingItem>()->Removed(); }

private:
    void moveTo(int newExpanded, int centred, float height);
    float scrollToMiddle(int index, float height) const;

    float expandAnimDuration;
    int expandedItemIndex = -1;
    float expandedHeight = 0;
    Tween moving;
};

template <class T>
class BlockPuzzleExpandableListItem : public ExpandingItem {
public:
    virtual void Initialize(const T& data) {}
    virtual void Setup(const T& data, bool isExpanded) = 0;
};

template <class T>
class BlockPuzzleExpandableListHandler : public ExpandingList {
public:
    using Item = BlockPuzzleExpandableListItem<T>;

    BlockPuzzleExpandableListHandler(std::vector<T> entries, Ref<Object> itemTemplate,
                                     Ref<Object> listContainer, Ref<ScrollView> scrollView,
                                     float expandAnimDuration)
        : ExpandingList(itemTemplate, listContainer, scrollView, expandAnimDuration),
          dataObjects(std::move(entries)) {}

    std::function<void(Item&)> OnItemCreated;

private:
    int entryCount() const override { return int(dataObjects.size()); }
    void itemMade(Object& object, int index) override {
        Item& item = *object.get<Item>();
        attach(item, index);
        if (OnItemCreated) OnItemCreated(item);
        item.Initialize(dataObjects[index]);
    }
    void showEntry(Object& object, int index) override {
        Item& item = *object.get<Item>();
        attach(item, index);
        item.Setup(dataObjects[index], item.IsExpanded);
    }

    std::vector<T> dataObjects;
};

}  // namespace block_templates
