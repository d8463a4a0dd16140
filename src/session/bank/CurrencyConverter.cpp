/*
 * Turns amounts of money into US dollars with rates that are read from the device, or else from
 * the shipped file, and fetched anew once they are more than a day old. Each amount goes into a
 * queue first. If the loader is ready the queue is worked off at once; otherwise the converter
 * waits for the loader's event and starts it. The loader reports completion even if the request
 * fails, so older rates then serve.
 */
#include "session/bank/CurrencyConverter.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/io/Assets.h"
#include "engine/io/Files.h"
#include "engine/io/Http.h"
#include "engine/io/Json.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "framework/text/TimeUtils.h"
#include "session/bank/ParseMoment.h"

namespace bank {

namespace {

constexpr double TIMEOUT_SECONDS = 10;
constexpr int64_t MS_IN_DAY = 86'400'000;

}  // namespace

void CurrencyConverterInfoLoader::CurrencyInfoItem::Fields(JsonFields& json) {
  json("cur", cur);
  json("value", value);
}

void CurrencyConverterInfoLoader::CurrenciesInfo::Fields(JsonFields& json) {
  json("updated", updated);
  json("rates", rates);
}

CurrencyConverterInfoLoader::CurrencyConverterInfoLoader(std::string baseUri, std::string apiPath)
    : _baseUri(std::move(baseUri)), _apiPath(std::move(apiPath)) {}

CurrencyConverterInfoLoader::~CurrencyConverterInfoLoader() = default;

void CurrencyConverterInfoLoader::Init() {
  // A second call does nothing, be it while the request is under way or after the end.
  if (_isInitialized || _request) {
    return;
  }
  Debug::Log("CurrencyConverter start init");
  const auto file = Files::Get().ReadNow(FILE_NAME);
  if (!file || !Read(*file)) {
    Debug::Log("CurrencyConverter, Init : no default file on device, save default currencies");
    if (const auto shipped = Assets::Get().Read(DEFAULT_FILE_NAME)) {
      Read(*shipped);
    }
    SaveCurrenciesFile();
  }
  // The last millisecond of the day still counts: with a date of 1,000,000,000,000 the rates hold
  // up to 1,000,086,400,000. A date that couldn't be read is 0 and so leads to a request.
  if (TimeUtils::UnixTimestampMilliseconds() <= _info.Date + MS_IN_DAY) {
    Debug::Log("CurrencyConverter currencies are valid, init complete");
    InitComplete();
    return;
  }
  Debug::Log("CurrencyConverter Request new currencies info baseUri: {0}  path: {1}", _baseUri, _apiPath);
  // Exactly one slash is put in where the base has none at its end: "host" and "host/" both give
  // "host/rates" for the path "rates".
  _request = Make<HttpRequest>(_baseUri + (_baseUri.ends_with('/') ? "" : "/") + _apiPath);
  _request->message.timeout = TIMEOUT_SECONDS;
  _request->DoneEvent += {this, &CurrencyConverterInfoLoader::HandleAnswer};
  _request->Send();
}

void CurrencyConverterInfoLoader::HandleAnswer(HttpRequest& request) {
  const HttpAnswer& answer = request.Answer();
  if (!answer.IsSuccess()) {
    Debug::LogError("CurrencyConverter_Request_Error {0} {1}", answer.error, answer.body);
  } else {
    Debug::Log("CurrencyConverter_Response: {0}", answer.body);
    // An answer without usable rates changes neither the ones in memory nor the file.
    if (Read(answer.body)) {
      SaveCurrenciesFile();
    }
  }
  InitComplete();
}

// Parses into a local object and replaces `_info` only at the end, so a text that can't be parsed
// or has no rates leaves the old ones whole.
bool CurrencyConverterInfoLoader::Read(std::string_view text) {
  CurrenciesInfo info;
  if (!FromJson(text, info) || info.rates.empty()) {
    return false;
  }
  // `Date` isn't among the JSON fields, so it has to be worked out after every parse.
  info.Date = ParseMoment(info.updated).value_or(0);
  _info = std::move(info);
  return true;
}

void CurrencyConverterInfoLoader::SaveCurrenciesFile() const {
  if (Files::Get().Write(FILE_NAME, nlohmann::ordered_json::parse(ToJson(_info)).dump(2))) {
    Debug::Log("CurrencyConverter new CurrenciesFile saved, date: {0}", _info.updated);
  }
}

void CurrencyConverterInfoLoader::InitComplete() {
  Debug::Log("CurrencyConverter InitComplete");
  // Set before the event goes out, so a handler that asks already finds the loader ready.
  _isInitialized = true;
  _request = nullptr;
  InitCompleteEvent();
}

void CurrencyConverter::Convert(const std::string& currencyCode, float value, Success success, Error error) {
  _queue.push_back({value, currencyCode, std::move(success), std::move(error)});
  Debug::Log("CurrencyUtils, is initialized: {0}", _loader->IsInitialized() ? "True" : "False");
  if (_loader->IsInitialized()) {
    HandleQueue();
  } else {
    // Subscribed before `Init`, because with valid rates `Init` raises the event before it
    // returns.
    _loader->InitCompleteEvent += {this, &CurrencyConverter::HandleLoaded};
    _loader->Init();
  }
}

void CurrencyConverter::HandleLoaded() {
  Debug::Log("CurrencyUtils ConverterOnInitCompleteEvent");
  _loader->InitCompleteEvent -= {this, &CurrencyConverter::HandleLoaded};
  HandleQueue();
}

void CurrencyConverter::HandleQueue() {
  const auto& info = _loader->CurrentCurrenciesInfo();
  while (!_queue.empty()) {
    const CurrencyRequestQueueItem request = std::move(_queue.front());
    _queue.pop_front();
    // The last one counts.
    const auto rate = std::find_if(info.rates.rbegin(), info.rates.rend(),
                                   [&](const auto& item) { return item.cur == request.CurrencyCode; });
    // A rate of 0 or less is treated like a missing one, which also keeps the division below from
    // a zero. At 92 to the dollar, 184 becomes 2.
    if (rate != info.rates.rend() && rate->value > 0) {
      request.SuccessCallback(request.Value / rate->value);
    } else {
      request.ErrorCallback(
          FormatDate(info.Date, "yyyy'-'MM'-'dd'T'HH':'mm':'ss", CultureInfo::Invariant(), Zone::UTC),
          info.Date / 1000, request.CurrencyCode);
      return;
    }
  }
}

}  // namespace bank
