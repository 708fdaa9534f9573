// Many lock screens leave the window the keyboard, or only borrow it, and SDL tells of neither.
#include "engine/device/lock_screen.h"

#include <gio/gio.h>

namespace {
GMainContext* news;
gboolean locked = false;

// Each desktop has an interface of its own for it, such as org.gnome.ScreenSaver.
void changed(GDBusConnection*, const char*, const char*, const char* interface, const char*, GVariant* now,
             void*) {
    if (g_str_has_suffix(interface, ".ScreenSaver") && g_variant_is_of_type(now, G_VARIANT_TYPE("(b)")))
        g_variant_get(now, "(b)", &locked);
}
}  // namespace

void hearLockScreen() {
    GDBusConnection* desktop = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
    if (!desktop) return;
    g_dbus_connection_set_exit_on_close(desktop, false);  // or the app would end with it
    news = g_main_context_new();
    g_main_context_push_thread_default(news);
    g_dbus_connection_signal_subscribe(desktop, nullptr, nullptr, "ActiveChanged", nullptr, nullptr,
                                       G_DBUS_SIGNAL_FLAGS_NONE, changed, nullptr, nullptr);
    g_main_context_pop_thread_default(news);
}

bool screenLocked() {
    while (news && g_main_context_iteration(news, false)) {
    }
    return locked;
}

void noteScreenUnlocked() { locked = false; }
