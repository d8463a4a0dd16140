#pragma once

#include <vector>

#include "framework/OpToken.h"

/// The tokens that an owner waits for, in the order of addition, to be cancelled together. Beside a token may
/// stand the question that is to be asked again if the token is lost.
class OpTokenRepository {
 public:
  OpTokenRepository() = default;
  OpTokenRepository(const OpTokenRepository&) = delete;
  OpTokenRepository& operator=(const OpTokenRepository&) = delete;

  using Question = Callback<void()>;

  void Add(Ref<OpToken<>> token, Question question = {});
  /// Takes out the first occurrence of that very token.
  void Remove(const OpToken<>& token);
  /// Takes out the tokens that were lost with the connection, but for those with a question.
  void RemoveDropped();
  /// Takes out the questions whose tokens were lost and not cancelled since, in the order in which they were
  /// last asked, equal ones once.
  std::vector<Question> TakeLost();
  /// The first token whose index is that very object, or none.
  Ref<OpToken<>> TryGet(const Ref<Object>& index) const;

  /// Those that handlers add meanwhile are dropped: who asks again after each fault would never come to an
  /// end.
  void Cancel();
  /// Cancels all; the repository stays usable.
  void Dispose() { Cancel(); }
  bool IsEmpty() const { return _entries.empty(); }

 private:
  struct Entry {
    Ref<OpToken<>> Token;
    Question Again;
  };
  std::vector<Entry> _entries;
};
