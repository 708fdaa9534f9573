#pragma once
// Parts of the app that are loaded when they are first needed. Their files lie beside the program.
#include <string>

void* moduleFunction(const std::string& module,
                     const char* function);  // none when it can't be loaded; that is logged

template <class Function>
Function* moduleFunction(const std::string& module, const char* name) {
    return reinterpret_cast<Function*>(moduleFunction(module, name));
}
