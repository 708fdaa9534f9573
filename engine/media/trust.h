#pragma once
#include <string>

// A PEM file with certificates that web pages may have beside those that the system trusts, and videos
// instead of them. Set before the first of them opens; for servers of our own.
void trustForMedia(const std::string& certificateFile);
const std::string& trustedForMedia();
