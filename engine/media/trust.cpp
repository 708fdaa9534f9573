#include "engine/media/trust.h"

namespace {
std::string trusted;
}

void trustForMedia(const std::string& certificateFile) { trusted = certificateFile; }
const std::string& trustedForMedia() { return trusted; }
