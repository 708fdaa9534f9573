#pragma once
// All that a feature's file needs. It enters its handlers by defining constants of the types below; see
// server/README.md.
#include <string>

#include "server/api/call.h"

namespace server {

enum Code { done = 200, malformed = 400, loginExpired = 401, refused = 500 };

// Ends the request and undoes all its changes. The app shows the message to the child.
[[noreturn]] void refuse(const std::string& message, int code = refused);

// A path of the app server. The handler returns the answer's "result".
struct Path {
    enum Access { members, guestsToo };
    using Handler = Json (*)(Call&);
    Path(const char* path, Handler handler, Access access = members);
};

// More fields for the result of another feature's path, such as the worn medal in the home answer.
struct Addition {
    using Handler = void (*)(Call&, Json& result);
    Addition(const char* path, Handler handler);
};

// Many features pay through "/appUser/taskReceive". This one takes the `taskId` "NAME", and "NAME:anything".
struct Claim {
    Claim(const char* name, Path::Handler handler);
};

// What a browser or a picture loader asks for, without a login. The handler returns the content.
struct Page {
    using Handler = std::string (*)(Call&);
    Page(const char* path, Handler handler, const char* type = "text/html; charset=utf-8");
};

}  // namespace server
