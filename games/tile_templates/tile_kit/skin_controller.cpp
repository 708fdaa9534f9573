/*
 * Keeps one selected skin for each database that has skins, and tells listeners when a skin is
 * unlocked or selected. Init() links the skins to their databases, reads the selection from the
 * stored settings and writes it back with the gaps filled. Later changes go through UnlockSkin()
 * and SelectSkin(). The unlocked flag lives in a save record under the skin's id, so the save
 * controller has to be initialised first.
 */
#include "games/tile_templates/tile_kit/skin_controller.h"

#include "core/state/local_prefs.h"

namespace tile_templates {
namespace {
using Skin = BusStopAbstractBusStopISkinData;
constexpr const char* SKIN_SAVE_PREFIX = "SkinController_Selected_";

struct BusStopSkinBusStopISave {
    bool IsUnlocked = false;
    RECORD(IsUnlocked)
};

auto saveOf(const Skin& skin) {
    return BusStopSaveController::GetSaveObject<BusStopSkinBusStopISave>(skin.id);
}

std::string keyOf(const BusStopAbstractSkinDatabase& provider) {
    // The key is made from the database's class name, so two providers need two classes to keep
    // their selections apart.
    return SKIN_SAVE_PREFIX + std::string(provider.classInfo().name);
}
}  // namespace

bool Skin::IsUnlocked() const {
    auto save = saveOf(*this);
    return save && save->IsUnlocked;
}

void Skin::Unlock() const {
    if (auto save = saveOf(*this)) save->IsUnlocked = true;
}

Skin* BusStopAbstractSkinDatabase::GetSkinData(std::string_view id) {
    for (int i = 0; i < SkinsCount(); i++)
        if (GetSkinData(i)->id == id) return GetSkinData(i);
    return nullptr;
}

void BusStopBusStopISkinController::Init() {
    if (Instance == this) return;
    Instance = this;
    // SelectSkin() and IsSkinSelected() find the database through this link, so it is set before
    // anything is selected.
    for (auto& provider : skinProviders)
        for (int i = 0; i < provider->SkinsCount(); i++) provider->GetSkinData(i)->SkinsProvider = provider;
    ReloadFromStoredSettings();
    UpdateStoredSettings();
}

void BusStopBusStopISkinController::ReloadFromStoredSettings() {
    selectedSkins.clear();
    for (auto& provider : skinProviders) {
        const std::string stored = LocalPrefs::GetString(keyOf(*provider));
        Skin* skin = nullptr;
        for (int i = 0; i < provider->SkinsCount() && !skin; i++)
            if (toText(provider->GetSkinData(i)->Hash()) == stored) skin = provider->GetSkinData(i);
        // Nothing stored, or a hash that no skin has any more, falls back to the first skin, which
        // is unlocked so that the selection is usable. An empty database gets no entry at all.
        if (!skin && (skin = provider->GetSkinData(0))) skin->Unlock();
        if (skin) selectedSkins[provider.get()] = skin;
    }
}

void BusStopBusStopISkinController::UpdateStoredSettings() const {
    for (auto& [provider, skin] : selectedSkins)
        LocalPrefs::SetString(keyOf(*provider), toText(skin->Hash()));
}

Skin* BusStopBusStopISkinController::GetSelectedSkin(Ref<BusStopAbstractSkinDatabase> provider) const {
    auto found = selectedSkins.find(provider.get());
    return found == selectedSkins.end() ? nullptr : found->second;
}

Skin* BusStopBusStopISkinController::GetSkinData(std::string_view skinId) const {
    for (auto& provider : skinProviders)
        if (Skin* skin = provider->GetSkinData(skinId)) return skin;
    logError("[Skin Controller] There are no skin with id:'{0}' in any connected skin databases", skinId);
    return nullptr;
}

void BusStopBusStopISkinController::SelectSkin(Skin* skin) {
    if (!skin) return;
    selectedSkins[skin->SkinsProvider.get()] = skin;
    // Stored before the signal, so a listener already finds the new selection in both places.
    UpdateStoredSettings();
    SkinSelected(skin);
}

void BusStopBusStopISkinController::UnlockSkin(Skin* skin, bool select) {
    if (!skin) return;
    skin->Unlock();
    SkinUnlocked(skin);
    if (select) SelectSkin(skin);
}

}  // namespace tile_templates
