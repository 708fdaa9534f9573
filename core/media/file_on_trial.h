#pragma once
// A fetched file stays on the device only once it has decoded. While this lives, a mark lies beside the
// file; if the app doesn't survive the decoding, the next start finds the mark and fetches the file anew.
#include <string>

class FileOnTrial {
public:
    explicit FileOnTrial(std::string file);  // may be empty: what is only in memory
    FileOnTrial(const FileOnTrial&) = delete;
    ~FileOnTrial();

    // Deletes the file unless it is good. Gives `good` back.
    bool keepIf(bool good) const;

    static void dropIfItEndedTheApp(const std::string& file);

private:
    std::string file;
};
