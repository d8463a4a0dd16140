#pragma once

#include <string>
#include <string_view>

#include "engine/Event.h"

class CultureInfo;

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protocol::dic {
class UIStringDic;
}

/// Every text that the player reads, by its key: `GameLocalization::GetValue("COMMON/OK")`. To be asked at
/// any time, also before the language is known; a key without a text is shown itself.
///
/// The client ships with the texts in assets/texts, one file for each language; the static data brings the
/// rest and newer ones.
namespace GameLocalization {

std::string GetValue(std::string_view key);
inline std::string GetTranslation(std::string_view key) { return GetValue(key); }
/// False, and an empty text, if the key has none in the present language.
bool TryGetValue(std::string_view key, std::string& text);

/// Whether the texts of this culture's speakers are the Russian ones.
bool IsCyrillic(const CultureInfo& culture);
/// Chooses the language of the texts, Russian or English, also for templates. Numbers and orders follow the
/// culture itself.
void SetLocalizationLanguage(const CultureInfo& culture);
/// "Russian" or "English".
std::string CurrentLanguage();
/// Takes over the static data's texts for the present language.
void UpdateLocalization(const google::protobuf::RepeatedPtrField<protocol::dic::UIStringDic>& rows);

/// Another language or other texts: whoever keeps texts asks for them again.
Event<>& ChangedEvent();

}  // namespace GameLocalization
