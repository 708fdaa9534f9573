#pragma once
// Managers keep their state as JSON. The save manager decides when it is written: at its interval, when the
// app goes to the background, and when the scene ends. A file that can't be read is put aside.
#include "engine/base/json.h"
#include "games/block_templates/block_kit/singleton.h"

namespace block_templates {

class BlockPuzzleISaveable {
public:
    virtual std::string SaveId() const = 0;
    virtual bool ShouldSave() const { return true; }
    virtual Json Save() const = 0;

protected:
    ~BlockPuzzleISaveable() = default;
};

class BlockPuzzleSaveManager : public BlockPuzzleSingletonComponent<BlockPuzzleSaveManager> {
public:
    static constexpr int key = 0x0123;  // turns no sign of a JSON text into a surrogate

    float saveInterval = 0;  // seconds; 0: never by the clock
    bool enableEncryption = false;

    std::string SaveFolderPath() const;
    std::string GetSaveFilePath(const std::string& saveId) const;

    // A saveable unregisters before it goes, which saves it a last time.
    void Register(BlockPuzzleISaveable& saveable);
    void Unregister(BlockPuzzleISaveable& saveable);
    std::optional<Json> LoadSave(const std::string& saveId);
    void Save();
    void Save(const BlockPuzzleISaveable& saveable);
    void SetSaveNextTime();

    bool HasSaveData(const std::string& saveId) const;
    void DeleteSave(BlockPuzzleISaveable& saveable);
    void DeleteSaveFile(const std::string& saveId);

    bool foundDamage() const { return damaged; }  // a file was put aside since the scene opened
    void writeNoMore() { writes = false; }        // before a reload that is to begin afresh

    void started() override;
    void frame() override;
    void appPaused(bool paused) override;
    void destroyed() override;
    FIELDS(saveInterval, enableEncryption)

private:
    bool scrambles() const;
    std::optional<Json> read(const std::string& path);
    Json& commonFile();
    void write(const std::string& saveId, const std::function<Json()>& content);

    std::vector<BlockPuzzleISaveable*> saveables;
    double nextSaveTime = 0;                     // by the clock that nobody sets
    std::optional<Json> loadedSave;              // where all share one file: the last state of each
    std::map<std::string, std::string> written;  // by path, to spare the disk what it has already
    bool damaged = false, writes = true;
};

// Calls InitSave() in its created(), once its own fields stand.
template <class T>
class BlockPuzzleSaveableManager : public BlockPuzzleSingletonComponent<T>, public BlockPuzzleISaveable {
public:
    void destroyed() override {
        BlockPuzzleSingletonComponent<T>::destroyed();
        if (BlockPuzzleSaveManager::Exists()) BlockPuzzleSaveManager::Instance()->Unregister(*this);
    }

protected:
    virtual void LoadSaveData(bool exists, const Json& saveData) = 0;

    void InitSave() {
        Ref<BlockPuzzleSaveManager> saves = BlockPuzzleSaveManager::Instance();
        if (this->isInstance()) saves->Register(*this);  // a second one would overwrite the first one's file
        const std::optional<Json> saved = saves->LoadSave(SaveId());
        LoadSaveData(saved.has_value(), saved.value_or(Json()));
    }
};

// For what is no component. It is saved from Register() to Destroy(), and loads nothing by itself.
class BlockEscapeSaveableObject : public BlockPuzzleISaveable {
public:
    bool shouldSave = true;

    virtual ~BlockEscapeSaveableObject() = default;
    virtual int SaveVersion() const = 0;
    bool ShouldSave() const override { return shouldSave; }
    void Register() { BlockPuzzleSaveManager::Instance()->Register(*this); }
    void Destroy() {
        if (BlockPuzzleSaveManager::Exists()) BlockPuzzleSaveManager::Instance()->Unregister(*this);
    }
};

// Also when there are no items it is a list.
template <class Items>
Json jsonList(const Items& items) {
    Json list = Json::parse("[]");
    for (const auto& item : items) list.add(item);
    return list;
}

}  // namespace block_templates
