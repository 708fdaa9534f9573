#pragma once
// The way to a level: the packs of one bundle, then the levels of one pack. Parts that a game has no use for
// are left unset.
#include "games/block_templates/block_kit/catalogue.h"
#include "games/block_templates/block_kit/lists.h"
#include "games/block_templates/block_kit/popups.h"
#include "games/block_templates/block_kit/screens.h"

namespace block_templates {

class BlockPuzzlePackListItem : public BlockPuzzleClickableListItem {
public:
    Ref<Image> nameImage;  // its background is the face of its ButtonLook
    Ref<Text> nameText, descriptionText, progressText, coinsAmountText, starAmountText;
    Ref<BlockPuzzleProgressBar> progressBarContainer;
    Ref<Object> lockedContainer, coinsLockedContainer, starsLockedContainer;

    void Setup(const BlockPuzzlePackInfo& pack);
    FIELDS_OF(BlockPuzzleClickableListItem, nameImage, nameText, descriptionText, progressText,
              coinsAmountText, starAmountText, progressBarContainer, lockedContainer, coinsLockedContainer,
              starsLockedContainer)
};

class BlockPuzzleBundleScreen : public BlockPuzzleScreen {
public:
    Ref<Image> bundleNameImage;
    Ref<Text> bundleText;
    Ref<Button> leftBundleButton, rightBundleButton;
    Ref<Object> packListContainer;
    Ref<ScrollView> packListScrollRect;

    void Initialize() override;
    void Show(bool back, bool immediate) override;
    void OnLeftButtonClicked() { turn(-1); }
    void OnRightButtonClicked() { turn(1); }
    void AnimateListOffScreen(Object& container);
    void OnPackItemSelected(const BlockPuzzlePackInfo& pack);

    FIELDS_OF(BlockPuzzleScreen, bundleNameImage, bundleText, leftBundleButton, rightBundleButton,
              packListContainer, packListScrollRect, OnLeftButtonClicked, OnRightButtonClicked)

private:
    const BlockPuzzleBundleInfo& bundle() const;
    void turn(int step);
    void SetBundleIndex(int index);
    void UpdateUI(bool animate);
    void UpdateBundleHeader(bool animate);
    float sideOfNewBundle() const;
    void slideLists();
    void openPack(const BlockPuzzlePackInfo& pack);
    bool PurchasePack(const BlockPuzzlePackInfo& pack);
    void OnPurchasePackPopupClosed(bool cancelled, const std::any& outData);

    std::vector<Pool> packListPools;  // by bundle
    Ref<Object> ActivePackListContainer, NonActivePackListContainer;
    int previousBundleIndex = -1, currentBundleIndex = 0;
    bool isAnimatingContainers = false;
};

// Shown with an Offer. It hands the pack back when the child agrees.
class BlockPuzzlePurchasePackPopup : public BlockPuzzlePopup {
public:
    struct Offer {
        const BlockPuzzleBundleInfo* bundle;
        const BlockPuzzlePackInfo* pack;
    };
    Ref<Text> messageText, amountText;

    void Unlock() { Hide(false, packInfo); }
    FIELDS_OF(BlockPuzzlePopup, messageText, amountText, Unlock)

private:
    void OnShowing(const std::any& inData) override;
    const BlockPuzzlePackInfo* packInfo = nullptr;
};

using ListedLevel = std::shared_ptr<PackLevel>;

class BlockPuzzleLevelListItem : public BlockPuzzleRecyclableListItem<ListedLevel> {
public:
    Ref<Text> levelNumberText;
    bool numberWhenLocked = false;
    Ref<Object> completeIcon;    // solved, without a star
    Ref<Object> starImage;       // earned
    Ref<Object> starBlankImage;  // still to be earned
    Ref<Object> lockedIcon, playIcon;
    Picture completedFace, playableFace, lockedFace;

    void Setup(const ListedLevel& level) override;
    FIELDS_OF(BlockPuzzleClickableListItem, levelNumberText, numberWhenLocked, completeIcon, starImage,
              starBlankImage, lockedIcon, playIcon, completedFace, playableFace, lockedFace)
};

class BlockPuzzleLevelListScreen : public BlockPuzzleScreen {
public:
    Ref<Object> levelListItemTemplate, levelListContainer;
    Ref<ScrollView> levelListScrollRect;
    Ref<Text> packNameText;
    Ref<Image> packNameImage;

    void Initialize() override;
    void Show(bool back, bool immediate) override;
    FIELDS_OF(BlockPuzzleScreen, levelListItemTemplate, levelListContainer, levelListScrollRect, packNameText,
              packNameImage)

private:
    void UpdateList(const BlockPuzzlePackInfo& pack);
    void OnLevelListItemClicked(PackLevel& level);

    const BlockPuzzlePackInfo* currentPackInfo = nullptr;
    std::optional<BlockPuzzleRecyclableListHandler<ListedLevel>> levelListHandler;
};

}  // namespace block_templates
