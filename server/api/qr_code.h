#pragma once
#include <string>

namespace server {

std::string qrCodePng(const std::string& text);  // black on white, with the margin that scanners need

}  // namespace server
