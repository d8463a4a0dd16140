/*
 * Carries an operation's outcome from its producer to the handlers of its consumers. Handlers wait
 * in two lists while the token is unfinished; `Finish` sets the status, empties both lists and
 * calls the one that fits, while `Dispose` and `Drop` empty them without a call. A handler added
 * after that is answered from the status and `_isDropped` instead of being stored. `Finish`,
 * `Dispose` and the adding methods hold a reference to the token itself, as a handler may release
 * the last other one.
 */
#include "framework/OpToken.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

using Handlers = std::vector<detail::TokenHandler>;

// Compares the calls alone; the owner plays no part.
auto Find(Handlers& handlers, const detail::TokenHandler& handler) {
  return std::ranges::find(handlers, handler.call, &detail::TokenHandler::call);
}

void AddOnce(Handlers& handlers, const detail::TokenHandler& handler) {
  if (Find(handlers, handler) == handlers.end()) {
    handlers.push_back(handler);
  }
}

void Remove(Handlers& handlers, const detail::TokenHandler& handler) {
  if (auto found = Find(handlers, handler); found != handlers.end()) {
    // The handler may be the last to hold its target, whose end may come back here.
    detail::TokenHandler removed = std::move(*found);
    handlers.erase(found);
  }
}

std::string CountText(const Handlers& handlers) {
  return handlers.empty() ? std::string() : std::to_string(handlers.size());
}

// In the order of `OpTokenStatus`, whose number is the index in `ToString`.
constexpr const char* STATUS_NAMES[] = {"IDLE", "PENDING", "COMPLETE", "FAILED", "CANCELLED"};

}  // namespace

Ref<OpToken<>> OpToken<>::SetCustomData(std::any data) {
  _customData = std::move(data);
  return this;
}

Ref<OpToken<>> OpToken<>::AddResultHandler(const Handler& handler, std::any customData) {
  Ref<OpToken> alive(this);
  if (customData.has_value()) {
    // Stored before the handler can run, so that it finds the data; without new data the earlier
    // stays.
    _customData = std::move(customData);
  }
  if (IsFinished()) {
    handler.call(detail::PassedToken(*this));
  } else if (_isDropped) {
    RequestOwners::NoteDropped(handler.owner);
  } else {
    AddOnce(_resultHandlers, handler);
  }
  return alive;
}

// On a completed token the handler is neither called nor kept.
Ref<OpToken<>> OpToken<>::AddFaultHandler(const Handler& handler) {
  Ref<OpToken> alive(this);
  if (_status == OpTokenStatus::FAILED || _status == OpTokenStatus::CANCELLED) {
    handler.call(detail::PassedToken(*this));
  } else if (_isDropped) {
    RequestOwners::NoteDropped(handler.owner);
  } else if (_status != OpTokenStatus::COMPLETE) {
    AddOnce(_faultHandlers, handler);
  }
  return alive;
}

void OpToken<>::RemoveResultHandler(const Handler& handler) { Remove(_resultHandlers, handler); }
void OpToken<>::RemoveFaultHandler(const Handler& handler) { Remove(_faultHandlers, handler); }

void OpToken<>::Run() {
  if (IsIdle()) {
    _status = OpTokenStatus::PENDING;
  }
}

void OpToken<>::Finish(OpTokenStatus status) {
  Ref<OpToken> alive(this);
  _status = status;
  const detail::PassedToken token(*this);
  // Goes with every outcome but is called only on a cancellation, before the lists are taken, so
  // that disposing the token in it leaves nothing to call below.
  const detail::TokenHandler cancel = std::exchange(_cancelHandler, {});
  if (status == OpTokenStatus::CANCELLED) {
    // It may dispose the token, to keep the fault handlers out.
    cancel.call(token);
  }
  // Taken out first, so that the outcome drops them also where one of them throws.
  const Handlers results = std::exchange(_resultHandlers, {});
  const Handlers faults = std::exchange(_faultHandlers, {});
  for (const auto& handler : status == OpTokenStatus::COMPLETE ? results : faults) {
    handler.call(token);
  }
}

void OpToken<>::Dispose() {
  // The handlers may hold the last references to their targets, which may hold this token.
  Ref<OpToken> alive(this);
  const Handlers results = std::exchange(_resultHandlers, {});
  const Handlers faults = std::exchange(_faultHandlers, {});
  const detail::TokenHandler cancel = std::exchange(_cancelHandler, {});
  _customData.reset();
  // Only owners that say `IsWait` are told, and only for fault handlers; `Drop` notes the owners
  // of both lists.
  for (const auto& handler : faults) {
    if (handler.owner && handler.owner->IsWait()) {
      RequestOwners::NoteDropped(handler.owner);
    }
  }
  // A finished token keeps its outcome and doesn't count as dropped.
  _isDropped = !IsFinished();
}

// Notes the owners first, since `Dispose` empties the lists. One with handlers in both is noted
// twice, but `NoteDropped` skips repeats within a batch.
void OpToken<>::Drop() {
  if (!IsFinished()) {
    for (const Handlers* handlers : {&_resultHandlers, &_faultHandlers}) {
      for (const auto& handler : *handlers) {
        RequestOwners::NoteDropped(handler.owner);
      }
    }
  }
  Dispose();
}

std::string OpToken<>::ToString() const {
  const std::string index = std::visit([](const auto& value) { return detail::TokenText(value); }, _index);
  return fmt::format(
      "OpToken[index: {} status: {} result: {} fault: {} faultHandlers: {} resultHandlers: {} ]", index,
      STATUS_NAMES[static_cast<int>(_status)], ResultText(), FaultText(), CountText(_faultHandlers),
      CountText(_resultHandlers));
}
