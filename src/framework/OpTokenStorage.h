#pragma once

#include <map>

#include "framework/OpToken.h"

/// At most one unfinished token for each key, so that a second request for the same thing shares the pending
/// one.
template <class TKey, class TResult, class TFault = void>
class OpTokenStorage final : public Object {
 public:
  using Token = OpToken<TResult, TFault>;

  /// The token under that key, or a new idle one. Whoever gets an idle one starts the work.
  Ref<Token> GetToken(const TKey& key) {
    Ref<Token>& token = _ops[key];
    if (!token || token->IsDropped()) {
      token = Make<Token>(OpTokenIndex(key));
      token->AddFaultHandler({this, &OpTokenStorage::KillOpToken, key});
      token->AddResultHandler({this, &OpTokenStorage::KillOpToken, key});
    }
    return token;
  }
  /// The token under that key, or none.
  Ref<Token> TryGet(const TKey& key) const {
    auto found = _ops.find(key);
    return found == _ops.end() ? nullptr : found->second;
  }
  /// Forgets the tokens, which go on without it.
  void Dispose() override { _ops.clear(); }

 private:
  void KillOpToken(OpToken<>& op, const TKey& key) {
    if (auto found = _ops.find(key); found != _ops.end() && found->second.Get() == &op) {
      _ops.erase(found);
    }
  }

  std::map<TKey, Ref<Token>> _ops;
};
