#include "engine/web/web_page.h"

#include <wayland-server.h>
#include <wpe/fdo.h>
#include <wpe/unstable/fdo-shm.h>

#include <chrono>

#include "engine/web/webkit.h"

namespace {
std::string keptIn;  // the folder for what some pages store
GList* trusted;      // certificates
std::vector<class Page*> pages;

const char* const pageStyle = "::-webkit-scrollbar { display: none }";
// What every page runs before its own scripts. While another window is in front, films wait and nothing is
// heard. But the sounds of an AudioContext play on behind a hum, too soft to be heard: had the browser
// halted or muted them, or found them silent, they would stay away for as long again, and a game might stand
// still with them.
const char* const pageScript = R"({
const known = [], films = HTMLMediaElement.prototype, play = films.play;
const begins = one => {
    known.push(new WeakRef(one));
    one.followWindow();
};
films.play = function() {
    const begun = play.call(this);
    begins(this);
    return begun;
};
const {get, set} = Object.getOwnPropertyDescriptor(films, "autoplay");
Object.defineProperty(films, "autoplay", {get, set(on) {
    begins(this);
    set.call(this, on);
}});
films.followWindow = function() {
    if (!document.hidden) {
        if (this.hushed) this.muted = this.hushed = false;
        if (this.held && this.isConnected) this.held = false, this.play();
    } else if (!this.isConnected) {  // made by new Audio()
        this.hushed ||= !this.muted;
        this.muted = true;
    } else if (!this.paused) this.held = true, this.pause();
};
document.addEventListener("play", ({target}) => target.followWindow && begins(target), true);
document.addEventListener("visibilitychange", () => known.forEach(one => one.deref()?.followWindow()));
window.AudioContext = class extends AudioContext {
    constructor(...options) {
        super(...options);
        this.heard = this.createWaveShaper();
        this.heard.connect(super.destination);
        begins(this);
        // Else all passes, with the hum: a context that has never sounded would stay away later, too.
        this.heard.curve ||= new Float32Array([-1 + 1e-6, 1 + 1e-6]);
        setTimeout(() => this.followWindow(), 2000);
    }
    // On some pages it hums all the time: there prepareSounds() gives it "aloud".
    followWindow() {
        const hum = new Float32Array([1e-6, 1e-6]);
        this.heard.curve = document.hidden || this.halted ? hum : this.aloud;
    }
    async suspend() { this.halted = true, this.followWindow(); }
    async resume() { this.halted = false, this.followWindow(); return super.resume(); }
    get state() { return this.halted ? "suspended" : super.state; }
    get destination() { return this.heard; }
}})";

bool isWebAddress(std::string_view address) {
    for (std::string_view kind : {"http://", "https://", "about:", "blob:"})
        if (address.starts_with(kind)) return true;
    return false;
}

void forget(WebKitNetworkSession* session, WebKitWebsiteDataTypes what) {
    webkit_website_data_manager_clear(webkit_network_session_get_website_data_manager(session), what, 0,
                                      nullptr, nullptr, nullptr);
}

WebKitNetworkSession* sessionFor(bool keepsData) {
    static WebKitNetworkSession* sessions[2];
    WebKitNetworkSession*& session = sessions[keepsData];
    if (session) return session;
    if (keepsData && !keptIn.empty()) {
        session = webkit_network_session_new(keptIn.c_str(), keptIn.c_str());
        webkit_cookie_manager_set_persistent_storage(webkit_network_session_get_cookie_manager(session),
                                                     (keptIn + "/cookies").c_str(),
                                                     WEBKIT_COOKIE_PERSISTENT_STORAGE_SQLITE);
    } else {
        session = webkit_network_session_new_ephemeral();
    }
    // The fullest one keeps the processes of closed pages, stopped, and they would outlive the app. The
    // smallest loads a picture anew each time a page turns to it.
    webkit_web_context_set_cache_model(contextOf(session), WEBKIT_CACHE_MODEL_DOCUMENT_BROWSER);
    // Or any page could fill the disk, and replace a file of the same name among the user's downloads.
    g_signal_connect(
        session, "download-started",
        G_CALLBACK(+[](WebKitNetworkSession*, WebKitDownload* file) { webkit_download_cancel(file); }),
        nullptr);
    return session;
}

std::string decoded(const char* text) {
    char* plain = g_uri_unescape_string(text, nullptr);
    std::string result = plain ? plain : text;
    g_free(plain);
    return result;
}

WebMessage readMessage(const std::string& address) {
    WebMessage message;
    size_t start = address.find(':') + 1;
    start = std::min(address.find_first_not_of('/', start), address.size());
    size_t end = std::min(address.find_first_of("?#", start), address.size());
    message.path = decoded(address.substr(start, end - start).c_str());
    while (message.path.ends_with('/')) message.path.pop_back();
    if (end >= address.size() || address[end] != '?') return message;
    std::string query = address.substr(end + 1, address.find('#', end) - end - 1);
    char** parts = g_strsplit(query.c_str(), "&", -1);
    for (char** part = parts; *part; part++) {
        std::string both = *part;
        size_t middle = std::min(both.find('='), both.size());
        if (middle == 0) continue;
        std::string value = middle < both.size() ? both.substr(middle + 1) : "";
        message.arguments.emplace_back(decoded(both.substr(0, middle).c_str()), decoded(value.c_str()));
    }
    g_strfreev(parts);
    return message;
}

// "https://example.org:8443"; empty for a page that was written by the app.
std::string siteOf(const char* address) {
    GUri* parts = address ? g_uri_parse(address, G_URI_FLAGS_NONE, nullptr) : nullptr;
    if (!parts) return "";
    std::string site;
    if (const char* host = g_uri_get_host(parts); host && *host)
        site =
            std::string(g_uri_get_scheme(parts)) + "://" + host + ":" + std::to_string(g_uri_get_port(parts));
    g_uri_unref(parts);
    return site;
}

uint32_t milliseconds() {
    return uint32_t(std::chrono::steady_clock::now().time_since_epoch() / std::chrono::milliseconds(1));
}

// Where a view's pictures go. It belongs to the view, which outlives its page while a script still runs.
struct Outlet {
    Page* page;
    wpe_view_backend_exportable_fdo* surface = nullptr;
};

class Page : public WebPage {
public:
    Page(Events told, int width, int height, bool keepsData)
        : events(std::move(told)), session(sessionFor(keepsData)) {
        static const wpe_view_backend_exportable_fdo_client client = {
            .export_shm_buffer = [](void* data, wpe_fdo_shm_exported_buffer* buffer) {
                auto& to = *static_cast<Outlet*>(data);
                if (to.page) to.page->take(buffer);
                else wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(to.surface, buffer);
            }};
        outlet = new Outlet{this};
        outlet->surface = surface = wpe_view_backend_exportable_fdo_create(&client, outlet, width, height);
        backend = wpe_view_backend_exportable_fdo_get_view_backend(surface);
        // A page fills its view anyway, so a film's full screen is the whole page.
        auto fillView = [](void* to, bool full) {
            auto* backend = static_cast<wpe_view_backend*>(to);
            if (full) wpe_view_backend_dispatch_did_enter_fullscreen(backend);
            else wpe_view_backend_dispatch_did_exit_fullscreen(backend);
            return true;
        };
        wpe_view_backend_set_fullscreen_handler(backend, fillView, backend);
        auto release = [](void* data) {
            std::unique_ptr<Outlet> ended(static_cast<Outlet*>(data));
            wpe_view_backend_exportable_fdo_destroy(ended->surface);
        };
        WebKitUserContentManager* content = webkit_user_content_manager_new();
        WebKitUserStyleSheet* style = webkit_user_style_sheet_new(
            pageStyle, WEBKIT_USER_CONTENT_INJECT_ALL_FRAMES, WEBKIT_USER_STYLE_LEVEL_USER, nullptr, nullptr);
        webkit_user_content_manager_add_style_sheet(content, style);
        webkit_user_style_sheet_unref(style);
        // Only courses keep any data, and those are games.
        for (const char* text : {pageScript, prepareSounds(keepsData)}) {
            WebKitUserScript* script =
                webkit_user_script_new(text, WEBKIT_USER_CONTENT_INJECT_ALL_FRAMES,
                                       WEBKIT_USER_SCRIPT_INJECT_AT_DOCUMENT_START, nullptr, nullptr);
            webkit_user_content_manager_add_script(content, script);
            webkit_user_script_unref(script);
        }
        WebKitSettings* settings = webkit_settings_new_with_settings(
            "enable-page-cache", FALSE, nullptr);  // whose processes outlive the app
        WebKitWebsitePolicies* policies =
            webkit_website_policies_new_with_policies("autoplay", WEBKIT_AUTOPLAY_ALLOW, nullptr);
        view = WEBKIT_WEB_VIEW(g_object_new(WEBKIT_TYPE_WEB_VIEW, "backend",
                                            webkit_web_view_backend_new(backend, release, outlet),
                                            sessionProperty, session, "user-content-manager", content,
                                            "settings", settings, "website-policies", policies, nullptr));
        g_object_unref(policies);
        g_object_unref(settings);
        g_object_unref(content);
        setBackground(0);  // until the page is there, whoever waits sees what is behind

        pages.push_back(this);

        listen(
            "load-changed", +[](WebKitWebView*, WebKitLoadEvent event, Page* self) {
                if (event == WEBKIT_LOAD_STARTED) self->broken = false;
                if (event == WEBKIT_LOAD_COMMITTED && std::exchange(self->opening, false)) {
                    self->site = self->siteNow();  // its server may have led on to another
                    self->setBackground(1);
                }
                if (event == WEBKIT_LOAD_FINISHED && !self->broken) self->events.finished();
            });
        listen(
            "load-failed",
            +[](WebKitWebView*, WebKitLoadEvent, const char*, GError* error, Page* self) -> gboolean {
                if (g_error_matches(error, webkit_media_error_quark(), WEBKIT_MEDIA_ERROR_WILL_HANDLE_LOAD))
                    return TRUE;  // the address is a film's, and fine
                bool messageOnly = g_error_matches(
                    error, WEBKIT_POLICY_ERROR, WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE);
                bool replaced = g_error_matches(error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED);
                self->broken = true;
                if (!messageOnly && !replaced) self->events.failed(error->code, error->message);
                return TRUE;
            });
        listen(
            "load-failed-with-tls-errors",
            +[](WebKitWebView*, const char* address, GTlsCertificate* certificate, GTlsCertificateFlags,
                Page* self) -> gboolean { return self->checkTrust(address, certificate); });
        listen(
            "web-process-terminated",
            +[](WebKitWebView*, WebKitWebProcessTerminationReason reason, Page* self) {
                self->broken = true;
                self->events.failed(reason, "the page broke down");
            });
        listen(
            "decide-policy",
            +[](WebKitWebView*, WebKitPolicyDecision* decision, WebKitPolicyDecisionType type,
                Page* self) -> gboolean { return self->decide(decision, type); });
        listen(
            "create",  // a new window: there is only this one
            +[](WebKitWebView* view, WebKitNavigationAction* action, Page*) -> WebKitWebView* {
                const char* address =
                    webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
                if (address && std::string_view(address).starts_with("http"))
                    webkit_web_view_load_uri(view, address);
                return nullptr;
            });
        listen(
            "script-dialog", +[](WebKitWebView*, WebKitScriptDialog* dialog, Page* self) -> gboolean {
                return self->ask(dialog);
            });
        listen(
            "show-option-menu",
            +[](WebKitWebView*, WebKitOptionMenu* menu, WebKitRectangle*, Page* self) -> gboolean {
                return self->ask(menu);
            });
        listen(
            "close", +[](WebKitWebView*, Page* self) { self->events.closeWished(); });
    }
    ~Page() override {
        std::erase(pages, this);
        outlet->page = nullptr;
        g_signal_handlers_disconnect_by_data(view, this);
        g_object_unref(view);
    }

    void open(const std::string& address) override {
        opening = true;
        site = siteOf(address.c_str());
        if (isWebAddress(address)) webkit_web_view_load_uri(view, address.c_str());
        else events.failed(0, "no web address: " + address);
    }
    void openText(const std::string& html) override {
        opening = true;
        site.clear();
        webkit_web_view_load_html(view, html.c_str(), nullptr);
    }
    void reload() override { webkit_web_view_reload(view); }
    bool elsewhere() const override { return !opening && siteNow() != site; }
    void resize(int width, int height, float detail) override {
        wpe_view_backend_dispatch_set_device_scale_factor(backend, detail);
        wpe_view_backend_dispatch_set_size(backend, uint32_t(float(width) / detail),
                                           uint32_t(float(height) / detail));
    }
    void setShown(bool shown) override {
        uint32_t state = wpe_view_activity_state_visible | wpe_view_activity_state_focused |
                         wpe_view_activity_state_in_window;
        if (shown) wpe_view_backend_add_activity_state(backend, state);
        else wpe_view_backend_remove_activity_state(backend, state);
    }

    void run(const std::string& script, std::function<void(const std::string&)> then) override {
        auto finish = [](GObject* view, GAsyncResult* result, void* data) {
            std::unique_ptr<std::function<void(const std::string&)>> then(
                static_cast<std::function<void(const std::string&)>*>(data));
            JSCValue* answer =
                webkit_web_view_evaluate_javascript_finish(WEBKIT_WEB_VIEW(view), result, nullptr);
            char* text = answer ? jsc_value_to_string(answer) : nullptr;
            if (*then) (*then)(text ? text : "");
            g_free(text);
            if (answer) g_object_unref(answer);
        };
        webkit_web_view_evaluate_javascript(view, script.c_str(), -1, nullptr, nullptr, nullptr, finish,
                                            new std::function<void(const std::string&)>(std::move(then)));
    }

    void touch(Touch kind, int finger, int x, int y) override {
        auto type = kind == Touch::down ? wpe_input_touch_event_type_down
                    : kind == Touch::up ? wpe_input_touch_event_type_up
                                        : wpe_input_touch_event_type_motion;
        // In pixels of the picture: the browser divides by the detail itself.
        wpe_input_touch_event_raw point{type, milliseconds(), finger, x, y};
        wpe_input_touch_event event{&point, 1, type, finger, point.time, 0};
        wpe_view_backend_dispatch_touch_event(backend, &event);
    }
    void turnWheel(float steps, int x, int y) override {
        constexpr int both = wpe_input_axis_event_type_mask_2d | wpe_input_axis_event_type_motion_smooth;
        constexpr float pixels = 120;  // for a step, as in the app's own lists
        wpe_input_axis_2d_event event{
            {wpe_input_axis_event_type(both), milliseconds(), x, y, 0, 0, 0}, 0, steps * pixels};
        wpe_view_backend_dispatch_axis_event(backend, &event.base);
    }
    void press(uint32_t key) override {
        for (bool pressed : {true, false}) {
            wpe_input_keyboard_event event{milliseconds(), key, 0, pressed, 0};
            wpe_view_backend_dispatch_keyboard_event(backend, &event);
        }
    }

    // The page may draw its next picture.
    void goOn() {
        if (std::exchange(drawn, false)) wpe_view_backend_exportable_fdo_dispatch_frame_complete(surface);
    }

private:
    template <class Handler>
    void listen(const char* signal, Handler* handler) {
        g_signal_connect(view, signal, G_CALLBACK(handler), this);
    }

    void setBackground(double opacity) {
        WebKitColor white{1, 1, 1, opacity};
        webkit_web_view_set_background_color(view, &white);
    }

    void take(wpe_fdo_shm_exported_buffer* buffer) {
        wl_shm_buffer* memory = wpe_fdo_shm_exported_buffer_get_shm_buffer(buffer);
        const int width = wl_shm_buffer_get_width(memory), height = wl_shm_buffer_get_height(memory);
        // Memory that is new for each picture takes longer than all the rest.
        Pixels pixels = std::move(spare);
        if (pixels.width != width || pixels.height != height) pixels = Pixels(width, height);
        pixels.premultiplied = true;
        wl_shm_buffer_begin_access(memory);
        auto* bytes = static_cast<const uint8_t*>(wl_shm_buffer_get_data(memory));
        for (int y = 0; y < height; y++) {
            auto* from =
                reinterpret_cast<const uint32_t*>(bytes + size_t(y) * wl_shm_buffer_get_stride(memory));
            auto* to = reinterpret_cast<uint32_t*>(pixels.at(0, y));
            for (int x = 0; x < width; x++)  // it comes as blue, green, red, alpha
                to[x] = (from[x] & 0xff00ff00) | (from[x] & 0xff) << 16 | (from[x] >> 16 & 0xff);
        }
        wl_shm_buffer_end_access(memory);
        // At once: its process may be gone a moment later.
        wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(surface, buffer);
        drawn = true;
        spare = events.drawn(std::move(pixels));
    }

    std::string siteNow() const { return siteOf(webkit_web_view_get_uri(view)); }

    // Pages stay in the web: no files of the device, no other programs. What leads elsewhere is a message.
    bool decide(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type) {
        if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE)
            return opening && refused(WEBKIT_RESPONSE_POLICY_DECISION(decision));
        WebKitNavigationAction* action = webkit_navigation_policy_decision_get_navigation_action(
            WEBKIT_NAVIGATION_POLICY_DECISION(decision));
        std::string address = webkit_uri_request_get_uri(webkit_navigation_action_get_request(action));
        if (isWebAddress(address)) {
            // Or the page, or a part of it, could be as it was before its server's last change.
            forget(session,
                   WebKitWebsiteDataTypes(WEBKIT_WEBSITE_DATA_MEMORY_CACHE | WEBKIT_WEBSITE_DATA_DISK_CACHE));
            return false;
        }
        webkit_policy_decision_ignore(decision);
        if (!address.starts_with("file:")) {
            WebMessage message = readMessage(address);
            message.fromElsewhere = elsewhere();
            events.message(message);
        }
        return true;
    }

    // An error page of the server has no way back to the app.
    bool refused(WebKitResponsePolicyDecision* decision) {
        const unsigned status =
            webkit_uri_response_get_status_code(webkit_response_policy_decision_get_response(decision));
        if (status < 400) return false;
        webkit_policy_decision_ignore(WEBKIT_POLICY_DECISION(decision));
        events.failed(int(status), "the server refused the page");
        return true;
    }

    bool ask(WebKitScriptDialog* asking) {
        const WebKitScriptDialogType type = webkit_script_dialog_get_dialog_type(asking);
        if (type == WEBKIT_SCRIPT_DIALOG_BEFORE_UNLOAD_CONFIRM) {  // every page may be left
            webkit_script_dialog_confirm_set_confirmed(asking, true);
            return true;
        }
        std::shared_ptr<WebKitScriptDialog> dialog(webkit_script_dialog_ref(asking), [](auto* left) {
            webkit_script_dialog_close(left);
            webkit_script_dialog_unref(left);
        });
        WebQuestion question{.text = webkit_script_dialog_get_message(asking),
                             .mayRefuse = type != WEBKIT_SCRIPT_DIALOG_ALERT};
        if (type == WEBKIT_SCRIPT_DIALOG_PROMPT)
            question.written = webkit_script_dialog_prompt_get_default_text(asking);
        question.agree = [=](int, const std::string& written) {
            if (type == WEBKIT_SCRIPT_DIALOG_PROMPT)
                webkit_script_dialog_prompt_set_text(dialog.get(), written.c_str());
            if (type == WEBKIT_SCRIPT_DIALOG_CONFIRM)
                webkit_script_dialog_confirm_set_confirmed(dialog.get(), true);
        };
        events.asked(question);
        return true;
    }
    bool ask(WebKitOptionMenu* asking) {
        std::shared_ptr<WebKitOptionMenu> menu(WEBKIT_OPTION_MENU(g_object_ref(asking)), [](auto* left) {
            webkit_option_menu_close(left);
            g_object_unref(left);
        });
        WebQuestion question;
        for (unsigned i = 0; i < webkit_option_menu_get_n_items(asking); i++) {
            WebKitOptionMenuItem* item = webkit_option_menu_get_item(asking, i);
            question.options.push_back({webkit_option_menu_item_get_label(item),
                                        bool(webkit_option_menu_item_is_enabled(item)),
                                        bool(webkit_option_menu_item_is_selected(item))});
        }
        question.agree = [=](int option, const std::string&) {
            webkit_option_menu_activate_item(menu.get(), unsigned(option));
        };
        events.asked(question);
        return true;
    }

    // A school's servers may have an authority of their own.
    bool checkTrust(const char* address, GTlsCertificate* certificate) {
        broken = true;  // the browser still calls this load finished
        g_autoptr(GSocketConnectable) server = g_network_address_parse_uri(address, 443, nullptr);
        for (GList* one = server ? trusted : nullptr; one; one = one->next)
            if (!g_tls_certificate_verify(certificate, server, G_TLS_CERTIFICATE(one->data))) {
                webkit_network_session_allow_tls_certificate_for_host(
                    session, certificate, g_network_address_get_hostname(G_NETWORK_ADDRESS(server)));
                webkit_web_view_load_uri(view, address);
                return true;
            }
        events.failed(WEBKIT_NETWORK_ERROR_FAILED, "the server's certificate is not trusted");
        return true;
    }

    Events events;
    WebKitNetworkSession* session;
    Outlet* outlet;
    wpe_view_backend_exportable_fdo* surface;
    wpe_view_backend* backend;
    WebKitWebView* view;
    Pixels spare;
    bool drawn = false;  // since the last frame
    bool broken = false;
    bool opening = false;  // the page that the app asked for isn't there yet
    std::string site;      // that the app opened
};
}  // namespace

const WebEngine* startWebEngine(const std::string& folder, const std::string& certificateFile) {
    if (!wpe_loader_init("libWPEBackend-fdo-1.0.so.1") || !wpe_fdo_initialize_shm()) return nullptr;
    checkSandbox();
    // Players take the browser for Safari, and leave a film that comes in pieces (.m3u8) to it.
    setenv("WEBKIT_GST_ENABLE_HLS_SUPPORT", "1", true);
    keptIn = folder;
    if (!certificateFile.empty())
        trusted = g_tls_certificate_list_new_from_file(certificateFile.c_str(), nullptr);
    static const WebEngine engine{
        [](WebPage::Events events, int width, int height, bool keepsData) -> WebPage* {
            return new Page(std::move(events), width, height, keepsData);
        },
        [] {
            while (g_main_context_iteration(nullptr, FALSE)) {
            }
            for (Page* page : pages) page->goOn();
        },
        [] { forget(sessionFor(false), WEBKIT_WEBSITE_DATA_ALL); }};
    return &engine;
}
