/*
 * Shows how data and control go round in a feature. A click leaves the view as an event, the
 * mediator passes it to the controller, and the controller asks the service, changes the model
 * when the answer comes and raises PetsChangedEvent, on which the mediator draws the model anew.
 * The view knows neither model nor controller.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "tests/framework/PetsService.h"

/// A small feature as its author writes it: the player's pets, listed by the server, who can be fed. Whoever
/// shows it makes it and ends it: src/framework/README.md.
namespace pets {

class PetsModel final : public AbstractModel {
 public:
  using AbstractModel::AbstractModel;

  std::map<std::string, int> Meals;
};

class PetsEvents final : public AbstractMVCEvents {
 public:
  // Carries no data: who hears it reads the model, so the model has to be changed before it is
  // raised.
  Event<> PetsChangedEvent;
};

class PetsController final : public AbstractController<PetsModel, PetsEvents> {
 public:
  PetsController(Ref<PetsModel> model, Ref<PetsEvents> events, Ref<PetsService> service)
      : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}

  void Feed(const std::string& name) {
    // The answer does not say who was fed, so the name is bound to the handler.
    AddBusyRequestToken(_service->Feed(name))->AddResultHandler({this, &PetsController::HandleFed, name});
  }

 private:
  void HandleRun() override {
    Listen(_service, &PetsService::PetLeftEvent, {this, &PetsController::HandlePetLeft});
  }
  void RequestFirstData() override {
    AddRequestToken(_service->GetPets())->AddResultHandler({this, &PetsController::HandlePets});
  }

  void HandlePets(AnswerToken<PetsAns>& token) {
    // Also after a lost line, when much may have changed.
    Model()->Meals = token.Result()->meals;
    Events()->PetsChangedEvent();
    CompleteInit();
  }
  void HandleFed(AnswerToken<FeedAns>& token, const std::string& name) {
    // A negative code leaves the meals as they are; 0 or more counts one.
    if (token.Result()->errorCode >= 0) {
      ++Model()->Meals[name];
      Events()->PetsChangedEvent();
    }
  }
  void HandlePetLeft(const std::string& name) {
    Model()->Meals.erase(name);
    Events()->PetsChangedEvent();
  }

  const Ref<PetsService> _service;
};

class PetsView final : public Component {
 public:
  static constexpr const char* TEMPLATE = R"(
    <PetsView with="CanvasGroup" layout="column">
      <Template field="_pet"><Button><Text/></Button></Template>
    </PetsView>)";

  Event<std::string> FeedClickedEvent;

  void ShowPets(const std::map<std::string, int>& meals) {
    // Rows are made anew at each change instead of being compared, and the map's order sorts them
    // by name.
    GetObject().DestroyChildren();
    for (const auto& [name, count] : meals) {
      const Ref<Button> pet = _pet.Make(*this);
      pet->GetBelow<Text>()->SetText(name + " " + std::to_string(count));
      pet->ClickedEvent += {this, &PetsView::HandleClicked, name};
    }
  }
  void SetWaiting(bool isWaiting) { Get<CanvasGroup>()->SetInteractable(!isWaiting); }

 private:
  void HandleClicked(const std::string& name) { FeedClickedEvent(name); }

  // The name has to match the field attribute in TEMPLATE.
  Template<Button> _pet{"_pet"};
};

class PetsViewMediator final
    : public AbstractCozyViewMediator<PetsModel, PetsEvents, PetsController, PetsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<PetsView>& view) override {
    Listen(view, &PetsView::FeedClickedEvent, {Controller(), &PetsController::Feed});
    Listen(Events(), &PetsEvents::PetsChangedEvent, {this, &PetsViewMediator::ShowPets});
    Listen(Events(), &PetsEvents::StartRequestEvent, {view, &PetsView::SetWaiting, true});
    Listen(Events(), &PetsEvents::StopRequestEvent, {view, &PetsView::SetWaiting, false});
    // Comes last, so a view set after the answer shows the model at once and does not wait for the
    // next change.
    ShowPets();
  }
  void ShowPets() { View()->ShowPets(Model()->Meals); }
};

}  // namespace pets
