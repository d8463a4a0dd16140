#pragma once

#include <stdexcept>
#include <string>

#include "engine/Task.h"

/// A call that only the browser's host page can answer.
class NotImplemented : public std::logic_error {
 public:
  explicit NotImplemented(const std::string& call);
};

/// What the client asks of its host.
namespace ExternAppMethods {

/// Shows a web page in the player's browser.
void OpenURL(const std::string& url);
void CopyToClipboard(const std::string& text);

// A host page keeps the log and the bank's token; here both stay with the client.
inline void SendLogToWeb(const std::string&) {}
inline void SetBillingToken(const std::string&) {}
inline std::string GetCurrencyCode() { return {}; }
inline std::string GetBalance() { return "{}"; }

// These throw `NotImplemented` inside the call.
std::string GetConfigParams();
std::string GetAdSources();
Task<std::string> GetSigninParams();
Task<std::string> GetAppVars();
Task<std::string> SetEmailAndPassword(std::string email, std::string password);
Task<bool> CheckAvaliableAds(std::string provider, std::string ad);
Task<std::string> ShowAd(std::string provider, std::string ad, std::string payload);
Task<std::string> OpenPaymentWindow(std::string id, std::string payload);

}  // namespace ExternAppMethods
