// Compiles a regular expression with PCRE2 and runs it over UTF-8 text. The constructor makes the
// compiled code once, and copies of a Pattern share it; each search only reads it and brings match
// data of its own. Find is the one place that calls the matcher: FindAll walks along the text with
// it, and Replace puts its result together from the places FindAll returns. The groups of a match
// are views into the searched text, so they must not outlive it.
#define PCRE2_CODE_UNIT_WIDTH 8
#include "engine/text/Pattern.h"

#include <pcre2.h>

#include <stdexcept>

#include "engine/Log.h"

namespace {

// Far above what an honest expression needs for a text of this game, and a few milliseconds at most.
constexpr uint32_t MATCH_LIMIT = 100'000;

struct MatchData {
  explicit MatchData(const pcre2_code* code)
      : data(pcre2_match_data_create_from_pattern(code, nullptr)),
        context(pcre2_match_context_create(nullptr)) {
    pcre2_set_match_limit(context, MATCH_LIMIT);
  }
  ~MatchData() {
    pcre2_match_data_free(data);
    pcre2_match_context_free(context);
  }
  // Both pointers are owned, and a copy would free them twice.
  MatchData(const MatchData&) = delete;

  pcre2_match_data* data;
  pcre2_match_context* context;
};

std::string MessageOf(int error) {
  char text[200] = "";
  pcre2_get_error_message(error, reinterpret_cast<PCRE2_UCHAR*>(text), sizeof(text));
  return text;
}

}  // namespace

Pattern::Pattern(std::string_view expression, Case letters) {
  int error = 0;
  PCRE2_SIZE place = 0;
  const uint32_t options = PCRE2_UTF | PCRE2_UCP | (letters == Case::IGNORED ? PCRE2_CASELESS : 0);
  pcre2_code* code = pcre2_compile(reinterpret_cast<PCRE2_SPTR>(expression.data()), expression.size(),
                                   options, &error, &place, nullptr);
  if (!code) {
    throw std::invalid_argument("\"" + std::string(expression) + "\", at " + std::to_string(place) + ": " +
                                MessageOf(error));
  }
  // The result may be ignored: where no machine code can be made, pcre2_match interprets the
  // expression instead.
  pcre2_jit_compile(code, PCRE2_JIT_COMPLETE);
  // The deleter restores the type, so that the header needs no PCRE2.
  _code = std::shared_ptr<void>(code, [](void* owned) { pcre2_code_free(static_cast<pcre2_code*>(owned)); });
}

std::optional<Pattern::Match> Pattern::Find(std::string_view text, size_t from) const {
  const auto* code = static_cast<const pcre2_code*>(_code.get());
  const MatchData match(code);
  const int count = pcre2_match(code, reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), from, 0,
                                match.data, match.context);
  if (count < 0) {
    if (count != PCRE2_ERROR_NOMATCH) {
      Log::Warning("A text can't be searched: " + MessageOf(count));
    }
    return std::nullopt;
  }
  const PCRE2_SIZE* places = pcre2_get_ovector_pointer(match.data);
  Match found{.begin = places[0]};
  for (uint32_t i = 0; i < pcre2_get_ovector_count(match.data); ++i) {
    // The count ends with the last group that matched. For "(a)|(b)", the text "a" gives 2
    // although there are three pairs, and "b" gives 3 with group 1 unset.
    const bool tookPart = i < static_cast<uint32_t>(count) && places[2 * i] != PCRE2_UNSET;
    found.groups.push_back(tookPart ? text.substr(places[2 * i], places[2 * i + 1] - places[2 * i]) : "");
  }
  return found;
}

std::vector<Pattern::Match> Pattern::FindAll(std::string_view text) const {
  std::vector<Match> matches;
  size_t from = 0;
  // After an empty match at the very end, `from` is one beyond the size, which ends the loop.
  while (auto match = from <= text.size() ? Find(text, from) : std::nullopt) {
    from = match->End();
    if (match->groups[0].empty()) {
      // Behind an empty match the search goes on with the next character.
      do {
        // Bytes of the form 10xxxxxx continue a character, and a search must not begin within one.
        // Before a letter of two bytes, `from` grows by 2.
        ++from;
      } while (from < text.size() && (text[from] & 0xC0) == 0x80);
    }
    matches.push_back(std::move(*match));
  }
  return matches;
}

std::string Pattern::Replace(std::string_view text,
                             const std::function<std::string(const Match&)>& replacement) const {
  std::string replaced;
  size_t done = 0;
  for (const Match& match : FindAll(text)) {
    // An empty match has nothing to leave out, so its replacement is just inserted.
    replaced += text.substr(done, match.begin - done);
    replaced += replacement(match);
    done = match.End();
  }
  return replaced += text.substr(done);
}
