#include "engine/device/Notifications.h"

#include <gio/gio.h>
#include <SDL.h>

#include <algorithm>

#include "engine/Time.h"

void Notifications::Schedule(LocalNotification notification) {
  Cancel(notification.id);
  _scheduled.push_back(std::move(notification));
}

void Notifications::Cancel(int32_t id) {
  std::erase_if(_scheduled, [id](const auto& scheduled) { return scheduled.id == id; });
}

bool Notifications::IsScheduled(int32_t id) const {
  return std::any_of(_scheduled.begin(), _scheduled.end(), [id](const auto& one) { return one.id == id; });
}

void Notifications::ShowDue() {
  if (_scheduled.empty()) {
    return;
  }
  const int64_t now = Time::UtcMillis();
  std::erase_if(_scheduled, [&](const LocalNotification& notification) {
    const bool isDue = notification.dueAt <= now;
    if (isDue && !IsGameWatched()) {
      Show(notification);
    }
    return isDue;
  });
}

bool DesktopNotifications::IsGameWatched() const { return SDL_GetKeyboardFocus() != nullptr; }

void DesktopNotifications::Show(const LocalNotification& notification) {
  GDBusConnection* bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
  if (!bus) {
    return;
  }
  GVariantBuilder actions;
  GVariantBuilder hints;
  g_variant_builder_init(&actions, G_VARIANT_TYPE("as"));
  g_variant_builder_init(&hints, G_VARIANT_TYPE("a{sv}"));
  // The desktop reads the text as markup.
  char* text = g_markup_escape_text(notification.text.c_str(), -1);
  g_dbus_connection_call(
      bus, "org.freedesktop.Notifications", "/org/freedesktop/Notifications", "org.freedesktop.Notifications",
      "Notify",
      g_variant_new("(susssasa{sv}i)", "", 0, "", notification.title.c_str(), text, &actions, &hints, -1),
      nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr, nullptr, nullptr);
  g_free(text);
  g_object_unref(bus);
}
