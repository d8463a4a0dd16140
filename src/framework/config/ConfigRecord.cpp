/*
 * Ties the members of the configuration structures to their names in JSON. The names are part of
 * the stored format, so a member can be renamed freely as long as its string stays.
 */
#include "framework/config/ConfigRecord.h"

#include "engine/io/Json.h"

// A local cfg.txt is read straight into this structure and has these fields at its top level,
// while the shipped asset holds them under "Record".
void ConfigRecord::Fields(JsonFields& json) {
  json("Title", Title);
  json("EndpointUri", EndpointUri);
  json("PingTimeout", PingTimeout);
  json("CdnUri", CdnUri);
  json("FileTimeout", FileTimeout);
}

void LaunchAppVars::Fields(JsonFields& json) {
  json("email", email);
  json("email_activated", email_activated);
  json("html_canvas_id", html_canvas_id);
  json("show_tutorial", show_tutorial);
  json("currency_converter_path", currency_converter_path);
  json("curator_uri", curator_uri);
  json("feedback_form_uri", feedback_form_uri);
  json("zn_services_auth_token", zn_services_auth_token);
  json("client_id", client_id);
  json("zuk_analytics_uri", zuk_analytics_uri);
  json("zuk_analytics_secret", zuk_analytics_secret);
  json("marketing_params", marketing_params);
  json("locale", locale);
}

void ConfigurationDataAsset::Fields(JsonFields& json) {
  json("Record", Record);
  json("LaunchAppVars", LaunchAppVars);
  json("LinkHosts", LinkHosts);
}
