#pragma once

#include <deque>

#include "engine/Callback.h"
#include "engine/Event.h"

class HttpRequest;
class JsonFields;

namespace bank {

/// Exchange rates to the US dollar, kept on the device and renewed once a day.
class CurrencyConverterInfoLoader final : public Object {
 public:
  struct CurrencyInfoItem {
    std::string cur;
    /// So much of it makes a dollar.
    float value = 0;

    void Fields(JsonFields& json);
  };
  struct CurrenciesInfo {
    std::string updated;
    std::vector<CurrencyInfoItem> rates;
    /// `updated` in Unix milliseconds, 0 if it can't be read.
    int64_t Date = 0;

    void Fields(JsonFields& json);
  };

  /// In the application's data folder.
  static constexpr const char* FILE_NAME = "currencies.json";
  /// What the application ships with.
  static constexpr const char* DEFAULT_FILE_NAME = "Currencies.json";

  /// Where new ones can be had.
  CurrencyConverterInfoLoader(std::string baseUri, std::string apiPath);
  ~CurrencyConverterInfoLoader() override;

  /// Only the first call counts.
  void Init();
  bool IsInitialized() const { return _isInitialized; }
  const CurrenciesInfo& CurrentCurrenciesInfo() const { return _info; }

  Event<> InitCompleteEvent;

 private:
  bool Read(std::string_view text);
  void SaveCurrenciesFile() const;
  void HandleAnswer(HttpRequest& request);
  void InitComplete();

  const std::string _baseUri;
  const std::string _apiPath;
  CurrenciesInfo _info;
  bool _isInitialized = false;
  /// Under way.
  Ref<HttpRequest> _request;
};

/// Tells what an amount is worth in US dollars, as soon as the rates are there.
class CurrencyConverter final : public Object {
 public:
  using Success = Callback<void(float usd)>;
  /// Of the rates: their date as text and in Unix seconds.
  using Error = Callback<void(const std::string& date, int64_t timestamp, const std::string& currencyCode)>;

  explicit CurrencyConverter(Ref<CurrencyConverterInfoLoader> loader) : _loader(std::move(loader)) {}

  void Convert(const std::string& currencyCode, float value, Success success, Error error);

 private:
  struct CurrencyRequestQueueItem {
    float Value;
    std::string CurrencyCode;
    Success SuccessCallback;
    Error ErrorCallback;
  };
  void HandleLoaded();
  void HandleQueue();

  const Ref<CurrencyConverterInfoLoader> _loader;
  std::deque<CurrencyRequestQueueItem> _queue;
};

}  // namespace bank
