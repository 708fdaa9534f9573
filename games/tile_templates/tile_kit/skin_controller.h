#pragma once
// Other looks for a part of a game. Each kind has a database; one skin of each is selected. What is unlocked
// stands in the save file, what is selected in the stored settings.
#include "engine/world/signal.h"
#include "games/tile_templates/tile_kit/save_file.h"

namespace tile_templates {

class BusStopAbstractSkinDatabase;

// A game's skins derive from it and add their looks.
struct BusStopAbstractBusStopISkinData {
    std::string id;
    Ref<BusStopAbstractSkinDatabase> SkinsProvider;

    int Hash() const { return nameHash(id); }
    bool IsUnlocked() const;
    void Unlock() const;
};

class BusStopAbstractSkinDatabase : public Component {
public:
    using Skin = BusStopAbstractBusStopISkinData;

    virtual int SkinsCount() const = 0;
    virtual Skin* GetSkinData(int index) = 0;  // none outside the list
    Skin* GetSkinData(std::string_view id);    // the first with it
    FIELDS()
};

template <class T>
class BusStopGenericSkinDatabase : public BusStopAbstractSkinDatabase {
public:
    std::vector<T> skins;

    int SkinsCount() const override { return int(skins.size()); }
    T* GetSkinData(int index) override {
        return index >= 0 && index < SkinsCount() ? &skins[index] : nullptr;
    }
    using BusStopAbstractSkinDatabase::GetSkinData;
};

class BusStopBusStopISkinController : public Component {
public:
    using Skin = BusStopAbstractBusStopISkinData;
    static inline Ref<BusStopBusStopISkinController> Instance;

    std::vector<Ref<BusStopAbstractSkinDatabase>> skinProviders;
    Signal<Skin*> SkinUnlocked, SkinSelected;

    void Init();
    void ReloadFromStoredSettings();

    template <class Database>
    Ref<Database> GetProvider() const {
        for (auto& provider : skinProviders)
            if (auto* found = dynamic_cast<Database*>(provider.get())) return found;
        return {};
    }
    Skin* GetSelectedSkin(Ref<BusStopAbstractSkinDatabase> provider) const;
    Skin* GetSkinData(std::string_view skinId) const;
    bool IsSkinSelected(const Skin* skin) const {
        return skin && GetSelectedSkin(skin->SkinsProvider) == skin;
    }

    // Without a skin they do nothing.
    void SelectSkin(Skin* skin);  // a locked one too
    void UnlockSkin(Skin* skin, bool select = false);

    FIELDS(skinProviders)

private:
    void UpdateStoredSettings() const;

    std::map<const BusStopAbstractSkinDatabase*, Skin*> selectedSkins;
};

}  // namespace tile_templates
