/*
 * Keeps the registered saveables and writes their JSON to disk, either one file per id or one
 * shared file, as the edition chooses. Every save ends in write(), which skips text that is
 * already on disk, and every load goes through read(), which puts a damaged file aside and reports
 * nothing found. With a shared file, loadedSave holds the last state of each id, including those
 * that have unregistered. The list holds plain pointers, so a saveable must unregister before it
 * dies.
 */
#include "games/block_templates/block_kit/saving.h"

#include "engine/base/clock.h"
#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/utilities.h"

namespace block_templates {

std::string BlockPuzzleSaveManager::SaveFolderPath() const { return edition().saveFolder(); }

std::string BlockPuzzleSaveManager::GetSaveFilePath(const std::string& saveId) const {
    if (edition().oneSaveFile) return SaveFolderPath() + "/save.json";
    return formatText("{0}/{1}.json", SaveFolderPath(), saveId);
}

bool BlockPuzzleSaveManager::scrambles() const { return enableEncryption && !edition().oneSaveFile; }

void BlockPuzzleSaveManager::Register(BlockPuzzleISaveable& saveable) {
    if (std::ranges::count(saveables, &saveable))
        return logWarning("[SaveManager] The ISaveable {0} has already been registed", saveable.SaveId());
    saveables.push_back(&saveable);
}

void BlockPuzzleSaveManager::Unregister(BlockPuzzleISaveable& saveable) {
    if (!std::ranges::count(saveables, &saveable)) return;
    // Saved while still listed: with a shared file the content is gathered from the list, so
    // erasing first would lose its last state.
    Save(saveable);
    std::erase(saveables, &saveable);
}

// ---- Reading

std::optional<Json> BlockPuzzleSaveManager::read(const std::string& path) {
    if (!fileExists(path)) return {};
    try {
        const std::string text = readText(path);
        Json content = Json::parse(scrambles() ? BlockPuzzleUtilities::EncryptDecrypt(text, key) : text);
        // Valid JSON that is no object throws here as well, so it is treated like a file that
        // can't be parsed.
        JsonPlace().expect(content.kind() == Json::Kind::object, "an object");
        return content;
    } catch (const std::exception& error) {
        keepDamagedFile(path, error.what());
        damaged = true;
        return {};
    }
}

Json& BlockPuzzleSaveManager::commonFile() {
    // A missing or damaged file is cached as an empty Json, so the disk is not read again until
    // DeleteSaveFile() drops the cache.
    if (!loadedSave) loadedSave = read(GetSaveFilePath({})).value_or(Json());
    return *loadedSave;
}

std::optional<Json> BlockPuzzleSaveManager::LoadSave(const std::string& saveId) {
    if (!edition().oneSaveFile) return read(GetSaveFilePath(saveId));
    const Json& own = commonFile()[saveId];
    return own.kind() == Json::Kind::object ? std::optional(own) : std::nullopt;
}

// ---- Writing

void BlockPuzzleSaveManager::write(const std::string& saveId, const std::function<Json()>& content) {
    if (!writes) return;
    try {
        const std::string path = GetSaveFilePath(saveId);
        std::string text = BlockPuzzleUtilities::ConvertToJsonString(content(), false);
        if (scrambles()) text = BlockPuzzleUtilities::EncryptDecrypt(text, key);
        // The file must also still exist, or a state unchanged since its file was deleted would
        // never be written again.
        if (written[path] == text && fileExists(path)) return;
        writeFile(path, text);
        // Remembered only after the write succeeded, so a failed one is tried again at the next
        // save.
        written[path] = std::move(text);
    } catch (const std::exception& error) {
        edition().saveFailed(saveId);
        logError(error.what());
    }
}

void BlockPuzzleSaveManager::Save(const BlockPuzzleISaveable& saveable) {
    if (!saveable.ShouldSave()) return;
    write(saveable.SaveId(), [&] {
        if (!edition().oneSaveFile) return saveable.Save();
        // Those that have left already keep their place in the file.
        for (const BlockPuzzleISaveable* one : saveables) commonFile().set(one->SaveId(), one->Save());
        return commonFile();
    });
}

void BlockPuzzleSaveManager::Save() {
    // With a shared file the first pass writes everything; the later ones build the same text and
    // stop at the comparison in write().
    for (const BlockPuzzleISaveable* saveable : saveables) Save(*saveable);
    SetSaveNextTime();
}

void BlockPuzzleSaveManager::SetSaveNextTime() {
    if (saveInterval > 0) nextSaveTime = steadySeconds() + saveInterval;
}

bool BlockPuzzleSaveManager::HasSaveData(const std::string& saveId) const {
    return fileExists(GetSaveFilePath(saveId));
}

void BlockPuzzleSaveManager::DeleteSave(BlockPuzzleISaveable& saveable) {
    // Taken off the list directly, since Unregister() would save it once more.
    std::erase(saveables, &saveable);
    DeleteSaveFile(saveable.SaveId());
}

void BlockPuzzleSaveManager::DeleteSaveFile(const std::string& saveId) {
    const std::string path = GetSaveFilePath(saveId);
    if (!fileExists(path))
        return logWarning("[SaveManager] Could not delete save file because it does not exist: {0}", path);
    deleteFile(path);
    loadedSave.reset();
}

void BlockPuzzleSaveManager::started() {
    logInfo("Save folder path: {0}", SaveFolderPath());
    SetSaveNextTime();
}

void BlockPuzzleSaveManager::frame() {
    if (saveInterval > 0 && steadySeconds() >= nextSaveTime) Save();
}

void BlockPuzzleSaveManager::appPaused(bool paused) {
    if (paused) Save();
}

void BlockPuzzleSaveManager::destroyed() {
    // Clears the instance first, so managers destroyed later find Exists() false and don't call
    // Unregister(). Their last state is written here instead, while the pointers are still good.
    BlockPuzzleSingletonComponent::destroyed();
    Save();
    saveables.clear();
}

}  // namespace block_templates
