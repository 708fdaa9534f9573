#include "games/block_templates/block_kit/pack_screens.h"

#include "engine/ui/parts/motions.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/pack_game_manager.h"
#include "games/block_templates/block_kit/utilities.h"

namespace block_templates {
namespace {
constexpr float bundleChangeTime = 0.5f;

PackGameManager& manager() { return *PackGameManager::Instance(); }

bool isClosed(const PackLevel& level) { return edition().locksLevels && manager().IsLevelLocked(level); }

void showAtNativeSize(const Ref<Image>& image, const Picture& picture) {
    if (!image) return;
    image->setOn(bool(picture));
    image->picture = picture;
    if (picture) image->setNativeSize();
}

// A button's look puts its own picture on its face in every frame.
void setFace(Component& item, const Picture& face) {
    Ref<ButtonLook> look = item.get<ButtonLook>();
    look->up = look->down = look->unusable = look->face->picture = face;
}
}  // namespace

// ---- Packs

void BlockPuzzlePackListItem::Setup(const BlockPuzzlePackInfo& pack) {
    const bool locked = manager().IsPackLocked(pack);
    nameText->text = pack.packName;
    descriptionText->text = pack.packDescription;
    showAtNativeSize(nameImage, locked && pack.lockedNamePicture ? pack.lockedNamePicture : pack.namePicture);
    const auto& backgrounds = locked ? manager().lockDifficultySprites : manager().difficultySprites;
    if (size_t(pack.difficultyType) < backgrounds.size())
        setFace(*this, backgrounds[size_t(pack.difficultyType)]);

    showPart(lockedContainer, locked);
    showPart(coinsLockedContainer, locked && pack.unlockType == PackUnlockType::Coins);
    showPart(starsLockedContainer, locked && pack.unlockType == PackUnlockType::Stars);
    coinsAmountText->text = toText(pack.unlockAmount);
    starAmountText->text = formatText(edition().starPrice, pack.unlockAmount);

    progressBarContainer->object().setOn(!locked);
    progressBarContainer->SetProgress(manager().GetPackProgress(pack));
    progressText->text = formatText("{0} / {1}", manager().GetNumCompletedLevels(pack), pack.levelCount());
}

const BlockPuzzleBundleInfo& BlockPuzzleBundleScreen::bundle() const {
    return manager().bundleInfos.at(currentBundleIndex);
}

void BlockPuzzleBundleScreen::Initialize() {
    Ref<Object> waiting = CreatePoolContainer(object());
    for (const BlockPuzzleBundleInfo& each : manager().bundleInfos)
        packListPools.push_back(makePool(each.packListItemTemplate, 1, waiting));
    ActivePackListContainer = packListContainer;
    NonActivePackListContainer = copy(packListContainer, packListContainer->parent());
    NonActivePackListContainer->setOn(false);
    SetBundleIndex(0);
}

void BlockPuzzleBundleScreen::SetBundleIndex(int index) {
    currentBundleIndex = index;
    gameEvents().BundleSelected.SendEvent(&bundle());
}

void BlockPuzzleBundleScreen::Show(bool back, bool immediate) {
    BlockPuzzleScreen::Show(back, immediate);
    UpdateUI(false);
}

void BlockPuzzleBundleScreen::turn(int step) {
    const int next = currentBundleIndex + step;
    if (isAnimatingContainers || next < 0 || next >= int(packListPools.size())) return;
    previousBundleIndex = currentBundleIndex;
    SetBundleIndex(next);
    UpdateUI(true);
}

void BlockPuzzleBundleScreen::UpdateUI(bool animate) {
    if (animate) std::swap(ActivePackListContainer, NonActivePackListContainer);
    Object& target = *ActivePackListContainer;
    ReturnChildObjectsToPool(target);
    target.setOn(true);
    UpdateBundleHeader(animate);

    for (int index = 0; const BlockPuzzlePackInfo& pack : bundle().packInfos) {
        auto item = packListPools[currentBundleIndex].takeUnder(target)->get<BlockPuzzlePackListItem>();
        item->Setup(pack);
        item->Index = index++;
        item->OnListItemClicked = [this, &pack](int) { OnPackItemSelected(pack); };
    }
    packListScrollRect->content = target;
    packListScrollRect->stop();
    target.rectangle()->setAnchoredPosition({target.rectangle()->anchoredPosition().x, 0});
    if (animate) slideLists();
}

float BlockPuzzleBundleScreen::sideOfNewBundle() const {
    return currentBundleIndex < previousBundleIndex ? -rectangle().width() : rectangle().width();
}

void BlockPuzzleBundleScreen::slideLists() {
    const float side = sideOfNewBundle();
    isAnimatingContainers = true;
    packListScrollRect->setOn(false);
    if (edition().bothListsSlide)
        BlockPuzzleUIAnimation::PositionX(*NonActivePackListContainer, 0, -side, bundleChangeTime)
            .styled(Style::EaseOut)
            .Play();
    else NonActivePackListContainer->setOn(false);

    auto& arrival = BlockPuzzleUIAnimation::PositionX(*ActivePackListContainer, side, 0, bundleChangeTime);
    arrival.OnAnimationFinished.add(*this, [this](Object&) {
        BlockPuzzleUIAnimation::DestroyAllAnimations(*NonActivePackListContainer);
        NonActivePackListContainer->setOn(false);
        packListScrollRect->setOn(true);
        isAnimatingContainers = false;
    });
    arrival.styled(Style::EaseOut).atOnce().Play();
}

void BlockPuzzleBundleScreen::AnimateListOffScreen(Object& container) {
    BlockPuzzleUIAnimation::PositionX(container, 0, sideOfNewBundle(), bundleChangeTime).Play();
}

void BlockPuzzleBundleScreen::UpdateBundleHeader(bool animate) {
    leftBundleButton->usable = currentBundleIndex > 0;
    rightBundleButton->usable = currentBundleIndex + 1 < int(packListPools.size());
    bundleNameImage->setOn(bool(bundle().namePicture));
    if (animate) {
        BlockPuzzleUIAnimation::SwapText(*bundleText, bundle().bundleName, bundleChangeTime);
        BlockPuzzleUIAnimation::SwapImage(*bundleNameImage, bundle().namePicture, bundleChangeTime);
    } else {
        bundleText->text = bundle().bundleName;
        bundleNameImage->picture = bundle().namePicture;
    }
}

void BlockPuzzleBundleScreen::OnPackItemSelected(const BlockPuzzlePackInfo& pack) {
    Ref<BlockPuzzlePopupManager> popups = BlockPuzzlePopupManager::Instance();
    if (!manager().IsPackLocked(pack)) openPack(pack);
    else if (pack.unlockType == PackUnlockType::Stars) popups->Show(edition().starLockPopup);
    else if (edition().buysOnTap) PurchasePack(pack);
    else
        popups->Show(
            "purchase_pack", BlockPuzzlePurchasePackPopup::Offer{&bundle(), &pack},
            [this](bool cancelled, const std::any& out) { OnPurchasePackPopupClosed(cancelled, out); });
}

void BlockPuzzleBundleScreen::openPack(const BlockPuzzlePackInfo& pack) {
    gameEvents().PackSelected.SendEvent(&pack);
    BlockPuzzleScreenManager::Instance()->Show("pack_levels");
}

bool BlockPuzzleBundleScreen::PurchasePack(const BlockPuzzlePackInfo& pack) {
    if (!manager().TryUnlockPackWithCoins(pack)) return false;
    UpdateUI(false);
    openPack(pack);
    return true;
}

void BlockPuzzleBundleScreen::OnPurchasePackPopupClosed(bool cancelled, const std::any& outData) {
    const auto* pack = std::any_cast<const BlockPuzzlePackInfo*>(&outData);
    if (cancelled || !pack || !*pack) return;
    if (!PurchasePack(**pack)) BlockPuzzlePopupManager::Instance()->Show("not_enough_coins");
}

void BlockPuzzlePurchasePackPopup::OnShowing(const std::any& inData) {
    const Offer* offer = std::any_cast<Offer>(&inData);
    packInfo = offer ? offer->pack : nullptr;
    if (!packInfo) return;
    messageText->text = formatText("解锁 {0} - {1} 需要:", offer->bundle->bundleName, packInfo->packName);
    amountText->text = formatText("x {0}", packInfo->unlockAmount);
}

// ---- Levels

void BlockPuzzleLevelListItem::Setup(const ListedLevel& level) {
    const bool completed = manager().IsLevelCompleted(*level), locked = !completed && isClosed(*level);
    const bool starred = manager().HasEarnedStar(*level);
    levelNumberText->text = toText(level->LevelIndex + 1);
    levelNumberText->object().setOn(!locked || numberWhenLocked);
    showPart(completeIcon, completed && !starred);
    showPart(starImage, starred);
    showPart(starBlankImage, !locked && !starred);
    showPart(lockedIcon, locked);
    showPart(playIcon, !locked);
    setFace(*this, completed ? completedFace : locked ? lockedFace : playableFace);
}

void BlockPuzzleLevelListScreen::Initialize() {
    gameEvents().PackSelected.RegisterEventHandler(*this, [this](const BlockPuzzlePackInfo* pack) {
        if (pack != currentPackInfo) UpdateList(*pack);
    });
}

void BlockPuzzleLevelListScreen::Show(bool back, bool immediate) {
    BlockPuzzleScreen::Show(back, immediate);
    if (levelListHandler) levelListHandler->Refresh();
}

void BlockPuzzleLevelListScreen::UpdateList(const BlockPuzzlePackInfo& pack) {
    currentPackInfo = &pack;
    packNameText->text = pack.packName;
    showAtNativeSize(packNameImage, pack.namePicture);
    if (levelListHandler) return levelListHandler->UpdateDataObjects(pack.LevelDatas());

    levelListHandler.emplace(pack.LevelDatas(), levelListItemTemplate, levelListContainer,
                             levelListScrollRect);
    levelListHandler->OnListItemClicked = [this](const ListedLevel& level) {
        OnLevelListItemClicked(*level);
    };
    levelListHandler->Setup();
}

void BlockPuzzleLevelListScreen::OnLevelListItemClicked(PackLevel& level) {
    if (!isClosed(level)) manager().StartLevel(*currentPackInfo, level);
}

}  // namespace block_templates
