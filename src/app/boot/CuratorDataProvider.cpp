/*
 * Settles which game server this run uses and raises CompleteEvent once that is known. Run takes
 * data that is already there or stored, and else starts Ask, which repeats AskOnce until it has an
 * answer or falls back on the configured server. An answer that Ask gets is stored by Commit, with
 * the host of the boot service, for later starts to read.
 */
#include "app/boot/CuratorDataProvider.h"

#include "app/boot/CuratorService.h"
#include "app/boot/StartProblem.h"
#include "engine/device/Device.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/locale/Culture.h"
#include "protocol/Consts.pb.h"

namespace {

constexpr int ATTEMPTS_BEFORE_CONFIGURED = 3;

/// What is stored between starts.
struct BootData {
  void Fields(JsonFields& json) {
    json("Endpoint", Endpoint);
    json("Server", Server);
    json("SourceHost", SourceHost);
  }

  std::string Endpoint;
  std::string Server;
  /// The boot service that gave the data: another one is asked anew.
  std::string SourceHost;
};

/// Without a network no other server helps, and the player has been told what does.
bool IsInReach(const Uri& server) {
  return Device::Get().InternetReachability() != Reachability::NONE || server.IsLoopback();
}

}  // namespace

CuratorDataProvider::CuratorDataProvider(protocol::consts::ClientPlatform platform,
                                         Ref<CuratorService> service, std::optional<Uri> configured)
    : _platform(platform), _service(std::move(service)), _configured(std::move(configured)) {}

void CuratorDataProvider::Run() {
  // Data given to the constructor completes at once. The order matters: ReadStored uses
  // `_service`, which the constructor for given data leaves null.
  if (_data || ReadStored()) {
    Complete();
  } else {
    _asking = Routine::Start(Ask());
  }
}

void CuratorDataProvider::Stop() {
  // Emptied before the routine is stopped, so a second call, as from Dispose after Stop, does
  // nothing.
  if (_asking) {
    std::exchange(_asking, nullptr)->Stop();
  }
}

void CuratorDataProvider::Dispose() {
  Stop();
  _service = nullptr;
}

bool CuratorDataProvider::ReadStored() {
  const Preferences& preferences = Preferences::Get();
  if (!preferences.Has(CURATOR_BOOT_DATA_NAME)) {
    return false;
  }
  BootData stored;
  const bool isRead = FromJson(preferences.GetText(CURATOR_BOOT_DATA_NAME), stored);
  auto endpoint = Uri::Parse(stored.Endpoint);
  if (!isRead || !endpoint) {
    Debug::LogWarning("The stored boot data can't be read; the boot service is asked again");
    return false;
  }
  if (stored.SourceHost != _service->Uri().host) {
    return false;
  }
  _data = CuratorData{.Endpoint = std::move(*endpoint), .Server = stored.Server};
  return true;
}

Task<> CuratorDataProvider::Ask() {
  const auto problem = Make<StartProblem>();
  for (int attempt = 1;; ++attempt) {
    _data = co_await AskOnce();
    if (_data) {
      Commit();
      break;
    }
    // With a configured server in reach, failures 1 and 2 pause and the third falls back on it.
    // Without one, or while it is out of reach, the loop goes on pausing and asking.
    if (attempt >= ATTEMPTS_BEFORE_CONFIGURED && _configured && IsInReach(*_configured)) {
      Debug::LogWarning("The boot service doesn't answer: the configured server takes its place");
      // Not committed, so a later start doesn't take it for an answer of the boot service.
      _data = CuratorData{.Endpoint = *_configured};
      break;
    }
    co_await problem->Pause("START/NO_BOOT_SERVICE");
  }
  Complete();
}

// The caller can't tell the failures apart: no service, as after Dispose, a failed request, and an
// endpoint that can't be parsed all give none.
Task<std::optional<CuratorData>> CuratorDataProvider::AskOnce() {
  std::optional<CuratorData> data;
  if (!_service) {
    co_return data;
  }
  const auto token = _service->Boot(_platform, Culture::Provider()->GetCulture());
  const bool isAnswered = co_await Completed(token);
  if (!isAnswered) {
    co_return data;
  }
  const BootAns& answer = token->Result();
  auto endpoint = Uri::Parse(answer.endpoint);
  if (endpoint) {
    // Filled by position, so the order must be that of the fields of CuratorData.
    data = CuratorData{std::move(*endpoint), answer.client_ip, answer.country, answer.server};
  } else {
    Debug::LogError("The boot service names no game server but \"{0}\"", answer.endpoint);
  }
  co_return data;
}

void CuratorDataProvider::Commit() {
  // Without a service there is no SourceHost to store, so data given to the constructor isn't kept
  // for the next start.
  if (!_data || !_service) {
    return;
  }
  const BootData stored{_data->Endpoint.ToString(), _data->Server, _service->Uri().host};
  Debug::Log("CuratorDataProvider.Commit: Endpoint: {0}, Server: {1}, SourceHost: {2}", stored.Endpoint,
             stored.Server, stored.SourceHost);
  Preferences::Get().SetText(CURATOR_BOOT_DATA_NAME, ToJson(stored));
  Preferences::Get().Save();
}

std::string CuratorDataProvider::GetUserId(uint64_t userId) const {
  // User 42 on server "s1" becomes "42_s1"; without data it is just "42".
  return std::to_string(userId) + (_data ? "_" + _data->Server : "");
}

// Needs `_data`; Run and Ask call it only once that is set.
void CuratorDataProvider::Complete() {
  Debug::Log("AbstractCuratorDataProvider.Complete: {0}", _data->ToString());
  CompleteEvent(*this);
}
