/*
 * Answers the game's questions about the machine through SDL and the system's network list. Most
 * answers are fetched anew at each call; the id is the exception, made once and then kept in
 * `Preferences`. Memory that SDL or the system hands out is held by a `unique_ptr` with the
 * matching release function.
 */
#include "engine/device/SystemDevice.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <SDL.h>

#include <cstdlib>
#include <memory>
#include <random>
#include <stdexcept>

#include "engine/io/Preferences.h"
#include "engine/Log.h"

std::filesystem::path SystemDevice::DataFolder(const std::string& app) {
  const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath("", app.c_str()), SDL_free);
  if (folder) {
    return folder.get();
  }
  // A name that nobody else on this machine can have made beforehand.
  std::string temporary = (std::filesystem::temp_directory_path() / (app + "-XXXXXX")).string();
  Log::Warning("The game can't keep anything beyond this run: " + std::string(SDL_GetError()));
  // `mkdtemp` writes the chosen name over the six X in place, so `temporary` then holds the real
  // path.
  return mkdtemp(temporary.data()) ? temporary : throw std::runtime_error("There is no folder to write to");
}

std::string SystemDevice::Language() const {
  const std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
  if (!locales || !locales->language) {
    return "en-US";
  }
  // Only the first locale counts: "ru" with "RU" gives "ru-RU", and without a country just "ru".
  return std::string(locales->language) + (locales->country ? std::string("-") + locales->country : "");
}

std::string SystemDevice::Id() const {
  static constexpr std::string_view KEY = "DEVICE_ID";
  Preferences& preferences = Preferences::Get();
  std::string id = preferences.GetText(KEY);
  if (id.empty()) {
    // Random, so that it tells nothing about the machine or its owner.
    std::random_device random;
    for (int i = 0; i < 32; ++i) {
      id += "0123456789abcdef"[random() % 16];
    }
    preferences.SetText(KEY, id);
    // Saved at once, so that the next start finds the same id.
    preferences.Save();
  }
  return id;
}

ScreenSize SystemDevice::Screen() const {
  ScreenSize size;
  // Needs a GL context current on the calling thread, and then gives pixels to draw on. Otherwise
  // the first display's desktop size is taken; if that fails too, the size stays 0 by 0.
  if (SDL_Window* window = SDL_GL_GetCurrentWindow()) {
    SDL_GL_GetDrawableSize(window, &size.width, &size.height);
  } else if (SDL_DisplayMode mode; SDL_GetDesktopDisplayMode(0, &mode) == 0) {
    size = {mode.w, mode.h};
  }
  return size;
}

Reachability SystemDevice::InternetReachability() const {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) {
    return Reachability::NONE;
  }
  const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> owner(all, freeifaddrs);
  Reachability found = Reachability::NONE;
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    const bool isUp = (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING);
    // Passes over interfaces that are down, loopback, or without an IPv4 or IPv6 address.
    if (!isUp || (one->ifa_flags & IFF_LOOPBACK) || !one->ifa_addr ||
        (one->ifa_addr->sa_family != AF_INET && one->ifa_addr->sa_family != AF_INET6)) {
      continue;
    }
    const std::string_view name = one->ifa_name;
    // Any other name settles it at once, while a carrier's is only remembered: "wwan0" followed by
    // "eth0" gives `LOCAL`, "wwan0" alone `CARRIER`.
    if (!name.starts_with("ww") && !name.starts_with("ppp")) {
      return Reachability::LOCAL;
    }
    found = Reachability::CARRIER;
  }
  return found;
}

std::string SystemDevice::Clipboard() const {
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  // The text is copied into the result before SDL's buffer is released.
  return text ? text.get() : "";
}

void SystemDevice::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

bool SystemDevice::OpenInBrowser(const std::string& url) {
  // Hands the address to the desktop's opener as an argument, not through a shell.
  return SDL_OpenURL(url.c_str()) == 0;
}
