#pragma once
// Sets of pictures, sounds and texts that are fetched as one file: a skin, a theme, a companion's voice.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/state/game_static.h"
#include "core/state/singletons.h"
#include "engine/base/bundle.h"
#include "engine/draw/picture.h"
#include "engine/media/sound.h"

// Keeps its assets in order. An asset is named like its file, "cat.webp", and found without the ending too.
// T is Picture, Sound or std::string.
class AssetBundle {
public:
    static std::shared_ptr<AssetBundle> read(const Bytes& file);  // none when it is damaged

    std::string keptAs;  // its file on the device, which goes when a picture in it turns out damaged

    std::vector<std::string> names() const;
    template <class T>
    T find(const std::string& name);  // an empty one when there is none
    template <class T>
    std::vector<T> all();

private:
    template <class T>
    T load(const BundleFile& file);

    std::vector<BundleFile> files;
    std::map<std::string, Picture> pictures;  // those that were asked for
};

// Bundles by their names. One that is neither here nor on the device loads as nothing, and that is logged.
class AssetBundleManager : public Singleton<AssetBundleManager> {
public:
    bool IsAssetBundleFile(const std::string& abName);  // takes it from the device if it was fetched before
    void AddAssetBundleFile(const std::string& abName,
                            std::shared_ptr<AssetBundle> bundle);  // the first one stays
    std::vector<std::string> GetAssetBundleAllFileNames(const std::string& abName) {
        auto bundle = find(abName);
        return bundle ? bundle->names() : std::vector<std::string>();
    }

    template <class T>
    T LoadAssets(const std::string& abName, const std::string& file) {
        auto bundle = find(abName);
        return bundle ? bundle->find<T>(file) : T();
    }
    template <class T>
    T GetAssetBundleFileNames(const std::string& abName, const std::string& file) {
        return LoadAssets<T>(abName, file);
    }
    template <class T>
    T SingLoadAB(const std::string& abName) {  // the one that is named like its bundle
        return LoadAssets<T>(abName, abName);
    }
    template <class T>
    std::vector<T> LoadAllAssets(const std::string& abName) {
        auto bundle = find(abName);
        return bundle ? bundle->all<T>() : std::vector<T>();
    }

    void UnloadAssetBundle() { bundles.clear(); }  // what is shown or heard stays until it no longer is

private:
    std::shared_ptr<AssetBundle> find(const std::string& abName);
    std::map<std::string, std::shared_ptr<AssetBundle>> bundles;
};

// From the content server, unless it is on the device. Whether it is there; `label` names the request.
Task<bool> fetchBundle(AssetBundleText set, std::string name, std::string label);
Task<bool> fetchBundle(std::string set, std::string name, std::string label);  // of any other set
