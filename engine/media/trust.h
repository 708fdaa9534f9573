#pragma once
#include <string>

// A PEM file with certificates, of servers or authorities, that web pages trust beside the system's and
// videos instead of them. Set before the first of them opens; for servers of our own.
void trustForMedia(const std::string& certificateFile);
const std::string& trustedForMedia();
