/*
 * Keeps the quick account's record as JSON in the preferences and makes a new one where none can
 * be used. `UpdateSigninRecord` loads or makes it, `Commit` stores it and `Reset` deletes it.
 */
#include "app/signin/DefaultPlatformSigninProvider.h"

#include "engine/device/Device.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "framework/Debug.h"
#include "framework/text/TimeUtils.h"
#include "protocol/ModAuth2.pb.h"

namespace {

/// Where a record that can't be read is kept, so that support can give the player the account back.
constexpr const char* DAMAGED_RECORD_NAME = "QuickAuthDamaged";

// A record without a user id counts as unreadable, even if its JSON is fine.
Ref<SigninRecord> GetSigninRecord() {
  auto& preferences = Preferences::Get();
  SigninFields fields;
  if (preferences.Has(DefaultPlatformSigninProvider::AUTH_RECORD_NAME)) {
    const std::string text = preferences.GetText(DefaultPlatformSigninProvider::AUTH_RECORD_NAME);
    if (FromJson(text, fields) && !fields.UserId.empty()) {
      return Make<SigninRecord>(std::move(fields));
    }
    Debug::LogWarning("The stored sign-in can't be read and was set aside; the device signs in anew");
    // The copy is written before the original is deleted, so the text is never without a place.
    preferences.SetText(DAMAGED_RECORD_NAME, text);
    preferences.Delete(DefaultPlatformSigninProvider::AUTH_RECORD_NAME);
    preferences.Save();
  }
  // The time is part of the id, so a new record on the same device differs from one made in
  // another second.
  return Make<SigninRecord>(
      SigninFields{.ProviderId = protocol::auth2::ZENTHRA_QUICK,
                   .UserId = Device::Get().Id() + "_" + std::to_string(TimeUtils::UnixTimestamp())});
}

}  // namespace

Task<> DefaultPlatformSigninProvider::UpdateSigninRecord() {
  SetSigninRecord(GetSigninRecord());
  // A new record has no token and so counts as failed, yet it stays set for the manager to fall
  // back on.
  SetCurrentState(SigninRecord()->Token.empty() ? SigninState::SIGNIN_FAILED : SigninState::SIGNIN_SUCCESS);
  co_return;
}

// A record must have been set before, since it is dereferenced here.
void DefaultPlatformSigninProvider::Commit() {
  Preferences::Get().SetText(AUTH_RECORD_NAME, ToJson<SigninFields>(*SigninRecord()));
  Preferences::Get().Save();
}

void DefaultPlatformSigninProvider::Reset() {
  if (Preferences::Get().Has(AUTH_RECORD_NAME)) {
    Preferences::Get().Delete(AUTH_RECORD_NAME);
    Preferences::Get().Save();
  }
}
