/*
 * Keeps tokens with their optional questions in one list, in order of addition. Tokens don't leave
 * it by themselves when they finish: `Remove`, `RemoveDropped`, `TakeLost` and `Cancel` take them
 * out.
 */
#include "framework/OpTokenRepository.h"

#include <algorithm>

void OpTokenRepository::Add(Ref<OpToken<>> token, Question question) {
  _entries.push_back({std::move(token), std::move(question)});
}

void OpTokenRepository::Remove(const OpToken<>& token) {
  auto found = std::ranges::find(_entries, &token, [](const Entry& entry) { return entry.Token.Get(); });
  if (found != _entries.end()) {
    // The question may be the last to hold its target, which may hold this.
    const Entry removed = std::move(*found);
    _entries.erase(found);
  }
}

void OpTokenRepository::RemoveDropped() {
  std::erase_if(_entries, [](const Entry& entry) { return entry.Token->IsDropped() && !entry.Again; });
}

std::vector<OpTokenRepository::Question> OpTokenRepository::TakeLost() {
  std::vector<Question> lost;
  for (const Entry& entry : _entries) {
    if (entry.Token->IsDropped() && !entry.Token->IsFinished() && entry.Again) {
      // A repeated question moves to its last place: A, B, A gives B, A.
      std::erase(lost, entry.Again);
      lost.push_back(entry.Again);
    }
  }
  // Dropped tokens that were cancelled since go too, their questions unasked.
  std::erase_if(_entries, [](const Entry& entry) { return entry.Token->IsDropped(); });
  return lost;
}

Ref<OpToken<>> OpTokenRepository::TryGet(const Ref<Object>& index) const {
  for (const auto& [token, question] : _entries) {
    // Tokens with a number, a text or nothing as index are passed over.
    auto* object = std::get_if<Ref<Object>>(&token->Index());
    if (object && *object == index) {
      return token;
    }
  }
  return {};
}

void OpTokenRepository::Cancel() {
  // A copy, since handlers may change `_entries` during the loop; it also keeps the tokens alive.
  const auto before = _entries;
  const auto has = [](const auto& entries, const Entry& entry) {
    return std::ranges::find(entries, entry.Token, &Entry::Token) != entries.end();
  };
  for (const Entry& entry : before) {
    // An earlier one's handler may have taken it out.
    if (has(_entries, entry)) {
      entry.Token->Cancel();
    }
  }
  for (const Entry& entry : std::exchange(_entries, {})) {
    // Tokens from before are just let go; those added meanwhile are dropped, which calls none of
    // their handlers.
    if (!has(before, entry)) {
      entry.Token->Drop();
    }
  }
}
