#pragma once

#include <cstdint>
#include <string>
#include <vector>

class JsonFields;

/// Where the client finds its servers.
struct ConfigRecord {
  void Fields(JsonFields& json);

  std::string Title;
  /// The game server, where no boot data names another.
  std::string EndpointUri;
  int32_t PingTimeout = 30'000;  // milliseconds
  std::string CdnUri;
  int32_t FileTimeout = 0;  // seconds; 0 waits for ever
};

/// What a start of the client can be told: the addresses of the services around the game, and switches.
struct LaunchAppVars {
  void Fields(JsonFields& json);

  std::string email;
  bool email_activated = false;
  std::string html_canvas_id;
  /// Begins as a new player, whatever is stored.
  bool show_tutorial = false;
  std::string currency_converter_path;
  /// The boot service; empty if there is none.
  std::string curator_uri;
  std::string feedback_form_uri;
  std::string zn_services_auth_token;
  std::string client_id;
  /// Ends with "/"; empty if nobody takes the game's records.
  std::string zuk_analytics_uri;
  /// Ten characters that the back end knows, too.
  std::string zuk_analytics_secret;
  std::string marketing_params;
  /// An IETF tag; empty leaves the choice to the device.
  std::string locale;
};

/// The configuration that the client ships with, assets/SO/Configuration.json.
struct ConfigurationDataAsset {
  void Fields(JsonFields& json);

  ConfigRecord Record;
  ::LaunchAppVars LaunchAppVars;
  /// The only game servers that a link may choose.
  std::vector<std::string> LinkHosts;
};
