#pragma once

#include <filesystem>

#include "engine/device/Device.h"

/// The computer that the game runs on.
class SystemDevice final : public Device {
 public:
  /// What the device can't know by itself.
  struct Build {
    std::string version = "1.0.0";
    bool isDevelopment = false;
    std::string launchLink;
  };

  /// Where the app of this name keeps its files for the present user; made if missing. If that can't be, a
  /// folder for this run only.
  static std::filesystem::path DataFolder(const std::string& app);

  SystemDevice() = default;
  explicit SystemDevice(Build build) : _build(std::move(build)) {}

  std::string Language() const override;
  std::string Id() const override;
  std::string Version() const override { return _build.version; }
  bool IsDevelopment() const override { return _build.isDevelopment; }
  ScreenSize Screen() const override;
  Reachability InternetReachability() const override;
  std::string Clipboard() const override;
  void SetClipboard(const std::string& text) override;
  std::string LaunchLink() const override { return _build.launchLink; }

 private:
  bool OpenInBrowser(const std::string& url) override;

  Build _build;
};
