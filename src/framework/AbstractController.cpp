/*
 * Runs, stops and disposes a controller and keeps track of its requests. `Run` registers for
 * logins once the first questions are out. `RequestsDropped` clears the dropped tokens and notes
 * whether the first data is still missing; `LoggedInAgain` asks for that, then calls the login
 * hook, then repeats the lost questions.
 */
#include "framework/AbstractController.h"

#include <algorithm>

#include "engine/Log.h"

void AbstractController<>::Run() {
  if (_isRun) {
    return;
  }
  // What is called from here may give up the last other reference.
  Ref<Object> alive(this);
  _isFirstDataLost = false;
  try {
    HandleRun();
    if (!_isDisposed) {
      RequestFirstData();
    }
  } catch (...) {
    // The next run listens and asks anew.
    _subscriptions.Clear();
    Guarded([&] { _tokenRepository.Cancel(); });
    throw;
  }
  _isRun = true;
  RequestOwners::TellOfLogins(this);
}

void AbstractController<>::Stop() {
  if (!_isRun) {
    return;
  }
  Ref<Object> alive(this);
  _tokenRepository.Cancel();
  // A handler of those may have stopped it, as `HandleStop` may.
  if (!_isRun || _isStopping) {
    return;
  }
  _isStopping = true;
  try {
    HandleStop();
  } catch (...) {
    // A failed `HandleStop` leaves the controller running, so `Stop` can be called again.
    _isStopping = false;
    throw;
  }
  _isStopping = false;
  _subscriptions.Clear();
  _isRun = false;
  _isInit = false;
  _isFirstDataLost = false;
}

void AbstractController<>::Dispose() {
  Ref<Object> alive(this);
  _tokenRepository.Dispose();
  _subscriptions.Clear();
  _isDisposed = true;
}

void AbstractController<>::KeepRequestToken(Ref<OpToken<>> token, Callback<void()> question) {
  _tokenRepository.Add(token, std::move(question));
  token->AddFaultHandler({this, &AbstractController::RemoveRequestToken});
  token->AddResultHandler({this, &AbstractController::RemoveRequestToken});
}

void AbstractController<>::AddBusyToken(const Ref<OpToken<>>& token) {
  if (std::ranges::find(_busyTokens, token) == _busyTokens.end()) {
    _busyTokens.push_back(token);
  }
}

bool AbstractController<>::RemoveBusyToken(const OpToken<>& token) {
  // True only for the call that takes out the last token; the same token a second time gives
  // false, so the end of the waiting is told once.
  return std::erase_if(_busyTokens, [&](const auto& busy) { return busy == &token; }) > 0 && !IsBusy();
}

void AbstractController<>::RequestsDropped() {
  _tokenRepository.RemoveDropped();
  std::erase_if(_busyTokens, [](const auto& token) { return token->IsDropped(); });
  if (_isDisposed) {
    return;
  }
  _isFirstDataLost = _isRun && !_isInit;
  Guarded([&] { HandleRequestsDropped(); });
}

void AbstractController<>::HandleLoggedInAgain() {
  if (IsInit()) {
    RequestFirstData();
  }
}

void AbstractController<>::LoggedInAgain() {
  const Ref<Object> alive(this);
  if (std::exchange(_isFirstDataLost, false) && !_isInit && !_isDisposed) {
    Guarded([&] { RequestFirstData(); });
  }
  if (_isRun && !_isDisposed) {
    Guarded([&] { HandleLoggedInAgain(); });
  }
  for (const auto& ask : _tokenRepository.TakeLost()) {
    // A question may dispose the controller, so each round checks anew.
    if (!_isDisposed) {
      Guarded([&] { ask(); });
    }
  }
}
