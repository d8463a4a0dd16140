#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/Task.h"

namespace protocol::auth2 {
enum Provider : int;
}

/// The maker's web site, where an account gets an e-mail address or the account of another site.
class VellmoraSiteHelper final : public Object {
 public:
  static constexpr const char* PAGE_FOR_OAUTH = "/bonuses.php?action=set_social_network&sn_ref_id=";

  /// False if the address can't be one, or the password is empty: then nothing is sent.
  bool TrySetEmailAndPass(const std::string& email, const std::string& password);
  /// Opens the page that links an account of this provider. The site's address is a setting.
  static void InvokeOAuth(const std::string& site, protocol::auth2::Provider provider);

  Event<> SetEmailCompleteEvent;
  /// With the site's code; 0 if it can't be reached.
  Event<int32_t> SetEmailErrorEvent;

 private:
  Task<> SetEmail(std::string email, std::string password);
};
