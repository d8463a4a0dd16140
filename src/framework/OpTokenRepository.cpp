#include "framework/OpTokenRepository.h"

#include <algorithm>

void OpTokenRepository::Add(Ref<OpToken<>> token) { _tokens.push_back(std::move(token)); }

void OpTokenRepository::Remove(const OpToken<>& token) {
  auto found = std::ranges::find(_tokens, &token, &Ref<OpToken<>>::Get);
  if (found != _tokens.end()) {
    _tokens.erase(found);
  }
}

void OpTokenRepository::RemoveDropped() {
  std::erase_if(_tokens, [](const auto& token) { return token->IsDropped(); });
}

Ref<OpToken<>> OpTokenRepository::TryGet(const Ref<Object>& index) const {
  for (const auto& token : _tokens) {
    auto* object = std::get_if<Ref<Object>>(&token->Index());
    if (object && *object == index) {
      return token;
    }
  }
  return {};
}

void OpTokenRepository::Cancel() {
  const auto before = _tokens;
  const auto has = [](const auto& tokens, const auto& token) {
    return std::ranges::find(tokens, token) != tokens.end();
  };
  for (const auto& token : before) {
    // An earlier one's handler may have taken it out.
    if (has(_tokens, token)) {
      token->Cancel();
    }
  }
  for (const auto& token : std::exchange(_tokens, {})) {
    if (!has(before, token)) {
      token->Drop();
    }
  }
}
