/*
 * Hands links and clipboard text to the device and refuses every other request by throwing.
 */
#include "framework/app/ExternAppMethods.h"

#include "engine/device/Device.h"

// The call's name leads the text, as in "GetAppVars isn't there on this platform".
NotImplemented::NotImplemented(const std::string& call)
    : logic_error(call + " isn't there on this platform") {}

namespace ExternAppMethods {

void OpenURL(const std::string& url) { Device::Get().OpenUrl(url); }
void CopyToClipboard(const std::string& text) { Device::Get().SetClipboard(text); }

std::string GetConfigParams() { throw NotImplemented("GetConfigParams"); }
std::string GetAdSources() { throw NotImplemented("GetAdSources"); }
// Without a co_await or co_return this is a plain function, not a coroutine: it throws at the
// call, before there is a task to await. A try block has to enclose the call itself.
Task<std::string> GetSigninParams() { throw NotImplemented("GetSigninParams"); }
Task<std::string> GetAppVars() { throw NotImplemented("GetAppVars"); }
Task<std::string> SetEmailAndPassword(std::string, std::string) {
  throw NotImplemented("SetEmailAndPassword");
}
Task<bool> CheckAvaliableAds(std::string, std::string) { throw NotImplemented("CheckAvaliableAds"); }
Task<std::string> ShowAd(std::string, std::string, std::string) { throw NotImplemented("ShowAd"); }
Task<std::string> OpenPaymentWindow(std::string, std::string) { throw NotImplemented("OpenPaymentWindow"); }

}  // namespace ExternAppMethods
