#pragma once

#include "framework/OpToken.h"
#include "liveops/feedback/FeedbackFormSource.h"
#include "net/AbstractHTTPService.h"

/// One letter to the support. Texts that are empty aren't sent.
struct FeedbackFormMessage {
  /// The form's fields. `logs` is the packed log.
  HttpFields Serialize(std::string logs) const;

  Themes Theme = UNKNOWN_THEME;
  int32_t ClientPlatform = 0;
  std::string Language;
  std::string ClientVersion;
  /// Where the player has signed in; 0 for nowhere.
  int32_t Provider = 0;
  std::string Server;
  /// His name there.
  std::string Uid;
  std::string Email;
  std::string UserName;
  std::string Message;
};

/// Sends letters to the support, each with the client's log.
class FeedbackFormService final : public AbstractHTTPService {
 public:
  /// Completes with the support's code, which is below 0 if it refuses; fails with its answer, which may be
  /// none.
  using Token = OpToken<int32_t, HttpAnswer>;

  using AbstractHTTPService::AbstractHTTPService;

  Ref<Token> SubmitForm(const FeedbackFormMessage& message);

 private:
  Task<> Submit(Ref<Token> token, FeedbackFormMessage message);
  void SendForm(const Ref<Token>& token, const HttpFields& form, int resends);
  void HandleDone(HttpRequest& request, const Ref<Token>& token, int resends);
};
