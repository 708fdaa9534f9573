#pragma once
#include <string>

// Certificates (a PEM file) that videos and web pages may have beside those that the system trusts. Set before the
// first of them opens.
void trustForMedia(const std::string& certificateFile);
const std::string& trustedForMedia();
