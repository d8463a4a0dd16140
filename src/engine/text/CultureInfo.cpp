/*
 * Gathers what a culture needs from ICU (names, separators, a collator) into one block that stays
 * unchanged once a `CultureInfo` holds it. Tags, the default locale and language names all go
 * through `MakeData`. Copies of a culture share the block, and a variant copies it first. The
 * current culture comes from the default locale at its first use, unless one was set before.
 */
#include "engine/text/CultureInfo.h"

#include <strings.h>
#include <unicode/dcfmtsym.h>
#include <unicode/uloc.h>

#include <map>
#include <stdexcept>

#include "engine/text/CultureData.h"

namespace {

std::string Utf8(const icu::UnicodeString& text) {
  std::string utf8;
  return text.toUTF8String(utf8);
}

icu::Locale ParseTag(std::string_view tag) {
  UErrorCode error = U_ZERO_ERROR;
  char id[ULOC_FULLNAME_CAPACITY] = "";
  int32_t parsed = 0;
  uloc_forLanguageTag(std::string(tag).c_str(), id, sizeof(id), &parsed, &error);
  // The library takes the well-formed head of a tag and tells its length, so a length short of the
  // whole tag means a bad tail.
  if (U_FAILURE(error) || tag.empty() || parsed != static_cast<int32_t>(tag.size())) {
    throw std::invalid_argument("\"" + std::string(tag) + "\" names no culture");
  }
  return icu::Locale(id);
}

std::shared_ptr<CultureInfo::Data> MakeData(const icu::Locale& locale) {
  auto data = std::make_shared<CultureInfo::Data>();
  UErrorCode error = U_ZERO_ERROR;
  data->locale = locale;
  data->name = locale.toLanguageTag<std::string>(error);
  data->twoLetterName = locale.getLanguage();
  const icu::DecimalFormatSymbols symbols(locale, error);
  data->decimalSeparator = Utf8(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
  data->groupSeparator = Utf8(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol));
  data->order.reset(icu::Collator::createInstance(locale, error));
  return data;
}

std::optional<CultureInfo>& Chosen() {
  // Inside a function, so that it exists for the first caller, even during static initialization.
  static std::optional<CultureInfo> chosen;
  return chosen;
}

}  // namespace

CultureInfo::CultureInfo(std::string_view tag) : _data(MakeData(ParseTag(tag))) {}

const CultureInfo& CultureInfo::Invariant() {
  static const CultureInfo invariant = [] {
    const auto data = MakeData(icu::Locale::getUS());
    UErrorCode error = U_ZERO_ERROR;
    // The date code takes an empty name as the sign to use its fixed patterns. The locale stays
    // that of the US, which gives "." and "," and still governs upper and lower case; only the
    // order of texts is the root one.
    data->name.clear();
    data->twoLetterName = "iv";
    data->order.reset(icu::Collator::createInstance(icu::Locale::getRoot(), error));
    return CultureInfo(data);
  }();
  return invariant;
}

const CultureInfo& CultureInfo::Current() {
  if (!Chosen()) {
    Chosen() = CultureInfo(MakeData(icu::Locale::getDefault()));
  }
  return *Chosen();
}

// Assigned in place: a reference got from `Current` shows the new culture afterwards, while
// strings got by reference from the old one last only as long as some copy of it.
void CultureInfo::SetCurrent(CultureInfo culture) { Chosen() = std::move(culture); }

std::optional<CultureInfo> CultureInfo::OfLanguage(std::string_view englishName) {
  // Every date that a player sees asks for it, and the search takes longer than writing the date.
  static std::map<std::string, CultureInfo, std::less<>> known;
  if (const auto found = known.find(englishName); found != known.end()) {
    return found->second;
  }
  for (const char* const* code = icu::Locale::getISOLanguages(); *code; ++code) {
    icu::Locale locale(*code);
    icu::UnicodeString name;
    const std::string language = Utf8(locale.getDisplayLanguage(icu::Locale::getEnglish(), name));
    // The lengths must match first: the comparison reads that many bytes from both, and a view
    // need not end in a zero.
    if (language.size() == englishName.size() &&
        !strncasecmp(language.data(), englishName.data(), language.size())) {
      UErrorCode error = U_ZERO_ERROR;
      // Adds the likeliest script and region, "ru" becoming ru_Cyrl_RU. Only language and region
      // are taken on, which leaves ru-RU.
      locale.addLikelySubtags(error);
      const CultureInfo culture(MakeData(icu::Locale(locale.getLanguage(), locale.getCountry())));
      // Kept under the caller's spelling, so "russian" and "Russian" get an entry each. A name
      // that is not found is not kept and is searched for again.
      return known.emplace(englishName, culture).first->second;
    }
  }
  return std::nullopt;
}

const std::string& CultureInfo::Name() const { return _data->name; }
const std::string& CultureInfo::TwoLetterName() const { return _data->twoLetterName; }
const std::string& CultureInfo::DecimalSeparator() const { return _data->decimalSeparator; }
const std::string& CultureInfo::GroupSeparator() const { return _data->groupSeparator; }

std::string CultureInfo::EnglishName() const {
  icu::UnicodeString name;
  return Utf8(_data->locale.getDisplayName(icu::Locale::getEnglish(), name));
}

CultureInfo CultureInfo::WithGroupSeparator(std::string_view separator) const {
  // A copy, since other cultures may share the block; the collator stays shared.
  auto data = std::make_shared<Data>(*_data);
  data->groupSeparator = separator;
  return CultureInfo(std::move(data));
}

int CultureInfo::Compare(std::string_view a, std::string_view b) const {
  UErrorCode error = U_ZERO_ERROR;
  return _data->order->compareUTF8(a, b, error);
}

std::string CultureInfo::SortKey(std::string_view text) const {
  const auto unicode = icu::UnicodeString::fromUTF8(text);
  // The first call has no room to write and only tells the length, closing zero byte included; the
  // second fills the key.
  std::string key(static_cast<size_t>(_data->order->getSortKey(unicode, nullptr, 0)), '\0');
  _data->order->getSortKey(unicode, reinterpret_cast<uint8_t*>(key.data()), static_cast<int32_t>(key.size()));
  return key;
}

std::string CultureInfo::ToUpper(std::string_view text) const {
  // The locale matters: Turkish makes "İ" of "i". The text may also grow, as "ß" becomes "SS".
  return Utf8(icu::UnicodeString::fromUTF8(text).toUpper(_data->locale));
}

std::string CultureInfo::ToLower(std::string_view text) const {
  return Utf8(icu::UnicodeString::fromUTF8(text).toLower(_data->locale));
}
