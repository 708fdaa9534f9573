#include "engine/media/module.h"

#include <dlfcn.h>

#include "engine/base/folders.h"

void* moduleFunction(const std::string& module, const char* function) {
    static const std::string folder = programFolder() + "/";
    void* library = dlopen((folder + module + ".so").c_str(), RTLD_NOW | RTLD_LOCAL);  // stays until the end
    void* found = library ? dlsym(library, function) : nullptr;
    if (!found) logError("{}", dlerror());
    return found;
}
