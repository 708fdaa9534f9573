#pragma once
#include <string>

namespace server {

std::string randomDigits(int count);  // not to be guessed: for codes and ids
std::string seal(const std::string& text, const std::string& key);
std::string passwordHash(const std::string& password, const std::string& salt);
bool sameSecret(const std::string& a, const std::string& b);  // takes as long for any two

}  // namespace server
