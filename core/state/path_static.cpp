/*
 * Joins each path anew from dataFolder() at every call, so the paths follow a later
 * setDataFolder(), as tests need. They end without a slash: whoever adds a file's name puts "/" in
 * between, as OtherTool::IsFileExists() does.
 */
#include "core/state/path_static.h"

#include "engine/base/files.h"

namespace PathStatic {
std::string PersistentDataPath::DATAPACKET() { return dataFolder() + "/datapacket"; }
std::string PersistentDataPath::ASSETBUNDLE() { return dataFolder() + "/assetbundle"; }
std::string PersistentDataPath::PACKAGECACHE() { return dataFolder() + "/packages"; }
std::string PersistentDataPath::VIDEOFILE() { return dataFolder() + "/videofile"; }
std::string PersistentDataPath::AUDIOFILE() { return dataFolder() + "/audiofile"; }
std::string PersistentDataPath::TEXTUREFILE() { return dataFolder() + "/texturefile"; }
std::string PersistentDataPath::TEXTFILE() { return dataFolder() + "/textfile"; }
std::string PersistentDataPath::OTHERFILE() { return dataFolder() + "/otherfile"; }
}  // namespace PathStatic
