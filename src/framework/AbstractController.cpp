#include "framework/AbstractController.h"

#include "engine/Log.h"

void AbstractController<>::Run() {
  if (_isRun) {
    return;
  }
  Ref<Object> alive(this);
  _isFirstDataLost = false;
  HandleRun();
  if (!_isDisposed) {
    RequestFirstData();
  }
  _isRun = true;
}

void AbstractController<>::Stop() {
  if (!_isRun) {
    return;
  }
  Ref<Object> alive(this);
  _tokenRepository.Cancel();
  HandleStop();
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

void AbstractController<>::KeepRequestToken(Ref<OpToken<>> token) {
  _tokenRepository.Add(token);
  token->AddFaultHandler({this, &AbstractController::RemoveRequestToken});
  token->AddResultHandler({this, &AbstractController::RemoveRequestToken});
}

void AbstractController<>::RequestsDropped() {
  _tokenRepository.RemoveDropped();
  if (_isDisposed) {
    return;
  }
  _isFirstDataLost = _isRun && !_isInit;
  Guarded([&] { HandleRequestsDropped(); });
}

void AbstractController<>::LoggedInAgain() {
  if (std::exchange(_isFirstDataLost, false) && !_isInit && !_isDisposed) {
    RequestFirstData();
  }
}
