#pragma once
#include <string>

// Who the server is: a certificate for this machine alone, and its key. Both PEM.
struct ServerIdentity {
    std::string certificate;
    std::string key;
};

// Reads it from the folder; makes it there at the first start and when it is about to run out.
ServerIdentity serverIdentity(const std::string& folder);
