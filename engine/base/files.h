#pragma once
// Files by plain UTF-8 paths with "/". What can't be done throws and names the path; a missing file reads as
// empty.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

bool fileExists(const std::string& path);       // a file or a folder
std::string readText(const std::string& path);  // without a byte-order mark
Bytes readBytes(const std::string& path);

// The file is written aside and then takes the old one's place, so it is always whole: the old or the new
// one. Missing folders are made.
void writeFile(const std::string& path, std::string_view content);
void writeFile(const std::string& path, const Bytes& content);

// The same by a worker, in the order of the calls; failures are logged. The other functions here wait until
// the file is written, so nobody sees old content.
void writeFileLater(const std::string& path, std::string content);
bool laterWriteFailed(const std::string& path);    // the last one that has ended
void finishWriting(const std::string& path = {});  // this file, everything in this folder, or all

// Logs the error and puts the file aside as "name.damaged", for a later look; the last one is kept.
// Where that is forbidden it stays; this never throws.
void keepDamagedFile(const std::string& path, std::string_view reason);

uint64_t fileSize(const std::string& path);
uint64_t folderSize(const std::string& path);                   // with everything below
std::vector<std::string> listFiles(const std::string& folder);  // names of the files directly inside, sorted
void createFolder(const std::string& path);
void deleteFile(const std::string& path);  // a file, or a folder with everything below; missing is fine

// The app's private folder. Tests and tools set one of their own before anything is read.
const std::string& dataFolder();
void setDataFolder(const std::string& path);

// What was made for the app itself, beside the program: pictures, sounds, fonts, scenes.
const std::string& contentFolder();
