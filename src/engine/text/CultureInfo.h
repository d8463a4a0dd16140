#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// How a language and region write numbers, dates and texts. A value, cheap to copy.
class CultureInfo {
 public:
  /// By IETF tag: "ru-RU", "pt". Throws `std::invalid_argument` for what is no tag.
  explicit CultureInfo(std::string_view tag);

  /// No language at all, for texts that programs read: "1,234.5", "12/31/2026 23:59:59".
  static const CultureInfo& Invariant();
  /// What texts are written in unless told otherwise: the device's, until the game sets it.
  static const CultureInfo& Current();
  static void SetCurrent(CultureInfo culture);
  /// By the English name of a language, with the region where it is spoken most: "Russian" gives ru-RU.
  static std::optional<CultureInfo> OfLanguage(std::string_view englishName);

  /// "ru-RU"; empty for the invariant one.
  const std::string& Name() const;
  /// "ru"
  const std::string& TwoLetterName() const;
  /// "Russian (Russia)"; "Russian" for "ru".
  std::string EnglishName() const;

  const std::string& DecimalSeparator() const;
  const std::string& GroupSeparator() const;
  /// The same culture with another separator between thousands.
  CultureInfo WithGroupSeparator(std::string_view separator) const;

  /// Below, equal to or above 0 as a dictionary of the language would order the texts; case counts last.
  int Compare(std::string_view a, std::string_view b) const;
  /// Bytes that stand in this very order, for long lists: made once for each text, compared as often as you
  /// like.
  std::string SortKey(std::string_view text) const;
  std::string ToUpper(std::string_view text) const;
  std::string ToLower(std::string_view text) const;

  /// What the formatters beside this class know of it.
  struct Data;
  const Data& GetData() const { return *_data; }

 private:
  explicit CultureInfo(std::shared_ptr<const Data> data) : _data(std::move(data)) {}

  std::shared_ptr<const Data> _data;
};
