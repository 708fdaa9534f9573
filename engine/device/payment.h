#pragma once
// Paying is left to other apps of a phone. They are called by the name of a helper class, and answer later
// with a text for an operation of a named object. On a desktop the log tells what was asked, and no answer
// comes.
#include <string>
#include <vector>

void callPayment(const std::string& helper, const std::string& method,
                 const std::vector<std::string>& values);
void answerPayment(const std::string& object, const std::string& operation, const std::string& text);
