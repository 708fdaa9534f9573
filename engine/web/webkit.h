#pragma once
// The browser as Debian 13 has it. Debian 12 has an older one, whose context does the session's work, too.
#include <wpe/webkit.h>

#include <cstdlib>

#ifdef WEBKIT_TYPE_NETWORK_SESSION
constexpr const char* sessionProperty = "network-session";
inline WebKitWebContext* contextOf(WebKitNetworkSession*) { return webkit_web_context_get_default(); }

// It keeps pages in a sandbox, and would end the app where there can be none, as in many containers.
inline void checkSandbox() {
    if (std::system("bwrap --unshare-all --ro-bind / / --proc /proc --dev /dev true 2> /dev/null"))
        setenv("WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS", "1", true);
}

// Mends three faults: what repeats would end after one round, to halt a long piece of that would freeze the
// page, and music that is halted and then moved to where it is anyway would seem to load for ever.
inline const char* prepareSounds(bool) {
    return R"({
const films = HTMLMediaElement.prototype, again = ({target}) => target.again && target.play();
Object.defineProperty(films, "loop", {
    get() { return this.again || this.hasAttribute("loop"); },
    set(on) {
        this.again = on;
        this.removeAttribute("loop");
        this.addEventListener("ended", again);
    }
});
document.addEventListener("loadstart", ({target}) => target.loop &&= true, true);
const {get, set} = Object.getOwnPropertyDescriptor(films, "currentTime");
Object.defineProperty(HTMLAudioElement.prototype, "currentTime", {get, set(to) {
    if (!this.paused || Math.abs(to - this.currentTime) > 0.1) set.call(this, to);
}});
})";
}
#else
using WebKitNetworkSession = WebKitWebContext;
constexpr const char* sessionProperty = "web-context";
inline WebKitWebContext* contextOf(WebKitNetworkSession* session) { return session; }
inline void checkSandbox() {}

// Comes before each new page, which then runs the script. At PulseAudio a film's clock runs from when the
// page has it: one that waited for a tap would stand still for as long again. So films sound through ALSA.
// Games don't: their sounds would come a little late. ALSA also cuts off what an AudioContext plays after a
// silence, so there it always hums.
inline const char* prepareSounds(bool games) {
    setenv("GST_PLUGIN_FEATURE_RANK", games ? "" : "alsasink:MAX", true);
    return games ? "" : "AudioContext.prototype.aloud = new Float32Array([-1 + 1e-6, 1 + 1e-6])";
}

constexpr auto webkit_media_error_quark = webkit_plugin_error_quark;
constexpr auto WEBKIT_MEDIA_ERROR_WILL_HANDLE_LOAD = WEBKIT_PLUGIN_ERROR_WILL_HANDLE_LOAD;
constexpr auto webkit_network_session_new_ephemeral = webkit_web_context_new_ephemeral;
inline WebKitNetworkSession* webkit_network_session_new(const char* data, const char* cache) {
    g_autoptr(WebKitWebsiteDataManager) storage =
        webkit_website_data_manager_new("base-data-directory", data, "base-cache-directory", cache, nullptr);
    return webkit_web_context_new_with_website_data_manager(storage);
}
constexpr auto webkit_network_session_get_cookie_manager = webkit_web_context_get_cookie_manager;
constexpr auto webkit_network_session_get_website_data_manager = webkit_web_context_get_website_data_manager;
constexpr auto webkit_network_session_allow_tls_certificate_for_host =
    webkit_web_context_allow_tls_certificate_for_host;

inline void webkit_web_view_evaluate_javascript(WebKitWebView* view, const char* script, gssize, const char*,
                                                const char*, GCancellable* end, GAsyncReadyCallback then,
                                                void* data) {
    webkit_web_view_run_javascript(view, script, end, then, data);
}
inline JSCValue* webkit_web_view_evaluate_javascript_finish(WebKitWebView* view, GAsyncResult* result,
                                                            GError** error) {
    WebKitJavascriptResult* answer = webkit_web_view_run_javascript_finish(view, result, error);
    if (!answer) return nullptr;
    auto* value = JSC_VALUE(g_object_ref(webkit_javascript_result_get_js_value(answer)));
    webkit_javascript_result_unref(answer);
    return value;
}
#endif
