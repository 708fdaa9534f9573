#pragma once
// Small secrets, such as the login, kept by the system's key store. Where there is none, or it doesn't answer
// within a second, they last until the app ends. The same on the virtual clock, so tests leave nothing
// behind.
#include <optional>
#include <string>

std::optional<std::string> readSecret(const std::string& name);
void keepSecret(const std::string& name, const std::string& value);
void forgetSecret(const std::string& name);
