#pragma once

#include <vector>

#include "framework/OpToken.h"

/// The tokens that an owner waits for, in the order of addition, to be cancelled together.
class OpTokenRepository {
 public:
  OpTokenRepository() = default;
  OpTokenRepository(const OpTokenRepository&) = delete;
  OpTokenRepository& operator=(const OpTokenRepository&) = delete;

  void Add(Ref<OpToken<>> token);
  /// Takes out the first occurrence of that very token.
  void Remove(const OpToken<>& token);
  /// Takes out the tokens that were lost with the connection.
  void RemoveDropped();
  /// The first token whose index is that very object, or none.
  Ref<OpToken<>> TryGet(const Ref<Object>& index) const;

  /// Those that handlers add meanwhile are dropped: who asks again after each fault would never come to an
  /// end.
  void Cancel();
  /// Cancels all; the repository stays usable.
  void Dispose() { Cancel(); }
  bool IsEmpty() const { return _tokens.empty(); }

 private:
  std::vector<Ref<OpToken<>>> _tokens;
};
