/*
 * Keeps reminders in a list that is read from a JSON file at its first use. Scheduling and
 * cancelling change only the list and mark it; `ShowDue`, run by the loop, takes out what is due,
 * shows it if allowed and writes the file when something has changed. The desktop class supplies
 * the focus check and sends the message over the session bus.
 */
#include "engine/device/Notifications.h"

#include <gio/gio.h>
#include <SDL.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/io/Files.h"
#include "engine/Log.h"
#include "engine/Time.h"

namespace {

constexpr const char* FILE_NAME = "reminders.json";

}  // namespace

void Notifications::Schedule(LocalNotification notification) {
  Cancel(notification.id);
  Scheduled().push_back(std::move(notification));
  _isChanged = true;
}

void Notifications::Cancel(int32_t id) {
  // Or-ed in, so that cancelling an unknown id doesn't wipe out the mark of an earlier change.
  _isChanged |= std::erase_if(Scheduled(), [id](const auto& scheduled) { return scheduled.id == id; }) > 0;
}

bool Notifications::IsScheduled(int32_t id) {
  return std::ranges::count(Scheduled(), id, &LocalNotification::id) > 0;
}

void Notifications::ShowDue() {
  if (!Scheduled().empty()) {
    const int64_t now = Time::UtcMillis();
    // The test also does the showing, which works because it runs once for each element. A due
    // reminder is removed even if it isn't shown: with `dueAt` 1000 and the clock at 1000 it goes,
    // at 999 it stays.
    _isChanged |= std::erase_if(_scheduled, [&](const LocalNotification& notification) {
                    const bool isDue = notification.dueAt <= now;
                    if (isDue && !IsGameWatched() && IsChannelEnabled(notification.channel)) {
                      Show(notification);
                    }
                    return isDue;
                  }) > 0;
  }
  // Several changes between two calls cost one write; until then they exist only in memory.
  if (std::exchange(_isChanged, false)) {
    Save();
  }
}

std::vector<LocalNotification>& Notifications::Scheduled() {
  // The flag is set before reading, so a missing or unreadable file isn't tried again.
  if (!std::exchange(_isRestored, true)) {
    Restore();
  }
  return _scheduled;
}

void Notifications::Restore() {
  const auto text = Files::Get().ReadNow(FILE_NAME);
  if (!text) {
    return;
  }
  try {
    // A missing key or a wrong type throws, which ends the reading but keeps the entries already
    // added.
    for (const auto& kept : nlohmann::json::parse(*text)) {
      _scheduled.push_back({.id = kept.at("id"),
                            .title = kept.at("title"),
                            .text = kept.at("text"),
                            .channel = kept.at("channel"),
                            .dueAt = kept.at("dueAt")});
    }
  } catch (const nlohmann::json::exception& fault) {
    Log::Warning(std::string("The reminders of the last time can't be read: ") + fault.what());
  }
}

void Notifications::Save() const {
  auto kept = nlohmann::json::array();
  for (const auto& notification : _scheduled) {
    kept.push_back({{"id", notification.id},
                    {"title", notification.title},
                    {"text", notification.text},
                    {"channel", notification.channel},
                    {"dueAt", notification.dueAt}});
  }
  // Without `replace`, a text that isn't valid UTF-8 would make `dump` throw.
  Files::Get().Write(FILE_NAME, kept.dump(1, ' ', false, nlohmann::json::error_handler_t::replace));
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
  // Sent without waiting for an answer, so a failure goes unnoticed. Building the message uses up
  // both builders and copies the strings, which is why only `text` is freed afterwards.
  g_dbus_connection_call(
      bus, "org.freedesktop.Notifications", "/org/freedesktop/Notifications", "org.freedesktop.Notifications",
      "Notify",
      g_variant_new("(susssasa{sv}i)", "", 0, "", notification.title.c_str(), text, &actions, &hints, -1),
      nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr, nullptr, nullptr);
  g_free(text);
  g_object_unref(bus);
}
