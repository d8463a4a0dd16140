#pragma once

#include "engine/Callback.h"
#include "engine/Task.h"

namespace protocol::services {
enum AdPlacement : int;
}

/// The question whether a film can be offered, for as long as the offer is in sight. Analytics hear when it
/// is, after it wasn't.
class AdOffer final : public Object {
 public:
  /// `answer` is told each outcome. `optionId`: what the film pays for in the bank, or 0.
  AdOffer(protocol::services::AdPlacement placement, uint32_t optionId, Callback<void(bool)> answer)
      : _placement(placement), _optionId(optionId), _answer(std::move(answer)) {}

  /// While one question is under way, another does nothing.
  void Ask(Task<bool> question);
  /// Forgets the question under way.
  void Stop();
  void Dispose() override;

 private:
  Task<> Await(Task<bool> question);

  const protocol::services::AdPlacement _placement;
  const uint32_t _optionId;
  Callback<void(bool)> _answer;
  Ref<Routine> _routine;
  bool _isAvailable = false;
};
