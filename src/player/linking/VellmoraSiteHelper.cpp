#include "player/linking/VellmoraSiteHelper.h"

#include "engine/io/Json.h"
#include "engine/text/Pattern.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/Debug.h"
#include "framework/text/StringUtils.h"

namespace {

struct SetEmailResponse {
  void Fields(JsonFields& json) { json("error_code", error_code); }

  int32_t error_code = 0;
};

}  // namespace

bool VellmoraSiteHelper::TrySetEmailAndPass(const std::string& email, const std::string& password) {
  if (!StringUtils::EMAIL_REGEXP.IsMatch(email) || password.empty()) {
    return false;
  }
  Routine::Start(SetEmail(email, password));
  return true;
}

Task<> VellmoraSiteHelper::SetEmail(std::string email, std::string password) {
  const Ref<VellmoraSiteHelper> alive(this);
  SetEmailResponse response;
  bool isAnswered = false;
  try {
    isAnswered = FromJson(co_await ExternAppMethods::SetEmailAndPassword(email, password), response);
  } catch (const std::exception& fault) {
    Debug::LogWarning("The site doesn't take an e-mail address: {0}", fault.what());
  }
  if (isAnswered && response.error_code >= 0) {
    SetEmailCompleteEvent();
  } else {
    SetEmailErrorEvent(response.error_code);
  }
}

void VellmoraSiteHelper::InvokeOAuth(const std::string& site, protocol::auth2::Provider provider) {
  ExternAppMethods::OpenURL(site + PAGE_FOR_OAUTH + std::to_string(static_cast<int>(provider)));
}
