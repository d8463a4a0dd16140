/*
 * Keeps the paths of the shipped settings in one place for those who load them. A path has neither
 * the assets folder nor the extension: "SO/Configuration" stands for assets/SO/Configuration.json.
 */
#pragma once

/// Where the settings that the client ships with stand below assets/:
/// `Assets::Get().Settings<ConfigurationDataAsset>(ResourcesConfigPaths::Configuration)`.
namespace ResourcesConfigPaths {

// This one stands directly below assets/, not in SO.
inline constexpr const char* AppBuildInfo = "AppBuildInfo";
inline constexpr const char* AmplitudeSettings = "SO/AmplitudeSettings";
inline constexpr const char* AppsFlyerSettings = "SO/AppsFlyerSettings";
inline constexpr const char* MyTrackerSettings = "SO/MyTrackerSettings";
inline constexpr const char* GoogleSettings = "SO/GoogleSettings";
inline constexpr const char* GdprSettings = "SO/GdprSettings";
inline constexpr const char* IronSourceSettings = "SO/IronSource/IronSourceSettingsPr";
inline constexpr const char* DistributionSettings = "SO/DistributionSettings";
inline constexpr const char* Configuration = "SO/Configuration";

}  // namespace ResourcesConfigPaths
