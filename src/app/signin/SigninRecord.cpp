/*
 * Defines the stored form of a sign-in record and its form for the log.
 */
#include "app/signin/SigninRecord.h"

#include <fmt/format.h>

#include "engine/io/Json.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/Names.h"

// Kept records use these names: if `UserId` were renamed, they would count as unreadable.
void SigninFields::Fields(JsonFields& json) {
  json("Title", Title);
  json("ProviderId", ProviderId);
  json("UserId", UserId);
  json("Token", Token);
}

std::string SigninRecord::ToString() const {
  return fmt::format("SigninRecord[ Provider: {}, UserId: {}, Token: *** ]",
                     protocol::ProgramName(static_cast<protocol::auth2::Provider>(ProviderId)), UserId);
}
