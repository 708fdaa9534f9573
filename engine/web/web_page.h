#pragma once
// One web page, drawn by processes of its own. It comes from a module that is loaded with the first page:
// linking a browser would slow down every start of the app and of each test.
#include <functional>
#include <string>
#include <vector>

#include "engine/draw/picture.h"

// What a page tells the app by going to an address that isn't of the web: app://action?key=000 has the path
// "action" and the argument key.
struct WebMessage {
    std::string path;
    std::vector<std::pair<std::string, std::string>> arguments;
    bool fromElsewhere = false;  // not from the site that was opened: it may only ask to be closed
    std::string argument(std::string_view name) const {  // empty when there is none
        for (auto& [its, value] : arguments)
            if (its == name) return value;
        return {};
    }
};

// A dialog of a page, or the list of its drop-down field. The page stands still until it is answered, and a
// question that goes unanswered means "no".
struct WebQuestion {
    struct Option {
        std::string text;
        bool usable, chosen;
    };
    std::string text;
    bool mayRefuse = true;
    std::optional<std::string> written;  // wants a line of text, and has this one so far
    std::vector<Option> options;         // wants one of these
    std::function<void(int option, const std::string& written)> agree;
};

class WebPage {
public:
    struct Events {
        std::function<void()> finished;
        std::function<void(int code, const std::string& text)> failed;
        std::function<void(const WebMessage&)> message;
        std::function<void(const WebQuestion&)> asked;
        std::function<void()> closeWished;
        std::function<Pixels(Pixels)> drawn;  // gives back those of the last one
    };
    enum class Touch { down, moved, up };

    virtual ~WebPage() = default;
    virtual void open(const std::string& address) = 0;
    virtual void openText(const std::string& html) = 0;
    virtual void reload() = 0;
    virtual bool elsewhere() const = 0;  // on another site than the one that was opened
    virtual void resize(int width, int height, float detail) = 0;  // of its picture
    virtual void setShown(bool shown) = 0;  // a hidden one is silent, and its films wait
    virtual void run(const std::string& script, std::function<void(const std::string& answer)> then) = 0;
    virtual void touch(Touch kind, int finger, int x, int y) = 0;  // from the upper left
    virtual void turnWheel(float steps, int x, int y) = 0;         // up, or down below 0
    virtual void press(uint32_t key) = 0;                          // its X11 keysym
};

// The app's side of the module. Events come out of turn(), which is called once a frame.
struct WebEngine {
    WebPage* (*make)(WebPage::Events events, int width, int height, bool keepsData);
    void (*turn)();
    void (*clearData)();  // not of pages that keep it
};
// What pages store goes with the app, but for those that keep their data: theirs lies in the folder, if one
// is given. The certificates in the file (PEM), of servers or authorities, are trusted beside the system's.
extern "C" const WebEngine* startWebEngine(const std::string& folder, const std::string& certificateFile);
