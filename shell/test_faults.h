#pragma once
// For tests: a TEST_P(server_faults, …) in any screen's folder runs once for each thing that can go wrong
// with an answer.
#include "core/web/web_parts.h"
#include "shell/test_shell.h"

struct FaultCase {
    const char* name;
    ServerFault fault;
    friend void PrintTo(const FaultCase& one, std::ostream* out) { *out << one.name; }
};

class server_faults : public ShellTest, public testing::WithParamInterface<FaultCase> {
protected:
    ~server_faults() override { patience = {}; }

    // From now on this path fails in the way of this run.
    void spoil(const std::string& path, int times = -1) {
        ServerFault fault = GetParam().fault;
        fault.path = path;
        fault.times = times;
        server.setFaults({fault});
        constexpr std::chrono::milliseconds brief{300};  // on a busy machine good answers take that long too
        if (fault.kind == ServerFault::silent) patience = {brief, brief, path};
    }
    void mend() {
        server.setFaults({});
        patience = {};
    }
    // The server did as it was asked, and only its answer was lost.
    static bool carriedOut() { return GetParam().fault.kind == ServerFault::broken; }
    // What the app says of the fault covers the screen until somebody has read it.
    void closePanels() {
        settle();
        for (int i = 0; i < 20; i++) {
            auto panels = findObject("HotUpdateCanvas/Panels");
            Ref<Control> button = panels ? panels->getBelow<Control>() : nullptr;
            if (!button) return;
            press(button->object().name);
        }
    }
    // Presses what there is; after a fault some of it may be missing.
    void tap(const std::string& wanted) {
        closePanels();
        if (findControl(wanted)) press(wanted);
    }
    void fill(const std::string& field, const std::string& text) {
        if (findControl(field)) write(field, text);
    }
};
