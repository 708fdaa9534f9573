#pragma once
// Paying is left to other apps of a phone. They are called by the name of a helper class, and answer later
// with a text for an operation of a named object. On a desktop the log tells what was asked, and no helper
// takes the call.
#include <string>
#include <vector>

// Whether a helper took the call; only then an answer comes.
[[nodiscard]] bool callPayment(const std::string& helper, const std::string& method,
                               const std::vector<std::string>& values);
void answerPayment(const std::string& object, const std::string& operation, const std::string& text);
