/*
 * Runs one availability question at a time as a routine, passes each outcome to the callback, and
 * publishes an event when the outcome turns from no to yes.
 */
#include "views/ads/AdOffer.h"

#include "framework/bus/AdScope.h"
#include "framework/EventBus.h"

void AdOffer::Ask(Task<bool> question) {
  if (!_routine || _routine->IsEnded()) {
    _routine = Routine::Start(Await(std::move(question)));
  }
}

void AdOffer::Stop() {
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
}

void AdOffer::Dispose() {
  Stop();
  _answer = {};
}

Task<> AdOffer::Await(Task<bool> question) {
  const bool wasAvailable = _isAvailable;
  _isAvailable = co_await question;
  // Outcomes of yes, yes, no, yes publish twice: at the first and at the last.
  if (_isAvailable && !wasAvailable) {
    EventBus::Instance().AdScope->AdPlacementShownEvent.Publish([&](auto& args) {
      args.AdPlacement = _placement;
      args.OptionId = _optionId;
    });
  }
  _answer(_isAvailable);
}
