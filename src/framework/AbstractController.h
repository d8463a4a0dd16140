#pragma once

#include "engine/Subscriptions.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OpTokenRepository.h"

template <class M = void, class E = void>
class AbstractController;

/// What all controllers have in common: they run and stop, and own their requests.
///
/// A controller asks the server and changes the model. It listens to services in `HandleRun`, asks for its
/// first data in `RequestFirstData`, and calls `CompleteInit` when that has arrived. `Stop` cancels what it
/// still waits for.
///
/// When the line is lost, no handler of its requests runs. Once all are dropped, `StopRequestEvent` ends what
/// views show. After the next login the first data is asked for again, and then each lost question that
/// `AddRequestToken` knows. Only who keeps more than that of a request (a flag, a chosen row) overrides
/// `HandleRequestsDropped`.
template <>
class AbstractController<void, void> : public Object, public IRequestOwner {
 public:
  bool IsRun() const { return _isRun; }
  bool IsInit() const { return _isInit; }
  bool IsDisposed() const { return _isDisposed; }

  void Run();
  /// It may run again afterwards.
  void Stop();
  /// Cancels the requests too, but doesn't stop.
  void Dispose() override;

 protected:
  AbstractController() = default;

  virtual void HandleStop() {}
  /// `IsRun` turns true only after it, and after the first `RequestFirstData`.
  virtual void HandleRun() {}
  virtual void RequestFirstData() {}
  /// A flag like "asking already" is cleared here, else the question isn't asked again.
  virtual void HandleRequestsDropped() {}
  /// After each login but the first, while it runs. What was told meanwhile is lost, so that it asks for the
  /// first data anew; if that hadn't arrived, it has been asked for before. Who overrides this may ask for
  /// something else, or tell the server what it has forgotten.
  virtual void HandleLoggedInAgain();

  void SetIsInit(bool isInit) { _isInit = isInit; }

  /// Keeps the token until its outcome, so that `Stop` cancels it:
  /// `AddRequestToken(_service->GetPets(id))->AddResultHandler({this, &PetsController::HandlePets});`
  /// The question is asked again after the next login if the token is lost with the line:
  /// `AddRequestToken(_service->GetToys(id), {this, &PetsController::GetToys, id})`. A command never names
  /// itself, but the question that tells what has become of it.
  template <class Token>
  Ref<Token> AddRequestToken(Ref<Token> token, Callback<void()> question = {}) {
    KeepRequestToken(token, std::move(question));
    return token;
  }
  /// Lets `Stop` spare a token that is still under way.
  void RemoveRequestToken(OpToken<>& token) { _tokenRepository.Remove(token); }

  /// Subscribes until `Stop` or `Dispose`; after `Dispose` it does nothing:
  /// `Listen(_service, &PetsService::FedEvent, {this, &PetsController::HandleFed});`
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    if (!_isDisposed) {
      _subscriptions.Listen(source, event, std::move(handler));
    }
  }

  void RequestsDropped() override;

  // The requests during which views show that they wait. The same one may be added again.
  bool IsBusy() const { return !_busyTokens.empty(); }
  void AddBusyToken(const Ref<OpToken<>>& token);
  /// Whether it was the last one.
  bool RemoveBusyToken(const OpToken<>& token);

 private:
  void LoggedInAgain() override;
  void KeepRequestToken(Ref<OpToken<>> token, Callback<void()> question);

  OpTokenRepository _tokenRepository;
  std::vector<Ref<OpToken<>>> _busyTokens;
  Subscriptions _subscriptions;
  bool _isRun = false;
  bool _isStopping = false;
  bool _isInit = false;
  bool _isDisposed = false;
  bool _isFirstDataLost = false;
};

/// A feature's controller. The model and the events belong to the feature's creator. An overridden `SetModel`
/// or `SetEvents` runs from `OnMade` on, never from a constructor. Who derives from another feature's
/// controller may hide a getter by one that answers with its own class.
template <class M, class E>
class AbstractController : public AbstractController<> {
 public:
  AbstractController(Ref<M> model, Ref<E> events) : _model(std::move(model)), _events(std::move(events)) {}

  Ref<M> Model() const { return _model; }
  virtual void SetModel(Ref<M> model) { _model = std::move(model); }
  Ref<E> Events() const { return _events; }
  virtual void SetEvents(Ref<E> events) { _events = std::move(events); }

  void Dispose() override {
    const Ref<Object> alive(this);
    AbstractController<>::Dispose();
    SetEvents({});
    SetModel({});
  }
  /// For the feature's owner, when the feature is over: stops and disposes the controller, then disposes the
  /// model.
  void End() {
    Ref<Object> alive(this);
    const Ref<M> model = Model();
    Stop();
    Dispose();
    if (model) {
      model->Dispose();
    }
  }

 protected:
  void OnMade() override {
    SetModel(std::exchange(_model, {}));
    SetEvents(std::exchange(_events, {}));
  }

  /// `AddRequestToken` for a request during which views show that they wait: the first one raises
  /// `StartRequestEvent`, and `StopRequestEvent` follows once all have ended, however that may be.
  template <class Token>
  Ref<Token> AddBusyRequestToken(Ref<Token> token, Callback<void()> question = {}) {
    if (const Ref<E> events = Events(); events && !IsBusy()) {
      events->StartRequestEvent();
    }
    AddBusyToken(token);
    AddRequestToken(token, std::move(question));
    token->AddFaultHandler({this, &AbstractController::HandleBusyRequestEnded});
    token->AddResultHandler({this, &AbstractController::HandleBusyRequestEnded});
    return token;
  }

  /// The first data is complete: marks the controller initialised and raises `InitEvent`, the first time
  /// only.
  void CompleteInit() {
    if (!IsInit()) {
      SetIsInit(true);
      Events()->InitEvent();
    }
  }

 private:
  void RequestsDropped() final {
    AbstractController<>::RequestsDropped();
    if (!IsBusy()) {
      EndBusy();
    }
  }
  void HandleBusyRequestEnded(OpToken<>& token) {
    if (RemoveBusyToken(token)) {
      EndBusy();
    }
  }
  void EndBusy() {
    if (const Ref<E> events = Events()) {
      events->StopRequestEvent();
    }
  }

  Ref<M> _model;
  Ref<E> _events;
};
