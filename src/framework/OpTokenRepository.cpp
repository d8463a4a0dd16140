#include "framework/OpTokenRepository.h"

#include <algorithm>

void OpTokenRepository::Add(Ref<OpToken<>> token) {
  ++_changes;
  _tokens.push_back(std::move(token));
}

void OpTokenRepository::Remove(const OpToken<>& token) {
  auto found = std::ranges::find(_tokens, &token, &Ref<OpToken<>>::Get);
  if (found != _tokens.end()) {
    ++_changes;
    _tokens.erase(found);
  }
}

void OpTokenRepository::RemoveDropped() {
  _changes += std::erase_if(_tokens, [](const auto& token) { return token->IsDropped(); }) > 0;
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
  // A handler may add or remove tokens: then the walk begins anew, which changes nothing for those already
  // cancelled.
  for (size_t i = 0; i < _tokens.size();) {
    const uint32_t changes = _changes;
    Ref<OpToken<>> token = _tokens[i];
    token->Cancel();
    i = changes == _changes ? i + 1 : 0;
  }
  _tokens.clear();
}
