#pragma once

#include "framework/AbstractViewMediator.h"

/// A small feature as a feature's author writes it: the player's pets, listed by the server, who can be fed.
namespace pets {

struct PetsAns {
  std::vector<std::string> names;
};
struct FeedAns {
  int32_t errorCode = 0;
};

/// Stands for the generated service.
class PetsService final : public Object {
 public:
  Ref<AnswerToken<PetsAns>> GetPets() { return list = Push<PetsAns>(); }
  Ref<AnswerToken<FeedAns>> Feed(const std::string&) { return feed = Push<FeedAns>(); }

  Event<const std::string&> PetLeftEvent;

  Ref<AnswerToken<PetsAns>> list;
  Ref<AnswerToken<FeedAns>> feed;
  int sent = 0;

 private:
  template <class Answer>
  Ref<AnswerToken<Answer>> Push() {
    auto token = Make<AnswerToken<Answer>>(++sent);
    token->Run();
    return token;
  }
};

class PetsModel final : public AbstractModel {
 public:
  using AbstractModel::AbstractModel;

  std::map<std::string, int> meals;
};

class PetsEvents final : public AbstractMVCEvents {
 public:
  Event<> PetsChangedEvent;
};

class PetsController final : public AbstractController<PetsModel, PetsEvents> {
 public:
  PetsController(Ref<PetsModel> model, Ref<PetsEvents> events, Ref<PetsService> service)
      : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}

  void Feed(const std::string& name) {
    Events()->StartRequestEvent();
    AddRequestToken(_service->Feed(name))->AddResultHandler({this, &PetsController::HandleFed, name});
  }

 private:
  void HandleRun() override {
    Listen(_service, &PetsService::PetLeftEvent, {this, &PetsController::HandlePetLeft});
  }
  void RequestFirstData() override {
    AddRequestToken(_service->GetPets())->AddResultHandler({this, &PetsController::HandlePets});
  }

  void HandlePets(AnswerToken<PetsAns>& token) {
    for (const auto& name : token.Result()->names) {
      Model()->meals[name] = 0;
    }
    CompleteInit();
  }
  void HandleFed(AnswerToken<FeedAns>& token, const std::string& name) {
    Events()->StopRequestEvent();
    if (token.Result()->errorCode >= 0) {
      ++Model()->meals[name];
      Events()->PetsChangedEvent();
    }
  }
  void HandlePetLeft(const std::string& name) {
    Model()->meals.erase(name);
    Events()->PetsChangedEvent();
  }

  Ref<PetsService> _service;
};

class PetsView final : public Object {
 public:
  Event<const std::string&> FeedClickedEvent;
  std::string text;
  bool isWaiting = false;
};

class PetsViewMediator final
    : public AbstractCozyViewMediator<PetsModel, PetsEvents, PetsController, PetsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupEvents(const Ref<PetsEvents>& events) override {
    Listen(events, &PetsEvents::InitEvent, {this, &PetsViewMediator::ShowPets});
    Listen(events, &PetsEvents::PetsChangedEvent, {this, &PetsViewMediator::ShowPets});
    Listen(events, &PetsEvents::StartRequestEvent, {this, &PetsViewMediator::ShowWaiting, true});
    Listen(events, &PetsEvents::StopRequestEvent, {this, &PetsViewMediator::ShowWaiting, false});
  }
  void SetupView(const Ref<PetsView>& view) override {
    Listen(view, &PetsView::FeedClickedEvent, {this, &PetsViewMediator::HandleFeedClicked});
  }

  void HandleFeedClicked(const std::string& name) { Controller()->Feed(name); }
  void ShowWaiting(bool isWaiting) { View()->isWaiting = isWaiting; }
  void ShowPets() {
    View()->text.clear();
    for (const auto& [name, meals] : Model()->meals) {
      View()->text += name + ":" + std::to_string(meals) + " ";
    }
  }
};

}  // namespace pets
