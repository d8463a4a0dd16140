#include "data/login/AuthData.h"

#include "framework/bus/EventSources.h"

namespace {

const bool IS_DONE(EventSources::Get().UserId = [](const IAuthDataProvider& login) {
  return login.AuthData()->UserId;
});

}  // namespace
