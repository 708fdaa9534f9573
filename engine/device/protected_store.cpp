#include "engine/device/protected_store.h"

#include <libsecret/secret.h>

#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace {
constexpr auto patience = std::chrono::seconds(1);

const SecretSchema schema = {
    "eyes.Login", SECRET_SCHEMA_NONE, {{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}}, 0, 0, 0, 0, 0, 0, 0, 0};

std::map<std::string, std::optional<std::string>> known;  // read or written in this run
bool storeWorks = true;

// A locked or broken store may never answer, so it is asked by a thread that can be left behind.
struct Question {
    std::mutex mutex;
    std::condition_variable answered;
    bool done = false;
    std::string problem;
    std::optional<std::string> value;
    GCancellable* stop = g_cancellable_new();
    ~Question() { g_object_unref(stop); }
};
using Ask = std::function<void(Question& question, GError** error)>;

// GNOME's store is locked until it is asked to open, even without a password, as on many machines with an
// automatic login. KDE's stays locked until it was prompted, which takes no window while its wallet is open;
// that of Plasma 6 answers to the name of kwalletd5, too.
bool opensWithoutWindow(SecretService* service, SecretCollection* store, GCancellable* stop) {
    const char* path[] = {g_dbus_proxy_get_object_path(G_DBUS_PROXY(store)), nullptr};
    g_autoptr(GVariant) unlocked =
        g_dbus_proxy_call_sync(G_DBUS_PROXY(service), "Unlock", g_variant_new("(^ao)", path),
                               G_DBUS_CALL_FLAGS_NONE, -1, stop, nullptr);
    g_autoptr(GVariant) opened = unlocked ? g_variant_get_child_value(unlocked, 0) : nullptr;
    if (opened && g_variant_n_children(opened) > 0) return true;

    g_autofree char* wallet = secret_collection_get_label(store);
    g_autoptr(GVariant) answer = g_dbus_connection_call_sync(
        g_dbus_proxy_get_connection(G_DBUS_PROXY(service)), "org.kde.kwalletd5", "/modules/kwalletd5",
        "org.kde.KWallet", "isOpen", g_variant_new("(s)", wallet), G_VARIANT_TYPE("(b)"),
        G_DBUS_CALL_FLAGS_NO_AUTO_START, -1, stop, nullptr);
    gboolean open = false;
    if (answer) g_variant_get(answer, "(b)", &open);
    return open;
}

// Our patience would close a window for the store's password before anybody can type.
bool storeOpen(GCancellable* stop, GError** error) {
    g_autoptr(SecretService) service = secret_service_get_sync(SECRET_SERVICE_NONE, stop, error);
    if (!service) return false;
    g_autoptr(SecretCollection) store = secret_collection_for_alias_sync(service, SECRET_COLLECTION_DEFAULT,
                                                                         SECRET_COLLECTION_NONE, stop, error);
    if (store && (!secret_collection_get_locked(store) || opensWithoutWindow(service, store, stop)))
        return true;
    if (!*error) g_set_error_literal(error, SECRET_ERROR, SECRET_ERROR_IS_LOCKED, "it is locked");
    return false;
}

std::optional<std::string> askStore(Ask ask) {
    if (!storeWorks || clockIsVirtual()) return {};
    auto question = std::make_shared<Question>();
    std::thread([question, ask = std::move(ask)] {
        GError* error = nullptr;
        if (storeOpen(question->stop, &error)) ask(*question, &error);
        std::lock_guard lock(question->mutex);
        if (error) question->problem = error->message;
        g_clear_error(&error);
        question->done = true;
        question->answered.notify_one();
    }).detach();

    std::unique_lock lock(question->mutex);
    if (!question->answered.wait_for(lock, patience, [&] { return question->done; })) {
        g_cancellable_cancel(question->stop);
        question->problem = "no answer";
    }
    if (!question->problem.empty()) {
        storeWorks = false;
        logWarning("No key store, the login is not kept: {}", question->problem);
    }
    return question->value;
}
}  // namespace

std::optional<std::string> readSecret(const std::string& name) {
    if (auto found = known.find(name); found != known.end()) return found->second;
    return known[name] = askStore([name](Question& question, GError** error) {
               char* value =
                   secret_password_lookup_sync(&schema, question.stop, error, "name", name.c_str(), nullptr);
               std::lock_guard lock(question.mutex);
               if (value) question.value = value;
               secret_password_free(value);
           });
}

void keepSecret(const std::string& name, const std::string& value) {
    known[name] = value;
    askStore([name, value](Question& question, GError** error) {
        secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, "Eyes", value.c_str(), question.stop,
                                   error, "name", name.c_str(), nullptr);
    });
}

void forgetSecret(const std::string& name) {
    known[name] = std::nullopt;
    askStore([name](Question& question, GError** error) {
        secret_password_clear_sync(&schema, question.stop, error, "name", name.c_str(), nullptr);
    });
}
